using SkiaSharp;

namespace Engine;

/// <summary>The small picture in the title bar and among the running programs.</summary>
static class WindowIcon
{
    const int Size = 128;

    /// <summary>Draws it on a worker: the first picture of the game must not wait for it.</summary>
    public static void Show(nint window, Sprite sprite)
    {
        if (sprite.Page is not { } page)
            return;
        Task.Run(() =>
        {
            var pixels = Draw(page, sprite.Source);
            MainThread.Post(() => Sdl.SetIcon(window, pixels, Size));
        });
    }

    static byte[] Draw(AtlasPage page, PixelRect source)
    {
        using var image = SKImage.FromEncodedData(page.ReadFile());
        using var small = new SKBitmap(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(small);
        canvas.Clear(SKColors.Transparent);
        var scale = (float)Size / Math.Max(source.Width, source.Height);
        var room = SKRect.Create(
            (Size - source.Width * scale) / 2,
            (Size - source.Height * scale) / 2,
            source.Width * scale,
            source.Height * scale
        );
        canvas.DrawImage(
            image,
            SKRect.Create(source.X, source.Y, source.Width, source.Height),
            room,
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
        );
        canvas.Flush();
        using var straight = new SKBitmap(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        small.PeekPixels().ReadPixels(straight.PeekPixels());
        return straight.Bytes;
    }
}
