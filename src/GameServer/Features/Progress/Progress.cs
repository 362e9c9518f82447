using System.Text.Json;

namespace GameServer;

/// <summary>Stages, episodes and their stars. Counts of stars are never stored: they follow from the stages.</summary>
static class Progress
{
    const int MaxStars = 5,
        MaxStarLevel = 1000,
        StarsForReward = 3;

    [Api("stageext/info")]
    public static void ShowWorlds(Call call) => call.Answer.Show("stage_info_set");

    [Api("stageext/attr/set")]
    public static void Clear(Call call) => Report(call, call.Number("stage"), cleared: true);

    [Api("stageext/fail")]
    public static void Fail(Call call) => Report(call, call.Number("stage_id"), cleared: false);

    /// <summary>stageExt_info_set: the next stage opens. Only a forced call may take progress back.</summary>
    [Api("stageext/info/set")]
    public static void SetCurrent(Call call)
    {
        var (number, season) = SeasonOf(call);
        int last = call.Tables.LastStage(number),
            stage = call.Number("stage"),
            episode = call.Number("episode");
        if (stage < 1 || stage > last + 1 || episode > Season.EpisodeOf(last) + 1)
            throw new Refusal(ErrorCode.BadRequest, $"season {number} has no stage {stage} in an episode {episode}");
        bool force = call.Flag("force");
        season.CurrentStage = force ? stage : Math.Max(season.CurrentStage, stage);
        // There is no episode behind the last stage.
        if (episode > 0)
            season.CurrentEpisode = force ? episode : Math.Max(season.CurrentEpisode, episode);
        call.Answer.Show("stage_info_set");
    }

    /// <summary>Asked after every clear of an episode's last stage, so an open episode is no error.</summary>
    [Api("episodeext/unlock")]
    public static void UnlockEpisode(Call call)
    {
        var (number, season) = SeasonOf(call);
        int episode = Math.Clamp(call.Number("episode"), 1, Season.EpisodeOf(call.Tables.LastStage(number)));
        season.CurrentEpisode = Math.Max(season.CurrentEpisode, episode);
        call.Answer.Show("stage_info_set");
        call.Answer.ShowEpisodes(number, [episode]);
    }

    [Api("episodeext/all")]
    public static void ShowEpisodes(Call call)
    {
        var (number, season) = SeasonOf(call);
        int first = call.Number("episode_min"),
            last = call.Number("episode_max");
        call.Answer.ShowEpisodes(
            number,
            season.Stages.Keys.Select(Season.EpisodeOf).Where(episode => episode >= first && episode <= last)
        );
    }

    [Api("stageext/all")]
    public static void ShowStages(Call call)
    {
        var (number, season) = SeasonOf(call);
        int first = call.Number("stage_min"),
            last = call.Number("stage_max");
        call.Answer.ShowStages(number, season.Stages.Keys.Where(stage => stage >= first && stage <= last));
    }

    [Api("stageext")]
    public static void ShowStage(Call call) => call.Answer.ShowStages(SeasonOf(call).Number, [call.Number("stage")]);

    /// <summary>The reward for three stars in a stage, once.</summary>
    [Api("stageext/star/mission")]
    public static void ClaimStageStars(Call call)
    {
        var (number, season) = SeasonOf(call);
        int stage = call.Number("stage_id");
        call.Answer.ShowStages(number, [stage]);
        if (season.Stages.GetValueOrDefault(stage) is not { Stars: >= StarsForReward, Rewarded: 0 } result)
            throw new Refusal(ErrorCode.NothingToClaim, $"stage {stage} of season {number} has no reward to take");
        result.Rewarded = call.Now;
        Goods.Reward(
            call,
            call.Tables.Find($"stage_s{number}", "stage_id", stage)?.Text("star3_reward") ?? "",
            $"mission/stage/rwd/{stage}"
        );
    }

    /// <summary>The reward for three stars in a whole episode, once. The call names no season, so it is for each that has earned it.</summary>
    [Api("episodeext/star/mission")]
    public static void ClaimEpisodeStars(Call call)
    {
        int episode = call.Number("episode");
        var earned = call
            .Player.Seasons.Where(season =>
                !season.Value.EpisodeRewards.ContainsKey(episode)
                && season.Value.StagesOf(episode).Count(stage => stage.Value.Stars >= StarsForReward)
                    == Season.StagesPerEpisode
            )
            .ToList();
        if (earned.Count == 0)
            throw new Refusal(ErrorCode.NothingToClaim, $"episode {episode} has no reward to take");
        foreach (var (number, season) in earned)
        {
            season.EpisodeRewards[episode] = call.Now;
            call.Answer.ShowEpisodes(number, [episode]);
            foreach (
                var row in call.Tables["episode_reward"]
                    .Where(row => row.Number("season") == number && row.Number("episode_id") == episode)
            )
                Goods.Give(call, row.Text("star_reward"));
        }
    }

    static void Report(Call call, int stage, bool cleared)
    {
        var (number, season) = SeasonOf(call);
        if (stage < 1 || stage > call.Tables.LastStage(number))
            throw new Refusal(ErrorCode.BadRequest, $"season {number} has no stage {stage}");

        var report = call.Object("attr_set");
        long score = Value(report, "score", long.MaxValue);
        int stars = (int)Value(report, "star_cnt", MaxStars),
            starLevel = (int)Value(report, "star_rank", MaxStarLevel);

        if (!season.Stages.TryGetValue(stage, out var result))
            season.Stages[stage] = result = new StageResult();
        var type =
            !cleared ? ClearType.Defeat
            : result.Stars == 0 ? ClearType.First
            : stars > result.Stars ? ClearType.MoreStars
            : ClearType.SameStars;
        if (cleared)
        {
            result.Score = Math.Max(result.Score, score);
            result.Stars = Math.Max(result.Stars, stars);
        }
        result.Plays = (int)Value(report, "play_time", int.MaxValue);
        result.Updated = call.Now;

        Goods.Give(call, call.Tables.Find("stage_reward", "clear_type", (int)type)?.Text("item_ids") ?? "");
        // The reward that is announced when the next episode opens, or when the whole island is done.
        bool isLast = stage == call.Tables.LastStage(number);
        if (type == ClearType.First && (isLast ? number == Season.Island : stage % Season.StagesPerEpisode == 0))
            Goods.Give(call, call.Tables.Find("episode_config", "season", number)?.Text("unlock_reward") ?? "");
        call.Player.Coin += starLevel;
        call.Answer.Show("user_attr", "stage_info_set");
        call.Answer.ShowStages(number, [stage]);
        call.Answer.ShowEpisodes(number, [Season.EpisodeOf(stage)]);
        Features.Raise(call, new StagePlayed(number, stage, type, stars, score));
    }

    static (int Number, Season Season) SeasonOf(Call call)
    {
        int number = call.Number("season");
        return call.Player.Seasons.TryGetValue(number, out var season)
            ? (number, season)
            : throw new Refusal(ErrorCode.BadRequest, $"there is no season {number}");
    }

    static long Value(Dictionary<string, JsonElement> report, string name, long most)
    {
        string text = report.TryGetValue(name, out var value) ? value.ToString() : "";
        return text == "" ? 0
            : long.TryParse(text, out long number) && number >= 0 && number <= most ? number
            : throw new Refusal(ErrorCode.BadRequest, $"\"{name}\" cannot be {text}");
    }
}
