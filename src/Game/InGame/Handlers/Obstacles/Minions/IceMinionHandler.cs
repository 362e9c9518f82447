namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Freezes the blocks around it, and those that are frozen once more.</summary>
public sealed class IceMinionHandler : MinionHandler
{
    const int MostLayers = 2;

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion) =>
        ClaimAll(IndexChecker.GetEightDirectionIndices(minion.Index, isCW: true), CheckPossibleToAttack);

    bool CheckPossibleToAttack(int cell) =>
        GameEngine.GetBlock(cell) is not null
        && Layer
            .GetObstacle(cell)
            .TrueForAll(static obstacle => obstacle is { Type: EObstacleType.ICE_1, HpValue: < MostLayers });

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> cells) =>
        Co_Together(cells.Select(Co_Freeze));

    IEnumerator Co_Freeze(int cell)
    {
        Play("create_ice_by_ice_minion");
        if (Layer.GetSingleObstacle(cell) is { } ice)
        {
            yield return GameEngine.gameEffector.Puff("sa_create_ice_2", cell);
            ice.Data!.hp = MostLayers;
            ice.Refresh(ice.Data);
            yield break;
        }
        yield return GameEngine.gameEffector.Puff("sa_create_ice_1", cell);
        Layer.CreateObstacleHasData(ObstacleData.CreateObstacleData(EObstacleType.ICE_1, cell, hp: 1), isAddList: true);
        GameEngine.GetBlock(cell)?.SetLockWithChangingFace(true);
    }
}
