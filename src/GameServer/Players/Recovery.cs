namespace GameServer;

/// <summary>How a server found its players at its start.</summary>
public enum Recovery
{
    NotNeeded,

    /// <summary>Something was damaged or lost. The players are as the last sound state has them.</summary>
    Restored,

    /// <summary>No sound state was left; all players begin anew.</summary>
    StartedAnew,
}
