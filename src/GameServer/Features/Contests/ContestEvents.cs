namespace GameServer;

/// <summary>The call's player has entered a new season of a contest: the time to start its state afresh.</summary>
sealed record ContestJoined(Contest Contest);

/// <summary>The player has come to a contest in play for the first time today. On the first day it follows the joining.</summary>
sealed record ContestVisited(Contest Contest, bool IsFirstDay);

/// <summary>The score that the client reported for a stage has been added.</summary>
sealed record ContestScoreReported(Contest Contest);

/// <summary>The player has finished a stage while in a contest. Raised once for each contest in play.</summary>
/// <param name="CountsAsNew">A first clear, or the clear of a daily stage: the map promises the same goods for both.</param>
sealed record ContestStagePlayed(Contest Contest, StagePlayed Stage, bool CountsAsNew, bool IsFirstClearToday)
{
    /// <summary>The clear brings as much as that of a new stage.</summary>
    public bool PaysMost(Call call) => CountsAsNew || IsAfterAllClear(call);

    /// <summary>Who has no new stage left earns the most in the last episode of space.</summary>
    bool IsAfterAllClear(Call call)
    {
        var last = call.Tables.LastStage(Stage.Season);
        return Stage.Cleared
            && Stage.Season != Season.Island
            && call.Player.Seasons[Stage.Season].CurrentStage > last
            && Season.EpisodeOf(Stage.Stage) == Season.EpisodeOf(last);
    }
}
