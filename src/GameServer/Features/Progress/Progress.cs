/*
 * Moves a player's place in a world, shows stages and episodes, and pays the star rewards. Most
 * calls first get their world from SeasonOf and then work on that live object; ClaimEpisodeStars
 * goes through the player's worlds instead. Results themselves are written by StageResults, so the
 * claims here only read stars and note when a reward was taken.
 */
namespace GameServer;

/// <summary>The call's player stands before another stage without having played on the way.</summary>
sealed record StagesSkipped;

/// <summary>Stages, episodes and their stars. Counts of stars are never stored: they follow from the stages.</summary>
static class Progress
{
    const int StarsForReward = 3;

    [Api("stageext/info")]
    public static void ShowWorlds(Call call) => call.Answer.Show("stage_info_set");

    /// <summary>stageExt_info_set: the next stage opens. Only a forced call may take progress back.</summary>
    [Api("stageext/info/set")]
    public static void SetCurrent(Call call)
    {
        // One past the end is allowed, as that is where a player stands who has cleared
        // everything. With 100 stages, stage 101 and episode 6 still pass, while 102 or 7 are
        // refused.
        var (number, season) = SeasonOf(call);
        int last = call.Tables.LastStage(number),
            stage = call.Number("stage"),
            episode = call.Number("episode");
        if (stage < 1 || stage > last + 1 || episode > Season.EpisodeOf(last) + 1)
            throw new Refusal(ErrorCode.BadRequest, $"season {number} has no stage {stage} in an episode {episode}");
        var force = call.Flag("force");
        // The episode may be that of the asked or the current stage, whichever is further. With
        // stage 20 cleared and CurrentStage still 20, stage 21 is open and episode 2 is earned
        // with it.
        var isEarned = season.IsOpen(stage) && episode <= Season.EpisodeOf(Math.Max(stage, season.CurrentStage));
        // A forced call needs the option only for what is not earned; going back to an open stage
        // passes without it.
        if (!isEarned && !(force && call.Options.AllowsSkipping))
            throw new Refusal(ErrorCode.BadRequest, $"stage {stage} in episode {episode} is not reached yet");
        // Without force the place never moves back, so a late or repeated call does no harm to it.
        season.CurrentStage = force ? stage : Math.Max(season.CurrentStage, stage);
        // There is no episode behind the last stage.
        if (episode > 0)
            season.CurrentEpisode = force ? episode : Math.Max(season.CurrentEpisode, episode);
        call.Answer.Show("stage_info_set");
        if (force)
            Features.Raise(call, new StagesSkipped());
    }

    /// <summary>Asked after every clear of an episode's last stage, so an open episode is no error.</summary>
    [Api("episodeext/unlock")]
    public static void UnlockEpisode(Call call)
    {
        var (number, season) = SeasonOf(call);
        // CurrentStage may be one past the last stage, and its episode would not exist. With 100
        // stages, 101 is cut to 100, which gives episode 5 and not 6.
        var reached = Math.Min(season.CurrentStage, call.Tables.LastStage(number));
        // A number out of range is moved to the nearest reached episode instead of being refused,
        // and the answer shows that one.
        var episode = Math.Clamp(call.Number("episode"), 1, Season.EpisodeOf(reached));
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
        // Only episodes with a recorded stage come up, once for each such stage; the set that
        // ProgressRecords.Episodes reads holds a number only once.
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

    /// <summary>
    /// A stage without a result is no error: ProgressRecords.Stages leaves it out.
    /// </summary>
    [Api("stageext")]
    public static void ShowStage(Call call) => call.Answer.ShowStages(SeasonOf(call).Number, [call.Number("stage")]);

    /// <summary>The reward for three stars in a stage, once.</summary>
    [Api("stageext/star/mission")]
    public static void ClaimStageStars(Call call)
    {
        var (number, season) = SeasonOf(call);
        var stage = call.Number("stage_id");
        call.Answer.ShowStages(number, [stage]);
        // A stage that was never played gives null, which fails the pattern just as too few stars
        // or a reward already taken do.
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
        var episode = call.Number("episode");
        // All 20 stages need three stars; 19 are not enough. The list is settled before the loop
        // marks any episode as rewarded, and an empty one is refused.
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
            // Several rows may match, and each of them pays.
            foreach (
                var row in call.Tables["episode_reward"]
                    .Where(row => row.Number("season") == number && row.Number("episode_id") == episode)
            )
                Goods.Give(call, row.Text("star_reward"));
        }
    }

    /// <summary>
    /// Goes by the place alone: with 100 stages it takes a CurrentStage of 101. Stars are not
    /// looked at, unlike in LastGift.
    /// </summary>
    public static bool HasClearedAll(Call call, int season) =>
        call.Player.Seasons[season].CurrentStage > call.Tables.LastStage(season);

    /// <summary>
    /// Returns the player's own Season and no copy, so what callers change in it stays. An unknown
    /// number ends the call here, and callers need no check of their own.
    /// </summary>
    public static (int Number, Season Season) SeasonOf(Call call)
    {
        var number = call.Number("season");
        return call.Player.Seasons.TryGetValue(number, out var season)
            ? (number, season)
            : throw new Refusal(ErrorCode.BadRequest, $"there is no season {number}");
    }
}
