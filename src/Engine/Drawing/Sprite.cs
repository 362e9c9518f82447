using System.Numerics;

namespace Engine;

/// <summary>A picture: a piece of an atlas page. Without a window it has a size and nothing to draw.</summary>
public sealed class Sprite
{
    public required string Name { get; init; }
    /// <summary>In design units, whatever the resolution it is kept at.</summary>
    public required Vector2 Size { get; init; }
    /// <summary>0..1 from the lower left corner.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);
    /// <summary>Left, top, right, bottom parts that keep their size when the picture is stretched; all 0 for a plain one.</summary>
    public Vector4 Slice { get; init; }
    public bool IsSliced => Slice != Vector4.Zero;

    public override string ToString() => Name;
}
