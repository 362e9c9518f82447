/*
 * Renders the pictures of content/web as single PNG files, outside the archives. Build is an
 * iterator, so loading, checking and drawing happen while the caller walks through the result.
 */
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder;

/// <summary>content/web: pictures that tables name by address, as "{server}/pictures/NAME.png".</summary>
public static class WebPictures
{
    /// <summary>PNG files by name.</summary>
    public static IEnumerable<(string Name, byte[] Bytes)> Build(ContentBuild build)
    {
        var files = Files.Below(Path.Combine(build.Sources, "web"), ".svg");
        // Subfolders don't show in the address, so two files of the same name would claim one
        // place.
        var named = new Dictionary<string, string>(StringComparer.Ordinal);
        foreach (var picture in build.Mistakes.TryAll(files, file => Picture.Load(file, build.Cache)))
        {
            if (!named.TryAdd(picture.Name, picture.File))
                build.Mistakes.Add(picture.File, 1, $"another picture is called {picture.Name}: {named[picture.Name]}");
            // The kind "web" keeps this PNG apart from the pixels that Picture.Load caches for the
            // same file.
            var source = File.ReadAllBytes(picture.File);
            yield return (
                picture.Name,
                build.Cache.Get(Cache.ArtTool, "web", source, () => Encode(picture.File)).Read()
            );
        }
    }

    /// <summary>
    /// Draws the full picture with its empty edges, not the cut.
    /// </summary>
    static byte[] Encode(string file)
    {
        using var svg = new SKSvg();
        using var png = new MemoryStream();
        svg.Load(file);
        svg.Save(png, SKColors.Transparent, SKEncodedImageFormat.Png, 100, Picture.Resolution, Picture.Resolution);
        return png.ToArray();
    }
}
