/*
 * Runs the meal of greedy minions, from choosing the blocks to gaining or losing hit points.
 * GetAttackTargetIndices claims the free, edible cells around the minion, and Co_Running takes
 * them through eating, reckoning and digesting. The counts of eaten blocks pass between these
 * steps in the minion's data. Animations report their end through signals, so each display method
 * must call its callback or the turn stands still. A meal can kill, and then Co_Running itself
 * calls Die.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Eats the blocks around it. Plain ones heal it; a special one upsets its stomach.</summary>
public sealed class GreedyMinionHandler : MinionHandler
{
    const string LABEL_EAT = "_eat",
        LABEL_PLUS = "_plus",
        LABEL_MINUS = "_minus";

    const float EatSeconds = 0.4f;
    const int DamageOfSpecial = 5;

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion) =>
        Claim(Around(minion.Index).FindAll(cell => IsFree(cell) && IsEdible(GameEngine.GetBlock(cell))));

    /// <summary>
    /// The key is refused only as a common block; whatever passes as a matchable mission block is
    /// edible regardless of the first test.
    /// </summary>
    static bool IsEdible(Block? block) =>
        InGameTypeHelper.IsCommonBlock(block) && block.Type != EBlockType.ENERGY_LOCK_KEY
        || InGameTypeHelper.IsMatchableMissionBlock(block);

    protected override void RunFlow() => StartAttacks(afterwards: EGameFlow.FLOW_SLIDING_EXIST_BLOCK);

    protected override IEnumerator Co_Running(ObstacleMinion minion, List<int> targets)
    {
        var data = (GreedyMinionData)minion.Data;
        // Counts the blocks while they are still on their cells, before the removal starts.
        SetEatenData(data, targets);
        var (swallowed, chewed) = (new WaitForSignal(), new WaitForSignal());
        DisplayBlockRemoveAnimation(targets, swallowed.Signal);
        DisplayAttackAnimation(minion, data, chewed.Signal);
        Play("eat_greedy_minion");
        // The blocks and the chewing may end in either order; both must be over before the hit
        // points change.
        yield return Wait.For(() => swallowed.signal && chewed.signal);

        var damage = GetDamageInfo(data);
        SetHp(data, damage);
        minion.RefreshGauge(data.hp);
        var digested = new WaitForSignal();
        // The label is taken after SetHp, so the digesting already shows the new state of health.
        DisplayDigestAnimation(minion, damage, GetHPLabel(data), digested.Signal);
        yield return digested.Wait();

        if (data.hp > 0)
            minion.DisplayIdleAnimation(GetHPLabel(data));
        else
            Die(minion);
    }

    // --- what the meal does --------------------------------------------------------

    void SetEatenData(GreedyMinionData data, List<int> targets)
    {
        var (specialCount, normalCount) = (0, 0);
        foreach (var block in targets.Select(cell => GameEngine.GetBlock(cell)).OfType<Block>())
            SetEatenInfo(block, ref specialCount, ref normalCount);
        (data.eatenSpecialCount, data.eatenNormalCount) = (specialCount, normalCount);
    }

    /// <summary>
    /// Special blivs and fire crackers count as special, everything else as normal.
    /// </summary>
    static void SetEatenInfo(Block block, ref int specialCount, ref int normalCount)
    {
        if (InGameTypeHelper.IsSpecialBliv(block) || InGameTypeHelper.IsFireCracker(block))
            specialCount++;
        else
            normalCount++;
    }

    /// <summary>Below zero it heals.</summary>
    static int GetDamageInfo(GreedyMinionData data) =>
        data.eatenSpecialCount > 0 ? DamageOfSpecial * data.eatenSpecialCount : -data.eatenNormalCount;

    /// <summary>
    /// A negative damage adds. With 20 health points, 19 and a damage of -3 give 20, not 22; 4 and
    /// a damage of 10 give 0, which Co_Running takes as death.
    /// </summary>
    static void SetHp(GreedyMinionData data, int damage) => data.hp = Math.Clamp(data.hp - damage, 0, data.healthPoint);

    // --- what is seen of it --------------------------------------------------------

    void DisplayBlockRemoveAnimation(List<int> targets, Action onDone)
    {
        // Each removal counts down and the last one reports, so onDone comes once. It comes only
        // from a removal, so the list must hold at least one cell.
        var left = targets.Count;
        foreach (var cell in targets)
            LayerBlock!.RemoveBlockWithScaleAnimation(cell, CountOne, EatSeconds);

        void CountOne()
        {
            left--;
            if (left == 0)
                onDone();
        }
    }

    void DisplayAttackAnimation(Obstacle minion, GreedyMinionData data, Action onDone) =>
        minion.GotoAndPlay(ObstacleMinion.ATTACK_ + GetHPLabel(data) + LABEL_EAT, onDone);

    /// <summary>
    /// The sign picks the animation: two specials make 10 and show a loss, three plain blocks alone
    /// make -3 and show a gain. With 0 there is nothing to play, so onDone is called at once to
    /// release the waiting coroutine.
    /// </summary>
    void DisplayDigestAnimation(ObstacleMinion minion, int damage, string hpLabel, Action onDone)
    {
        if (damage > 0)
        {
            Play("hp_minus_greedy_minion");
            minion.GotoAndPlay(ObstacleMinion.ATTACK_ + hpLabel + LABEL_MINUS, onDone);
            GameEngine.gameEffector.DisplayMinionDamageAnimation(minion.Index, damage);
        }
        else if (damage < 0)
        {
            Play("hp_plus_greedy_minion");
            minion.GotoAndPlay(ObstacleMinion.ATTACK_ + hpLabel + LABEL_PLUS, onDone);
            // The amount is handed on with its minus sign.
            GameEngine.gameEffector.DisplayMinionHealAnimation(minion.Index, damage);
        }
        else
            onDone();
    }
}
