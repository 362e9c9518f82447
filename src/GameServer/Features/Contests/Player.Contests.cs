namespace GameServer;

partial class Player
{
    /// <summary>The latest season that the player joined of each contest.</summary>
    public Dictionary<EventKind, ContestEntry> Contests { get; set; } = [];

    /// <summary>Lures, dice, juice and the like, by the sub id that they have as goods.</summary>
    public Dictionary<int, long> EventGoods { get; set; } = [];

    public long LastStageClear { get; set; }
}

sealed class ContestEntry
{
    public int Season { get; set; }
    public int Group { get; set; }
    public bool IsRewarded { get; set; }

    /// <summary>A stage was played whose score the client has not reported yet.</summary>
    public bool MayReport { get; set; }

    /// <summary>When the player last asked for the ranking. Rivals are shown as of then.</summary>
    public long LookedAt { get; set; }

    /// <summary>The rank with which the player went into a stage, until the next look at the ranking.</summary>
    public int? RankBeforeStage { get; set; }

    /// <summary>The season that this one has replaced.</summary>
    public ContestEntry? Before { get; set; }
}
