/*
 * Moves a behaviour's object along a curve in world space and reports when it has arrived.
 * PlayBezier3 and PlayBezier6 run Co_PlayBezier on this behaviour; it works out the control points
 * once, then asks FlyingPath for a place each frame. Because the points are fixed at the start, an
 * end that moves during the flight isn't followed. The shared instance is made on first use.
 */
namespace Zemvora2;

/// <summary>Flies an object from one place to another along a curve.</summary>
public sealed partial class IGBezier : Behaviour
{
    /// <summary>Rotate: the object, whose picture points upwards, is turned to where it flies.</summary>
    public readonly record struct BezierSettings(float Duration, Vector3 Start, Vector3 End, bool Rotate = false);

    const float Width = EConfig.TileObject.WIDTH,
        Height = EConfig.TileObject.HEIGHT;

    static IGBezier? _instance;

    public static IGBezier it
    {
        get
        {
            // Also covers an instance that no longer exists: a new holder then takes its place.
            if (_instance.Exists())
                return _instance;
            var holder = new SceneObject("[SINGLETON] IGBezier");
            SceneManager.Keep(holder);
            return _instance = holder.Add<IGBezier>();
        }
    }

    /// <summary>In a bow to one side or the other.</summary>
    public void PlayBezier3(Behaviour flyer, BezierSettings settings, Action? onComplete = null) =>
        Run(Co_PlayBezier(3, flyer, settings, onComplete));

    /// <summary>Up, away from the end, down and back.</summary>
    public void PlayBezier6(Behaviour flyer, BezierSettings settings, Action? onComplete = null) =>
        Run(Co_PlayBezier(6, flyer, settings, onComplete));

    public static IEnumerator Co_PlayBezier(
        int pointCount,
        Behaviour flyer,
        BezierSettings settings,
        Action? onComplete
    )
    {
        var points = pointCount == 3 ? CalcBezier3Points(settings) : CalcBezier6Points(settings);
        var item = flyer.Object;
        // A duration of 0 or less skips the flight: the object goes straight to the end and
        // onComplete still runs.
        for (var time = 0f; time <= settings.Duration && settings.Duration > 0; time += Time.Delta)
        {
            var part = time / settings.Duration;
            var place =
                pointCount == 3
                    ? FlyingPath.Bezier2(points[0], points[1], points[2], part)
                    : FlyingPath.Bezier5(points[0], points[1], points[2], points[3], points[4], points[5], part);
            // Has to come before the move, as it needs the old place to know the direction.
            // Upwards is 90 degrees and becomes 0; to the right is 0 and becomes -90.
            if (settings.Rotate)
                item.Rotation = float.RadiansToDegrees(FlyingPath.AngleBetweenPoints(item.WorldPosition2, place)) - 90;
            item.WorldPosition = new(place, 0);
            yield return null;
        }
        // The last frame seldom falls exactly on the full duration, so the end is set outright.
        // This also brings in the end's z, which is 0 during the flight.
        item.WorldPosition = settings.End;
        onComplete?.Invoke();
    }

    public static Vector2[] CalcBezier3Points(BezierSettings settings)
    {
        var (start, end) = (settings.Start.AsVector2(), settings.End.AsVector2());
        // The curve is only drawn towards its control point: halfway it is one Width and one
        // Height off the straight line's middle, half of this offset.
        var bow = new Vector2(2 * Width, 2 * Height) * FlyingPath.RandomSign();
        return [start, (start + end) / 2 + bow, end];
    }

    public static Vector2[] CalcBezier6Points(BezierSettings settings)
    {
        var (start, end) = (settings.Start.AsVector2(), settings.End.AsVector2());
        var (top, bottom) = (start.Y + 3 * Height, start.Y - 3 * Height);
        // Away from the end: to the right if the end lies left, otherwise to the left, also when
        // both share an x. With start x 0 and end x 10 widths this is -4 widths, and the fifth
        // point below lies at 3.
        var away = start.X + (start.X > end.X ? 4 : -4) * Width;
        return [start, new(start.X, top), new(away, top), new(away, bottom), new((end.X + away) / 2, bottom), end];
    }
}
