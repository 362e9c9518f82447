using System.Numerics;

namespace Engine;

/// <summary>A picture in the world, at its own size unless <see cref="Size"/> says otherwise.</summary>
public sealed class SpriteView : Drawable
{
    public Sprite? Sprite { get; set; }
    public Vector2? Size { get; set; }
    public bool FlipX { get; set; }
    public bool FlipY { get; set; }
}
