/*
 * Shows the state of the fishing event and sends button presses on to the right action. SetView
 * redraws the whole popup from Machine; it is called on opening, after each sequence, when a
 * countdown runs out and after a video. Presses go through OnButtonEvent, which lets only details
 * and close pass while _isOnDirecting is set, and then through Act. The countdowns are coroutines
 * that end by asking for a new refresh, which starts them again where they are still needed.
 */
using KZMAds;
using KZMFramework;

namespace Zemvora2;

/// <summary>The pond at dawn, with its counts, buttons and countdowns above the ranking. What the buttons set going is in the other parts.</summary>
public sealed partial class PopupFishingEventMain : KzmPopup
{
    const AdsManager.ERewardVideoPlacementId Placement = AdsManager.ERewardVideoPlacementId.FISHING_KING_BAIT;
    const double TickSeconds = 0.5;

    /// <summary>Names the pond as the place from which the shop is reached.</summary>
    public const string AnalyticsSource = "/popup/fishing_event";

    /// <summary>
    /// Each running countdown is kept here so that a refresh can stop it before starting the next;
    /// otherwise two would write to the same label.
    /// </summary>
    Step? _cooltimeCo,
        _baitCo,
        _hotTimeLureCo;

    /// <summary>Without one the popup closes as it opens.</summary>
    static GameEventMachine_FISHING_KING Machine => GameEventMachine_FISHING_KING.Current!;

    /// <summary>In the reward time, and also after it, for a pond that was left open.</summary>
    static bool IsPlayOver => Machine.TimeLeft <= TimeSpan.Zero;

    public override void OnButtonEvent(Button button)
    {
        // These two come before the busy check, so the rules can be read during a cast. The close
        // button is held back then by SetEnableAllButtons instead.
        if (button == BTN_ShowDetailPopup)
            PopupManager.Instance.Show<PopupFishingEventDetail>();
        else if (button == BTN_btnClose)
            Close();
        else if (!_isOnDirecting)
            Act(button);
    }

    protected override void PrevOpen()
    {
        BTN_btnClose.DisabledSprite = null; // it keeps its cross while it is grey
        _status.Follow(EGameEventId.FISHING_KING, whenOver: SetViewWhenIdle);
        SetView();
        SendAdsShowLog();
    }

    /// <summary>
    /// SetView in PrevOpen has pinned the ranking to the player's line; the pin is released once
    /// the popup is open.
    /// </summary>
    protected override void PostOpen() => _listView.UnlockLocate();

    protected override void PrevClose() => StopSteps();

    protected override void PostClose() => _listView.UnlockLocate();

    void Act(Button button)
    {
        if (button == BTN_Fishing || button == BTN_RubyFishing)
            TryFishing(useRuby: button == BTN_RubyFishing);
        else if (button == BTN_FishingNTimes)
            TryFishingNTimes();
        else if (button == BTN_RubyEndingCooltime)
            TryEndingCooltime();
        else if (button == CLS_PasteBaitBuff.BTN_GetPastBaitBuff)
            TryPastBait();
        else if (button == BTN_GetReward)
            TryGetReward();
        else if (button == BTN_Ads)
            RewardVideo.Play(this, BTN_Ads, Placement, _ => ShowAdsReward());
    }

    void SetView()
    {
        // Alerts and videos call back in their own time, which may be after the popup has closed.
        if (isClosed || !IsAlive)
            return;
        if (GameEventMachine_FISHING_KING.Current is null)
        {
            Close();
            return;
        }
        SSP_Ani.PlayAnimation("idle", loop: true);
        TXT_RubyFishingCost.Text = $"{Machine.RubyFishingCost}";
        ShowRestPrice();
        SetFishLureCount();
        SetButtons();
        SetCooltime();
        SetBait();
        SetLureHotTime();
        SetRanking();
        BTN_Ads.SetActive(CheckAdsEnable());
    }

