/*
 * Lets frog minions turn water tiles into ground and, on death, ground back into water. The cells
 * found by GetAttackTargetIndices are drained together by Co_Attack, while Die floods the frog's
 * surroundings before the base method runs. Both update the mission count once, after all their
 * tiles have changed.
 */
using static Zemvora2.MinionData;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Drinks the water of its row and column, and leaves a pool when it is beaten.</summary>
public sealed class FrogMinionHandler : MinionHandler
{
    /// <summary>
    /// Integer division sets the limit: with 5 health points it is 2, so 3 is still high and 2 is
    /// low.
    /// </summary>
    public override string GetHPLabel(MinionData data) =>
        data.hp > data.healthPoint / 2 ? ObstacleMinion.HIGH : ObstacleMinion.LOW;

    /// <summary>Every obstacle ends a line, so the water under a tank is out of its reach.</summary>
    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion)
    {
        List<int> cross = [.. Line(EAttackDirection.HORIZONTAL), .. Line(EAttackDirection.VERTICAL)];
        return Claim(cross.FindAll(cell => LayerBoard!.Exist(cell, EBoardType.WATER_TILE)));

        List<int> Line(EAttackDirection direction) =>
            GetStripeTargetIndices(minion.Index, direction, EObstacleType.NONE, checkObstacle: true);
    }

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> targets)
    {
        Play("drain_water");
        yield return Co_Together(targets.Select(Co_Drain));
        GameEngine.UpdateMissionCount();
    }

    IEnumerator Co_Drain(int cell)
    {
        // The tile is already ground while the film plays.
        LayerBoard!.ChangeTypeBoardTile(cell, EBoardType.GROUND_TILE);
        yield return GameEngine.gameEffector.PlayFilmToEnd(EInGameEffect.SA_ABSORB_WATER_TILE, cell);
    }

    protected override void Die(ObstacleMinion minion)
    {
        ChangeGroundTileToWaterTile(minion.Index);
        base.Die(minion);
    }

    void ChangeGroundTileToWaterTile(int index)
    {
        // The frog's own cell is added without the obstacle test, which the frog standing there
        // would fail.
        var pool = Around(index).Where(cell => !Layer.IsExist(cell)).Append(index);
        foreach (var cell in pool)
            LayerBoard!.ChangeGroundTileToWaterTile(cell, EBoardType.WATER_TILE, showEffect: true, countMission: false);
        GameEngine.UpdateMissionCount();
    }
}
