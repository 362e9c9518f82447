namespace Engine;

public enum Align { Left, Center, Right }

/// <summary>Text in a rectangle. <c>&lt;color=#ffff00&gt;</c> and <c>&lt;b&gt;</c> work inside it.</summary>
public sealed class Label : Drawable
{
    public string Text { get; set; } = "";
    public float FontSize { get; set; } = 26;
    public Align Align { get; set; } = Align.Center;
    public Color OutlineColor { get; set; } = Color.Clear;
    public float OutlineWidth { get; set; }
    public Color ShadowColor { get; set; } = Color.Clear;
    public bool Wraps { get; set; } = true;
    /// <summary>Shrinks the letters, down to half, until the text fits.</summary>
    public bool ShrinksToFit { get; set; }
}
