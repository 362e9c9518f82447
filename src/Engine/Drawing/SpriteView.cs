using System.Numerics;

namespace Engine;

/// <summary>A picture in the world, at its own size unless <see cref="Size"/> says otherwise.</summary>
public sealed class SpriteView : Drawable
{
    public Sprite? Sprite { get; set; }
    public Vector2? Size { get; set; }
    public bool FlipX { get; set; }
    public bool FlipY { get; set; }
    public bool IsGrey { get; set; }

    protected internal override void Draw(Painter painter)
    {
        if (Sprite is null)
            return;
        var size = Size ?? Sprite.Size;
        var min = -size * Sprite.Pivot;
        var max = min + size;
        if (FlipX)
            (min.X, max.X) = (-min.X, -max.X);
        if (FlipY)
            (min.Y, max.Y) = (-min.Y, -max.Y);
        painter.Picture(Sprite, min, max, Color, IsGrey);
    }
}
