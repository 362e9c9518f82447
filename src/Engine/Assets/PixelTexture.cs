using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>A colour in bytes, with straight alpha.</summary>
public readonly record struct Pixel(byte R, byte G, byte B, byte A);

/// <summary>A texture whose pixels can be read and written, with a window or without. What is written shows after <see cref="Apply"/>.</summary>
public sealed class PixelTexture(string name, int width, int height)
    : AtlasPage(name, width, height, static () => []),
        IDisposable
{
    const int LargestSide = 4096;

    /// <summary>Pictures that are wanted together mostly lie on one page.</summary>
    static readonly WeakReference<PixelTexture> _lastUnpacked = new(null!);

    /// <summary>Row by row from the top; transparent at first.</summary>
    public Pixel[] Pixels { get; } = new Pixel[width * height];
    public bool IsDisposed { get; private set; }

    public ref Pixel this[int x, int y] => ref Pixels[y * Width + x];

    Span<byte> Bytes => MemoryMarshal.AsBytes(Pixels.AsSpan());
    SKImageInfo Info => new(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    /// <summary>From the bytes of a picture file; none when they are no whole picture.</summary>
    public static unsafe PixelTexture? Decode(string name, byte[] file)
    {
        using var codec = SKCodec.Create(new MemoryStream(file));
        if (codec?.Info is not { Width: >= 1 and <= LargestSide, Height: >= 1 and <= LargestSide } size)
            return null;
        var texture = new PixelTexture(name, size.Width, size.Height);
        fixed (Pixel* target = texture.Pixels)
            return codec.GetPixels(texture.Info, (IntPtr)target) == SKCodecResult.Success ? texture : null;
    }

    /// <summary>A copy of a picture with the empty edges that its page has cut off. It reads the whole page: keep the result.</summary>
    public static PixelTexture Of(Sprite picture)
    {
        var page =
            picture.Page as PixelTexture
            ?? Unpacked(picture.Page ?? throw new ArgumentException($"{picture} has no pixels"));
        var (source, filled) = (picture.Source, picture.Filled);
        var width = (int)MathF.Round(source.Width / (filled.Z - filled.X));
        var height = (int)MathF.Round(source.Height / (filled.W - filled.Y));
        var left = Math.Clamp((int)MathF.Round(filled.X * width), 0, width - source.Width);
        var top = Math.Clamp((int)MathF.Round((1 - filled.W) * height), 0, height - source.Height);
        var copy = new PixelTexture(picture.Name, width, height);
        copy.Paste(page, source, left, top);
        return copy;
    }

    static PixelTexture Unpacked(AtlasPage page)
    {
        if (_lastUnpacked.TryGetTarget(out var last) && last.Name == page.Name)
            return last;
        var pixels = Decode(page.Name, page.ReadFile()) ?? throw new InvalidDataException($"{page.Name} is no picture");
        _lastUnpacked.SetTarget(pixels);
        return pixels;
    }

    public void Paste(PixelTexture from, PixelRect part, int left, int top)
    {
        for (var row = 0; row < part.Height; row++)
            from.Pixels.AsSpan((part.Y + row) * from.Width + part.X, part.Width)
                .CopyTo(Pixels.AsSpan((top + row) * Width + left));
    }

    public byte[] EncodeToPng()
    {
        using var image = SKImage.FromPixelCopy(Info, Bytes);
        using var file = image.Encode(SKEncodedImageFormat.Png, quality: 100);
        return file.ToArray();
    }

    /// <summary>The whole texture or a part of it, one pixel to the unit.</summary>
    public Sprite ToSprite(string? name = null, PixelRect? part = null)
    {
        var source = part ?? new(0, 0, Width, Height);
        return new()
        {
            Name = name ?? Name,
            Size = new(source.Width, source.Height),
            Page = this,
            Source = source,
        };
    }

    /// <summary>The renderer takes the pixels anew when it next draws them.</summary>
    public void Apply()
    {
        Texture?.Dispose();
        Texture = null;
    }

    public void Dispose()
    {
        LetGo();
        IsDisposed = true;
    }

    internal override void Fill(PagePixels pixels, byte[]? small)
    {
        var target = MemoryMarshal.Cast<byte, Pixel>(pixels.Whole);
        for (var i = 0; i < Pixels.Length; i++)
        {
            var (r, g, b, a) = Pixels[i];
            target[i] = new((byte)(r * a / 255), (byte)(g * a / 255), (byte)(b * a / 255), a);
        }
    }
}
