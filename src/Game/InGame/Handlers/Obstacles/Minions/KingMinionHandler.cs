using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>
/// The king gathers the hits of all his cells. Each time that he has lost a third of his strength he sends all minions away,
/// lets the blocks fall, and calls those that his stage lists.
/// </summary>
public sealed class KingMinionHandler : ObstacleHandler, IHammerTarget
{
    const float ShrinkSeconds = 0.4f,
        SummonSeconds = 0.2f;

    int _damage;

    /// <summary>The others are gone, and nobody has been called yet.</summary>
    bool _isCleared;

    public KingMinionHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    ObstacleKingMinion? King => GetObstacleList().FirstOrDefault() as ObstacleKingMinion;

    // --- hits ------------------------------------------------------------------

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (King is not { } king)
            return;
        _damage += KingMinionData.GetDamage(kind) * ((king.Covers(index) ? 1 : 0) + (around?.Count(king.Covers) ?? 0));
    }

    public void CheckHitAll(int damage) => _damage += damage;

    public override void CheckDamage()
    {
        if (_damage == 0 || King is not { } king)
            return;
        Layer.SetMinionHit();
        SoundManager.Instance.Play($"hit_king_bliv{RandomHelper.Range(1, 4)}", ESoundGroup.SFX_INGAME);
        king.Data.Hit(_damage);
        GameEngine.gameEffector.DisplayMinionDamageAnimation(king.Object.Position2, _damage);
        _damage = 0;
        king.DisplayHitAnimation();
        king.Data.needFlow |= king.Data.GetStatus() > king.Data.lastHp;
        king.Data.lastHp = king.Data.GetStatus();
        if (king.HpValue > 0)
            return;
        Play("explosion_king_bliv");
        Destroy(king);
    }

    // --- the turn ----------------------------------------------------------------

    /// <summary>His step comes twice in a turn: first the others go, then new ones come.</summary>
    public override bool CheckFlowToStart() => King is { Data.needFlow: true };

    protected override void RunFlow()
    {
        alreadyWorked = false;
        PROCESS_COUNT++;
        NextFlow = EGameFlow.FLOW_SLIDING_EXIST_BLOCK;
        StartCoroutineFlow();
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        _isCleared = !_isCleared;
        if (!_isCleared)
            yield return Co_CreateMinions(King!);
        else
            foreach (var minion in Layer.GetAllMinion())
                Layer.RemoveObstacle(minion, isDestroyView: true, isCheckMission: true);
    }

    public override void Reset()
    {
        base.Reset();
        NextFlow = EGameFlow.FLOW_OBSTACLE_START;
    }

    IEnumerator Co_CreateMinions(ObstacleKingMinion king)
    {
        yield return king.PlayToEnd($"attack_ready_{king.Data.GetHPLabel()}");
        foreach (var minion in MinionsOf(king.Data.GetStepInfo()))
        {
            Play("create_minion");
            var attack = king.PlayToEnd($"attack_{king.Data.GetHPLabel()}");
            var busy = 2;
            GameEngine.blockBoard!.RemoveBlockWithScaleAnimation(minion.index, () => busy--, ShrinkSeconds);
            Layer.RemoveObstacleWithScaleAnimation(minion.index, () => busy--, ShrinkSeconds);
            yield return Wait.Seconds(SummonSeconds);
            Play("create_lightning");
            GameEngine.gameEffector.DisplaySummon(minion);
            while (busy > 0)
                yield return null;
            yield return attack;
            Layer.CreateObstacleHasData(minion, isAddList: true);
            Layer.SetMinionSummon(minion.Kind);
        }
        king.PlayIdle();
        king.Data.needFlow = false;
    }

    /// <summary>What the stage names wrongly is reported and left out.</summary>
    static IEnumerable<MinionData> MinionsOf(KingStepInfo step)
    {
        foreach (var (cell, strength, kind) in step.indexList.Zip(step.hpList, step.typeList))
        {
            if (
                BlockBoard.IsVaildArea(cell)
                && new ObjectCreationData(cell, kind, strength, 0, isBlackHole: false).obstacle_data
                    is MinionData minion
            )
                yield return minion;
            else if (kind != EObstacleType.NONE)
                KzmDebug.LogWarning($"The king can't call {kind} to cell {cell}");
        }
    }
}
