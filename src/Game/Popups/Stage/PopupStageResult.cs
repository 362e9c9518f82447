/*
 * Shows whether a stage was cleared, with score, stars or the missed goal, and leads on from
 * there. SetInfo turns the GameResult into _stage, _stars and _isClear; PrevOpen picks the music
 * and PostOpen the star animation from them, so SetInfo must have run by then.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>The result of a stage that was opened without a map: on to the next, once more, or quit.</summary>
public sealed partial class PopupStageResult : KzmPopup
{
    int _stage,
        _stars;
    bool _isClear;

    public void SetInfo(GameResult result)
    {
        var clearType = (EStageClearType)result.Get(GameResult.EKey.ClearType, 0);
        _isClear =
            clearType
                is EStageClearType.Clear_First
                    or EStageClearType.Clear_PlusStars
                    or EStageClearType.Clear_SameStars;
        _stage = result.Get(GameResult.EKey.StageId, 1);
        // The count names an animation from star1 to star3, so a clear reported with 0 stars plays
        // star1 and one with 5 plays star3. A failure keeps 0, which PostOpen never plays.
        _stars = _isClear ? Math.Clamp(result.Get(GameResult.EKey.StarCount, 1), 1, 3) : 0;
        TXT_clear.Text = "POPUP_STAGECLEAR_TITLE".Locale(_stage);
        TXT_fail.Text = "TITLE_STAGE".Locale(_stage);
        TXT_clear.SetActive(_isClear);
        TXT_fail.SetActive(!_isClear);
        TXT_score.Text = result.Get(GameResult.EKey.Score, 0).ToCommaString();
        OBJ_rays.SetActive(_isClear);
        OBJ_failed.SetActive(!_isClear);
        TXT_missed.Text = MissionTexts.Missed(
            StageDataManager.it.GetGoalInfo()?.gMainType ?? 0,
            (int)GameManager.GetCurrWorldType()
        );
        // Offered only if the current world holds the following stage: clearing stage 20 of a
        // world that ends at 20 hides the button.
        BTN_next.SetActive(
            _isClear && MapDataManager.Instance.StagesOf(GameManager.GetCurrWorldType()).Contains(_stage + 1)
        );
    }

    protected override void PrevOpen()
    {
        base.PrevOpen();
        // The result's tune belongs to the same group, so stopping must come first or it would
        // silence the tune as well.
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        SoundManager.Instance.Play(_isClear ? "bgm_stage_success" : "bgm_stage_fail", ESoundGroup.BGM);
    }

    protected override void PostOpen()
    {
        base.PostOpen();
        if (!_isClear)
            return;
        SDB_stars.SetActive(true);
        SDB_stars.PlayAnimation($"star{_stars}", forced: true);
        SDB_paper.SetActive(true);
    }

    public override void OnButtonEvent(Button button)
    {
        // Any button but quit opens a stage: next the following one, every other the same again.
        if (button == BTN_quit)
            AppManager.Quit();
        else
            InGameScene.Open(button == BTN_next ? _stage + 1 : _stage);
    }

    // Nothing lies behind it.
    public override void Exit() => AppManager.Quit();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupStageResult>(static popup => popup.SetInfo(GallerySamples.Clear));
}
