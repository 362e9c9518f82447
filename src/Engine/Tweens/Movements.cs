using System.Numerics;

namespace Engine;

/// <summary>The tweens that scene objects ask for most.</summary>
public static class Movements
{
    public static Tween MoveTo(this SceneObject item, Vector2 local, double seconds) =>
        Tween.Value(item, () => item.Position2, place => item.Position2 = place, local, seconds);

    public static Tween MoveTo(this SceneObject item, Vector3 local, double seconds) =>
        Tween.Value(item, () => item.Position, place => item.Position = place, local, seconds);

    public static Tween ScaleTo(this SceneObject item, Vector2 scale, double seconds) =>
        Tween.Value(item, () => item.Scale, value => item.Scale = value, scale, seconds);

    public static Tween ScaleTo(this SceneObject item, float scale, double seconds) =>
        item.ScaleTo(new Vector2(scale), seconds);

    /// <summary>Turns by as much as the numbers say, also beyond a full turn.</summary>
    public static Tween RotateTo(this SceneObject item, float degrees, double seconds) =>
        Tween.Value(item, () => item.Rotation, value => item.Rotation = value, degrees, seconds);

    /// <summary>Along a smooth curve through all points, from where the object is.</summary>
    public static Tween MoveAlong(this SceneObject item, IReadOnlyList<Vector2> points, double seconds)
    {
        Vector2[] path = [item.Position2, .. points];
        return Tween.Run(item, seconds, t => item.Position2 = t >= 1 ? path[^1] : Curve(path, t));
    }

    static Vector2 Curve(Vector2[] path, float t)
    {
        var at = Math.Max(0, t) * (path.Length - 1);
        var i = Math.Min((int)at, path.Length - 2);
        var f = at - i;
        var (a, b, c, d) = (path[Math.Max(0, i - 1)], path[i], path[i + 1], path[Math.Min(path.Length - 1, i + 2)]);
        return 0.5f * (2 * b + (c - a) * f + (2 * a - 5 * b + 4 * c - d) * f * f + (3 * b - a - 3 * c + d) * f * f * f);
    }

    /// <summary>Pushes the object away and lets it swing back to where it was.</summary>
    public static Tween Punch(this SceneObject item, Vector2 way, double seconds, int swings = 10)
    {
        var rest = item.Position2;
        return Tween
            .Run(
                item,
                seconds,
                t => item.Position2 = t >= 1 ? rest : rest + way * MathF.Sin(t * swings * MathF.PI / 2) * (1 - t)
            )
            .Ease(Eases.Linear);
    }

    public static Tween FadeTo(this ITinted item, float alpha, double seconds) =>
        Tween.Value(item.Object, () => item.Color.A, value => item.Color = item.Color.WithAlpha(value), alpha, seconds);
}

/// <summary>Whatever has a colour that can fade.</summary>
public interface ITinted
{
    SceneObject Object { get; }
    Color Color { get; set; }
}
