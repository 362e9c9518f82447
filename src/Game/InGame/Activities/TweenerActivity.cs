namespace Zemvora2.InGame;

/// <summary>An activity that lasts as long as a tween.</summary>
public abstract class TweenerActivity : BaseActivity
{
    public Action<BaseActivity>? TweenComplete { get; set; }

    /// <summary>Lets the activity end with the tween; the answer is that of <see cref="BaseActivity.OnRunning"/>.</summary>
    protected bool EndWith(Tween tween)
    {
        tween.OnDone(OnTweenComplete);
        return false;
    }

    protected virtual void OnTweenComplete()
    {
        TweenComplete?.Invoke(this);
        NextState();
    }
}

/// <summary>Turns the actor the shortest way to an angle, or by one.</summary>
public sealed class RotateActivity(float degrees, float duration, bool isFromCurrent) : TweenerActivity
{
    protected override bool OnRunning()
    {
        var target = isFromCurrent ? Body.WorldRotation + degrees : degrees;
        var turn = MathF.IEEERemainder(target - Body.Rotation, 360);
        return EndWith(Body.RotateTo(Body.Rotation + turn, duration));
    }
}

/// <summary>Scales the actor to a size, or by so much more.</summary>
public sealed class ScaleActivity(Vector2 scale, float duration, bool isFromCurrent) : TweenerActivity
{
    protected override bool OnRunning() => EndWith(Body.ScaleTo(isFromCurrent ? Body.Scale + scale : scale, duration));
}
