using System.Numerics;
using System.Text;

namespace Engine;

public enum Align
{
    Left,
    Center,
    Right,
}

public enum VerticalAlign
{
    Top,
    Middle,
    Bottom,
}

/// <summary>How a text is set, apart from its colours.</summary>
public readonly record struct TextStyle(float Size)
{
    public bool IsBold { get; init; }
    public Align Align { get; init; } = Align.Center;
    public VerticalAlign VerticalAlign { get; init; } = VerticalAlign.Middle;
    public bool Wraps { get; init; } = true;
    public bool Shrinks { get; init; }

    /// <summary>A line that is too long ends in dots; it shrinks only a little before that.</summary>
    public bool Elides { get; init; }
}

/// <summary>A letter in its place: its left end on the line it stands on, from the text's lower left corner.</summary>
record struct PlacedGlyph(Symbol Symbol, Vector2 Place, Color? Color, bool IsBold);

/// <summary>
/// Text broken into lines and letters put in their places. It is worked out anew only when something about it changes,
/// in the units of the design frame, so that it needs no window and is the same at every window size.
/// </summary>
public sealed class TextLayout
{
    const float SmallestShrink = 0.5f;
    const float SmallestElided = 0.75f;
    const float ShrinkStep = 0.95f;
    static readonly TextLayout _scratch = new();

    readonly List<PlacedGlyph> _glyphs = [];
    string _text = "";
    TextStyle _style;
    Vector2 _room = new(-1);
    float _y,
        _widest;
    int _lineStart;

    internal List<PlacedGlyph> Glyphs => _glyphs;

    /// <summary>Of the letters as they stand, smaller than asked for when they had to shrink.</summary>
    public float FontSize { get; private set; }

    /// <summary>The room that the text really takes.</summary>
    public Vector2 Size { get; private set; }
    public int Lines { get; private set; }

    /// <summary>Grows with each new layout: whatever was worked out from the letters is out of date.</summary>
    internal int Version { get; private set; }
    internal ReadyText Ready { get; } = new();

    /// <summary>What the text takes without an end to its room, or with one to its width.</summary>
    public static Vector2 Measure(string text, TextStyle style, float width = float.PositiveInfinity)
    {
        _scratch.Update(
            text,
            style with
            {
                Align = Align.Left,
                VerticalAlign = VerticalAlign.Top,
                Shrinks = false,
                Elides = false,
            },
            new(width, 0)
        );
        return _scratch.Size;
    }

    public void Update(string text, in TextStyle style, Vector2 room)
    {
        if (_room == room && _style == style && _text == text)
            return;
        (_text, _style, _room) = (text, style, room);
        Version++;
        Set(text, style.Size);
        if (style.Shrinks)
            Shrink();
        if (style.Elides)
            Elide();
        MoveDown();
    }

    void Shrink()
    {
        var smallest = _style.Size * (_style.Elides ? SmallestElided : SmallestShrink);
        while (!Fits() && FontSize * ShrinkStep >= smallest)
            Set(_text, FontSize * ShrinkStep);
    }

    void Elide()
    {
        for (var length = _text.Length - 1; length > 0 && Size.X > _room.X + 0.01f; length--)
            Set(_text.Start(length).TrimEnd() + "...", FontSize);
    }

    bool Fits() => Size.X <= _room.X + 0.01f && Size.Y <= _room.Y + 0.01f;

    void Set(string text, float size)
    {
        _glyphs.Clear();
        (FontSize, _lineStart, _y, _widest, Lines) = (size, 0, 0, 0, 0);
        var width = _style.Wraps ? _room.X + 0.01f : float.PositiveInfinity;
        float x = 0,
            lastBreakX = 0;
        var lastBreak = -1; // the letter after the last blank, where a line may end
        Color? color = null;
        var bold = _style.IsBold;
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '<' && Markup.Read(text, ref i, ref color, ref bold))
                continue;
            if (text[i] == '\r')
                continue;
            if (text[i] == '\n')
            {
                EndLine(_glyphs.Count);
                (x, lastBreak) = (0, -1);
                continue;
            }
            Rune.DecodeFromUtf16(text.AsSpan(i), out var letter, out var places);
            i += places - 1;
            var symbol = Fonts.Find(letter);
            if (Rune.IsWhiteSpace(letter) && letter.Value != '\u00A0')
            {
                x += symbol.Advance * size;
                (lastBreak, lastBreakX) = (_glyphs.Count, x);
                continue;
            }
            if (x + symbol.Advance * size > width && _glyphs.Count > _lineStart)
            {
                var (end, endX) = lastBreak > _lineStart ? (lastBreak, lastBreakX) : (_glyphs.Count, x);
                EndLine(end);
                for (var moved = end; moved < _glyphs.Count; moved++)
                    _glyphs[moved] = _glyphs[moved] with { Place = new(_glyphs[moved].Place.X - endX, _y) };
                x -= endX;
                lastBreak = -1;
            }
            _glyphs.Add(new(symbol, new(x, _y), color, bold));
            x += symbol.Advance * size;
        }
        EndLine(_glyphs.Count);
        Size = new(_widest, Lines * LineHeight);
    }

    float LineHeight => Fonts.LineHeight * FontSize;

    /// <summary>Lines run downwards from 0 at first; only the whole text's height tells where they end up.</summary>
    void EndLine(int end)
    {
        var width = end > _lineStart ? _glyphs[end - 1].Place.X + _glyphs[end - 1].Symbol.Advance * FontSize : 0;
        var shift = float.IsFinite(_room.X)
            ? (_room.X - width)
                * (
                    _style.Align switch
                    {
                        Align.Left => 0,
                        Align.Center => 0.5f,
                        _ => 1,
                    }
                )
            : 0;
        for (var i = _lineStart; i < end; i++)
            _glyphs[i] = _glyphs[i] with { Place = new(_glyphs[i].Place.X + shift, _y) };
        _widest = MathF.Max(_widest, width);
        _y -= LineHeight;
        _lineStart = end;
        Lines++;
    }

    void MoveDown()
    {
        var top = _style.VerticalAlign switch
        {
            VerticalAlign.Top => _room.Y,
            VerticalAlign.Middle => (_room.Y + Size.Y) / 2,
            _ => Size.Y,
        };
        // The body of a letter stands in the middle of its line, whatever the font says about its own ascent.
        var baseline = top - LineHeight / 2 - Fonts.BodyMiddle * FontSize;
        for (var i = 0; i < _glyphs.Count; i++)
            _glyphs[i] = _glyphs[i] with { Place = _glyphs[i].Place + new Vector2(0, baseline) };
    }
}
