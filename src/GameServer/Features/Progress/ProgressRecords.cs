/*
 * Turns the stored progress into the nested JSON sets that the client reads, working out star
 * counts anew each time. The api methods in Progress and StageResults only name stages and
 * episodes; the sets for these are built here from the numbers collected. Reward times are divided
 * by 1000, but a stage's "updated" goes out as stored.
 */
using static GameServer.Records;

namespace GameServer;

/// <summary>Worlds, stages and episodes as the client reads them.</summary>
static class ProgressRecords
{
    [Record("stage_info_set")]
    static JsonObject Worlds(Player player) => Set(player.Seasons, season => StageInfo(season.Key, season.Value));

    public static JsonObject StageInfo(int number, Season season)
    {
        var info = new JsonObject
        {
            ["season"] = Text(number),
            ["current_stage"] = season.CurrentStage,
            ["current_episode"] = season.CurrentEpisode,
        };
        // A stage with defeats only has 0 stars and is counted under none of the five.
        for (var stars = 1; stars <= 5; stars++)
            info[$"star{stars}_cnt"] = Text(season.Stages.Values.Count(stage => stage.Stars == stars));
        return info;
    }

    /// <summary>Of the stages asked for, those that were played.</summary>
    public static JsonObject Stages(int number, Season season, IReadOnlySet<int> shown) =>
        Set(
            season.Stages.Where(stage => shown.Contains(stage.Key)),
            stage => new JsonObject
            {
                ["season"] = Text(number),
                ["stage_num"] = Text(stage.Key),
                ["score"] = Text(stage.Value.Score),
                ["star_cnt"] = Text(stage.Value.Stars),
                ["play_time"] = Text(stage.Value.Plays),
                ["star_rewarded"] = stage.Value.Rewarded == 0 ? "" : Text(stage.Value.Rewarded / 1000),
                ["updated"] = Text(stage.Value.Updated),
            }
        );

    /// <summary>
    /// An outer set by season holds an inner one by episode. "complete" looks at the episode's last
    /// stage only, for episode 2 stage 40: one star there is enough, and a missing result means
    /// "false".
    /// </summary>
    public static JsonObject Episodes(Player player, SortedDictionary<int, SortedSet<int>> shown) =>
        Set(
            shown,
            season =>
            {
                // Throws for a season that the player lacks, so numbers must have passed
                // Progress.SeasonOf before.
                var progress = player.Seasons[season.Key];
                // Set works on pairs, so each episode number is paired with the season's progress.
                return Set(
                    season.Value.Select(episode => KeyValuePair.Create(episode, progress)),
                    episode => new JsonObject
                    {
                        ["season"] = Text(season.Key),
                        ["star_cnt"] = Text(progress.StagesOf(episode.Key).Sum(stage => stage.Value.Stars)),
                        ["star_rewarded"] = progress.EpisodeRewards.TryGetValue(episode.Key, out var taken)
                            ? Text(taken / 1000)
                            : "",
                        ["complete"] =
                            progress.Stages.GetValueOrDefault(episode.Key * Season.StagesPerEpisode)?.Stars > 0
                                ? "true"
                                : "false",
                    }
                );
            }
        );
}
