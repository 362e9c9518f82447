using Zemvora2.Enums;

namespace Zemvora2;

/// <summary>The result of a lost stage: what was missing, a consolation, and another try.</summary>
public sealed partial class PopupStageFail : KzmPopup
{
    protected override void PrevOpen()
    {
        base.PrevOpen();
        if (!StageResult.Read(_param, out var result, out var stage))
        {
            Exit();
            return;
        }
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        SoundManager.Instance.Play("bgm_stage_fail", ESoundGroup.BGM);
        SoundManager.Instance.Play("popup_stage_failed_try_again", "ui");
        ABC_bg.GotoAndStop(stage.Season!.SeasonId);
        ABC_Character.GotoAndStop(stage.IsQepStage ? 1 : 0);
        TXT_Title.Text = "RESULT_FAIL".Locale(stage.StageId);
        TXT_MissionFail.Text = MissionTexts.Missed();
        TXT_Bonus.Text = StageResult.Coins(EStageClearType.Defeat);
        _events.SetView(stage, result, _param[PopupStageClear.PARAM_KEY_GEICD] as GameEventItemChangeDetector);
        OBJ_DirectingDefault.SetActive(!_events.HasEffect);
        _bottomRanking.SetInfo(stage.Season.WorldType, stage.StageId);
    }

    protected override void PostOpen() => StageResultEvents.TellResultShown();

    public override void OnButtonEvent(Button button)
    {
        if (button != BTN_Retry)
        {
            Exit();
            return;
        }
        SoundManager.Instance.Play(GeneralDataManager.IsSPACE() ? "stage_restart_space" : "stage_restart", "ui");
        _param.AddSafely(PopupStageClear.PARAM_KEY_CLOSE_RESULT, EPopupStageResult_CloseResult.Retry);
        Close();
    }

    public override void Exit()
    {
        _param.AddSafely(PopupStageClear.PARAM_KEY_CLOSE_RESULT, EPopupStageResult_CloseResult.None);
        Close();
    }
}
