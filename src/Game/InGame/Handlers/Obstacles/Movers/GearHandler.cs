using ServerStatics;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Each gear turns the ring of cells around it by one place in every turn, one gear after another.</summary>
public sealed class GearHandler : UnhurtHandler
{
    const double ROTATE_DURATION = 0.2;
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
        var ring = IndexChecker
            .GetEightDirectionIndices(index, isCW)
            .FindAll(cell => BoardMove.CanEnter(GameEngine, cell));
        var move = new BoardMove(GameEngine);
        for (var i = 0; i < ring.Count; i++)
        {
            var next = ring[(i + 1) % ring.Count];
            move.Send(ring[i], next, BoardMove.Glide(next, ROTATE_DURATION));
        }
        return move.Run();
    }

    /// <summary>The player has touched a gear: from now on it turns the other way.</summary>
    public IEnumerator Flip(int index)
    {
        SoundManager.Instance.Play("gear_flip", Sounds);
        return ((ObstacleGear)GetObstacle(index)!).Flip();
    }
}
