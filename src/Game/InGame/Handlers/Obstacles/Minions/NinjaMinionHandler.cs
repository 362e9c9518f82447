using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Puts false ninjas on the board, and often changes places with them.</summary>
public sealed class NinjaMinionHandler : MinionHandler
{
    const double JumpSeconds = 0.35;

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion) =>
        ClaimFirst(
            Shuffled(((RangeableMinionData)minion.Data).GetRange()),
            cell => IsFree(cell) && CanGo(GameEngine.GetBlock(cell))
        );

    static bool CanGo(Block? block) =>
        !InGameTypeHelper.IsSteelBlock(block)
        && !InGameTypeHelper.IsMissionBlock(block)
        && block is not { Type: EBlockType.ENERGY_LOCK_KEY };

    /// <summary>The false ones join in, and nobody waits until they have landed.</summary>
    protected override IEnumerator Co_DisplayAttackAnimationAll()
    {
        Layer.DisplayFakeNinjaAttack();
        foreach (var ninja in Minions)
            ninja.PlayOnce($"attack_{ninja.HPLabel}");
        yield return Wait.Seconds(JumpSeconds);
    }

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> cells)
    {
        GameEngine.RemoveBlock(cells[0], checkMission: false);
        var record = ObstacleData.CreateObstacleData<FakeNinjaData>(EObstacleType.FAKE_NINJA, cells[0], hp: 1);
        (record.fakeHp, record.maxHp) = (minion.HpValue, minion.Data.healthPoint);
        record.status = Enum.Parse<FakeNinjaData.EStatus>(minion.HPLabel, ignoreCase: true);
        var fake = Layer.CreateObstacleHasData(record, isAddList: true)!;
        Play("create_fake_ninja");
        if (Rand.Game.Range(0, 2) == 0)
        {
            (minion.Index, fake.Index) = (fake.Index, minion.Index);
            (minion.Object.Position2, fake.Object.Position2) = (fake.Object.Position2, minion.Object.Position2);
        }
        yield break;
    }
}
