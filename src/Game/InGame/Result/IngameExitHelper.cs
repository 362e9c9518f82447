using Zemvora2.ClientDatas;
using Zemvora2.WorldMap;

namespace Zemvora2;

/// <summary>Leads the player out of a stage: its end is reported to the server, and the map learns what came of it.</summary>
public static class IngameExitHelper
{
    const float FadeSeconds = 0.2f,
        DarkSeconds = 0.25f;

    /// <summary>The player is on the way out; nothing else may lead them away.</summary>
    public static bool IS_TRYING_GOTO_WORLDMAP { get; private set; }

    static IngameExitHelper() => App.Resetting += static () => IS_TRYING_GOTO_WORLDMAP = false;

    /// <summary>isUpdate: the stage was cleared or lost. Else it was left before its end.</summary>
    public static void Exit(GameManager manager, GameResult result, bool isClear, bool isUpdate)
    {
        Zemvora2Analytics.CreateRetentionLog(KzmVYQAnalytics.EventName.RTAPPEND).SendLog();
        Broker.Publish(result);
        if (DirectPlay.IsOn)
            return; // it shows the result itself, and there is no map to return to
        var (season, stageId) = (result.Get(GameResult.EKey.Season, 0), result.Get(GameResult.EKey.StageId, 0));
        if (StageManager.Instance.GetStage(season, stageId) is { } stage)
            manager.Run(Co_Exit(manager, stage, result, isClear, isUpdate));
        else
            Log.Error($"[IngameExitHelper.Exit] Do not found stage. seasonId:{season}, stageId:{stageId}");
    }

    static IEnumerator Co_Exit(GameManager manager, Stage stage, GameResult result, bool isClear, bool isUpdate)
    {
        IS_TRYING_GOTO_WORLDMAP = true;
        try
        {
            SendAnalytics(stage, result, isClear, isUpdate);
            var goods = new GameEventItemChangeDetector();
            if (isUpdate)
            {
                goods.CollectItemValues();
                var report = new StageReport(stage, result, isClear);
                yield return report.Deliver();
                if (!report.IsDelivered)
                {
                    GiveUp();
                    yield break;
                }
                yield return Co_TellEvents(result);
                goods.CollectItemValues();
            }
            else
            {
                yield return Co_TellEvents(result);
                yield return Co_TellOfQuit(stage);
            }

            SimpleLoading.Initialize();
            SimpleLoading.Fade(FadeSeconds, 1);
            yield return Wait.Seconds(DarkSeconds);
            manager.ClearGame();
            WorldMapSceneMain.SetOpenParam(
                new()
                {
                    PreSceneType = ESceneType.InGameScene,
                    WorldType = stage.Season!.WorldType,
                    StageId = stage.StageId,
                    GameResult = result,
                    GameEventItemChangeDetector = goods,
                }
            );
            yield return KzmSceneManager.Instance.LoadSceneAsync(ESceneType.WorldMapScene);
        }
        finally
        {
            IS_TRYING_GOTO_WORLDMAP = false;
        }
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

    /// <summary>Whether the server hears of it changes nothing for the player.</summary>
    static IEnumerator Co_TellOfQuit(Stage stage)
    {
        var season = stage.Season!.SeasonId;
        if (StageFailCount.Counts(stage))
        {
            using var wait = SimpleLoading.Wait();
            var reply = new Reply();
            Server.Instance.userflag_update(reply.Take, StageFailCount.KeyOf(season), StageFailCount.Next(season));
            yield return reply;
        }
        Server.Instance.logs_stats(null, $"stage/quit/{stage.StageId}/{season}", null);
    }
}
