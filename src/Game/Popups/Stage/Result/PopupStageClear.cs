using System.Globalization;
using ServerStatics;
using Zemvora2.ClientDatas;
using Zemvora2.Enums;
using Zemvora2.Managers;
using Zemvora2.WorldMap;

namespace Zemvora2;

/// <summary>The result of a cleared stage: its stars one after the other, the score, and what it has brought.</summary>
public sealed partial class PopupStageClear : KzmPopup
{
    public const string PARAM_KEY_GAMERESULT = "game_result",
        PARAM_KEY_GEICD = "geicd",
        PARAM_KEY_CLOSE_RESULT = "close_result";

    const double StarSeconds = 0.5;

    int _starCount;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        if (!StageResult.Read(_param, out var result, out var stage) || stage.StarCount < 1)
        {
            CloseWith(EPopupStageResult_CloseResult.None);
            return;
        }
        _starCount = Math.Min(stage.StarCount, 3);
        var (season, clearType) = (
            stage.Season!,
            (EStageClearType)result.Get(GameResult.EKey.ClearType, (int)EStageClearType.Clear_SameStars)
        );
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        SoundManager.Instance.Play("bgm_stage_success", ESoundGroup.BGM);

        var score = result.Get(GameResult.EKey.Score, stage.Score);
        TXT_Title.Text = "RESULT_CLEAR".Locale(stage.StageId);
        TXT_Score.Text = score.ToString("#,##0", CultureInfo.InvariantCulture);
        TXT_Bonus.Text = StageResult.Coins(clearType);
        var hasNext = clearType == EStageClearType.Clear_First && stage.StageId < season.MaxStageId;
        BTN_NextStage.SetActive(hasNext);
        BTN_GotoWorldMap.SetActive(!hasNext);
        _ads.Refresh(isWanted: clearType == EStageClearType.Clear_First);
        _ads.Seen += (isSuccess, _) => _ads.Refresh(isWanted: !isSuccess);
        StageFriendManager.Instance.UpdateMyStageScore(season.WorldType, stage.StageId, stage.Score);
        _events.SetView(stage, result, _param[PARAM_KEY_GEICD] as GameEventItemChangeDetector);
        _bottomRanking.SetInfo(season.WorldType, stage.StageId);
    }

    protected override void LastOpen()
    {
        base.LastOpen();
        StageResultEvents.TellResultShown();
        Run(Co_UpdateStarEffect());
    }

    IEnumerator Co_UpdateStarEffect()
    {
        SDB_StarFx.SetActive(true);
        SDB_StarFx.PlayAnimation($"star{_starCount}", forced: true);
        SDB_paper.SetActive(true);
        SDB_paper.PlayAnimation("play", forced: true);
        for (var star = 1; star <= _starCount; star++)
        {
            SoundManager.Instance.Play($"star{star}", "ui");
            yield return Wait.Seconds(StarSeconds);
        }
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_NextStage)
        {
            // From now on the map must stay in this world until the marker has arrived.
            if (WorldMapSceneMain.Instance is { } map)
                map.ScrollView.isMovingNextStage = true;
            CloseWith(EPopupStageResult_CloseResult.NextStage);
        }
        else if (button == BTN_Retry)
        {
            SoundManager.Instance.Play(GeneralDataManager.IsSPACE() ? "stage_restart_space" : "stage_restart", "ui");
            CloseWith(EPopupStageResult_CloseResult.Retry);
        }
        else
            Exit();
    }

    public override void Exit() => CloseWith(EPopupStageResult_CloseResult.None);

    /// <summary>The first answer counts.</summary>
    void CloseWith(EPopupStageResult_CloseResult answer)
    {
        _param.AddSafely(PARAM_KEY_CLOSE_RESULT, answer);
        Close();
    }
}
