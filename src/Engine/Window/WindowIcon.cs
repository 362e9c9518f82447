using SkiaSharp;

namespace Engine;

/// <summary>The small picture in the title bar and among the running programs.</summary>
static class WindowIcon
{
    /// <summary>Reads it on a worker: the first picture of the game must not wait for it.</summary>
    public static void Show(nint window, string file) =>
        Task.Run(() =>
        {
            using var picture = SKBitmap.Decode(
                file,
                new SKImageInfo(128, 128, SKColorType.Rgba8888, SKAlphaType.Unpremul)
            );
            if (picture is null)
                return; // damaged or gone: the window does without
            var (pixels, size) = (picture.Bytes, picture.Width);
            MainThread.Post(() => Sdl.SetIcon(window, pixels, size));
        });
}
