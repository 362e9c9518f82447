/*
 * Damage to the king piles up in one sum until CheckDamage takes it from his strength, redraws the
 * gauge and marks needFlow when his status has risen. RunFlow looks for that mark. The first run
 * in a turn removes the minions and leads to the sliding of the blocks; the second calls new
 * minions from the lists of his current step and clears the mark. The two done flags tell the runs
 * apart, and Reset clears them for the next turn.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>
/// The king gathers the hits of all his cells. Each time that he has lost a third of his strength he sends all minions away,
/// lets the blocks fall, and calls those that his stage lists. His step comes twice in a turn for that.
/// </summary>
public sealed class KingMinionHandler : ObstacleHandler
{
    const float ShrinkSeconds = 0.4f,
        SummonSeconds = 0.2f;

    /// <summary>Into so many parts his gauge is divided.</summary>
    const int GaugeParts = 15;

    /// <summary>
    /// Gathers until CheckDamage takes it as one blow from the first king and sets it back to 0.
    /// </summary>
    int _damage;

    public KingMinionHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    /// <summary>He has sent the minions away in this turn.</summary>
    public bool IsFirstFlowDone { get; private set; }

    /// <summary>He has called new ones in this turn.</summary>
    public bool IsSecondFlowDone { get; private set; }

    IEnumerable<ObstacleKingMinion> Kings => GetObstacleList().OfType<ObstacleKingMinion>();

    // --- hits ------------------------------------------------------------------

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    public override void CheckHit(int index, ERemoveBlockInfo kind) => CheckHit(index, kind, subDamage: 0);

    public void CheckHit(int index, ERemoveBlockInfo kind, int subDamage)
    {
        // Any of his cells counts, not just the one in king.Index.
        if (Kings.Any(king => king.Covers(index)))
            _damage += subDamage + KingMinionData.GetDamage(kind);
    }

    public void CheckHitAll(int damage, ERemoveBlockInfo hitType)
    {
        foreach (var king in Kings)
            CheckHit(king.Index, hitType, damage);
    }

    public override void CheckDamage()
    {
        if (_damage < 1 || Kings.FirstOrDefault() is not { Data: var data } king)
            return;
        SoundManager.Instance.Play($"hit_king_bliv{RandomHelper.Range(1, 4)}", "no_group");
        data.Hit(_damage);
        GameEngine.gameEffector.DisplayMinionDamageAnimation(king.Object.Position2, _damage);
        _damage = 0;
        king.DisplayHitAnimation(data);
        // Rounding up leaves a king with any strength at least one part. Of 30, 29 left gives 14.5
        // and so 15, which keeps the gauge hidden; 28 gives hp_14 and shows it; 0 gives hp_00.
        var parts = (int)MathF.Ceiling((float)data.hp * GaugeParts / data.king_hp);
        king.UpdateKingGauge($"hp_{parts:D2}", show: parts < GaugeParts);
        // Once set, the mark outlasts later hits until the summons clear it. Storing the status in
        // lastHp afterwards keeps the same loss from setting it again.
        data.needFlow |= data.GetStatus() > data.lastHp;
        data.lastHp = data.GetStatus();
        Layer.SetMinionHit();
        if (data.hp == 0)
            Die(king);
    }

    void Die(ObstacleKingMinion king)
    {
        Play("explosion_king_bliv");
        // He leaves the board now, but his view stays for the animation, which gets king.Destroy
        // as its callback.
        Destroy(king, isDestroyView: false);
        king.DisplayDieAnimation(king.Destroy);
    }

    // --- the turn ----------------------------------------------------------------

    public override bool CheckFlowToStart() => IsExist() && !(IsFirstFlowDone && IsSecondFlowDone);

    protected override void RunFlow()
    {
        alreadyWorked = false;
        var weakened = Kings.Where(static king => king.Data.needFlow).ToList();
        // With work to do, the blocks slide next. With none, no process is started, so the step
        // has to be ended by hand below.
        NextFlow = weakened.Count > 0 ? EGameFlow.FLOW_SLIDING_EXIST_BLOCK : EGameFlow.FLOW_OBSTACLE_START;
        PROCESS_COUNT += weakened.Count;
        foreach (var king in weakened)
            StartCoroutineFlow(king);
        if (weakened.Count == 0)
            CheckFlowComplete(false);
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        var king = (ObstacleKingMinion)args[0];
        // needFlow is still set after the first run, so the same king comes here again and, with
        // only the first flag set, goes on to the summons.
        if (!IsFirstFlowDone || IsSecondFlowDone)
        {
            yield return Co_DestroyAllMinions();
            IsFirstFlowDone = true;
            yield break;
        }
        yield return Co_CreateMinions(king, king.Data);
        king.Data.needFlow = false;
        IsSecondFlowDone = true;
    }

    public override void Reset()
    {
        IsFirstFlowDone = IsSecondFlowDone = false;
        base.Reset();
    }

    /// <summary>They go without a cry, and no lock counts them.</summary>
    IEnumerator Co_DestroyAllMinions()
    {
        foreach (var minion in Layer.GetAllMinion())
        {
            Layer.RemoveObstacle(minion, isDestroyView: false, isCheckMission: true);
            (minion as ObstacleMinion)?.DisplayDieAnimation(minion.Destroy);
            (minion as ObstacleFakeNinja)?.DisplayDieAnimation(minion.Destroy);
        }
        // Waits one frame only; the dying animations run on by themselves.
        yield return null;
    }

    IEnumerator Co_CreateMinions(ObstacleKingMinion king, KingMinionData data)
    {
        var ready = new WaitForSignal();
        king.DisplayAttackReadyAnimation(data, ready.Signal);
        yield return ready.Wait();
        // Each summons is waited for before the next begins.
        foreach (var minion in MinionsOf(data))
            yield return Co_Summon(king, minion);
        king.DisplayIdleAnimation(data);
    }

    IEnumerator Co_Summon(ObstacleKingMinion king, MinionData minion)
    {
        // Counts three endings: the shrinking of the block, that of the obstacle, and the king's
        // gesture. The minion is created only at 0, so a callback that doesn't come would hold up
        // the whole step.
        var running = 3;
        LayerBlock!.RemoveBlockWithScaleAnimation(minion.index, () => running--, ShrinkSeconds);
        Layer.RemoveObstacleWithScaleAnimation(minion.index, () => running--, ShrinkSeconds);
        Play("create_minion");
        king.DisplayAttackAnimation(king.Data, () => running--);
        yield return Wait.Seconds(SummonSeconds);

        DisplaySummon(minion);
        Play("create_lightning");
        yield return Wait.For(() => running == 0);

        Layer.CreateObstacleHasData(minion, isAddList: true);
        Layer.SetMinionSummon(minion.Kind);
    }

    void DisplaySummon(MinionData minion)
    {
        if (App.IsHeadless)
            return;
        var effect = GameEngine.gameEffector.GetBoneEffect(
            EInGameEffect.DB_MINION_SUMMON,
            Coordinate.ToPosition(minion.index)
        );
        effect.PlayAndHide("play");
        effect.GotoAndPlayAtBone(GetLabelByType(minion.Kind), "minion");
    }

    /// <summary>
    /// ICE_MINION gives ice; a value without a name gives an empty label.
    /// </summary>
    public static string GetLabelByType(EObstacleType kind) =>
        Enum.GetName(kind)?.Split('_')[0].ToLowerInvariant() ?? "";

    /// <summary>Whom he calls now. What the stage names wrongly is reported and left out.</summary>
    static IEnumerable<MinionData> MinionsOf(KingMinionData king)
    {
        var step = king.GetStepInfo();
        if (step.hpList.Count != step.indexList.Count || step.typeList.Count != step.indexList.Count)
            KzmDebug.LogWarning($"The king's lists for {king.GetStatus()} differ in length");
        // Zip stops at the shortest list: three cells with two strengths give at most two minions.
        foreach (var (cell, strength, kind) in step.indexList.Zip(step.hpList, step.typeList))
        {
            var isPlace = BlockBoard.IsVaildArea(cell) && !king.HasIndex(cell);
            if (isPlace && Kinds.NewData(kind) is MinionData minion)
            {
                (minion.index, minion.type, minion.healthPoint) = (cell, (int)kind, strength);
                minion.BindCustomData();
                yield return minion;
            }
            else if (kind != EObstacleType.NONE)
                KzmDebug.LogWarning($"The king can't call {kind} to cell {cell}");
        }
    }
}
