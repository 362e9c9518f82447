using System.Numerics;

namespace Engine;

/// <summary>Shows the part of the one world space around its object. Each camera fills the whole design frame.</summary>
public sealed class Camera : Behaviour
{
    /// <summary>The design frame: what a canvas is laid out in, and what the window shows letterboxed.</summary>
    public static readonly Vector2 Frame = new(640, 1136);

    static Camera? _main;

    /// <summary>Half the height it shows, in world units.</summary>
    public float HalfHeight { get; set; } = Frame.Y / 2;

    /// <summary>Cameras draw one over the other, smaller first.</summary>
    public int Order
    {
        get;
        set => SceneObject.Set(ref field, value);
    }

    /// <summary>What lies behind everything; the main camera's counts.</summary>
    public Color? Background { get; set; }

    /// <summary>How much of the world it shows.</summary>
    public Vector2 Size => Frame * (HalfHeight * 2 / Frame.Y);

    /// <summary>The camera that shows what belongs to no canvas; without one the design frame itself shows.</summary>
    public static Camera? Main
    {
        get => _main is { IsAlive: true } ? _main : null;
        set
        {
            _main = value;
            SceneObject.Revision++;
        }
    }

    /// <summary>The window's way to draw into a texture; none while there is no window.</summary>
    internal static Action<Painter, PixelTexture>? DrawInto { get; set; }

    /// <summary>Draws its canvases and what belongs to no canvas into a texture, letterboxed. Without a window the pixels stay as they are.</summary>
    public void Render(PixelTexture target)
    {
        var list = new DrawList { Through = this };
        list.Make(new(target.Width, target.Height));
        DrawInto?.Invoke(list.Painter, target);
    }

    /// <summary>From a place in the world to the design frame, where <see cref="Pointer"/> is, and back.</summary>
    public Vector2 ToFrame(Vector2 world) => Vector2.Transform(world, View);

    public Vector2 ToWorld(Vector2 frame) => (frame - Frame / 2) * (HalfHeight * 2 / Frame.Y) + Object.WorldPosition2;

    internal Matrix3x2 View
    {
        get
        {
            var (zoom, middle) = (Frame.Y / (HalfHeight * 2), Object.WorldPosition2);
            return new(zoom, 0, 0, zoom, Frame.X / 2 - middle.X * zoom, Frame.Y / 2 - middle.Y * zoom);
        }
    }
}
