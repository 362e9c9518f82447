/*
 * Each ice minion claims the cells around it whose block is bare or under a single layer of ice,
 * and a cell claimed by one is refused to the next in that turn. The claimed cells are then frozen
 * together. A bare one gets ice of strength 1 and a lock on its block, a thin one is raised to 2.
 */
namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Freezes the blocks around it, and those that are frozen once more.</summary>
public sealed class IceMinionHandler : MinionHandler
{
    const int MostLayers = 2;

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion) =>
        Claim(Around(minion.Index).FindAll(CheckPossibleToAttack));

    /// <summary>
    /// An empty obstacle list passes too, so a bare block fits; ice of strength 2 does not.
    /// </summary>
    bool CheckPossibleToAttack(int cell) =>
        GameEngine.GetBlock(cell) is not null && Layer.GetObstacle(cell).TrueForAll(IsThinIce);

    static bool IsThinIce(Obstacle obstacle) => obstacle is { Type: EObstacleType.ICE_1, HpValue: < MostLayers };

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> targets) =>
        Co_Together(targets.Select(Co_Freeze));

    IEnumerator Co_Freeze(int cell)
    {
        Play("create_ice_by_ice_minion");
        return Layer.GetSingleObstacle(cell) is { } ice ? Co_Thicken(ice) : Co_Cover(cell);
    }

    IEnumerator Co_Cover(int cell)
    {
        yield return GameEngine.gameEffector.PlayFilmToEnd(EInGameEffect.SA_CREATE_ICE_1, cell);
        Layer.CreateObstacleHasData(ObstacleData.CreateObstacleData(EObstacleType.ICE_1, cell, hp: 1), isAddList: true);
        GameEngine.GetBlock(cell)?.SetLockWithChangingFace(true);
    }

    IEnumerator Co_Thicken(Obstacle ice)
    {
        yield return GameEngine.gameEffector.PlayFilmToEnd(EInGameEffect.SA_CREATE_ICE_2, ice.Index);
        ice.Data!.hp = MostLayers;
        ice.Refresh(ice.Data);
    }
}
