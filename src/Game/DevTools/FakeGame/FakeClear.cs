/*
 * Sends the server the batch of requests that belongs to one cleared stage. Send builds the batch,
 * posts it, waits for the reply and brings the season up to date before it sets IsAccepted. The
 * caller has to run Send to its end and only then read IsAccepted. The stage must have a season,
 * and an episode too for a first clear.
 */
using Zemvora2.ClientDatas;

namespace Zemvora2.FakeGame;

/// <summary>Tells the server of a clear that nobody has played. Unlike a real report it is sent once and never kept.</summary>
sealed class FakeClear(Stage stage, GameResult result, bool isFirstClear)
{
    readonly Season _season = stage.Season!;

    /// <summary>
    /// Stays false until Send has finished, so false can also mean that no answer has come yet.
    /// </summary>
    public bool IsAccepted { get; private set; }

    public IEnumerator Send()
    {
        var batch = MakeBatch();
        // Held until the coroutine ends, and so over the wait for the reply and the season's
        // update below.
        using var byHand = StageManager.Instance.PauseAutoParse();
        var reply = new Reply();
        Server.Instance.batch(reply.Take, batch);
        yield return reply;
        _season.UpdateFromServerDataWithStage(stage.StageId);
        IsAccepted = reply.IsSuccess;
    }

    List<JsonNode> MakeBatch()
    {
        var (server, season) = (Server.Instance, _season.SeasonId);
        // If the season has no next stage, the number after this episode serves: after the last
        // stage of episode 4 it is 5.
        var nextEpisode = _season.GetStage(stage.StageId + 1)?.EpisodeId ?? stage.EpisodeId + 1;
        List<JsonNode> batch =
        [
            server.stageExt_attr_set(null, season, stage.StageId, MakeRecord().EncodeAsJson(), isBatch: true),
            server.stageExt_info_set(null, season, stage.StageId + 1, nextEpisode, force: false, isBatch: true),
        ];
        // Only a first clear earns event steps, and only the last stage of an episode unlocks the
        // next one.
        if (isFirstClear)
        {
            var mine = GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_RUBY_MINE>();
            mine?.GetBatchForAddStepReward(batch, season, stage.StageId);
            if (stage.StageId == stage.Episode!.EndStageId)
                batch.Add(server.episodeext_unlock(null, season, stage.EpisodeId + 1, "time", isBatch: true));
        }
        GameEventScheduler.Instance.SaveContestEventScore(batch, result);
        return batch;
    }

    /// <summary>The better of this result and the stored one.</summary>
    ServerDatas.Stage MakeRecord()
    {
        // Stars and score are compared apart: a new 2 stars with 5000 against a stored 3 stars
        // with 4000 gives 3 stars and 5000.
        var record = new ServerDatas.Stage
        {
            season = $"{_season.SeasonId}",
            stage_num = $"{stage.StageId}",
            play_time = $"{stage.PlayTime + 1}",
            star_cnt = $"{Math.Max(result.Get(GameResult.EKey.StarCount, 0), stage.StarCount)}",
            score = $"{Math.Max(result.Get(GameResult.EKey.Score, 0), stage.Score)}",
        };
        record.OnClearStage();
        return record;
    }
}
