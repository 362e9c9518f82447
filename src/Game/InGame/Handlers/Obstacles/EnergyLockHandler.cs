namespace Zemvora2;

/// <summary>Padlocks of light: every key that goes opens all of them by one.</summary>
public sealed class EnergyLockHandler : LockHandler
{
    int _flyingCount;

    /// <summary>The light of a key is on its way.</summary>
    public bool IsEffectRunning => _flyingCount > 0;

    public List<int> GetEnergyLockIndexList() =>
        GetActiveObstacles<ObstacleLock>().ConvertAll(static padlock => padlock.Index);

    /// <summary>A key went on the cell; its light flies to the locks.</summary>
    public void SendCharge(int from)
    {
        var targets = GetEnergyLockIndexList();
        if (targets.Count == 0)
            return;
        _flyingCount++;
        GameEngine.gameEffector.DisplayExplodeBlockLockEnergy(Coordinate.ToPosition(from), targets, Arrive);

        void Arrive()
        {
            DisplayEnergyLockReduce();
            _flyingCount--;
        }
    }

    public void DisplayEnergyLockReduce()
    {
        foreach (var padlock in GetActiveObstacles<ObstacleLock>())
            padlock.ReduceCount(1, GameEngine.gameEffector);
    }

    public override bool CheckFlowToStart() => IsEffectRunning || OpenLocks.Count > 0;

    protected override IEnumerator Co_Running(object[] args)
    {
        while (IsEffectRunning)
            yield return null;
        var exploding = OpenLocks;
        foreach (var padlock in exploding)
        {
            ReleaseLockedObject(padlock);
            Destroy(padlock, isDestroyView: false);
            padlock.DisplayExplodeEnergyLock(static view => view.Destroy());
        }
        while (exploding.Exists(static padlock => padlock.Exists()))
            yield return null;
    }
}
