using Zemvora2.ClientDatas;
using Zemvora2.WorldMap;

namespace Zemvora2.Ingame;

/// <summary>Leads the player out of a stage: its end is reported to the server, and the map learns what came of it.</summary>
public sealed class IngameExitHelper
{
    const int UsualRetries = 3;

    GameManager _gameManager = null!;
    int _updateRetryCount;
    bool _isDiskFull;

    /// <summary>The report that stands for a won stage until its bonus is over.</summary>
    List<JsonNode>? _keptWin;

    public static IngameExitHelper Instance => SingletonController.Get<IngameExitHelper>();

    /// <summary>The player is on the way out; nothing else may lead them away.</summary>
    public static bool IS_TRYING_GOTO_WORLDMAP { get; set; }

    static IngameExitHelper() => App.Resetting += static () => IS_TRYING_GOTO_WORLDMAP = false;

    static int Retries => Statics.Instance.systems.Get("ingame_update_retry_count", UsualRetries);

    /// <summary>Saves the win before its bonus. The report of the end takes its place; if the program ends first, the map delivers this one.</summary>
    public void KeepWin(GameResult result, int seasonId, int stageId)
    {
        if (DirectPlay.IsOn || StageManager.Instance.GetStage(seasonId, stageId) is not { Season: { } season } stage)
            return;
        _keptWin = new StageReport(season, stage).OfClear(result, StageDataManager.it.GetGoalInfo()!);
        StarLevelHelper.IsLevelUp = false; // the stars may still change
        WaitingResults.Add(_keptWin);
    }

    /// <summary>sendRequest: the stage was cleared or lost. Else it was left before its end.</summary>
    public void Exit(
        GameManager gameManager,
        GameResult result,
        int seasonId,
        int stageId,
        bool isClear,
        bool sendRequest
    )
    {
        _updateRetryCount = 0;
        _gameManager = gameManager;
        Zemvora2Analytics.CreateRetentionLog(KzmVYQAnalytics.EventName.RTAPPEND).SendLog();
        Broker.Publish(result);
        if (DirectPlay.IsOn)
            return; // it shows the result itself, and there is no map to return to
        if (StageManager.Instance.GetStage(seasonId, stageId) is not { Season: { } season } stage)
        {
            Log.Error($"[IngameExitHelper.Exit] Do not found stage. seasonId:{seasonId}, stageId:{stageId}");
            return;
        }
        IS_TRYING_GOTO_WORLDMAP = true;
        SendAnalytics(stage, result, isClear, sendRequest);
        if (!sendRequest)
            gameManager.Run(OnExit(season, stage, result));
        else if (isClear)
            OnClear(season, stage, result);
        else
            gameManager.Run(Co_OnDefeat(season, stage, result));
    }

    // --- the three ways out --------------------------------------------------------

    void OnClear(Season season, Stage stage, GameResult result)
    {
        if (StageDataManager.it.GetGoalInfo() is not { } goal)
        {
            _gameManager.Run(OnExit(season, stage, result));
            Log.Error(
                $"[IngameExitHelper.OnClear] Did not find goalInfo. season:{season.SeasonId}, stage:{stage.StageId}"
            );
            return;
        }
        var goods = new GameEventItemChangeDetector();
        goods.CollectItemValues();
        var report = new StageReport(season, stage).OfClear(result, goal);
        if (_keptWin is not null)
            WaitingResults.Remove(_keptWin);
        _keptWin = null;
        WaitingResults.Add(report);
        _gameManager.Run(Co_ClearServerProc(report, season, stage, goods, result));
    }

    IEnumerator Co_ClearServerProc(
        List<JsonNode> report,
        Season season,
        Stage stage,
        GameEventItemChangeDetector goods,
        GameResult result
    )
    {
        using var byHand = StageManager.Instance.PauseAutoParse();
        while (true)
        {
            var reply = new Reply();
            yield return Co_Send(report, reply);
            if (reply.IsSuccess)
                break;
            CountFailure();
            if (_updateRetryCount > Retries)
            {
                GiveUp();
                yield break;
            }
            Log.Info("[IngameExitHelper.Co_ClearServerProc] Batch Failed.");
            yield return AskToRetry();
        }
        yield return Co_UnlockNextEpisode(season, stage);
        ReturningPlayer.EndHelp();
        yield return Co_HandOver(season, stage, goods, result);
    }

    /// <summary>The map asks again for an episode that stayed shut.</summary>
    static IEnumerator Co_UnlockNextEpisode(Season season, Stage stage)
    {
        if (stage.StageId != stage.Episode!.EndStageId || stage.EpisodeId >= season.MaxEpisodeId)
            yield break;
        var reply = new Reply();
        Server.Instance.episodeext_unlock(reply.Take, season.SeasonId, stage.EpisodeId + 1, "time");
        yield return reply;
        if (!reply.IsSuccess)
            Log.Info($"[IngameExitHelper.Co_ClearServerProc] Failed to unlock episode. episodeId:{stage.EpisodeId}");
    }

    IEnumerator Co_OnDefeat(Season season, Stage stage, GameResult result)
    {
        if (GameEngine.IS_CLEARED)
            yield break;
        var report = new StageReport(season, stage).OfDefeat();
        WaitingResults.Add(report);
        var goods = new GameEventItemChangeDetector();
        goods.CollectItemValues();
        while (_updateRetryCount < Retries)
        {
            var reply = new Reply();
            yield return Co_Send(report, reply);
            if (reply.IsSuccess)
            {
                yield return GameEventScheduler.Instance.UpdateContestEventScore(result);
                yield return Co_HandOver(season, stage, goods, result);
                yield break;
            }
            CountFailure();
            yield return AskToRetry();
        }
        GiveUp();
    }

