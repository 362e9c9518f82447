namespace Zemvora2;

/// <summary>
/// Acts for all minions of one kind. What hits them in one chain of explosions is added up and taken from them at its end, or at once when it is enough.
/// Once a turn each of them attacks the board in the manner of its kind, unless one of any kind was hit in that turn, or the player used an item.
/// </summary>
public abstract partial class MinionHandler : ObstacleHandler
{
    readonly OrderedDictionary<ObstacleMinion, int> _damageDic = [];

    bool _attackAnimationDisplayed;

    protected MinionHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    /// <summary>A minion of any kind, or something that one has made, was hit in this turn: none of them acts.</summary>
    public static bool isHit { get; set; }

    /// <summary>The king has just called some of them; they rest in the turn in which they come.</summary>
    public bool isSummon { get; set; }

    /// <summary>Those that are not under lock.</summary>
    protected List<ObstacleMinion> ActiveMinions => [.. Minions.Where(static minion => minion.IsActive)];

    IEnumerable<ObstacleMinion> Minions => GetObstacleList().Cast<ObstacleMinion>();

    public virtual string GetHPLabel(MinionData data) => ObstacleMinion.GetHPLabel(data);

    // --- gauges ----------------------------------------------------------------

    public virtual void HideGaugeAll()
    {
        foreach (var minion in Minions)
            minion.SetActiveGauge(false);
    }

    public virtual void ShowGauge(int index)
    {
        if (GetObstacle<ObstacleMinion>(index) is { } minion)
            ShowGauge(minion);
    }

    public static void ShowGauge(ObstacleMinion minion) => minion.SetActiveGauge(true);

    // --- hits ----------------------------------------------------------------

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    public sealed override void CheckHit(int index, ERemoveBlockInfo kind) => CheckHit(index, kind, subDamage: 0);

    public virtual void CheckHit(int index, ERemoveBlockInfo kind, int subDamage)
    {
        if (GetActiveObstacle<ObstacleMinion>(index) is not { } minion)
            return;
        isHit = true;
        AddDamage(minion, MinionData.GetDamage(kind) + subDamage);
    }

    public void CheckHitAll(int damage, ERemoveBlockInfo hitType)
    {
        foreach (var minion in ActiveMinions)
            CheckHit(minion.Index, hitType, damage);
    }

    public void AddDamage(ObstacleMinion minion, int damage)
    {
        var gathered = damage + _damageDic.GetValueOrDefault(minion);
        _damageDic[minion] = gathered;
        if (gathered >= minion.HpValue)
            DieAction(minion, gathered);
    }

    public override void CheckDamage()
    {
        while (_damageDic.Count > 0)
        {
            var (minion, damage) = _damageDic.GetAt(0);
            DieAction(minion, damage);
        }
    }

    /// <summary>Takes the damage from a minion, whether it dies of it or not.</summary>
    public void DieAction(ObstacleMinion minion, int damage)
    {
        _damageDic.Remove(minion);
        minion.Data.Hit(damage);
        var label = GetHPLabel(minion.Data);
        GameEngine.gameEffector.DisplayMinionDamageAnimation(minion.Index, damage);
        minion.HitMinion(minion.HpValue, label);
        if (minion.HpValue > 0)
            PlayHitSound(minion.Type, label);
        else
            Die(minion);
    }

    /// <summary>It leaves the board at once, and dies before everybody's eyes.</summary>
    protected virtual void Die(ObstacleMinion minion)
    {
        PlayDieSound(minion);
        Destroy(minion, isDestroyView: false);
        minion.DisplayDieAnimation(minion.Destroy);
        Layer.GetHandler<LockHandler>()?.ReduceMinionCount();
    }

    public override void RemoveObstacle(Obstacle obstacle)
    {
        base.RemoveObstacle(obstacle);
        _damageDic.Remove((ObstacleMinion)obstacle);
    }

    // --- the attack ------------------------------------------------------------

    /// <summary>Nothing but a hit keeps them from acting now.</summary>
    protected bool IsTheirTurn => base.CheckFlowToStart() && !isSummon && !GameEngine.IsItemUsed();

    public override bool CheckFlowToStart() => IsTheirTurn && !isHit;

    protected override void RunFlow()
    {
        if (StartAttacks(EGameFlow.FLOW_OBSTACLE_START))
            StartAttackAnimationAll();
    }

    /// <summary>Starts a process for each minion that has targets. When there is none the step ends, and the answer is false.</summary>
    protected bool StartAttacks(EGameFlow afterwards)
    {
        List<(ObstacleMinion Minion, List<int> Targets)> attacks = [];
        foreach (var minion in ActiveMinions)
            if (GetAttackTargetIndices(minion) is { Count: > 0 } targets)
                attacks.Add((minion, targets));
        if (attacks.Count == 0)
        {
            Pass();
            return false;
        }
        NextFlow = afterwards;
        PROCESS_COUNT += attacks.Count;
        foreach (var (minion, targets) in attacks)
            StartCoroutineFlow(minion, targets);
        return true;
    }

    /// <summary>Ends the step with the board as it was.</summary>
    protected void Pass()
    {
        NextFlow = EGameFlow.FLOW_OBSTACLE_START;
        CheckFlowComplete(false);
    }

    protected void StartAttackAnimationAll() => GameEngine.RunTurn(Co_DisplayAttackAnimationAll(), Layer);

    /// <summary>Also those play it that can't attack.</summary>
    protected virtual IEnumerator Co_DisplayAttackAnimationAll()
    {
        yield return Co_Together(
            ActiveMinions.Select(minion => minion.DisplayAttackAnimation(GetHPLabel(minion.Data)))
        );
        _attackAnimationDisplayed = true;
    }

    protected IWait AttackAnimationEnd => Wait.For(() => _attackAnimationDisplayed);

    protected override IEnumerator Co_Running(object[] args) => Co_Running((ObstacleMinion)args[0], (List<int>)args[1]);

    /// <summary>The process of one minion.</summary>
    protected virtual IEnumerator Co_Running(ObstacleMinion minion, List<int> targets)
    {
        yield return AttackAnimationEnd;
        yield return Co_Attack(minion, targets);
    }

    protected virtual IEnumerator Co_Attack(ObstacleMinion minion, List<int> targets)
    {
        yield return null;
    }

    public override void Reset()
    {
        isHit = false;
        isSummon = false;
        _attackAnimationDisplayed = false;
        _exceptionIndices.Clear();
        base.Reset();
    }
}
