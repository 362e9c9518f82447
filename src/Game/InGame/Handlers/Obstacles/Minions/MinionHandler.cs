using static Zemvora2.EObstacleType;

namespace Zemvora2;

/// <summary>
/// Acts for all minions of one kind. What hits them in one chain of explosions is added up and taken from them at its end, or at once when it is enough.
/// Once a turn each of them attacks the board in the manner of its kind, unless one of any kind was hit in that turn, or the player used an item.
/// </summary>
public abstract class MinionHandler : ObstacleHandler, IHammerTarget
{
    /// <summary>How each kind cries: always in one way, in one of two, or in one of three by its strength.</summary>
    static readonly Dictionary<EObstacleType, (string Name, int Cries)> _voices = new()
    {
        [STONE_MINION] = ("stone_minion", 1),
        [WATER_MINION] = ("water_minion", 1),
        [BULL_MINION] = ("bull_minion", 1),
        [VINE_MINION] = ("vine_minion", 2),
        [GREEDY_MINION] = ("greedy_minion", 2),
        [LUPIN_MINION] = ("lupin_minion", 2),
        [ALIEN_MINION] = ("alien_minion", 2),
        [CARPENTER_MINION] = ("carpenter_minion", 3),
        [OCTOPUS_MINION] = ("octopus", 3),
        [NINJA_MINION] = ("ninja_minion", 3),
        [ICE_MINION] = ("ice_minion", 3),
        [WEED_MINION] = ("weed_minion", 3),
        [FROG_MINION] = ("frog_minion", 3),
    };

    readonly OrderedDictionary<ObstacleMinion, int> _damageDic = [];

    /// <summary>Cells that one of them has chosen in this turn.</summary>
    readonly HashSet<int> _exceptionIndices = [];

    protected MinionHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    /// <summary>The king has just called some of them; they rest in the turn in which they come.</summary>
    public bool isSummon { get; set; }

    protected IEnumerable<ObstacleMinion> Minions =>
        GetObstacleList().Cast<ObstacleMinion>().Where(static minion => minion.IsActive);

    // --- hits ----------------------------------------------------------------

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    public override void CheckHit(Obstacle obstacle, ERemoveBlockInfo kind) =>
        AddDamage((ObstacleMinion)obstacle, MinionData.GetDamage(kind));

    public void CheckHitAll(int damage)
    {
        foreach (var minion in Minions.ToList())
            AddDamage(minion, damage);
    }

    public void AddDamage(ObstacleMinion minion, int damage)
    {
        Layer.SetMinionHit();
        damage += _damageDic.GetValueOrDefault(minion);
        _damageDic[minion] = damage;
        if (damage >= minion.HpValue)
            DieAction(minion, damage);
    }

    public override void CheckDamage()
    {
        while (_damageDic.Count > 0)
            DieAction(_damageDic.GetAt(0).Key, _damageDic.GetAt(0).Value);
    }

    void DieAction(ObstacleMinion minion, int damage)
    {
        _damageDic.Remove(minion);
        minion.Data.Hit(damage);
        GameEngine.gameEffector.DisplayMinionDamageAnimation(Coordinate.ToPosition(minion.Index), damage);
        if (minion.HpValue == 0)
        {
            Die(minion);
            return;
        }
        minion.HitMinion();
        var (name, cries) = _voices[minion.Type];
        Play(
            $"hit_{name}"
                + cries switch
                {
                    1 => "",
                    2 => $"{RandomHelper.Range(1, 3)}",
                    _ => minion.HPLabel switch
                    {
                        "low" => "1",
                        "medium" => "2",
                        _ => "3",
                    },
                }
        );
    }

    protected virtual void Die(ObstacleMinion minion)
    {
        Play($"explosion_{_voices[minion.Type].Name}");
        Destroy(minion);
        Layer.GetHandler<LockHandler>()?.ReduceMinionCount();
    }

    public override void RemoveObstacle(Obstacle obstacle)
    {
        base.RemoveObstacle(obstacle);
        _damageDic.Remove((ObstacleMinion)obstacle);
    }

    // --- the attack ------------------------------------------------------------

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !isSummon && !GameEngine.IsItemUsed();

    protected override void RunFlow()
    {
        List<(ObstacleMinion, List<int>)> attacks = [];
        if (Layer.IsMinionHit)
            Rest();
        else
            foreach (var minion in Minions)
                if (GetAttackTargetIndices(minion) is { Count: > 0 } cells)
                    attacks.Add((minion, cells));
        if (attacks.Count > 0)
            StartCoroutineFlow(attacks);
        else
            CheckFlowComplete(false);
    }

    /// <summary>One of any kind was hit in this turn.</summary>
    protected virtual void Rest() { }

    protected sealed override IEnumerator Co_Running(object[] args)
    {
        yield return Co_DisplayAttackAnimationAll();
        yield return Co_AttackAll((List<(ObstacleMinion, List<int>)>)args[0]);
    }

    /// <summary>Also those play it that can't attack.</summary>
    protected virtual IEnumerator Co_DisplayAttackAnimationAll() =>
        Co_Together(Minions.Select(static minion => minion.Co_DisplayAttackAnimation()));

    protected virtual IEnumerator Co_AttackAll(List<(ObstacleMinion Minion, List<int> Cells)> attacks) =>
        Co_Together(attacks.Select(attack => Co_Attack(attack.Minion, attack.Cells)));

    /// <summary>The cells on which this one acts now; none when it can't.</summary>
    protected abstract List<int> GetAttackTargetIndices(ObstacleMinion minion);

    protected virtual IEnumerator Co_Attack(ObstacleMinion minion, List<int> cells)
    {
        yield break;
    }

    public override void Reset()
    {
        base.Reset();
        isSummon = false;
        _exceptionIndices.Clear();
        NextFlow = EGameFlow.FLOW_OBSTACLE_START;
    }

    // --- targets ---------------------------------------------------------------

    /// <summary>A cell of the playing field on which no obstacle stands.</summary>
    protected bool IsFree(int cell) => StageData!.IsStageExist(cell, false) && !Layer.IsExist(cell);

    /// <summary>Takes the first cell that fits and that no other of the kind has chosen in this turn.</summary>
    protected List<int> ClaimFirst(IEnumerable<int> cells, Func<int, bool> fits) => [.. Claim(cells, fits).Take(1)];

    protected List<int> ClaimAll(IEnumerable<int> cells, Func<int, bool> fits) => [.. Claim(cells, fits)];

    IEnumerable<int> Claim(IEnumerable<int> cells, Func<int, bool> fits) =>
        cells.Where(cell => !_exceptionIndices.Contains(cell) && fits(cell) && _exceptionIndices.Add(cell));

    protected void ForgetClaims() => _exceptionIndices.Clear();

    protected static List<int> Shuffled(IEnumerable<int> cells)
    {
        List<int> shuffled = [.. cells];
        Rand.Game.Shuffle(shuffled);
        return shuffled;
    }

    /// <summary>The way from a minion to the edge, up to the first obstacle. Those of one kind, and cells that don't exist, are passed over.</summary>
    protected IEnumerable<int> GetWay(int index, EDirection direction, EObstacleType passed = NONE)
    {
        foreach (var cell in IndexChecker.GetIndicesByDirection(index, direction))
            if (!Layer.IsExist(cell))
            {
                if (StageData!.IsStageExist(cell, false))
                    yield return cell;
            }
            else if (passed == NONE || Layer.GetObstacle(passed, cell) is null)
                yield break;
    }
}
