namespace GameServer;

partial class Player
{
    /// <summary>The latest set; none before all of space is cleared.</summary>
    public DailySet? DailySet { get; set; }
}

/// <summary>The stages of one day, by their number in space.</summary>
sealed record DailySet(long Created, SortedDictionary<int, DailyStage> Stages);

sealed record DailyStage(string Goods)
{
    public DailyStatus Status { get; set; }
}

enum DailyStatus
{
    Ready,
    Clear,
    Rewarded,
}
