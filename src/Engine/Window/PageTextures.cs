using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Engine;

/// <summary>Makes the textures of the pages that a picture needs, and takes back those that none has needed for a while.</summary>
sealed class PageTextures(GraphicsDevice device)
{
    /// <summary>Room for pages that the picture doesn't need just now, so that what is opened again and again stays.</summary>
    const int SpareBytes = 64 << 20;

    /// <summary>What only an earlier scene has drawn goes soon after its end.</summary>
    const double SecondsKeptAfterScene = 3;

    /// <summary>Pictures drawn this much larger than the small copy has them get all their pixels; tiny ones are streaks and plain areas.</summary>
    const float LargestGrowth = 1.3f,
        SmallestPixels = 64;

    /// <summary>A texture is handed over in strips, since the framework takes nothing but arrays.</summary>
    const int StripBytes = 1 << 18;

    readonly byte[] _strip = new byte[StripBytes];
    Scene? _scene,
        _tidied;
    double _sceneStart;

    /// <summary>Has the pages that a picture needs read side by side.</summary>
    public static void ReadAhead(Painter painter)
    {
        foreach (var run in painter.Runs)
            if (run.Page is not DrawnPage)
                run.Page.ReadAhead();
    }

    /// <summary>From now on every page of this picture has its texture.</summary>
    /// <param name="isHurried">It has to be crisp at once, however long that takes.</param>
    public void Provide(Painter painter, bool isHurried = false)
    {
        LookForEnlarged(painter);
        ReadAhead(painter);
        foreach (var run in painter.Runs)
        {
            if (run.Page is DrawnPage drawn)
                Update(drawn);
            else
                Provide(run.Page, isHurried);
        }
        TakeBackUnused();
    }

    static void LookForEnlarged(Painter painter)
    {
        for (var i = 0; i < painter.Runs.Count; i++)
        {
            var (page, _, first) = painter.Runs[i];
            if (page.IsEnlarged || page.Texture is not null && !page.IsHalf)
                continue;
            var end = i + 1 < painter.Runs.Count ? painter.Runs[i + 1].First : painter.Vertices.Length / 4;
            for (var quad = first; quad < end; quad++)
                page.IsEnlarged |= IsEnlarged(painter.Vertices.Slice(quad * 4, 4), page);
        }
    }

    /// <summary>Corners lie upper left, upper right, lower left, lower right.</summary>
    static bool IsEnlarged(ReadOnlySpan<Vertex> corners, AtlasPage page)
    {
        var wide = (corners[1].Texture.X - corners[0].Texture.X) * page.Width;
        var high = (corners[2].Texture.Y - corners[0].Texture.Y) * page.Height;
        return wide >= SmallestPixels
            && high >= SmallestPixels
            && (corners[1].Position - corners[0].Position).Length() > wide / 2 * LargestGrowth
            && (corners[2].Position - corners[0].Position).Length() > high / 2 * LargestGrowth;
    }

    void TakeBackUnused()
    {
        if (_scene != SceneManager.Current)
            (_scene, _sceneStart) = (SceneManager.Current, Time.Unscaled);
        var isSceneNew = Time.Unscaled - _sceneStart < SecondsKeptAfterScene;
        var room = AtlasPage.IsHalfEnough ? SpareBytes : SpareBytes * 4;
        while (LongestUnused(out var bytes) is { } page && (bytes > room || page.NeededIn != _scene && !isSceneNew))
            page.LetGo();
        if (isSceneNew || _tidied == _scene)
            return;
        _tidied = _scene;
        Task.Run(DriverMemory.GiveSmallPiecesBack);
    }

    /// <summary>None when the picture needs them all.</summary>
    /// <param name="bytes">What those take together that it doesn't need.</param>
    AtlasPage? LongestUnused(out int bytes)
    {
        AtlasPage? longest = null;
        bytes = 0;
        foreach (var page in AtlasPage.Held)
        {
            // What was read ahead waits for as long as its scene.
            var isAwaited = page.Texture is null && page.NeededIn == _scene;
            if (isAwaited || page.NeededAt == Time.Unscaled)
                continue;
            bytes += page.Texture is { } texture ? texture.Width * texture.Height * 4 : 0;
            if (longest is null || page.NeededAt < longest.NeededAt)
                longest = page;
        }
        return longest;
    }

    void Provide(AtlasPage page, bool isHurried)
    {
        // One that has become too small goes on showing until the larger one has been read.
        if (page.Texture is not null && !(page.IsTooSmall && (page.IsRead || isHurried)))
            return;
        page.Texture?.Dispose();
        page.Texture = Make(page);
    }

    Texture2D Make(AtlasPage page)
    {
        using var pixels = page.TakePixels();
        var texture = new Texture2D(device, pixels.Sizes[0].Width, pixels.Sizes[0].Height, true, SurfaceFormat.Color);
        for (var level = 0; level < pixels.Sizes.Count; level++)
        {
            var (width, height, _) = pixels.Sizes[level];
            var source = pixels.Of(pixels.Sizes[level]);
            var rows = StripBytes / 4 / width;
            for (var y = 0; y < height; y += rows)
            {
                var strip = new Rectangle(0, y, width, Math.Min(rows, height - y));
                var length = strip.Width * strip.Height * 4;
                source.Slice(y * width * 4, length).CopyTo(_strip);
                texture.SetData(level, strip, _strip, 0, length);
            }
        }
        return texture;
    }

    void Update(DrawnPage page)
    {
        var (pixels, from, to) = page.TakeChanges();
        if (page.Texture is null)
        {
            page.Texture = new(device, page.Width, page.Height, false, SurfaceFormat.Color);
            (from, to) = (0, page.Height);
        }
        if (from < to)
            page.Texture.SetData(
                0,
                new(0, from, page.Width, to - from),
                pixels,
                from * page.Width * 4,
                (to - from) * page.Width * 4
            );
    }
}
