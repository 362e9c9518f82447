/*
 * Shows how a stage was won and lets the player choose where to go from there. PrevOpen checks the
 * result from the parameters, keeps season, stage, star count and clear type in fields, and fills
 * the popup from them; without a usable result it exits at once. LastOpen then starts the
 * coroutine that plays the stars. The clear type steers most of the rest: the large button, the
 * heart bonus and the rewarded video. Each way out goes through CloseExt, which leaves the answer
 * for the map in the parameters.
 */
using KZMAds;
using KZMFramework;
using Zemvora2.ClientDatas;
using Zemvora2.Enums;
using Zemvora2.Managers;
using Zemvora2.WorldMap;

namespace Zemvora2;

/// <summary>The result of a cleared stage: its stars one after the other, the score, and what it has brought.</summary>
public sealed partial class PopupStageClear : StageResultPopup
{
    const AdsManager.ERewardVideoPlacementId VideoPlacement = AdsManager.ERewardVideoPlacementId.STAGE_SUCCESS;
    const int MostStars = 3;
    /// <summary>
    /// The common beat of the effects: the wait before the heart bonus, before the stars, and after
    /// each star's sound.
    /// </summary>
    const double BeatSeconds = 0.5;

    /// <summary>How far a toast may stand over the title's upper edge.</summary>
    const float TitleInset = 20;

    /// <summary>
    /// From 1 to MostStars once PrevOpen has accepted the result, as it picks the animation and the
    /// sounds by number.
    /// </summary>
    int _starCount;
    bool _usedAds;
    EStageClearType _stageClearType;

    /// <summary>While it is set, no button and no key closes the popup.</summary>
    public bool LockedButton
    {
        get;
        set
        {
            // BTN_Ads isn't in this list and keeps its looks, but OnButtonEvent ignores it as well
            // while the lock is set.
            field = value;
            Button[] buttons = [BTN_btnClose, BTN_Retry, BTN_NextStage, BTN_GotoWorldMap, BTN_ShowDailyStage];
            foreach (var button in buttons)
                button.IsInteractable = !value;
        }
    }

    /// <summary>The stars stand between the upper edge and the title.</summary>
    public float HeightOfStars
    {
        get
        {
            var title = TXT_Title.Object;
            // The gap above the title's upper edge less the inset, never below 0: a gap of 100
            // gives 80, a gap of 15 gives 0.
            return Math.Max(0, Camera.Frame.Y - title.ToWorld(title.Rect!.Max).Y - TitleInset);
        }
    }

    protected override string ResultWarning(bool isMissing) =>
        $"파라메터 <color=#ffff00>{PARAM_KEY_GAMERESULT}</color> (GameResult 타입) "
        + (isMissing ? "를 찾을 수 없습니다." : "가 정상적이지 않습니다.");

    protected override void PrevOpen()
    {
        base.PrevOpen();
        var result = GetGameResultFromParam();
        // A stage without a star doesn't count as cleared. The fields are set only after this
        // test, so nothing below has to deal with a missing season or stage.
        if (result is null || !GetSeasonAndStage(result, out var season, out var stage) || stage.StarCount < 1)
        {
            Exit();
            return;
        }
        (_season, _stage) = (season, stage);
        _starCount = Math.Min(stage.StarCount, MostStars);
        // A result without a clear type counts as a repeat with the same stars: no heart bonus, no
        // video and no way to the next stage.
        _stageClearType = (EStageClearType)result.Get(GameResult.EKey.ClearType, (int)EStageClearType.Clear_SameStars);
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        SoundManager.Instance.Play("bgm_stage_success", ESoundGroup.BGM);

        LockedButton = true;
        TXT_Title.Text = "POPUP_STAGECLEAR_TITLE".Locale(stage.StageId);
        ABC_Bg.GotoAndStop(season.SeasonId);
        ABC_StarSeasonIcon.GotoAndStop(season.SeasonId);
        ResetCharacterEffect();
        TXT_Score.Text = result.Get(GameResult.EKey.Score, stage.Score).ToCommaString();
        // Needs the season, the stage and the clear type set above.
        ChooseWayOn();
        TXT_Bonus.Text = CoinsFor(_stageClearType);
        TXT_BonusCoin.Text = $"{Me.Instance.StarLevel}";
        RefreshAds();
        StageFriendManager.Instance.UpdateMyStageScore(season.WorldType, stage.StageId, stage.Score);

        // An event's effect takes the place of the default box, so the heart bonus runs only
        // without one.
        var hasEventEffect = _events.SetGameEventEffectUI(result);
        OBJ_DirectingBoxDefault.SetActive(!hasEventEffect);
        if (!hasEventEffect)
            Run(Co_SetClearBonusEffect(_stageClearType));
        SetGameEventItems();
        StageResultEvents.ShowEventIndicator(stage);
        LockedButton = false;
        _bottomRanking.SetInfo(season.WorldType, stage.StageId);
    }

    void ResetCharacterEffect()
    {
        SDB_Clear_Zem.SetActive(!_stage.IsQepStage);
        SDB_Clear_Qep.SetActive(_stage.IsQepStage);
        (_stage.IsQepStage ? SDB_Clear_Qep : SDB_Clear_Zem).PlayAnimation("stage_clear", forced: true);
    }

