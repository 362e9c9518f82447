namespace GameServer;

partial class Player
{
    public SortedDictionary<int, Season> Seasons { get; set; } =
        new() { [Season.Island] = new(), [Season.Space] = new() };

    /// <summary>0 before the first; a time in the future is that of a wrong clock, and doesn't count.</summary>
    public long LastResultAt(long now) =>
        Seasons
            .Values.SelectMany(season => season.Stages.Values)
            .Select(stage => stage.Updated)
            .Where(time => time <= now)
            .DefaultIfEmpty()
            .Max();

    public int CountStars() => Seasons.Values.Sum(season => season.Stages.Values.Sum(stage => stage.Stars));
}

sealed class StageResult
{
    public long Score { get; set; }
    public int Stars { get; set; }
    public int Plays { get; set; }
    public long Updated { get; set; }

    /// <summary>When the reward for three stars was taken.</summary>
    public long Rewarded { get; set; }
}
