using ServerStatics;
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Grows vines along its row, over all blocks up to the next obstacle.</summary>
public sealed class VineMinionHandler : MinionHandler
{
    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion)
    {
        IEnumerable<int> Side(EDirection direction) =>
            GetWay(minion.Index, direction, passed: EObstacleType.VINE)
                .TakeWhile(cell => !InGameTypeHelper.IsSteelBlock(GameEngine.GetBlock(cell)));
        return ClaimAll(
            Side(EDirection.RIGHT).Concat(Side(EDirection.LEFT)),
            cell =>
                GameEngine.GetBlock(cell) is { } block
                && !InGameTypeHelper.IsTriggerBlock(block)
                && !InGameTypeHelper.IsRandomBliv(block)
        );
    }

    /// <summary>A vine of this row has broken.</summary>
    public void HitRow(int index, int damage)
    {
        foreach (var minion in Minions.Where(minion => IndexChecker.IsSameRow(minion.Index, index)).ToList())
            AddDamage(minion, damage);
    }

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> cells)
    {
        Play("create_vine");
        return Co_Together(cells.Select(cell => Co_Grow(minion, cell)));
    }

    IEnumerator Co_Grow(ObstacleMinion minion, int cell)
    {
        yield return GameEngine.gameEffector.PlayToEnd(
            "db_vine",
            "create",
            cell,
            Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.vine_minion_make_vine)
        );
        var vine = ObstacleData.CreateObstacleData<VineData>(EObstacleType.VINE, cell, hp: 1);
        vine.parent = minion;
        Layer.CreateObstacleHasData(vine, isAddList: true);
        GameEngine.GetBlock(cell)?.SetBlockState(EBlockState.CATCH);
    }
}
