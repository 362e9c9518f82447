using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

/// <summary>Steals moves, and gives them back when it is beaten.</summary>
public sealed class LupinMinionHandler : MinionHandler
{
    static LupinMinionData DataOf(ObstacleMinion minion) => (LupinMinionData)minion.Data;

    /// <summary>It reaches for the moves, wherever it stands; not for more than there are.</summary>
    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion) =>
        GameInfo.INDEX_REMAIN_TURN > 0 ? [minion.Index] : [];

    protected override IEnumerator Co_AttackAll(List<(ObstacleMinion Minion, List<int> Cells)> attacks)
    {
        var thieves = attacks.Take(GameInfo.INDEX_REMAIN_TURN).Select(static attack => attack.Minion).ToList();
        yield return GameEngine.gameEffector.Co_StealTurns([.. thieves.Select(static thief => thief.Object.Position2)]);
        foreach (var thief in thieves)
        {
            DataOf(thief).stolenTurn++;
            thief.Refresh(thief.Data);
        }
    }

    protected override void Die(ObstacleMinion minion)
    {
        base.Die(minion);
        if (DataOf(minion).stolenTurn > 0 && !GameEngine.IsLastBlivRunning)
            GameEngine.gameEffector.ReturnTurns(minion.Object.Position2, DataOf(minion).stolenTurn);
    }
}
