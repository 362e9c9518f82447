using System.Numerics;

namespace Engine;

/// <summary>
/// What a window that is wider than the frame shows beside it: at each side a picture as high as the frame, and much darker.
/// A soft shadow lies along the frame, and toward the edge of the window all light goes.
/// </summary>
[Control("Sides")]
public sealed class Sides : Drawable
{
    const float Light = 0.25f;

    /// <summary>Width of the shadow, in parts of the frame's height.</summary>
    const float Shadow = 0.07f;

    /// <summary>Light changes evenly within a strip; many make a soft curve.</summary>
    const int Strips = 12;

    /// <summary>Its right edge lies at the frame.</summary>
    [Word("left")]
    public Sprite? Left { get; set; }

    /// <summary>Drawn as if for the left side, too: it shows mirrored.</summary>
    [Word("right")]
    public Sprite? Right { get; set; }

    /// <summary>They lie behind all that the scene shows: between two things of one page they would cost a batch.</summary>
    public Sides() => SortingOrder = -1000;

    protected internal override void Draw(Painter painter)
    {
        var (frame, window) = painter.LeaveFrame();
        Draw(painter, Left, frame, frame.Min.X, window.Min.X);
        Draw(painter, Right, frame, frame.Max.X, window.Max.X);
    }

    /// <param name="start">Where the frame ends.</param>
    /// <param name="end">The edge of the window.</param>
    static void Draw(Painter painter, Sprite? picture, Clip frame, float start, float end)
    {
        if (picture?.Page is not { } page || start == end)
            return;
        var height = frame.Max.Y - frame.Min.Y;
        var width = height * picture.Size.X / picture.Size.Y;
        var seen = MathF.Min(MathF.Abs(end - start), width);
        var way = MathF.Sign(end - start);
        var (left, right) = (picture.Corners.X, picture.Corners.Z);
        var near = 0f;
        for (var strip = 1; strip <= Strips; strip++)
        {
            // Narrow ones lie at the frame, where the light changes most.
            var far = seen * strip * strip / (Strips * Strips);
            painter.Upright(
                page,
                new(start + far * way, frame.Min.Y),
                new(start + near * way, frame.Max.Y),
                picture.Corners with
                {
                    X = float.Lerp(right, left, far / width),
                    Z = float.Lerp(right, left, near / width),
                },
                LightAt(far),
                LightAt(near)
            );
            near = far;
        }

        Color LightAt(float distance)
        {
            var (shadow, edge) = (MathF.Min(1, distance / (Shadow * height)), distance / seen);
            var light = Light * shadow * (2 - shadow) * (1 - edge * edge);
            return new(light, light, light);
        }
    }
}
