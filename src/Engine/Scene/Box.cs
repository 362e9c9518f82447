using System.Numerics;

namespace Engine;

/// <summary>An upright rectangle, wherever its corners are measured from.</summary>
public readonly record struct Box(Vector2 Min, Vector2 Max)
{
    public static Box operator +(Box box, Vector2 way) => new(box.Min + way, box.Max + way);

    public bool Overlaps(Box other) => SharesColumn(other) && Min.Y < other.Max.Y && other.Min.Y < Max.Y;

    /// <summary>Moved up or down, it could meet the other.</summary>
    public bool SharesColumn(Box other) => Min.X < other.Max.X && other.Min.X < Max.X;
}
