using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>A letter of one of the fonts, with its width as a part of the font size.</summary>
sealed record Symbol(int Font, ushort Glyph, float Advance);

/// <summary>
/// The game's typeface: a round Hangul face from the content, else the nearest one that the machine has.
/// Letters that it lacks come from the others.
/// </summary>
public static class Fonts
{
    static readonly string[] _wanted =
    [
        "NanumSquareRoundB",
        "NanumSquareRoundEB",
        "NanumSquareB",
        "NanumGothicBold",
        "NanumBarunGothicBold",
        "malgunbd",
        "AppleSDGothicNeo",
        "NotoSansCJK-Bold",
        "NotoSansKR-Bold",
        "NotoSansCJK-Regular",
        "DejaVuSans-Bold",
        "arialbd",
    ];

    // At size 100, to measure with.
    static readonly List<SKFont> _fonts = [];
    static readonly Dictionary<Rune, Symbol> _symbols = [];
    static bool _hasOthers;

    public static float LineHeight => 1.25f;

    /// <summary>From the line that letters stand on up to the middle of their bodies, as a part of the font size.</summary>
    internal static float BodyMiddle { get; private set; }

    static SKFont Measuring(SKTypeface face) =>
        new(face, 100)
        {
            Hinting = SKFontHinting.None,
            Subpixel = true,
            LinearMetrics = true,
        };

    internal static SKTypeface Face(int font) => _fonts[font].Typeface;

    internal static Symbol Find(Rune letter) => _symbols.TryGetValue(letter, out var symbol) ? symbol : Learn(letter);

    static Symbol Learn(Rune letter)
    {
        if (_fonts.Count == 0)
            OpenFirst();
        var at = _fonts.FindIndex(font => font.ContainsGlyph(letter.Value));
        if (at < 0 && !_hasOthers)
        {
            _hasOthers = true;
            AddFrom(FilesOnMachine());
            at = _fonts.FindIndex(font => font.ContainsGlyph(letter.Value));
        }
        var font = _fonts[Math.Max(0, at)];
        return _symbols[letter] = new(
            Math.Max(0, at),
            font.GetGlyph(letter.Value),
            font.MeasureText(letter.ToString()) / 100
        );
    }

    static void OpenFirst()
    {
        if (ContentFont() is { } file && SKTypeface.FromData(SKData.CreateCopy(file)) is { } face)
            _fonts.Add(Measuring(face));
        else
            AddFrom(FilesOnMachine().Take(1));
        if (_fonts.Count == 0)
        {
            Log.Warning("This machine has no font for Hangul; install fonts-nanum");
            _fonts.Add(Measuring(SKTypeface.Default));
        }
        var font = _fonts[0];
        using var body = font.GetGlyphPath(font.GetGlyph(font.ContainsGlyph('한') ? '한' : 'H'));
        BodyMiddle = body is null ? 0.35f : -body.TightBounds.MidY / 100;
    }

    static byte[]? ContentFont()
    {
        try
        {
            using var archive = new Archive(BuiltContent.Shipped("fonts"));
            return archive.NamesIn(Archive.Fonts).FirstOrDefault() is { } name
                ? archive.ReadFile(Archive.Fonts + name)
                : null;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return null; // the machine's own serves
        }
    }

    static void AddFrom(IEnumerable<string> files)
    {
        foreach (var file in files)
            if (SKTypeface.FromFile(file) is { } face)
                _fonts.Add(Measuring(face));
    }

    /// <summary>The font files of this machine that would do, best first.</summary>
    static IEnumerable<string> FilesOnMachine()
    {
        var files = Folders()
            .Where(Directory.Exists)
            .SelectMany(folder =>
                Directory.EnumerateFiles(
                    folder,
                    "*.?t?",
                    new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true }
                )
            )
            .ToLookup(Path.GetFileNameWithoutExtension, StringComparer.OrdinalIgnoreCase);
        return _wanted.SelectMany(name => files[name].Take(1));
    }

    static IEnumerable<string> Folders() =>
        [
            Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
            "/usr/share/fonts",
            "/usr/local/share/fonts",
            "/System/Library/Fonts",
            Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".fonts"),
        ];
}
