using System.Numerics;

namespace Engine;

/// <summary>A picture in the world, at its own size unless <see cref="Size"/> says otherwise.</summary>
public sealed class SpriteView : Drawable
{
    public Sprite? Sprite { get; set; }
    public Vector2? Size { get; set; }
    public bool IsGrey { get; set; }

    protected internal override void Draw(Painter painter)
    {
        if (Sprite is null)
            return;
        var size = Size ?? Sprite.Size;
        var min = -size * Sprite.Pivot;
        painter.Picture(Sprite, min, min + size, Color, IsGrey);
    }
}
