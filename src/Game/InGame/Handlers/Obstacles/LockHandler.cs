namespace Zemvora2;

/// <summary>Padlocks open when enough blocks of their colour have gone, or minions. Explosions don't harm them.</summary>
public class LockHandler : UnhurtHandler
{
    const ECharacterType LastColour = ECharacterType.WIXA;

    /// <summary>The blocks of each colour that went in the present explosions.</summary>
    readonly int[] _blockCounts = new int[(int)LastColour + 1];

    /// <summary>The types of the stage's locks; none before the first count.</summary>
    HashSet<int>? _typeExist;

    protected List<ObstacleLock> Locks => [.. GetObstacleList().Cast<ObstacleLock>()];
    protected List<ObstacleLock> OpenLocks => Locks.FindAll(static padlock => padlock.Data.chargeCount == 0);

    // --- counting --------------------------------------------------------------

    public void CountBlock(Block block)
    {
        if (block.CharacterType is > ECharacterType.RANDOM and <= LastColour)
            _blockCounts[(int)block.CharacterType]++;
    }

    public void PrepareLock() => _typeExist = [.. Locks.Select(static padlock => padlock.Data.lockType)];

    /// <summary>The explosions are over: the blocks that went count for the locks of their colour, once.</summary>
    public void ReduceBlockCount()
    {
        if (_typeExist is null)
            PrepareLock();
        for (var colour = 1; colour < _blockCounts.Length; colour++)
            if (_typeExist!.Contains(colour))
                ReduceBlockCount(colour, _blockCounts[colour]);
        Array.Clear(_blockCounts);
    }

    public void ReduceBlockCount(int lockType, int count)
    {
        if (count == 0)
            return;
        foreach (var padlock in Locks.Where(padlock => padlock.Data.lockType == lockType))
            padlock.ReduceCount(count, GameEngine.gameEffector);
    }

    /// <summary>A minion has died.</summary>
    public void ReduceMinionCount() => ReduceBlockCount(ObstacleLock.TYPE_MINION_LOCK, 1);

    public override void ResetAfterSliding() => Array.Clear(_blockCounts);

    // --- opening ---------------------------------------------------------------

    bool IsCounting => Locks.Exists(static padlock => padlock.isCountEffectRunning);

    public override bool CheckFlowToStart() => IsCounting || OpenLocks.Count > 0;

    protected override void RunFlow()
    {
        alreadyWorked = false;
        StartCoroutineFlow();
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        while (IsCounting)
            yield return null;
        OpenLocks.ForEach(DestroyObstacleLock);
    }

    public void DestroyObstacleLock(ObstacleLock padlock)
    {
        ReleaseLockedObject(padlock);
        DisplayDestroyEffect(padlock);
    }

    /// <summary>Breaks its chains.</summary>
    public void ReleaseLockedObject(ObstacleLock padlock)
    {
        if (padlock.Data.lockableObstacles is not { } chains)
            return;
        foreach (var chain in chains.Where(static chain => chain.Exists()))
        {
            Show(chain, EInGameEffect.SA_EXPLODE_LOCK_CHAIN);
            Destroy(chain);
            var block = GameEngine.GetBlock(chain.Index);
            block?.SetBlockState(EBlockState.NORMAL);
            LayerBlock!.CheckTriggerBlockArrived(block);
        }
        Play("lock_explode");
    }

    protected override void DisplayDestroyEffect(Obstacle padlock)
    {
        Show(padlock, $"sa_explode_lock{((LockData)padlock.Data!).lockType}", "lock_explode");
        Destroy(padlock);
    }
}
