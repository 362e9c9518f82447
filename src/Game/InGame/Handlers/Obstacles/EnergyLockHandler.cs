namespace Zemvora2;

/// <summary>Padlocks of light: every key that goes opens all of them by one.</summary>
public sealed class EnergyLockHandler : LockHandler
{
    int _keyCount;

    protected override bool IsCounting => _keyCount > 0;

    /// <summary>A key went; its light flies to the locks.</summary>
    public void Charge(int from)
    {
        var targets = GetObstacleList().Where(static padlock => padlock.IsActive).ToList();
        if (targets.Count == 0)
            return;
        _keyCount++;
        GameEngine.gameEffector.DisplayExplodeBlockLockEnergy(
            from,
            [.. targets.Select(static padlock => padlock.Index)],
            () =>
            {
                _keyCount--;
                foreach (var padlock in targets)
                {
                    DataOf(padlock).ReduceCount(1);
                    padlock.Refresh(padlock.Data!);
                    padlock.GotoAndPlay("charge", () => padlock.GotoAndPlay("play"));
                }
            }
        );
    }
}
