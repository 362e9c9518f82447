using System.Numerics;

namespace Engine;

/// <summary>Text in a rectangle. <c>&lt;color=#ffff00&gt;</c> and <c>&lt;b&gt;</c> work inside it.</summary>
public sealed class Label : Drawable
{
    readonly TextLayout _layout = new();

    public string Text { get; set; } = "";
    public float FontSize { get; set; } = 26;
    public Align Align { get; set; } = Align.Center;
    public VerticalAlign VerticalAlign { get; set; } = VerticalAlign.Middle;
    public Color OutlineColor { get; set; } = Color.Clear;
    /// <summary>In units, to each side of the letters.</summary>
    public float OutlineWidth { get; set; }
    public Color ShadowColor { get; set; } = Color.Clear;
    /// <summary>From the letters to their shadow.</summary>
    public Vector2 ShadowOffset { get; set; } = new(0, -2);
    public bool Wraps { get; set; } = true;
    /// <summary>Shrinks the letters, down to half, until the text fits.</summary>
    public bool ShrinksToFit { get; set; }
    /// <summary>Distance from line to line, as a part of the font's own.</summary>
    public float LineSpacing { get; set; } = 1;

    TextStyle Style => new(FontSize) { Align = Align, VerticalAlign = VerticalAlign, Wraps = Wraps, Shrinks = ShrinksToFit, LineSpacing = LineSpacing };

    /// <summary>The room that the text takes on one line, or on as many as it has breaks.</summary>
    public Vector2 PreferredSize => TextLayout.Measure(Text, Style);
    /// <summary>The height that the text takes when it wraps at this width.</summary>
    public float HeightAt(float width) => TextLayout.Measure(Text, Style, width).Y;

    protected internal override void Draw(Painter painter)
    {
        if (Text.Length == 0 || Object.Rect is not { } rect) return;
        _layout.Update(Text, Style, rect.Size);
        if (ShadowColor.A > 0) painter.Text(_layout, rect.Min + ShadowOffset, ShadowColor.WithAlpha(ShadowColor.A * Color.A), OutlineWidth, isPlain: true);
        if (OutlineWidth > 0 && OutlineColor.A > 0) painter.Text(_layout, rect.Min, OutlineColor.WithAlpha(OutlineColor.A * Color.A), OutlineWidth, isPlain: true);
        painter.Text(_layout, rect.Min, Color);
    }
}
