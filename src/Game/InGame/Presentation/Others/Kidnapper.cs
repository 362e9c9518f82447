/*
 * Runs the ship as a small state machine: setting State either plays a label or starts a flight
 * between its resting place and the score. Both ways end in AnimationCompleteEvent, so a handler
 * can set the next state from there. DrawItem has to come first, as it fixes the resting place
 * from which the flights are reckoned, and TargetPos must be set before a flight.
 */
using ServerStatics;

namespace Zemvora2.InGame.Object.Others;

/// <summary>The ship above the board. It shows its state and tells its handler when that is over.</summary>
public sealed class Kidnapper : OtherObject
{
    /// <summary>
    /// The order matters: values below MoveToScore are played as labels, and the others are
    /// flights.
    /// </summary>
    public enum StateType
    {
        Idle = 0,
        Appear = 1,
        Attack = 2,
        Escape = 3,
        Ready_For_Attack = 4,
        MoveToScore = 5,
        MoveToStartPoint = 6,
    }

    const float Depth = -1;
    const float FlightSeconds = 0.5f;

    /// <summary>Where it rests.</summary>
    Vector2 srcPos;

    /// <summary>The number of the moves; it hovers right of it and above.</summary>
    public Vector2 TargetPos { get; set; }

    public Action<Kidnapper>? AnimationCompleteEvent { get; set; }

    /// <summary>
    /// Scales both the labels and the flight; at 2 the flight takes 0.25 seconds.
    /// </summary>
    static float Speed => Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.kidnapper_kidnap);

    public StateType State
    {
        get;
        // Setting the same state again replays its label or flight, as the old value isn't
        // compared.
        set
        {
            field = value;
            // Away from its place it flies over the bar.
            dragonBoneObject.SetSortingOrder(value == StateType.Idle ? 0 : GameEffectController.FlightOrder);
            if (value < StateType.MoveToScore)
                dragonBoneObject.GotoAndPlay(value.ToString().ToLowerInvariant());
            else
                Run(MoveTo(isRewind: value == StateType.MoveToStartPoint));
        }
    }

    public override void DrawItem()
    {
        var above = new Vector2(
            -EConfig.TileObject.HALF_WIDTH,
            EConfig.TileObject.HEIGHT + EConfig.TileObject.HALF_HEIGHT
        );
        srcPos = Coordinate.ToPosition(EConfig.Screen.HORIZONTAL / 2) + above;
        Object.Position = new(srcPos, Depth);
        dragonBoneObject.SetTimeScale(Speed);
        State = StateType.Idle;
    }

    /// <summary>
    /// Both flights take the same curve, the return with IsRewind set instead of swapped ends.
    /// TargetPos is read anew each time, so changing it in between would shift the start of the
    /// return.
    /// </summary>
    IEnumerator MoveTo(bool isRewind)
    {
        var target = TargetPos + new Vector2(EConfig.TileObject.WIDTH, EConfig.TileObject.HALF_HEIGHT);
        // Without its sign the distance bends the curve the same way wherever the target lies. For
        // an extent of (100, 200) Point2 is 80 right and 40 up, Point3 40 left and 220 up.
        var extent = Vector2.Abs(target - srcPos);
        var flight = new CurvedMoveActivity
        {
            From = new(srcPos, Depth),
            To = new(target, Depth),
            Point2 = srcPos + extent * new Vector2(0.8f, 0.2f),
            Point3 = srcPos + extent * new Vector2(-0.4f, 1.1f),
            Duration = FlightSeconds / Speed,
            IsRewind = isRewind,
        };
        SoundManager.Instance.Play("alien_space_ship_move", "ingame");
        var group = new GroupActivity();
        group.AddActor(this, flight);
        yield return group.Co_Play();
        // A flight plays no label, so its end is reported from here.
        AnimationCompleteEvent?.Invoke(this);
    }

    protected override void OnDragonBoneEvent() => AnimationCompleteEvent?.Invoke(this);

    protected override void OnDragonBoneTriggerEvent(string type) => KzmDebug.Log($"OnDragonBoneTriggerEvent = {type}");
}
