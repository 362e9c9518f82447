/*
 * Each ninja claims one free cell, jumps, and replaces the block there by a false ninja that
 * copies its state. The first process to run starts the jump of all, and each process then waits a
 * fixed time instead of the end of the animation. Gauges are shown and hidden for both sorts
 * together.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Puts false ninjas on the board, and often changes places with them.</summary>
public sealed class NinjaMinionHandler : MinionHandler
{
    const double JumpSeconds = 0.35;

    bool isFakeNinjaAttacked;

    /// <summary>A touch must not tell the false ones from the true.</summary>
    public override void ShowGauge(int index)
    {
        Layer.GetHandler<FakeNinjaHandler>()?.ShowGauge(index);
        base.ShowGauge(index);
    }

    public override void HideGaugeAll()
    {
        Layer.GetHandler<FakeNinjaHandler>()?.HideGaugeAll();
        base.HideGaugeAll();
    }

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion) =>
        ClaimFirst(
            Shuffled(GetAttackTargetIndicesByAttackType((NinjaMinionData)minion.Data)),
            cell => IsFree(cell) && CanReplace(GameEngine.GetBlock(cell))
        );

    static bool CanReplace(Block? block) =>
        !InGameTypeHelper.IsSteelBlock(block)
        && !InGameTypeHelper.IsMissionBlock(block)
        && block is not { Type: EBlockType.ENERGY_LOCK_KEY };

    protected override void RunFlow() => StartAttacks(afterwards: EGameFlow.FLOW_OBSTACLE_START);

    /// <summary>All of them jump, the false ones too, and nobody waits until they have landed.</summary>
    protected override IEnumerator Co_Running(ObstacleMinion minion, List<int> targets)
    {
        // Each ninja with a target has its own process, but the flag lets only the first start the
        // jumps; Reset clears it for the next turn.
        if (!isFakeNinjaAttacked)
        {
            isFakeNinjaAttacked = true;
            Layer.DisplayFakeNinjaAttack();
            StartAttackAnimationAll();
        }
        yield return Wait.Seconds(JumpSeconds);
        yield return Co_Attack(minion, targets);
    }

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> targets)
    {
        GameEngine.RemoveBlock(targets[0], checkMission: false);
        var record = ObstacleData.CreateObstacleData<FakeNinjaData>(EObstacleType.FAKE_NINJA, targets[0], hp: 1);
        // The false one has an hp of 1; status, fakeHp and maxHp only repeat what the true one has
        // at this moment.
        record.status = GetStatusByHpLabel(GetHPLabel(minion.Data));
        record.fakeHp = minion.HpValue;
        record.maxHp = minion.MaxHp();
        var fake = Layer.CreateObstacleHasData(record, isAddList: true)!;
        ((ObstacleNinjaMinion)minion).AppearLikeFake();
        Play("create_fake_ninja");
        var tradesPlaces = Rand.Game.Range(0, 2) == 0;
        // Index and position must change together, or a view would stand on another cell than its
        // ninja. With 12 and 30, the true one goes to 30 and the false one to 12.
        if (tradesPlaces)
        {
            (minion.Index, fake.Index) = (fake.Index, minion.Index);
            (minion.Object.Position2, fake.Object.Position2) = (fake.Object.Position2, minion.Object.Position2);
        }
        yield return null;
    }

    static FakeNinjaData.EStatus GetStatusByHpLabel(string label)
    {
        // Upper or lower case doesn't matter; a label that names no status is logged and taken as
        // HIGH.
        if (Enum.TryParse(label, ignoreCase: true, out FakeNinjaData.EStatus status))
            return status;
        KzmDebug.LogError("[NinjaMinionHandler] Fake ninja has wrong hp label!!!");
        return FakeNinjaData.EStatus.HIGH;
    }

    public override void Reset()
    {
        isFakeNinjaAttacked = false;
        base.Reset();
    }
}