    void SetFishLureCount()
    {
        var isOver = IsPlayOver;
        // A rest or the end of play shows 0 fish and hides the shoal, whatever the machine counts.
        // With 12 fish and 5 lures during a rest the labels get 0 and 5.
        var fish = isOver || Machine.IsInCooltime ? 0 : Math.Max(0, Machine.FishCount);
        TXT_HasFishCount.Text = "POPUP_FISHING_MAIN_COUNT_FISH".Locale(fish);
        TXT_HasBaitCount.Text = "POPUP_FISHING_MAIN_COUNT_BAIT".Locale(isOver ? 0 : Math.Max(0, Machine.LureCount));
        OBJ_Shoal.SetActive(fish > 0);
    }

    void SetRanking()
    {
        _listView.ResetListView(Machine.GroupComponent.Members ?? []);
        // While the popup takes no input the pin is left in place, for PostOpen or a later refresh
        // to release.
        if (TakesInput)
            Run(_listView.Co_UnlockSettled());
    }

    // --- buttons -------------------------------------------------------------

    void SetButtons()
    {
        var isOver = IsPlayOver;
        var canCast = !isOver && !Machine.IsInCooltime;
        // One lure is enough to show the lure casts and hide the ruby cast; with none it is the
        // other way round.
        var hasLure = Machine.LureCount >= 1;
        BTN_Fishing.SetActive(canCast && hasLure);
        BTN_FishingNTimes.SetActive(canCast && hasLure);
        BTN_RubyFishing.SetActive(canCast && !hasLure);
        BTN_RubyEndingCooltime.SetActive(!isOver && Machine.IsInCooltime);
        CLS_PasteBaitBuff.OBJ_self.SetActive(!isOver);

        const int Most = GameEventMachine_FISHING_KING.MAX_FISHING_COUNT;
        TXT_FishingNTimesBtnCaption.Text = "POPUP_FISHING_MAIN_FISHING_N_TIME".Locale(Most);
        // With some lures but fewer than Most the button stays in sight, only grey.
        SetEnabled(BTN_FishingNTimes, ICS_FishingNTimesBtnCaption, Machine.LureCount >= Most);

        var isRewardDue = Machine.RewardComponent.IsItTimeToGetReward && HasRewardToTake();
        BTN_GetReward.SetActive(isRewardDue);
        SetEnabled(BTN_GetReward, ICS_GetRewardCaption, true);
        // The finished sign stays away while a reward is due, so it does not stand beside the
        // reward button.
        IMG_FinishedEvent.SetActive(isOver && !isRewardDue);
    }

    /// <summary>
    /// A rank equal to LastRankingToEarnRewards still counts, but a score of 0 earns nothing at any
    /// rank.
    /// </summary>
    static bool HasRewardToTake() =>
        !Machine.RewardComponent.IsRewarded
        && Machine.GroupComponent.CurrentRank <= Machine.RewardComponent.LastRankingToEarnRewards
        && Machine.ScoreComponent.MyScore != 0;

    /// <summary>
    /// Changes whether buttons can be pressed, not whether they show. Turning them on also lights
    /// those that should be grey, so SetView has to follow, as it does in Co_Direct. The back
    /// button is locked with the rest.
    /// </summary>
    void SetEnableAllButtons(bool isOn)
    {
        SetEnabled(BTN_Fishing, ICS_FishingCaption, isOn);
        SetEnabled(BTN_FishingNTimes, ICS_FishingNTimesBtnCaption, isOn);
        SetEnabled(BTN_RubyFishing, ICS_RubyFishingCaption, isOn);
        SetEnabled(BTN_RubyEndingCooltime, ICS_RubyEndingCooltimeCaption, isOn);
        SetEnabled(BTN_GetReward, ICS_GetRewardCaption, isOn);
        SetEnabled(CLS_PasteBaitBuff.BTN_GetPastBaitBuff, CLS_PasteBaitBuff.ICS_Caption, isOn);
        IMG_RubyFishingIcon.IsGrey = IMG_RubyEndingCooltimeIcon.IsGrey = !isOn;
        BTN_Ads.IsInteractable = BTN_btnClose.IsInteractable = isBackButtonUsable = isOn;
    }

    static void SetEnabled(Button button, IndexableColors caption, bool isOn)
    {
        button.IsInteractable = isOn;
        caption.SetColorIndex(isOn ? 0 : 1);
    }

    // --- countdowns ----------------------------------------------------------

