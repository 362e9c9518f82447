/*
 * Takes a horizontal stripe of cells from the minion, drops those it may not cover and claims the
 * rest. The attack grows a vine on each claimed cell at the same time, and each vine keeps its
 * minion as parent and holds the block beneath it.
 */
using ServerStatics;
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Grows vines along its row, over all blocks up to the next obstacle.</summary>
public sealed class VineMinionHandler : MinionHandler
{
    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion)
    {
        var row = GetStripeTargetIndices(
            minion.Index,
            MinionData.EAttackDirection.HORIZONTAL,
            EObstacleType.VINE,
            checkObstacle: true,
            checkBlock: true,
            checkSteelBlock: true
        );
        // Drops just these cells; those beyond them stay targets, so the row can have gaps.
        row.RemoveAll(cell => InGameTypeHelper.IsRandomBliv(GameEngine.GetBlock(cell)));
        return Claim(row);
    }

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> targets)
    {
        Play("create_vine");
        return Co_Together(targets.Select(cell => Co_Grow(minion, cell)));
    }

    IEnumerator Co_Grow(ObstacleMinion minion, int cell)
    {
        var speed = Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.vine_minion_make_vine);
        yield return GameEngine.gameEffector.PlayToEnd(EInGameEffect.DB_VINE, "create", cell, speed);
        var vine = ObstacleData.CreateObstacleData<VineData>(EObstacleType.VINE, cell, hp: 1);
        vine.parent = minion;
        Layer.CreateObstacleHasData(vine, isAddList: true);
        // The block is held only once its vine exists; a cell without a block is passed over.
        GameEngine.GetBlock(cell)?.SetBlockState(EBlockState.CATCH);
    }
}
