/*
 * Shows a lost stage and offers another try. PrevOpen takes the result from the parameters, looks
 * up its season and stage, and fills title, missed goal, coins, event goods and ranking from them;
 * if either step fails, it exits before anything is shown. The two buttons end in the shared Exit
 * and Retry, which leave their answer in the parameters for whoever opened the popup.
 */
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>The result of a lost stage: what was missing, a consolation, and another try.</summary>
public sealed partial class PopupStageFail : StageResultPopup
{
    protected override string ResultWarning(bool isMissing) =>
        isMissing
            ? $"Do not found Open-Param <color=#ffff00>{PARAM_KEY_GAMERESULT}</color> (GameResult Type)"
            : $"<color=#ffff00>{PARAM_KEY_GAMERESULT}</color> param is not GameResult type.";

    protected override void PrevOpen()
    {
        base.PrevOpen();
        // The two helpers log what was wrong themselves, so leaving is all that remains to be done
        // here.
        if (GetGameResultFromParam() is not { } result || !GetSeasonAndStage(result, out var season, out var stage))
        {
            Exit();
            return;
        }
        (_season, _stage) = (season, stage);
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        SoundManager.Instance.Play("bgm_stage_fail", ESoundGroup.BGM);
        SoundManager.Instance.Play("popup_stage_failed_try_again", "ui");

        ABC_bg.GotoAndStop(season.SeasonId);
        TXT_Title.Text = "POPUP_STAGEFAIL_TITLE".Locale(stage.StageId);
        SetMissionMsg();
        TXT_Bonus.Text = CoinsFor(EStageClearType.Defeat);
        TXT_BonusCoin.Text = $"{Me.Instance.StarLevel}";
        ResetFailFx(season.SeasonId);
        SetGameEventRewardItems();
        StageResultEvents.ShowEventIndicator(stage);
        // The default picture gives way when an event shows its own effect.
        OBJ_DirectingDefault.SetActive(!_events.SetGameEventEffectUI(result));
        _bottomRanking.SetInfo(season.WorldType, stage.StageId);
    }

    void SetMissionMsg() => TXT_MissionFail.Text = MissionTexts.Missed(_stage.MissionId, _season.SeasonId);

    void ResetFailFx(int seasonId)
    {
        // Seasons beyond the list share its last effect: with 3 effects, season 5 shows index 2.
        // The list must not be empty.
        var shown = Math.Clamp(seasonId, 0, SDB_FailFx_Season.Count - 1);
        foreach (var (i, effect) in SDB_FailFx_Season.Index())
            effect.SetActive(i == shown);
        SDB_FailFx_Season[shown].PlayAnimation("play");
        ABC_Character.GotoAndStop(_stage.IsQepStage ? 1 : 0);
    }

    void SetGameEventRewardItems()
    {
        if (GetDetectorFromParam() is { } detector)
            _events.ShowGoods(detector);
    }

    GameEventItemChangeDetector? GetDetectorFromParam()
    {
        // Unlike the popup for a cleared stage, this one logs a missing detector; the goods are
        // then left out and the popup opens all the same.
        if (_param[PARAM_KEY_GEICD] is GameEventItemChangeDetector detector)
            return detector;
        Warn(nameof(GetDetectorFromParam), "Do not found Open-Param <color=#ffff00>detector</color>");
        return null;
    }

    protected override void PostOpen()
    {
        base.PostOpen();
        // Reported only after the base class has finished opening.
        StageResultEvents.TellResultShown();
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Exit();
        else if (button == BTN_Retry)
            Retry();
    }

    [GallerySample]
    internal static void ShowSample()
    {
        const int StageId = 19;
        var world = WorldMap.WorldMapSceneMain.WorldType;
        StageDataManager.it.LoadStageData(StageId, world);
        var result = new GameResult((int)world, StageId, (int)EStageClearType.Defeat, score: 0, starCount: 0);
        PopupManager.Instance.Show<PopupStageFail>(param: KZMCommon.Hash(PARAM_KEY_GAMERESULT, result));
    }
}
