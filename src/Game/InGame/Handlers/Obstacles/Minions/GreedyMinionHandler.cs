namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Eats the blocks around it. Plain ones heal it; a special one upsets its stomach.</summary>
public sealed class GreedyMinionHandler : MinionHandler
{
    const float EatSeconds = 0.4f;
    const int DamageOfSpecial = 5;

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion) =>
        ClaimAll(
            IndexChecker.GetEightDirectionIndices(minion.Index, isCW: true),
            cell => IsFree(cell) && IsEdible(GameEngine.GetBlock(cell))
        );

    static bool IsEdible(Block? block) =>
        InGameTypeHelper.IsCommonBlock(block) && block.Type != EBlockType.ENERGY_LOCK_KEY
        || InGameTypeHelper.IsMatchableMissionBlock(block);

    static bool IsSpecial(Block? block) =>
        InGameTypeHelper.IsSpecialBliv(block) || InGameTypeHelper.IsFireCracker(block);

    /// <summary>Each opens its mouth when it eats.</summary>
    protected override IEnumerator Co_DisplayAttackAnimationAll()
    {
        yield break;
    }

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> cells)
    {
        NextFlow = EGameFlow.FLOW_SLIDING_EXIST_BLOCK;
        var specials = cells.Count(cell => IsSpecial(GameEngine.GetBlock(cell)));
        var eaten = cells.Count;
        foreach (var cell in cells)
            GameEngine.blockBoard!.RemoveBlockWithScaleAnimation(cell, () => eaten--, EatSeconds);
        Play("eat_greedy_minion");
        yield return minion.PlayToEnd($"attack_{minion.HPLabel}_eat");
        while (eaten > 0)
            yield return null;

        var data = minion.Data;
        var place = Coordinate.ToPosition(minion.Index);
        data.hp = Math.Clamp(
            specials > 0 ? data.hp - DamageOfSpecial * specials : data.hp + cells.Count,
            0,
            data.healthPoint
        );
        minion.SetActiveGauge(true);
        if (specials > 0)
            GameEngine.gameEffector.DisplayMinionDamageAnimation(place, DamageOfSpecial * specials);
        else
            GameEngine.gameEffector.DisplayMinionHealAnimation(place, cells.Count);
        Play(specials > 0 ? "hp_minus_greedy_minion" : "hp_plus_greedy_minion");
        yield return minion.PlayToEnd($"attack_{minion.HPLabel}_{(specials > 0 ? "minus" : "plus")}");
        if (data.hp > 0)
            minion.PlayIdle();
        else
            Die(minion);
    }
}
