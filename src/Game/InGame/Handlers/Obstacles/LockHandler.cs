using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

/// <summary>Padlocks open when enough blocks of their colour have gone, or minions. Explosions don't harm them.</summary>
public class LockHandler : ObstacleHandler
{
    const ECharacterType LastColour = ECharacterType.WIXA;

    /// <summary>The blocks of each colour that went in the present explosions.</summary>
    readonly int[] _blockCounts = new int[(int)LastColour + 1];

    /// <summary>Locks that still count down on screen.</summary>
    int _countingCount;

    protected static LockData DataOf(Obstacle padlock) => (LockData)padlock.Data!;

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) { }

    // --- counting --------------------------------------------------------------

    public void CountBlock(Block block)
    {
        if (block.CharacterType is > ECharacterType.RANDOM and <= LastColour)
            _blockCounts[(int)block.CharacterType]++;
    }

    /// <summary>The explosions are over: the blocks that went count for the locks of their colour.</summary>
    public void ReduceBlockCount()
    {
        for (var colour = 1; colour < _blockCounts.Length; colour++)
            Reduce(colour, _blockCounts[colour]);
        Array.Clear(_blockCounts);
    }

    /// <summary>A minion has died.</summary>
    public void ReduceMinionCount() => Reduce(LockData.Minions, 1);

    void Reduce(int lockType, int count)
    {
        if (count == 0)
            return;
        foreach (var padlock in GetObstacleList())
        {
            if (DataOf(padlock).lockType != lockType)
                continue;
            _countingCount++;
            GameEngine.gameEffector.DisplaySpriteAnimation(
                "sa_lock_effect",
                padlock.Index,
                onComplete: () =>
                {
                    _countingCount--;
                    DataOf(padlock).ReduceCount(count);
                    padlock.Refresh(padlock.Data!);
                    Play("lock_counting");
                }
            );
        }
    }

    // --- opening ---------------------------------------------------------------

    /// <summary>Something on its way may still open one.</summary>
    protected virtual bool IsCounting => _countingCount > 0;

    public override bool CheckFlowToStart()
    {
        if (IsCounting)
            return true;
        foreach (var padlock in GetObstacleList())
            if (DataOf(padlock).chargeCount == 0)
                return true;
        return false;
    }

    protected override void RunFlow()
    {
        alreadyWorked = false;
        StartCoroutineFlow();
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        while (IsCounting)
            yield return null;
        foreach (var padlock in GetObstacleList().Where(static padlock => DataOf(padlock).chargeCount == 0).ToArray())
        {
            BreakChains(padlock);
            DisplayDestroyEffect(padlock);
            Destroy(padlock);
        }
    }

    void BreakChains(Obstacle padlock)
    {
        foreach (var chain in DataOf(padlock).lockableObstacles ?? [])
        {
            if (!chain.Exists())
                continue;
            var cell = chain.Index;
            GameEngine.gameEffector.DisplaySpriteAnimation("sa_explode_lock_chain", cell);
            Destroy(chain);
            GameEngine.GetBlock(cell)?.SetBlockState(EBlockState.NORMAL);
            GameEngine.blockBoard!.CheckTriggerBlockArrived(GameEngine.GetBlock(cell));
        }
    }

    protected override void DisplayDestroyEffect(Obstacle padlock) =>
        Show(padlock, $"sa_explode_lock{DataOf(padlock).lockType}", "lock_explode");
}