    /// <summary>Whether the server hears of it changes nothing for the player.</summary>
    IEnumerator OnExit(Season season, Stage stage, GameResult result)
    {
        yield return Co_TellEvents(result);
        if (StageFailCount.Counts(stage))
        {
            using var wait = SimpleLoading.Wait();
            var reply = new Reply();
            Server.Instance.userflag_update(
                reply.Take,
                StageFailCount.KeyOf(season.SeasonId),
                StageFailCount.Next(season.SeasonId)
            );
            yield return reply;
        }
        Server.Instance.logs_stats(null, $"stage/quit/{stage.StageId}/{season.SeasonId}", null);
        GotoWorldMapScene(MapParam(season, stage, result, goods: null));
    }

    // --- sending -------------------------------------------------------------------

    /// <summary>One try: first the reports that wait from earlier stages, then this one with the unsent item uses.</summary>
    IEnumerator Co_Send(List<JsonNode> report, Reply reply)
    {
        using var wait = SimpleLoading.Wait();
        Delivery? earlier = null;
        yield return WaitingResults.Co_Send(WaitingResults.Load().SkipLast(1), sent => earlier = sent);
        if (earlier is { HasFailed: true })
        {
            _isDiskFull = earlier.IsDiskFull;
            reply.Take(false);
            yield break;
        }

        List<JsonNode> batch = [.. report];
        var hasItemUses = AddActiveItemInfo(batch);
        var delivery = new Delivery(batch);
        yield return delivery;
        if (delivery.IsRefused && hasItemUses)
            yield return delivery = new(report); // item uses that the server doesn't accept must not cost the result
        if (delivery.IsConfirmed)
            RemoveLocalCachedData(report, itemUses: batch[report.Count..]);
        _isDiskFull = delivery.IsDiskFull;
        reply.Take(delivery.IsConfirmed);
    }

    /// <summary>Appends the item uses whose own reports have failed; false when there are none.</summary>
    static bool AddActiveItemInfo(List<JsonNode> batch)
    {
        var uses = InGameSyncHelper.Instance.LoadActiveItemInfo()?.Items ?? [];
        batch.AddRange(uses);
        return uses.Count > 0;
    }

    void RemoveLocalCachedData(List<JsonNode> report, List<JsonNode> itemUses)
    {
        WaitingResults.Remove(report);
        InGameSyncHelper.Instance.RemoveActiveItemInfo(itemUses);
        _gameManager.gameEngine.ActiveItemController?.ClearCachedUsedItem();
    }

    /// <summary>A full disk keeps no report for the next start, so nobody is led away from one.</summary>
    void CountFailure()
    {
        if (!_isDiskFull)
            _updateRetryCount++;
    }

    /// <summary>What the server has answered is told already; then closing that alert leads to the next try.</summary>
    static IEnumerator AskToRetry()
    {
        if (PopupManager.Instance.IsQuiet)
            yield return SimplePopup.AlertUntilClosed<PopupManager>("TITLE_ALARM", "ALERT_NETWORK_ERROR_RETRY");
        else
            yield return Wait.For(static () => PopupManager.Instance.IsQuiet);
    }

    // --- leaving -------------------------------------------------------------------

    IEnumerator Co_HandOver(Season season, Stage stage, GameEventItemChangeDetector goods, GameResult result)
    {
        yield return Co_TellEvents(result);
        season.UpdateFromServerDataWithStage(stage.StageId);
        goods.CollectItemValues();
        GotoWorldMapScene(MapParam(season, stage, result, goods));
    }

    static WorldMapSceneMain.OpenParam MapParam(
        Season season,
        Stage stage,
        GameResult result,
        GameEventItemChangeDetector? goods
    ) =>
        new()
        {
            PreSceneType = ESceneType.InGameScene,
            WorldType = season.WorldType,
            StageId = stage.StageId,
            GameResult = result,
            GameEventItemChangeDetector = goods,
        };

    void GotoWorldMapScene(WorldMapSceneMain.OpenParam openParam)
    {
        WorldMapSceneMain.SetOpenParam(openParam);
        _gameManager.GotoWorldMap();
        GameManager.SetOpenParam(null);
        IS_TRYING_GOTO_WORLDMAP = false;
    }

    static void SendAnalytics(Stage stage, GameResult result, bool isClear, bool isUpdate)
    {
        var name =
            !isUpdate ? KzmVYQAnalytics.EventName.IGPLYCAN
            : isClear ? KzmVYQAnalytics.EventName.IGPLYWIN
            : KzmVYQAnalytics.EventName.IGPLYFAL;
        if (name == KzmVYQAnalytics.EventName.IGPLYWIN)
        {
            var season = stage.Season!.SeasonId;
            if (result.Get(GameResult.EKey.ClearType, 0) == (int)EStageClearType.Clear_First)
                KzmVYQAnalytics.SendLevelUp(season, stage.StageId);
            KzmVYQAnalytics.SendPostScore(season, stage.StageId, result.Get(GameResult.EKey.Score, 0));
        }
        Zemvora2Analytics.CreateIngameLog(name).SendLog();
    }

    static IEnumerator Co_TellEvents(GameResult result)
    {
        foreach (var machine in GameEventScheduler.Instance.StageHooks)
            yield return machine.OnStageEnd(result);
    }

    /// <summary>The report stays on this device; the map delivers it after the next start.</summary>
    static void GiveUp() =>
        SimplePopup.Alert<SystemPopupManager>(
            "TITLE_ALARM",
            "E_UNKNOWN_GOTO_TITLE",
            inCenterButtonClick: static () => AppManager.GotoTitleScene(isLogout: false)
        );
}
