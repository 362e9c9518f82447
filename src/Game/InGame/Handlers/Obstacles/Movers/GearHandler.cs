using ServerStatics;
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Each gear turns the ring of cells around it by one place in every turn, one gear after another.</summary>
public sealed class GearHandler : UnhurtHandler
{
    const string FLIP = "flip",
        FLIP_CCW = "flip_ccw";
    const float ROTATE_DURATION = 0.2f;

    /// <summary>A gear comes to rest in one of eight places, counted from 1 the way it turns.</summary>
    const int Places = 8;

    public static string GetReadyLabel(int angle, bool isCW) => $"turn_{angle}_ready{WayOf(isCW)}";

    public static string GetPlayLabel(int angle, bool isCW) => $"turn_{angle}_play{WayOf(isCW)}";

    public static string GetIdleLabel(int angle, bool isCW) => $"{angle}_idle{WayOf(isCW)}";

    static string WayOf(bool isCW) => isCW ? "" : "_ccw";

    public static void SetRotatedAngle(GearData data)
    {
        data.angle++;
        ArrangeAngle(data);
    }

    public static void ArrangeAngle(GearData data)
    {
        if (data.angle > Places)
            data.angle = 1;
    }

    // --- the turn --------------------------------------------------------------

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    protected override void RunFlow() => StartCoroutineFlow();

    protected override void FlowComleteFunction() => LayerBlock!.CheckAndApplyTriggerGoal();

    protected override IEnumerator Co_Running(object[] args)
    {
        var gears = GetObstacleList().Cast<ObstacleGear>();
        foreach (var gear in gears.OrderBy(static gear => (gear.Data.priority, gear.Index)).ToList())
            yield return Co_Turn(gear, gear.Data);
    }

    IEnumerator Co_Turn(ObstacleGear gear, GearData data)
    {
        Play("gear_rotate");
        var speed = Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.gear_rotate);
        gear.dragon_bone_object!.SetTimeScale(speed);
        yield return gear.PlayToEnd(GetReadyLabel(data.angle, data.isCW));

        var turning = gear.PlayToEnd(GetPlayLabel(data.angle, data.isCW));
        // Cells that don't exist, or that something larger covers, are passed over.
        var ring = IndexChecker.GetEightDirectionIndices(gear.Index, data.isCW).FindAll(GameEngine.CanCarry);
        List<int> targets = [.. ring.Skip(1), .. ring.Take(1)];
        Tween[] moves = [.. MoveBlockByRotating(ring, targets), .. MoveObstacleByRotating(ring, targets)];
        yield return turning;
        foreach (var move in moves)
            yield return move;

        gear.dragon_bone_object.SetTimeScale(1);
        SetRotatedAngle(data);
        gear.PlayIdle();
    }

    /// <summary>On the board the blocks have their new cells at once; the answer is their way there on screen.</summary>
    public List<Tween> MoveBlockByRotating(List<int> sources, List<int> targets)
    {
        var moves = Move<Block>(sources, targets);
        GameEngine.RotateBlockData(sources, targets);
        return moves;
    }

    public List<Tween> MoveObstacleByRotating(List<int> sources, List<int> targets)
    {
        var moves = Move<Obstacle>(sources, targets);
        GameEngine.RotateObstacleData(sources, targets);
        return moves;
    }

    List<Tween> Move<T>(List<int> sources, List<int> targets)
        where T : TileObject
    {
        List<Tween> moves = [];
        foreach (var (source, target) in sources.Zip(targets))
        foreach (var thing in GameEngine.MovingOn(source).OfType<T>())
            moves.Add(thing.Object.MoveTo(Coordinate.ToPosition(target), ROTATE_DURATION));
        return moves;
    }

    // --- the player's touch ------------------------------------------------------

    /// <summary>From now on the gear of the cell turns the other way.</summary>
    public void Flip(int index, Action callback)
    {
        if (GetObstacle<ObstacleGear>(index) is not { Data: var data } gear)
        {
            callback();
            return;
        }
        Play("gear_flip");
        GameEngine.IS_TOUCHABLE = false;
        var label = data.isCW ? FLIP : FLIP_CCW;
        data.rotateDirection = data.isCW ? GearData.CCW : GearData.CW;
        // The same place, counted the other way round.
        if (data.angle != 1)
            data.angle = Places + 2 - data.angle;
        gear.PlayOnce(
            label,
            () =>
            {
                GameEngine.IS_TOUCHABLE = true;
                callback();
            }
        );
    }
}
