using System.Numerics;

namespace Engine;

/// <summary>Shows a part of the one world space, letterboxed into the window.</summary>
public sealed class Camera : Behaviour
{
    /// <summary>The design frame: what a canvas is laid out in.</summary>
    public static readonly Vector2 Frame = new(640, 1136);

    /// <summary>Half the height it shows, in world units.</summary>
    public float HalfHeight { get; set; } = Frame.Y / 2;
    public float Aspect { get; set; } = Frame.X / Frame.Y;
    /// <summary>Cameras draw one over the other, smaller first.</summary>
    public int Order { get; set; }
    public Color? Background { get; set; }

    public Vector2 Size => new(HalfHeight * 2 * Aspect, HalfHeight * 2);
    /// <summary>The camera that shows what belongs to no canvas.</summary>
    public static Camera? Main { get; set; }
}
