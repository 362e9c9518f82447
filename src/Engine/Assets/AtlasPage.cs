using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;

namespace Engine;

/// <summary>One texture with many pictures. Its pixels are read when something first draws it: all pages together would fill the memory.</summary>
public class AtlasPage(string name, int width, int height, Func<byte[]> readFile)
{
    Task<byte[]>? _pixels;

    public string Name { get; } = name;
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>The bytes of the page's picture file.</summary>
    public byte[] ReadFile() => readFile();

    /// <summary>What the renderer made of the pixels; none until it first draws the page.</summary>
    public Texture2D? Texture { get; set; }

    /// <summary>Starts to read the pixels on a worker, so that several pages come at once, or one is there before it comes into sight.</summary>
    public void ReadAhead()
    {
        if (!App.IsHeadless && Texture is null)
            _pixels ??= Task.Run(Read);
    }

    /// <summary>RGBA with premultiplied alpha, row by row from the top. The page forgets them: whoever takes them keeps the texture.</summary>
    public byte[] TakePixels()
    {
        var pixels = _pixels?.GetAwaiter().GetResult() ?? Read();
        _pixels = null;
        return pixels;
    }

    /// <summary>The same, without any trace of it here.</summary>
    internal virtual byte[] Read()
    {
        var pixels = new byte[Width * Height * 4];
        try
        {
            using var codec =
                SKCodec.Create(new MemoryStream(readFile())) ?? throw new InvalidDataException("this is no picture");
            unsafe
            {
                fixed (byte* target = pixels)
                {
                    var result = codec.GetPixels(
                        new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul),
                        (IntPtr)target
                    );
                    if (result is not SKCodecResult.Success)
                        throw new InvalidDataException($"its pixels can't be read ({result})");
                }
            }
        }
        catch (Exception error) when (error is InvalidDataException or IOException)
        {
            Log.Error($"The pictures of {Name} are missing: {error.Message}");
        }
        return pixels;
    }
}
