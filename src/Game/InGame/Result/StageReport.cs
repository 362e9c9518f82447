/*
 * Builds the batch entries by which the server learns of a win or a loss; nothing is sent here.
 * IngameExitHelper hands each report to WaitingResults, which stores the reports in one flat list
 * and cuts it again where an entry calls attr/set or fail. That call must therefore stay the first
 * entry of its report. Building a report also has effects on this device: a win can raise the
 * score, set the level-up flag and remove the local defeat count.
 */
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>What the server is told of a stage that was cleared or lost: entries of a batch, which take effect as a whole.</summary>
sealed class StageReport(Season season, Stage stage)
{
    public List<JsonNode> OfClear(GameResult result, GoalPatternInfo goal)
    {
        var score = result.Get(GameResult.EKey.Score, GameInfo.INDEX_SCORE);
        var stars = result.Get(GameResult.EKey.StarCount, StageDataManager.it.GetStartCount(score));
        // A win below the first star's limit is lifted to it: with a limit of 1000, a score of 700
        // becomes 1000 with one star. The new numbers also go back into GameInfo and result, so
        // that the map gets the same ones as the server.
        if (score < goal.gScore_Star1)
        {
            // Who has met the goal gets a star, whatever the score.
            (score, stars) = (goal.gScore_Star1, 1);
            GameInfo.INDEX_SCORE = score;
            result.Set(GameResult.EKey.Score, score).Set(GameResult.EKey.StarCount, stars);
        }
        var record = NewRecord(score, stars);
        record.OnClearStage();

        // The stage's earlier stars are exchanged for the new ones: 100 in all, with 1 here before
        // and 3 now, make 102. Math.Max below keeps a poorer replay from lowering the level.
        var allStars = Me.Instance.StarCount - stage.StarCount + stars;
        var level = Math.Max(StarLevelHelper.GetLevel(allStars, Me.Instance.StarLevel), Me.Instance.StarLevel);
        if (level > Me.Instance.StarLevel)
            StarLevelHelper.IsLevelUp = true;

        // After the last stage there is no next one, and the episode is given as -1.
        var next = season.GetStage(stage.StageId + 1);
        List<JsonNode> report =
        [
            Server.Instance.stageExt_attr_set(
                null,
                season.SeasonId,
                stage.StageId,
                AttrSet(record, level),
                isBatch: true
            ),
            Server.Instance.stageExt_info_set(
                null,
                season.SeasonId,
                stage.StageId + 1,
                next?.EpisodeId ?? -1,
                force: false,
                isBatch: true
            ),
        ];
        if (StageFailCount.Counts(stage))
            AddFirstClear(report);
        GameEventScheduler.Instance.SaveContestEventScore(report, result);
        return report;
    }

    /// <summary>The stage's defeats are forgotten, and the ruby mine takes a step.</summary>
    void AddFirstClear(List<JsonNode> report)
    {
        // The local copy goes at once, without waiting for the server, so the next defeat counts
        // from 1 again.
        var key = StageFailCount.KeyOf(season.SeasonId);
        report.Add(Server.Instance.userflag_del(null, [key], isBatch: true));
        ServerModel.Instance.user_flag_set.Remove(key);
        var mine = GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_RUBY_MINE>();
        mine?.GetBatchForAddStepReward(report, season.SeasonId, stage.StageId);
    }

    public List<JsonNode> OfDefeat()
    {
        // The stage's stored score and stars are sent again, so a defeat changes only the play
        // count.
        List<JsonNode> report =
        [
            Server.Instance.stageExt_fail(
                null,
                season.SeasonId,
                stage.StageId,
                AttrSet(NewRecord(stage.Score, stage.StarCount), Me.Instance.StarLevel),
                isBatch: true
            ),
        ];
        // The new count is fixed when the report is built; a repeated sending writes the same
        // number and doesn't count twice.
        if (StageFailCount.Counts(stage))
            report.Add(
                Server.Instance.userflag_update(
                    null,
                    StageFailCount.KeyOf(season.SeasonId),
                    StageFailCount.Next(season.SeasonId),
                    isBatch: true
                )
            );
        return report;
    }

    ServerDatas.Stage NewRecord(int score, int stars) =>
        new()
        {
            season = $"{season.SeasonId}",
            stage_num = $"{stage.StageId}",
            play_time = $"{stage.PlayTime + 1}",
            score = $"{score}",
            star_cnt = $"{stars}",
        };

    static JsonNode AttrSet(ServerDatas.Stage record, int starLevel)
    {
        var set = record.EncodeAsJson();
        set["star_rank"] = starLevel;
        return set;
    }
}
