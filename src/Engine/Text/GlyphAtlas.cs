using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A letter drawn at one size: its pixels on a page, and where they lie seen from the letter's left end on its line.</summary>
sealed record GlyphImage(AtlasPage Page, Vector4 Corners, Vector2 Size, Vector2 Offset);

/// <summary>
/// Letters drawn once each, white, at the very size that the window shows. Outlines are pictures of their own,
/// so that any two colours go together.
/// </summary>
static class GlyphAtlas
{
    const int PageSize = 1024,
        MostPages = 6,
        Gap = 1;

    readonly record struct Key(Symbol Symbol, bool IsBold, int Size, int Outline);

    static readonly Dictionary<Key, GlyphImage?> _images = [];
    static readonly List<DrawnPage> _pages = [];
    static int _x,
        _y,
        _rowHeight;

    /// <summary>Grows when all letters are forgotten.</summary>
    public static int Version { get; private set; }

    /// <summary>Starts over when a change of the window's size has left too many letters that nobody needs.</summary>
    public static void BeginPicture()
    {
        if (_pages.Count > MostPages)
            Clear();
    }

    public static void Clear()
    {
        Version++;
        _images.Clear();
        foreach (var page in _pages)
            page.Texture?.Dispose();
        _pages.Clear();
    }

    /// <summary>None for letters without ink. The size and the outline are in pixels.</summary>
    public static GlyphImage? Find(Symbol symbol, bool bold, float size, float outline)
    {
        var key = new Key(symbol, bold, (int)MathF.Round(size * 16), (int)MathF.Round(outline * 16));
        return _images.TryGetValue(key, out var image) ? image : _images[key] = Draw(symbol, bold, size, outline);
    }

    static GlyphImage? Draw(Symbol symbol, bool bold, float size, float outline)
    {
        using var font = new SKFont(Fonts.Face(symbol.Font), size) { Hinting = SKFontHinting.None, Subpixel = true };
        using var path = font.GetGlyphPath(symbol.Glyph);
        if (path is null || path.IsEmpty)
            return null;
        var stroke = outline * 2 + (bold ? size / 32 : 0);
        var bounds = path.TightBounds;
        bounds.Inflate(stroke / 2 + 1, stroke / 2 + 1);
        var (left, top) = ((int)MathF.Floor(bounds.Left), (int)MathF.Floor(bounds.Top));
        var (width, height) = ((int)MathF.Ceiling(bounds.Right) - left, (int)MathF.Ceiling(bounds.Bottom) - top);
        if (width > PageSize - 2 * Gap || height > PageSize - 2 * Gap)
            return Draw(symbol, bold, size / 2, outline / 2) is { } half
                ? half with
                {
                    Size = half.Size * 2,
                    Offset = half.Offset * 2,
                }
                : null;

        var (place, page) = Take(width, height);
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8));
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = SKColors.White,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeWidth = stroke,
            Style = stroke > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
        };
        canvas.Clear();
        canvas.Translate(-left, -top);
        canvas.DrawPath(path, paint);
        canvas.Flush();
        var alpha = bitmap.GetPixelSpan();
        for (var y = 0; y < height; y++)
        {
            var row = page.Row(place.X, place.Y + y, width);
            for (var x = 0; x < width; x++)
                row.Slice(x * 4, 4).Fill(alpha[y * bitmap.RowBytes + x]);
        }
        var corners = new Vector4(place.X, place.Y, place.X + width, place.Y + height) / PageSize;
        return new(page, corners, new(width, height), new(left, -top - height));
    }

    /// <summary>The next free place, row by row.</summary>
    static ((int X, int Y) Place, DrawnPage Page) Take(int width, int height)
    {
        if (_x + width + Gap > PageSize)
            (_x, _y, _rowHeight) = (Gap, _y + _rowHeight + Gap, 0);
        if (_pages.Count == 0 || _y + height + Gap > PageSize)
        {
            _pages.Add(new DrawnPage($"letters {_pages.Count + 1}", PageSize, PageSize));
            (_x, _y, _rowHeight) = (Gap, Gap, 0);
        }
        var place = (_x, _y);
        _x += width + Gap;
        _rowHeight = Math.Max(_rowHeight, height);
        return (place, _pages[^1]);
    }
}

/// <summary>A letter of a text, ready to be put into the window: its lower left corner in pixels from the text's.</summary>
readonly record struct ReadyGlyph(GlyphImage Image, Vector2 Corner, Color? Color);

/// <summary>The letters of a text at one scale, kept from frame to frame while nothing about them changes.</summary>
sealed class ReadyText
{
    readonly List<ReadyGlyph> _letters = [],
        _outlines = [];
    (int Layout, int Atlas, float Scale, float Outline) _lettersFor,
        _outlinesFor;

    /// <summary>Drawn for this many pixels to a unit, and on whole pixels.</summary>
    public List<ReadyGlyph> Get(TextLayout text, float scale, float outline)
    {
        var list = outline > 0 ? _outlines : _letters;
        ref var madeFor = ref outline > 0 ? ref _outlinesFor : ref _lettersFor;
        var now = (text.Version, GlyphAtlas.Version, scale, outline);
        if (madeFor == now)
            return list;
        madeFor = now;
        list.Clear();
        foreach (var glyph in text.Glyphs)
        {
            if (GlyphAtlas.Find(glyph.Symbol, glyph.IsBold, text.FontSize * scale, outline * scale) is not { } image)
                continue;
            var foot = glyph.Place * scale;
            list.Add(new(image, new Vector2(MathF.Round(foot.X), MathF.Round(foot.Y)) + image.Offset, glyph.Color));
        }
        return list;
    }
}
