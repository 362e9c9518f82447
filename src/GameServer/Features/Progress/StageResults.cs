/*
 * Takes the client's report of a played stage, stores it and pays for it. Clear and Fail both end
 * in Report, which checks the stage, classes the result against the earlier one, updates it, gives
 * rewards and coins, and last raises StagePlayed for the hooks.
 */
using System.Text.Json;

namespace GameServer;

/// <summary>Clears and defeats, and what they pay.</summary>
static class StageResults
{
    const int MaxStars = 5;

    [Api("stageext/attr/set")]
    static void Clear(Call call) => Report(call, call.Number("stage"), cleared: true);

    [Api("stageext/fail")]
    static void Fail(Call call) => Report(call, call.Number("stage_id"), cleared: false);

    static void Report(Call call, int stage, bool cleared)
    {
        var (number, season) = Progress.SeasonOf(call);
        if (stage < 1 || stage > call.Tables.LastStage(number))
            throw new Refusal(ErrorCode.BadRequest, $"season {number} has no stage {stage}");
        if (!season.IsOpen(stage))
            throw new Refusal(ErrorCode.BadRequest, $"stage {stage} of season {number} is locked");

        var report = call.Object("attr_set");
        var score = Value(report, "score", long.MaxValue);
        var stars = (int)Value(report, "star_cnt", MaxStars);
        if (cleared && stars == 0)
            throw new Refusal(ErrorCode.BadRequest, "a clear has at least one star");
        Hearts.CheckStart(call);

        // A defeat creates the entry too, with 0 stars, so the stage is listed as played from then
        // on.
        if (!season.Stages.TryGetValue(stage, out var result))
            season.Stages[stage] = result = new StageResult();
        // Must come before the stars are raised below, or a first clear would look like one with
        // the same stars.
        var type = cleared ? TypeOfClear(result, stars) : ClearType.Defeat;
        if (cleared)
        {
            // The best score and the best stars are kept separately and may stem from different
            // clears.
            result.Score = Math.Max(result.Score, score);
            result.Stars = Math.Max(result.Stars, stars);
        }
        // The reported number replaces the old one; nothing is added up.
        result.Plays = (int)Value(report, "play_time", int.MaxValue);
        result.Updated = call.Now;

        var played = new StagePlayed(number, stage, type, stars, score);
        GiveRewards(call, played);
        // The client's rank is capped by the level worked out here, which already counts the new
        // stars. A report without a rank brings no coins.
        call.Player.Coin += Math.Min(Value(report, "star_rank", int.MaxValue), StarLevel(call));
        call.Answer.Show("user_attr", "stage_info_set");
        call.Answer.ShowStages(number, [stage]);
        call.Answer.ShowEpisodes(number, [Season.EpisodeOf(stage)]);
        Features.Raise(call, played);
    }

    static ClearType TypeOfClear(StageResult before, int stars) =>
        before.Stars == 0 ? ClearType.First
        : stars > before.Stars ? ClearType.MoreStars
        : ClearType.SameStars;

    static void GiveRewards(Call call, StagePlayed played)
    {
        // Defeats have a clear type as well, so a row for them would pay.
        Goods.Give(call, call.Tables.Find("stage_reward", "clear_type", (int)played.Type)?.Text("item_ids") ?? "");
        if (played.Type != ClearType.First)
            return;

        // The last stage pays only the season's gift, even where it also ends an episode. With 100
        // stages, 40 pays the unlock reward and 100 does not.
        if (played.Stage == call.Tables.LastStage(played.Season))
            Goods.Give(call, call.Tables.System($"s{played.Season}_stage_all_clear_reward"));
        else if (played.Stage % Season.StagesPerEpisode == 0) // the next episode opens
            Goods.Give(call, call.Tables.Find("episode_config", "season", played.Season)?.Text("unlock_reward") ?? "");
    }

    /// <summary>Counts from 1. The table says at how many stars each level ends.</summary>
    static int StarLevel(Call call)
    {
        // If levels end at 10, 30 and 60 stars, a player with 30 has passed two and is on level 3.
        var stars = call.Player.CountStars();
        return 1 + call.Tables["star_level"].Count(level => level.Number("exp") <= stars);
    }

    static long Value(Dictionary<string, JsonElement> report, string name, long most)
    {
        // Numbers and strings are both read through their text. A missing or empty value counts as
        // 0, while "-1", "1.5" or more than the limit is refused; the limit also keeps the casts
        // to int in range.
        var text = report.TryGetValue(name, out var value) ? value.ToString() : "";
        return text == "" ? 0
            : long.TryParse(text, out var number) && number >= 0 && number <= most ? number
            : throw new Refusal(ErrorCode.BadRequest, $"\"{name}\" cannot be {text}");
    }
}
