namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Marks a cell, and puts its block into a cage in the next turn. What stays caged is carried off.</summary>
public sealed class AlienMinionHandler : MinionHandler
{
    readonly OrderedDictionary<ObstacleMinion, List<int>> _targetDic = [];
    readonly List<DragonBonesAnimation> _targetEffectList = [];

    /// <summary>The cages have had their step of this turn.</summary>
    bool isAlienJailWorked;

    /// <summary>Attacks of this turn that still run.</summary>
    int attackCount;

    // --- marks -------------------------------------------------------------------

    public override void ActionBeforeGameStart() => SetTarget();

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion) =>
        GetRangeableAttackTargetIndices(minion);

    void SetTarget()
    {
        _targetDic.Clear();
        HideTargets();
        foreach (var minion in ActiveMinions)
            if (GetAttackTargetIndices(minion) is { Count: > 0 } targets)
                _targetDic[minion] = targets;
        DisplayTarget();
    }

    void DisplayTarget()
    {
        foreach (var targets in _targetDic.Values)
        {
            var marker = GameEngine.gameEffector.GetBoneEffect(
                EInGameEffect.DB_ALIEN_TARGET,
                Coordinate.ToPosition(targets[0])
            );
            _targetEffectList.Add(marker.Play("play"));
        }
    }

    void HideTargets()
    {
        _targetEffectList.ForEach(static marker => marker.Hide());
        _targetEffectList.Clear();
    }

    /// <summary>However one of them goes, all marks go with it. The others still attack the cells that they have chosen.</summary>
    public override void RemoveObstacle(Obstacle obstacle)
    {
        base.RemoveObstacle(obstacle);
        _targetDic.Remove((ObstacleMinion)obstacle);
        HideTargets();
    }

    // --- the turn ------------------------------------------------------------------

    /// <summary>After a hit they don't attack, but they choose other cells.</summary>
    public override bool CheckFlowToStart() => IsTheirTurn;

    protected override void RunFlow()
    {
        if (isHit)
        {
            SetTarget();
            Pass();
            return;
        }
        var attacks = _targetDic.Where(static attack => attack.Key.IsActive).ToList();
        if (attacks.Count == 0 && Layer.GetHandler<AlienJailHandler>()?.IsExist() != true)
        {
            Pass();
            return;
        }
        NextFlow = EGameFlow.FLOW_SLIDING_EXIST_BLOCK;
        attackCount = attacks.Count;
        PROCESS_COUNT += attacks.Count;
        foreach (var (minion, targets) in attacks)
            StartCoroutineFlow(minion, targets);
        StartAttackAnimationAll();
        if (attacks.Count == 0)
            GameEngine.RunTurn(Co_ProcessUpgradeOrKidnap(), Layer);
    }

    protected override IEnumerator Co_Running(ObstacleMinion minion, List<int> targets)
    {
        yield return AttackAnimationEnd;
        var cages = StartCages();
        yield return Co_Attack(minion, targets);
        yield return cages;
    }

    /// <summary>The step of aliens that have no target: only the cages go on.</summary>
    IEnumerator Co_ProcessUpgradeOrKidnap()
    {
        yield return AttackAnimationEnd;
        yield return StartCages();
        SetTarget();
        CheckFlowComplete(false);
    }

    /// <summary>Only the first who asks in a turn starts the cages' step and has to wait for it.</summary>
    IWait StartCages()
    {
        var isDone = isAlienJailWorked;
        isAlienJailWorked = true;
        if (!isDone)
            Layer.KidnapByAlienMinion(() => isDone = true);
        return Wait.For(() => isDone);
    }

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> targets)
    {
        var cell = targets[0];
        if (!Layer.IsExist(cell) && GameEngine.GetBlock(cell) is not null)
            yield return Co_Cage(cell);
        attackCount--;
        if (attackCount == 0)
            SetTarget();
    }

    IEnumerator Co_Cage(int cell)
    {
        Play("create_alien_jail");
        yield return GameEngine.gameEffector.PlayFilmToEnd(EInGameEffect.SA_CREATE_ALIEN_JAIL, cell);
        var record = ObstacleData.CreateObstacleData(EObstacleType.ALIEN_JAIL, cell, hp: 1);
        Layer.CreateObstacleHasData(record, isAddList: true);
        GameEngine.GetBlock(cell)?.SetLockWithChangingFace(true);
    }

    public override void Reset()
    {
        isAlienJailWorked = false;
        base.Reset();
    }
}
