using Microsoft.Xna.Framework.Graphics;

namespace Engine;

/// <summary>
/// One texture with many pictures. Its pixels are read when something first draws it, and forgotten when nothing has drawn it
/// for a while: all pages together would fill the memory.
/// </summary>
public class AtlasPage(string name, int width, int height, Func<byte[]> readFile, Func<byte[]?>? readSmallFile = null)
{
    /// <summary>The pages that have pixels or a texture just now.</summary>
    internal static readonly HashSet<AtlasPage> Held = [];

    Task<PagePixels>? _pixels;

    public string Name { get; } = name;
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>The window shows pictures at half their size or less, so pages that have a small copy are read from that.</summary>
    internal static bool IsHalfEnough { get; set; }

    /// <summary>The bytes of the page's picture file.</summary>
    public byte[] ReadFile() => readFile();

    /// <summary>What the renderer made of the pixels; none until it first draws the page.</summary>
    public Texture2D? Texture { get; set; }

    /// <summary>When it was last asked for or part of the window's picture, in seconds since the start, and in which scene.</summary>
    internal double NeededAt { get; private set; }
    internal Scene? NeededIn { get; private set; }

    /// <summary>Something on it has been drawn larger than usual for a while, and needs all its pixels.</summary>
    internal bool IsEnlarged { get; set; }
    bool NeedsWhole => IsEnlarged || !IsHalfEnough;

    /// <summary>Its texture was made from the small copy.</summary>
    internal bool IsHalf => Texture is not null && Texture.Width < Width;
    internal bool IsTooSmall => IsHalf && NeedsWhole;

    /// <summary>Pixels that were asked for and have come.</summary>
    internal bool IsRead => _pixels is { IsCompleted: true };

    /// <summary>Starts to read the pixels on a worker, so that several pages come at once, or one is there before it comes into sight.</summary>
    public void ReadAhead()
    {
        if (App.IsHeadless)
            return;
        (NeededAt, NeededIn) = (Time.Unscaled, SceneManager.Current);
        if (_pixels is not null || Texture is not null && !IsTooSmall)
            return;
        _pixels = Task.Run(Read);
        Held.Add(this);
    }

    /// <summary>With all smaller sizes. The page forgets them: whoever takes them keeps the texture.</summary>
    public PagePixels TakePixels()
    {
        var pixels = _pixels?.GetAwaiter().GetResult() ?? Read();
        _pixels = null;
        return pixels;
    }

    /// <summary>Frees all that it holds, until something needs it again.</summary>
    internal void LetGo()
    {
        Held.Remove(this);
        _pixels?.ContinueWith(static task => task.Result.Dispose(), TaskScheduler.Default);
        Texture?.Dispose();
        (_pixels, Texture, IsEnlarged) = (null, null, false);
    }

    PagePixels Read()
    {
        var small = NeedsWhole ? null : readSmallFile?.Invoke();
        var pixels = small is null
            ? new PagePixels(Width, Height)
            : new(PictureIndex.Half(Width), PictureIndex.Half(Height));
        try
        {
            Fill(pixels, small);
        }
        catch (Exception error) when (error is InvalidDataException or IOException)
        {
            pixels.Whole.Clear();
            Log.Error($"The pictures of {Name} are missing: {error.Message}");
        }
        pixels.MakeSmallerSizes();
        return pixels;
    }

    /// <summary>Writes the page's pixels.</summary>
    /// <param name="small">The file of the small copy, when that is to be read.</param>
    internal virtual void Fill(PagePixels pixels, byte[]? small) => pixels.Decode(small ?? readFile());
}
