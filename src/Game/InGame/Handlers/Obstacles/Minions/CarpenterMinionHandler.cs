using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Walks over the board and leaves wood behind. Where it can't go it builds under itself; standing on wood it fears no plain match.</summary>
public sealed class CarpenterMinionHandler : MinionHandler
{
    const int MostWood = 5;
    const double WindUpSeconds = 0.2,
        MOVE_TIME = 0.3;

    public override void CheckHit(Obstacle carpenter, ERemoveBlockInfo kind)
    {
        if (RemoveBlocksInfo.IsSpecialExplode(kind) || WoodOn(carpenter.Index) == 0)
            base.CheckHit(carpenter, kind);
    }

    int WoodOn(int cell) => Layer.GetObstacle(EObstacleType.WOOD, cell)?.HpValue ?? 0;

    // --- where to ----------------------------------------------------------------

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion)
    {
        var data = (CarpenterMinionData)minion.Data;
        if (data.movingType == (int)MinionData.EMovingType.SPECIFIC)
            return ClaimFirst(
                [IndexChecker.CalcDirection(minion.Index, data.GetNextWay()), minion.Index],
                cell => cell == minion.Index || CanEnter(cell)
            );
        var next = ClaimFirst(
            Shuffled(IndexChecker.GetFourDirectionIndices(minion.Index)).OrderBy(RankOf),
            cell => CanEnter(cell) && RankOf(cell) is not null
        );
        // It doesn't leave its wood for a thicker one.
        return next is [var cell] && WoodOn(minion.Index) < WoodOn(cell) ? [minion.Index] : next;
    }

    bool CanEnter(int cell) =>
        StageData!.IsStageExist(cell, false)
        && Layer
            .GetObstacle(cell)
            .TrueForAll(static obstacle => obstacle is { Type: EObstacleType.WOOD, IsActive: true });

    /// <summary>How much it wants to go there; the smallest most, none not at all.</summary>
    int? RankOf(int cell)
    {
        foreach (var (rank, wanted) in CarpenterMinionData.GetPriorityList().Index())
            if (Holds(cell, wanted))
                return rank;
        return null;
    }

    bool Holds(int cell, PriorityData wanted) =>
        wanted.objectType switch
        {
            PriorityData.EObjectType.BLOCK => (int?)GameEngine.GetBlock(cell)?.Type == wanted.type,
            PriorityData.EObjectType.OBSTACLE => WoodOn(cell) == wanted.hp,
            _ => GameEngine.GetBlock(cell) is null && WoodOn(cell) == 0,
        };

    // --- building ------------------------------------------------------------------

    /// <summary>Each hammers when it builds.</summary>
    protected override IEnumerator Co_DisplayAttackAnimationAll()
    {
        yield break;
    }

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> cells)
    {
        Build(minion.Index);
        Play("attack_carpenter_minion");
        var hammering = GameEngine.RunTurn(minion.Co_DisplayAttackAnimation(), Layer);
        yield return Wait.Seconds(WindUpSeconds);
        yield return minion.Object.MoveTo(Coordinate.ToPosition(cells[0]), MOVE_TIME);
        minion.Index = cells[0];
        GameEngine.RemoveBlock(cells[0], checkMission: false);
        yield return hammering;
    }

    void Build(int cell)
    {
        Play("create_wood_by_carpenter");
        if (Layer.GetObstacle(EObstacleType.WOOD, cell) is not { } wood)
            Layer.CreateObstacleHasData(
                ObstacleData.CreateObstacleData(EObstacleType.WOOD, cell, hp: 1),
                isAddList: true
            );
        else if (wood.HpValue < MostWood)
        {
            wood.Data!.hp++;
            wood.Refresh(wood.Data);
        }
    }
}
