using System.Text;
using System.Text.RegularExpressions;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder;

/// <summary>content/web: the pages and notices that the server serves. Where one names "pictures/NAME.png", the picture NAME of the art is drawn for it.</summary>
public static partial class WebFolder
{
    public static IEnumerable<(string Path, byte[] Bytes)> Build(ContentBuild build)
    {
        var folder = Path.Combine(build.Sources, "web");
        var art = Files.Below(Path.Combine(build.Sources, "art"), ".svg");
        var ownPictures = Files.Below(folder, ".svg").Select(Path.GetFileNameWithoutExtension).ToHashSet();
        foreach (var file in Files.Below(folder, ""))
        {
            var text = File.ReadAllText(file);
            yield return (Path.GetRelativePath(folder, file).Replace('\\', '/'), Encoding.UTF8.GetBytes(text));
            foreach (Match use in PictureUse().Matches(text))
            {
                var name = use.Groups[1].Value;
                if (ownPictures.Contains(name))
                    continue;
                if (art.Find(picture => Path.GetFileNameWithoutExtension(picture) == name) is { } source)
                    yield return (use.Value, Draw(source));
                else
                    build.Mistakes.Add(
                        new MistakeException(
                            file,
                            text.AsSpan(0, use.Index).Count('\n') + 1,
                            $"there is no picture {name}"
                        )
                    );
            }
        }
    }

    static byte[] Draw(string file)
    {
        using var svg = new SKSvg();
        using var png = new MemoryStream();
        svg.Load(file);
        svg.Save(
            png,
            SKColors.Transparent,
            SKEncodedImageFormat.Png,
            quality: 100,
            Picture.Resolution,
            Picture.Resolution
        );
        return png.ToArray();
    }

    [GeneratedRegex(@"pictures/([\w-]+)\.png")]
    private static partial Regex PictureUse();
}
