using ServerStatics;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Each gear turns the ring of cells around it by one place in every turn, one gear after another.</summary>
public sealed class GearHandler : UnhurtHandler
{
    const float ROTATE_DURATION = 0.2f;
    const string Sounds = "ingame";

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    protected override void RunFlow() => StartCoroutineFlow();

    protected override void FlowComleteFunction() => LayerBlock!.CheckAndApplyTriggerGoal();

    protected override IEnumerator Co_Running(object[] args)
    {
        foreach (
            var gear in GetObstacleList()
                .Cast<ObstacleGear>()
                .OrderBy(static gear => gear.Data!.priority)
                .ThenBy(static gear => gear.Index)
                .ToList()
        )
        {
            SoundManager.Instance.Play("gear_rotate", Sounds);
            gear.dragon_bone_object!.SetTimeScale(
                Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.gear_rotate)
            );
            yield return gear.WindUp();
            var turning = gear.Turn();
            yield return Rotate(gear.Index, gear.Data!.isCW);
            yield return turning;
            gear.PlayIdle();
        }
    }

    /// <summary>Cells that don't exist, or that something larger covers, are passed over.</summary>
    IEnumerator Rotate(int index, bool isCW)
    {
        var ring = IndexChecker.GetEightDirectionIndices(index, isCW).FindAll(GameEngine.CanCarry);
        List<int> targets = [.. ring.Skip(1), .. ring.Take(1)];
        var group = new GroupActivity();
        foreach (var (cell, target) in ring.Zip(targets))
        foreach (var thing in GameEngine.MovingOn(cell))
            group.AddActor(thing, new FromIndexMoveActivity(target, ROTATE_DURATION));
        yield return group.Co_Play();
        GameEngine.ShiftBlocks(ring);
        GameEngine.RotateObstacleData(ring, targets);
    }

    /// <summary>The player has touched a gear: from now on it turns the other way.</summary>
    public void Flip(int index, Action callback)
    {
        SoundManager.Instance.Play("gear_flip", Sounds);
        GameEngine.RunTurn(Co_Flip(GetObstacle<ObstacleGear>(index), callback), Layer);
    }

    static IEnumerator Co_Flip(ObstacleGear? gear, Action callback)
    {
        yield return gear?.Flip();
        callback();
    }
}
