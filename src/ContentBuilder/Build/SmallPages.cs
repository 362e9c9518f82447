using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// Every page at half its size too: most windows need no more, and it is read four times as fast and takes a quarter of the memory.
/// </summary>
static class SmallPages
{
    /// <summary>Tells kept pages from those that were made in another way: change it along with <see cref="Halve"/>.</summary>
    const string Way = "small-pages-1";

    public static CachedFile Make(byte[] key, Func<byte[]> readPage, Cache cache) =>
        cache.Get(Way, "small page", key, () => Halve(readPage()));

    /// <summary>Each pixel comes from sixteen, which keeps edges crisper than the mean of four.</summary>
    static byte[] Halve(byte[] page)
    {
        using var whole = SKBitmap.Decode(page);
        using var half = whole.Resize(
            new SKImageInfo(
                PictureIndex.Half(whole.Width),
                PictureIndex.Half(whole.Height),
                SKColorType.Rgba8888,
                SKAlphaType.Premul
            ),
            new SKSamplingOptions(SKCubicResampler.CatmullRom)
        );
        using var pixmap = half!.PeekPixels();
        using var png = pixmap!.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 5));
        return png!.ToArray();
    }
}
