namespace Zemvora2.InGame;

/// <summary>Moves the actor straight to a place, at its own depth.</summary>
public class PositionMoveActivity(Vector2 target, float duration, int frame = PositionMoveActivity.UsualFrame)
    : TweenerActivity
{
    /// <summary>This duration is not taken as it is: the move then lasts by its length.</summary>
    public const float ByDistance = 0.15f;

    /// <summary>Half a second for each cell; half of it makes a move by distance twice as slow.</summary>
    public const int UsualFrame = 60;

    float? _duration = duration == ByDistance ? null : duration;

    /// <summary>In seconds.</summary>
    public float Duration =>
        _duration ??= Vector2.Distance(Body.Position2, target) / (EConfig.TileObject.HEIGHT / 60f) / frame * 0.5f;

    protected override bool OnRunning() => EndWith(Body.MoveTo(target, Duration).Ease(Eases.Linear));
}

/// <summary>Moves the actor to a cell.</summary>
public sealed class FromIndexMoveActivity(
    int index,
    Vector2 target,
    float duration,
    int frame = PositionMoveActivity.UsualFrame
) : PositionMoveActivity(target, duration, frame)
{
    public FromIndexMoveActivity(int index, float duration, bool excludeMinusIndex = true, int frame = UsualFrame)
        : this(index, Coordinate.ToPosition(index, excludeMinusIndex), duration, frame) { }

    public int TargetIndex => index;
}

/// <summary>Moves the actor to a cell that lies on the board.</summary>
public sealed class ChangePositionActivity(int index, float duration)
    : PositionMoveActivity(Coordinate.ToPosition(index), duration);
