using System.Numerics;

namespace Engine;

/// <summary>Where the design frame lies in a window of any shape: as large as it fits, in the middle. Window pixels count from the upper left.</summary>
public readonly record struct Letterbox(Vector2 Window)
{
    /// <summary>Pixels for one unit of the frame.</summary>
    public float Scale { get; } = MathF.Max(MathF.Min(Window.X / Camera.Frame.X, Window.Y / Camera.Frame.Y), 1e-3f);
    public Vector2 Size => Camera.Frame * Scale;

    /// <summary>The frame's upper left corner; whole pixels, so that nothing blurs.</summary>
    public Vector2 Corner => Vector2.Truncate((Window - Size) / 2);

    /// <summary>The pixels that the frame fills. One that it only touches would show just what reaches beyond its edge.</summary>
    public Clip Pixels => new(Corner, Corner + Vector2.Round(Size));

    public Vector2 ToFrame(Vector2 pixel) =>
        new((pixel.X - Corner.X) / Scale, Camera.Frame.Y - (pixel.Y - Corner.Y) / Scale);

    public Matrix3x2 FromFrame => new(Scale, 0, 0, -Scale, Corner.X, Corner.Y + Size.Y);
}
