using System.Globalization;
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>
/// What the server is told of a stage that was cleared or lost, as one batch that takes effect as a whole. It is kept on this device
/// until it is confirmed, and sent again unchanged, so that it counts once.
/// </summary>
sealed class StageReport(Stage stage, GameResult result, bool isClear)
{
    const int UsualRetries = 3;

    readonly Season _season = stage.Season!;

    public bool IsDelivered { get; private set; }

    /// <summary>Sends it until it arrives or the player has tried often enough.</summary>
    public IEnumerator Deliver()
    {
        using var byHand = StageManager.Instance.PauseAutoParse();
        List<JsonNode> report = isClear ? OfClear() : OfDefeat();
        if (isClear)
            GameEventScheduler.Instance.SaveContestEventScore(report, result);

        // What earlier stages have left goes along.
        var (earlier, items) = (
            InGameSyncHelper.LoadStageClearInfo() ?? JsonNode.Array(),
            InGameSyncHelper.LoadActiveItemInfo() ?? JsonNode.Array()
        );
        InGameSyncHelper.SaveStageUpdateInfo(JsonNode.Array([.. earlier.Items, .. report]));
        var isAlone = earlier.Count + items.Count == 0;

        var retries = Statics.Instance.systems.Get("ingame_update_retry_count", UsualRetries);
        for (var tries = 1; ; tries++)
        {
            var (reply, isRefused) = (new Reply(), false);
            using (SimpleLoading.Wait())
            {
                Server.Instance.batch(
                    isSuccess =>
                    {
                        isRefused = ServerModel.Instance.error is { IsRefusal: true };
                        reply.Take(isSuccess);
                    },
                    isAlone ? report : [.. earlier.Items, .. report, .. items.Items]
                );
                yield return reply;
            }
            if (reply.IsSuccess)
                break;
            if (isRefused && !isAlone)
            {
                // Something old that the server doesn't accept must not cost this result.
                isAlone = true;
                continue;
            }
            // A clear is worth one more try than a defeat.
            if (isClear && tries > retries)
                yield break;
            yield return SimplePopup.AlertUntilClosed<PopupManager>("TITLE_ALARM", "ALERT_NETWORK_ERROR_RETRY");
            if (!isClear && tries >= retries)
                yield break;
        }
        InGameSyncHelper.ClearStageClearInfo();
        InGameSyncHelper.ClearActiveItemInfo(items);

        if (isClear && stage.StageId == stage.Episode!.EndStageId && stage.EpisodeId < _season.MaxEpisodeId)
        {
            var reply = new Reply();
            Server.Instance.episodeext_unlock(reply.Take, _season.SeasonId, stage.EpisodeId + 1, "time");
            yield return reply; // the map asks again for an episode that stayed shut
        }
        if (!isClear)
            yield return GameEventScheduler.Instance.UpdateContestEventScore(result);
        _season.UpdateFromServerDataWithStage(stage.StageId);
        IsDelivered = true;
    }

    List<JsonNode> OfClear()
    {
        var (score, stars) = (result.Get(GameResult.EKey.Score, 0), result.Get(GameResult.EKey.StarCount, 0));
        if (stars < 1)
        {
            // Who has met the goal gets a star, whatever the score.
            (score, stars) = (Math.Max(score, stage.StarScores.Split(',')[0].ToInt()), 1);
            result.Set(GameResult.EKey.Score, score).Set(GameResult.EKey.StarCount, stars);
        }
        var record = NewRecord(score, stars);
        record.OnClearStage();

        var level = StarLevelHelper.GetLevel(Me.Instance.StarCount + Math.Max(0, stars - stage.StarCount));
        if (level > Me.Instance.StarLevel)
            StarLevelHelper.IsLevelUp = true;

        var next = _season.GetStage(stage.StageId + 1);
        List<JsonNode> report =
        [
            Server.Instance.stageExt_attr_set(
                null,
                _season.SeasonId,
                stage.StageId,
                AttrSet(record, level),
                isBatch: true
            ),
            Server.Instance.stageExt_info_set(
                null,
                _season.SeasonId,
                stage.StageId + 1,
                next?.EpisodeId ?? -1,
                force: false,
                isBatch: true
            ),
        ];
        if (StageFailCount.Counts(stage))
        {
            var key = StageFailCount.KeyOf(_season.SeasonId);
            report.Add(Server.Instance.userflag_del(null, [key], isBatch: true));
            ServerModel.Instance.user_flag_set.Remove(key);
            GameEventScheduler
                .Instance.GetGameEventMachine<GameEventMachine_RUBY_MINE>()
                ?.GetBatchForAddStepReward(report, _season.SeasonId, stage.StageId);
        }
        return report;
    }

    List<JsonNode> OfDefeat()
    {
        List<JsonNode> report =
        [
            Server.Instance.stageExt_fail(
                null,
                _season.SeasonId,
                stage.StageId,
                AttrSet(NewRecord(stage.Score, stage.StarCount), Me.Instance.StarLevel),
                isBatch: true
            ),
        ];
        if (StageFailCount.Counts(stage))
            report.Add(
                Server.Instance.userflag_update(
                    null,
                    StageFailCount.KeyOf(_season.SeasonId),
                    StageFailCount.Next(_season.SeasonId),
                    isBatch: true
                )
            );
        return report;
    }

    ServerDatas.Stage NewRecord(int score, int stars) =>
        new()
        {
            season = Text(_season.SeasonId),
            stage_num = Text(stage.StageId),
            play_time = Text(stage.PlayTime + 1),
            score = Text(score),
            star_cnt = Text(stars),
        };

    static JsonNode AttrSet(ServerDatas.Stage record, int starLevel)
    {
        var set = record.EncodeAsJson();
        set["star_rank"] = starLevel;
        return set;
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