    void SetGameEventItems()
    {
        // No detector just means no event goods to show, so nothing is logged.
        if (_param[PARAM_KEY_GEICD] is not GameEventItemChangeDetector detector)
            return;
        var lines = _events.ShowGoods(detector);
        var lures = detector.GetDiff(EEventGoodType.LURE);
        // The bonus picture is shown only when the goods fill exactly one line.
        if (lines == 1 && StageGoods.IsLureBonus(lures, _stageClearType, _season))
            _events.IMG_GameEvent_FishingKing_Bonus.SetActive(true);
    }

    /// <summary>The large button leads to the next stage, to the daily stages or just to the map.</summary>
    void ChooseWayOn()
    {
        // Exactly one of the three buttons is shown, since the next stage needs a first clear and
        // the daily stages need a repeat. A first clear of stage 20 in a season whose MaxStageId
        // is 20 leads to the map.
        var isFirst = _stageClearType == EStageClearType.Clear_First;
        var hasDaily = DailyStageManager.Instance is { IsUsable: true, IsInited: true };
        var wantsNext = isFirst && _stage.StageId < _season.MaxStageId;
        var wantsDaily = !isFirst && hasDaily && WorldMapSceneMain.WorldType == EWorldType.SPACE;
        BTN_NextStage.SetActive(wantsNext);
        BTN_ShowDailyStage.SetActive(wantsDaily);
        BTN_GotoWorldMap.SetActive(!wantsNext && !wantsDaily);
    }

    /// <summary>A first clear and more stars than before bring the heart back.</summary>
    IEnumerator Co_SetClearBonusEffect(EStageClearType clearType)
    {
        yield return Wait.Seconds(BeatSeconds);
        if (clearType is not (EStageClearType.Clear_PlusStars or EStageClearType.Clear_First))
            yield break;
        // Names the animation that is played at the bone "image", so the bonus tells a first clear
        // from added stars.
        var reason = clearType == EStageClearType.Clear_First ? "stage_star_updated" : "star_updated";
        SDB_StageClearBonus.SetActive(true);
        SDB_StageClearBonus.PlayAnimation("receive_heart_bonus", forced: true);
        SDB_StageClearBonus.Armature.gotoAndPlayAtBone(reason, "image");
    }

    protected override void LastOpen()
    {
        base.LastOpen();
        StageResultEvents.TellResultShown();
        Run(Co_UpdateStarEffect());
    }

    IEnumerator Co_UpdateStarEffect()
    {
        yield return Wait.Seconds(BeatSeconds);
        SDB_StarFx.SetActive(true);
        SDB_StarFx.PlayAnimation($"star{_starCount}", forced: true);
        SDB_paper.SetActive(true);
        SDB_paper.PlayAnimation("play", forced: true);
        // One animation covers all the stars; the loop only times their sounds. Three stars sound
        // about 0.5, 1 and 1.5 seconds after the coroutine starts.
        for (var star = 1; star <= _starCount; star++)
        {
            SoundManager.Instance.Play($"star{star}", "ui");
            yield return Wait.Seconds(BeatSeconds);
        }
        LockedButton = false;
    }

    /// <summary>
    /// Called again after a video, so that a used offer is withdrawn.
    /// </summary>
    void RefreshAds() =>
        RewardVideo.Offer(
            BTN_Ads,
            VideoPlacement,
            isWanted: !_usedAds && _stageClearType == EStageClearType.Clear_First
        );

    void OnRewardVideoShown(bool isSuccess)
    {
        if (RewardVideo.TakeRewards(VideoPlacement, out var items))
        {
            PopupManager.Instance.Show<PopupAdsReward>(popup => popup.SetInfo(items));
            // Only coins are added to the number: a star level of 7 with rewards of 10 and 5 coins
            // reads 22. Other rewards appear just in the popup.
            var coins = items.Where(static item => item.item_type == (int)EItemType.COIN);
            TXT_BonusCoin.Text = $"{Me.Instance.StarLevel + coins.Sum(static item => item.item_count)}";
        }
        // A video that failed leaves the offer open for another try.
        _usedAds = isSuccess;
        RefreshAds();
    }

    public override void OnButtonEvent(Button button)
    {
        if (LockedButton)
            return;
        if (button == BTN_btnClose || button == BTN_GotoWorldMap)
            Exit();
        else if (button == BTN_NextStage)
        {
            // From now on the map must stay in this world until the marker has arrived.
            if (WorldMapSceneMain.Instance is { } map)
                map.ScrollView.isMovingNextStage = true;
            CloseExt(EPopupStageResult_CloseResult.NextStage);
        }
        else if (button == BTN_Retry)
            Retry();
        else if (button == BTN_ShowDailyStage)
            CloseExt(EPopupStageResult_CloseResult.DailyStage);
        else if (button == BTN_Ads)
            RewardVideo.Play(this, BTN_Ads, VideoPlacement, OnRewardVideoShown);
    }

    /// <summary>
    /// While locked it returns false without reaching the base method, which would close the popup.
    /// </summary>
    public override bool OnCloseBackButton() => !LockedButton && base.OnCloseBackButton();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupStageClear>(param: KZMCommon.Hash(PARAM_KEY_GAMERESULT, GallerySamples.Clear));
}