    static int GetRubyEndingCooltimeCost() => Machine.PriceToSkip(Machine.CooltimeEndAt - TimeManager.localServerTime);

    /// <summary>
    /// The price depends on the time left of the rest, so the countdown calls this on every tick to
    /// keep the label in step.
    /// </summary>
    void ShowRestPrice() =>
        TXT_RubyEndingCooltimeCost.ShowNumber(
            Math.Max(0, GetRubyEndingCooltimeCost()),
            static price => price.ToCommaString()
        );

    void SetCooltime()
    {
        _cooltimeCo?.Stop();
        var isResting = Machine.IsInCooltime && !IsPlayOver;
        IMG_CooltimeBg.SetActive(isResting);
        if (isResting)
            _cooltimeCo = Run(Co_UpdateDuration(Machine.CooltimeEndAt, TXT_Cooltime, ShowRestPrice));
    }

    void SetBait()
    {
        _baitCo?.Stop();
        var panel = CLS_PasteBaitBuff;
        // Hot time wins over bait already laid: it hides the button and runs its own timer. Laid
        // bait keeps the button in sight but grey, with the timer in place of the caption.
        var isHotTime = Machine.IsInHotTimeBait;
        var isBaited = isHotTime || Machine.IsInDurationBait;
        SDB_Bait.PlayAnimation(isBaited ? "bob_idle" : "normal_idle", forced: true);
        panel.IMG_BaitFree.SetActive(Machine.HasFreeBait);
        panel.IMG_BaitBuffHotTime.SetActive(isHotTime);
        panel.BTN_GetPastBaitBuff.SetActive(!isHotTime);
        panel.ICS_Caption.SetActive(!isBaited);
        panel.TXT_BuffTimer.SetActive(isBaited);
        SetEnabled(panel.BTN_GetPastBaitBuff, panel.ICS_Caption, !isBaited && !Machine.IsInCooltime);
        if (isHotTime)
            _baitCo = Run(Co_UpdateDuration(Machine.HotTimeBaitEndAt, panel.TXT_BaitBuffHotTimeTimer));
        else if (isBaited)
            _baitCo = Run(Co_UpdateDuration(Machine.BaitEndAt, panel.TXT_BuffTimer));
    }

    void SetLureHotTime()
    {
        _hotTimeLureCo?.Stop();
        IMG_LureHotTimeBg.SetActive(Machine.IsInHotTimeLure);
        if (Machine.IsInHotTimeLure)
            _hotTimeLureCo = Run(Co_UpdateDuration(Machine.HotTimeLureEndAt, TXT_LureHotTimeTimer));
    }

    /// <summary>A sequence refreshes the view at its own end.</summary>
    void SetViewWhenIdle()
    {
        if (!_isOnDirecting)
            SetView();
    }

    /// <summary>Counts down, and then refreshes the view.</summary>
    IEnumerator Co_UpdateDuration(DateTime end, Label label, Action? update = null)
    {
        var tick = new Delay(TickSeconds);
        TimeSpan left;
        // The body runs before the test, so an end already past is still drawn once. From 0.7
        // seconds left the rounds draw about 0.7, 0.2 and -0.3, then wait one more tick before the
        // refresh.
        do
        {
            left = end - TimeManager.localServerTime;
            TimeManager.ShowRemainTime(label, left);
            update?.Invoke();
            yield return tick.FromNow();
        } while (left > TimeSpan.Zero);
        SetViewWhenIdle();
    }

    // --- lures for a video ---------------------------------------------------

    static bool CheckAdsEnable() => GameEventMachine_FISHING_KING.Current?.CheckAdsEnable(Placement) == true;

    static void SendAdsShowLog()
    {
        if (CheckAdsEnable())
            AdsManager.Instance.LogExposure(Placement);
    }

    void ShowAdsReward()
    {
        if (RewardVideo.TakeRewards(Placement, out var items))
            PopupManager.Instance.Show<PopupAdsReward>(popup => popup.SetInfo(items));
        // Refreshed even when no reward was taken, since the video button may have to go. The
        // exposure is logged again only if a video is still on offer.
        SetView();
        SendAdsShowLog();
    }
}
