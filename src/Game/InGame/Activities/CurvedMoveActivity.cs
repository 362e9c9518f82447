namespace Zemvora2.InGame;

/// <summary>Flies the actor along a cubic curve, at the depth of its start.</summary>
public sealed class CurvedMoveActivity : BaseActivity
{
    public Vector3 From { get; set; }
    public Vector3 To { get; set; }
    public Vector2 Point2 { get; set; }
    public Vector2 Point3 { get; set; }
    public float Duration { get; set; }

    /// <summary>It flies the curve backwards.</summary>
    public bool IsRewind { get; set; }

    /// <summary>A control point beside the middle of a way; the factors say how far, measured by the way's extent across.</summary>
    public static Vector2 GetThroughPoint(Vector2 source, Vector2 target, float factorX, float factorY)
    {
        var extent = Vector2.Abs(target - source);
        return (source + target) / 2 + new Vector2(extent.Y * factorX, extent.X * factorY);
    }

    protected override bool OnRunning()
    {
        actor!.Run(Co_Fly());
        return false;
    }

    IEnumerator Co_Fly()
    {
        var (start, end, depth) = (From.AsVector2(), To.AsVector2(), From.Z);
        var elapsed = 0f;
        while (Duration > 0 && elapsed <= Duration)
        {
            elapsed += Time.Delta;
            var progress = elapsed / Duration;
            Body.Position = new(PointAt(start, end, IsRewind ? 1 - progress : progress), depth);
            OnUpdate?.Invoke(this);
            yield return null;
        }
        Body.Position = new(IsRewind ? start : end, depth);
        NextState();
    }

    Vector2 PointAt(Vector2 start, Vector2 end, float t)
    {
        var rest = 1 - t;
        return rest * rest * rest * start + 3 * rest * rest * t * Point2 + 3 * rest * t * t * Point3 + t * t * t * end;
    }
}
