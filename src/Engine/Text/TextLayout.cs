using System.Numerics;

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

/// <summary>How far a line goes before the next one begins.</summary>
public enum LineBreaks
{
    /// <summary>Lines of about one length: for the few words of a screen.</summary>
    Even,

    /// <summary>Each line takes what it can hold: for a page of text.</summary>
    Full,

    /// <summary>The same, even if that parts what belongs together: while somebody writes, the words would jump.</summary>
    Written,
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

    /// <summary>Tags are text like any other.</summary>
    public bool IsPlain { get; init; }

    public LineBreaks Breaks { get; init; }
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

    readonly TextLines _lines = new();
    readonly List<PlacedGlyph> _glyphs = [];
    string _text = "";
    TextStyle _style;
    Vector2 _room = new(-1);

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
            Set(FontSize * ShrinkStep);
    }

    void Elide()
    {
        for (var length = _text.Length - 1; length > 0 && Size.X > _room.X + 0.01f; length--)
            Set(_text.Start(length).TrimEnd() + "...", FontSize);
    }

    bool Fits() => Size.X <= _room.X + 0.01f && Size.Y <= _room.Y + 0.01f;

    void Set(string text, float size)
    {
        _lines.Read(text, _style);
        Set(size);
    }

    /// <summary>Lines run downwards from 0 at first; only the whole text's height tells where they end up.</summary>
    void Set(float size)
    {
        _glyphs.Clear();
        FontSize = size;
        var width = _style.Wraps ? (_room.X + 0.01f) / size : float.PositiveInfinity;
        var lines = _lines.Break(width, _style.Breaks);
        var widest = 0f;
        for (var i = 0; i < lines.Count; i++)
            widest = MathF.Max(widest, Place(lines[i], -i * LineHeight));
        Lines = lines.Count;
        Size = new(widest, Lines * LineHeight);
    }

    float LineHeight => Fonts.LineHeight * FontSize;

    /// <summary>Gives the line's width.</summary>
    float Place(TextLine line, float y)
    {
        var letters = _lines.Letters;
        var width = line.End > line.Start ? (letters[line.End - 1].End - line.Left) * FontSize : 0;
        var shift = !float.IsFinite(_room.X)
            ? 0
            : _style.Align switch
            {
                Align.Left => 0,
                Align.Center => (_room.X - width) / 2,
                _ => _room.X - width,
            };
        for (var i = line.Start; i < line.End; i++)
        {
            var letter = letters[i];
            var place = new Vector2(shift + (letter.X - line.Left) * FontSize, y);
            _glyphs.Add(new(letter.Symbol, place, letter.Color, letter.IsBold));
        }
        return width;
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
