using System.Numerics;

namespace Engine;

/// <summary>Text in a rectangle. <c>&lt;color=#ffff00&gt;</c> and <c>&lt;b&gt;</c> work inside it.</summary>
[Control("Text", Prefix = "TXT", Key = "text")]
[Word("color", nameof(Color))]
public sealed class Label : Drawable
{
    static readonly Vector2 _shadowOffset = new(0, -2);

    readonly TextLayout _layout = new();
    (string? Text, TextStyle Style, float Width, Vector2 Size) _measured;
    (long Number, Func<long, string>? Write, string Text) _written;

    public string Text { get; set; } = "";

    /// <summary>A key of the text tables, or a text as it stands.</summary>
    [Word("text")]
    public string TextKey
    {
        set => Text = Layout.Translate(value);
    }

    [Word("font")]
    public float FontSize { get; set; } = 26;

    [Word("align")]
    public Align Align { get; set; } = Align.Center;

    [Word("lines")]
    public VerticalAlign VerticalAlign { get; set; } = VerticalAlign.Middle;

    [Word("outlineColor")]
    public Color OutlineColor { get; set; } = Color.Clear;

    /// <summary>In units, to each side of the letters.</summary>
    [Word("outline")]
    public float OutlineWidth { get; set; }

    [Word("shadowColor")]
    public Color ShadowColor { get; set; } = Color.Clear;

    [Word("wraps")]
    public bool Wraps { get; set; } = true;

    /// <summary>Shrinks the letters, down to half, until the text fits.</summary>
    [Word("shrinks")]
    public bool ShrinksToFit { get; set; }

    /// <summary>Ends a line that is too long in dots: for what players write, such as their names. So it is plain, too.</summary>
    [Word("elides")]
    public bool Elides { get; set; }

    /// <summary>Shows tags as they stand: for what players write.</summary>
    [Word("plain")]
    public bool IsPlain { get; set; }

    [Word("breaks")]
    public LineBreaks Breaks { get; set; }

    /// <summary>Room left free at the edges: left, top, right, bottom.</summary>
    [Word("inset")]
    public Vector4 Inset { get; set; }

    [Word("bold")]
    public bool IsBold { get; set; }

    /// <summary>For a number that is shown again and again, as by a countdown: its text is written only when the number is another.</summary>
    public void ShowNumber(long number, Func<long, string> write)
    {
        if (_written.Number != number || _written.Write != write)
            _written = (number, write, write(number));
        Text = _written.Text;
    }

    TextStyle Style =>
        new(FontSize)
        {
            IsBold = IsBold,
            Align = Align,
            VerticalAlign = VerticalAlign,
            Wraps = Wraps,
            Shrinks = ShrinksToFit,
            Elides = Elides,
            IsPlain = IsPlain || Elides,
            Breaks = Breaks,
        };

    /// <summary>The room that the text takes on one line, or on as many as it has breaks.</summary>
    public Vector2 PreferredSize => Measure(float.PositiveInfinity) + InsetSize;

    /// <summary>The height that the text takes when it wraps at this width.</summary>
    public float HeightAt(float width) => Measure(width - InsetSize.X).Y + InsetSize.Y;

    // Rows and columns ask every frame.
    Vector2 Measure(float width)
    {
        if (_measured.Text != Text || _measured.Width != width || _measured.Style != Style)
            _measured = (Text, Style, width, TextLayout.Measure(Text, Style, width));
        return _measured.Size;
    }

    Vector2 InsetSize => new(Inset.X + Inset.Z, Inset.Y + Inset.W);

    /// <summary>The width that is left when this text stands on one line; below 0 when it is too long.</summary>
    internal float RoomAfter(string text) => Object.Rect!.Size.X - InsetSize.X - TextLayout.Measure(text, Style).X;

    /// <summary>Where the next letter would stand behind this beginning of the text: the middle of its body.</summary>
    internal Vector2 PlaceAfter(string beginning)
    {
        var layout = new TextLayout();
        layout.Update(beginning + "|", Style, Object.Rect!.Size - InsetSize);
        var place = layout.Glyphs[^1].Place;
        if (Align == Align.Center) // the whole line stands in the middle, not its beginning
            place.X += (layout.Size.X - TextLayout.Measure(Text, Style).X) / 2;
        return Object.Rect.Min + new Vector2(Inset.X, Inset.W + Fonts.BodyMiddle * FontSize) + place;
    }

    protected internal override void Draw(Painter painter)
    {
        if (Text.Length == 0 || Object.Rect is not { } rect)
            return;
        _layout.Update(Text, Style, rect.Size - InsetSize);
        var corner = rect.Min + new Vector2(Inset.X, Inset.W);
        if (ShadowColor.A > 0)
            painter.Text(
                _layout,
                corner + _shadowOffset,
                ShadowColor.WithAlpha(ShadowColor.A * Color.A),
                OutlineWidth,
                isPlain: true
            );
        if (OutlineWidth > 0 && OutlineColor.A > 0)
            painter.Text(
                _layout,
                corner,
                OutlineColor.WithAlpha(OutlineColor.A * Color.A),
                OutlineWidth,
                isPlain: true
            );
        painter.Text(_layout, corner, Color);
    }
}
