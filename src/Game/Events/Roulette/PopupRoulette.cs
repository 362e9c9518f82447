/*
 * Runs the roulette popup, from the choice of a roll to the server's draw and its show on the
 * reel. SetInfo has to come before PrevOpen, because it fills the reel that PrevOpen checks.
 * Presses go through RollWithTicket into Roll, adverts by way of the video callback, and IsRolling
 * lets one roll run at a time. Beside that, a one-second timer counts down to the free roll and a
 * coroutine waits for the closing. Both touch the buttons, so they look at the lock or at
 * IsRolling first.
 */
using KZMAds;
using KZMFramework;
using KzmGameService;
using R3;
using ServerStatics;
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>The ticket booth. A roll costs tickets or an advert, or is free from time to time; the server draws, and the reel shows what it drew.</summary>
public sealed partial class PopupRoulette : KzmPopup
{
    /// <summary>What the server is told as "cnt".</summary>
    public const int FREE_CNT = 0,
        ONE_CNT = 1,
        TEN_CNT = 10,
        ADS_COUNT = 999;

    const AdsManager.ERewardVideoPlacementId Placement = AdsManager.ERewardVideoPlacementId.ROULETTE;
    const int EventClosed = 1130; // the server's refusal
    const float ToastSeconds = 2;

    /// <summary>
    /// Shown after an advert as what it earned; the roll itself goes out as ADS_COUNT.
    /// </summary>
    static readonly ItemIdsData OneTicket = new($"{(int)EItemType.ITEM}:{(int)EItemSubType.ROULETTE_TICKET}:1");

    int _eventId;
    IDisposable? _timer;

    public bool IsRolling { get; private set; }

    static long Tickets => ServerModel.Instance.GetItem((int)EItemSubType.ROULETTE_TICKET)?.count ?? 0;
    static TimeSpan UntilFreeRoll => WorldMapBanner_ROULETTE.UntilFreeRoll;
    static TimeSpan UntilClosing => WorldMapBanner_ROULETTE.UntilClosing;
    static bool IsOpen => UntilClosing > TimeSpan.Zero;
    /// <summary>
    /// Leaves the wait between two videos out of account, so a video that is merely cooling down
    /// doesn't count as the end.
    /// </summary>
    static bool IsAdsComplete => !AdsManager.Instance.CheckRewardVideoUsable(Placement, inCheckCooltime: false);
    /// <summary>
    /// Its flag doubles as the lock: SetButtonInteractable sets it, and SetTimer reads it.
    /// </summary>
    CanvasGroup Controls => IMG_slotMask.GetInParents<CanvasGroup>()!;

    public void SetInfo(int eventId)
    {
        _eventId = eventId;
        _rouletteRewardContainer.Initialize(OBJ_bubbleContainer.WorldPosition2, canvas.SortingLayer, sortingOrder + 1);
        // Picks the prizes by _eventId, so the id must be set before.
        FillReel();
    }

    protected override void PrevOpen()
    {
        // The reel takes remainders by the number of prizes, so an empty list must not get as far
        // as a roll.
        if (_rouletteRewards.Count == 0)
        {
            Log.Error($"[PopupRoulette] The roulette {_eventId} has no rewards.");
            Close();
            return;
        }
        ShowTickets();
        SetButtonInteractable(true);
        UpdateTimer();
        SetHaloVisible(false);
        Run(Co_ShowTimeLeft());
    }

    protected override void PrevClose() => _timer?.Dispose();

    protected override void OnDestroy()
    {
        _timer?.Dispose();
        base.OnDestroy();
    }

    void ShowTickets() => TXT_txtTicketCount.Text = Tickets.ToString("N0");

    void SetButtonInteractable(bool isOn)
    {
        BTN_btnExit.IsInteractable = isOn;
        BTN_btnGetOne.IsInteractable = isOn && IsOpen && Tickets >= ONE_CNT;
        BTN_btnGetTen.IsInteractable = isOn && IsOpen && Tickets >= TEN_CNT;
        // Strictly below zero, as in SetTimer, where exactly zero still counts as waiting.
        BTN_btnGetFree.IsInteractable = isOn && IsOpen && UntilFreeRoll < TimeSpan.Zero;
        Controls.IsInteractable = isOn;
        isBackButtonUsable = isOn;
        SetVideoButton();
        if (isOn && !IsAdsComplete)
            AdsManager.Instance.LogExposure(Placement);
    }

    /// <summary>Grey until the next video is there, and gone when the day has no more.</summary>
    void SetVideoButton()
    {
        BTN_btnAds.SetActive(!IsAdsComplete);
        BTN_btnAds.IsInteractable =
            !IsRolling && IsOpen && AdsManager.Instance.CheckRewardVideoUsable(Placement, inCheckCooltime: true);
    }

    void UpdateTimer()
    {
        BTN_btnGetFree.IsInteractable = false;
        _timer?.Dispose();
        _timer = Observable.Interval(TimeSpan.FromSeconds(1), Time.Clock).Subscribe(_ => SetTimer());
        // Fills the text at once, since the first tick comes a second later. It follows the
        // assignment so that SetTimer can dispose the new timer if the free roll is already there.
        SetTimer();
    }

    void SetTimer()
    {
        var left = UntilFreeRoll;
        ShowWaiting(left >= TimeSpan.Zero);
        if (left >= TimeSpan.Zero)
        {
            var suffix = left < GameEventBanner.DaysShownFrom ? "TIME_LEFT".Locale() : "";
            TXT_txtFreeTicketRemainTime.Text = GameEventBanner.TimeLeftText(left) + suffix;
            return;
        }
        _timer?.Dispose();
        TXT_txtFreeTicketRemainTime.Text = "WORLD_MAP_BANNER_FREE_ROULETTE".Locale();
        // During a roll the lock keeps the button off; Roll calls UpdateTimer when it ends, which
        // leads here again.
        if (Controls.IsInteractable)
            BTN_btnGetFree.IsInteractable = IsOpen;
    }

    /// <summary>
    /// The text stands on a bar while the free roll is waited for, and on a star at the button's corner once it is there. One that
    /// would come after the closing is not promised.
    /// </summary>
    void ShowWaiting(bool isWaiting)
    {
        // With the free roll 3 hours away and the closing 2, the text and both pictures stay
        // hidden.
        var isPromised = IsOpen && UntilFreeRoll < UntilClosing;
        TXT_txtFreeTicketRemainTime.SetActive(isPromised);
        IMG_waiting.SetActive(isPromised && isWaiting);
        IMG_free.SetActive(isPromised && !isWaiting);
        TXT_txtFreeTicketRemainTime.Object.Position2 = (isWaiting ? IMG_waiting : IMG_free).Object.Position2;
    }

    /// <summary>How long the booth stays open. Once it has closed, only the way out is left.</summary>
    IEnumerator Co_ShowTimeLeft()
    {
        var second = new Delay(1);
        while (IsOpen)
        {
            GameEventBanner.ShowTimeLeft(TXT_timeLeft, UntilClosing);
            SetVideoButton();
            yield return second.FromNow();
        }
        TXT_timeLeft.Text = "CONTEST_STATUS_ENDED".Locale();
        TXT_hint.Text = "ROULETTE_CLOSED".Locale();
        // Roll makes the same two calls when it ends, and unlocking now would free the exit while
        // the reel turns.
        if (IsRolling)
            yield break;
        // IsOpen is false by now, so this leaves the roll buttons off and the exit on.
        SetButtonInteractable(true);
        UpdateTimer();
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnAds)
            RollWithTicket(ADS_COUNT);
        else if (button == BTN_btnGetOne)
            RollWithTicket(ONE_CNT);
        else if (button == BTN_btnGetTen)
            RollWithTicket(TEN_CNT);
        else if (button == BTN_btnGetFree)
            RollWithTicket(FREE_CNT);
        else if (button == BTN_btnExit)
            Exit();
    }

    /// <summary>
    /// While the rewards fly, nothing is closed; once they have landed, the key takes away their
    /// overlay first, and the booth itself is left to the base class.
    /// </summary>
    public override bool OnCloseBackButton()
    {
        if (_rouletteRewardContainer.IsPlaying)
            return false;
        if (!_rouletteRewardContainer.Object.ActiveSelf)
            return base.OnCloseBackButton();
        _rouletteRewardContainer.Close();
        return true;
    }

    void RollWithTicket(int count)
    {
        if (IsRolling)
            return;
        // Adverts branch off first, or their 999 would be compared with the tickets. A free roll
        // counts 0 and so passes with an empty purse.
        if (count == ADS_COUNT)
            RewardVideo.Play(this, BTN_btnAds, Placement, OnRewardVideoShown);
        else if (Tickets >= count)
            Run(Roll(count));
    }

    void OnRewardVideoShown(bool isSuccess)
    {
        // The booth may have been closed or destroyed while the video ran.
        if (isClosed || !IsAlive)
            return;
        if (!isSuccess)
        {
            SetVideoButton();
            return;
        }
        // The roll waits until this popup is closed, and by then the booth may be gone, hence the
        // second check.
        PopupManager.Instance.Show<PopupAdsReward>(
            static popup => popup.SetInfo([OneTicket]),
            closedCallback: _ =>
            {
                if (IsAlive && !isClosed)
                    Run(Roll(ADS_COUNT));
            }
        );
    }

    IEnumerator Roll(int count)
    {
        while (IsRolling) // an advert's roll can come while another turns
            yield return null;
        IsRolling = true;
        SetButtonInteractable(false);
        RewardManager.Instance.RemoveRewards(RewardReason.ROULLETE_REWARDS); // of a roll that was cut off

        // Null means no answer yet, so a refusal ends the wait below just as a success does.
        bool? isSuccess = null;
        var condition = JsonNode.Object();
        condition["cnt"] = count;
        Server.Instance.zvroulette_pick(answer => isSuccess = answer, _eventId, condition);
        yield return Wait.For(() => isSuccess is not null);

        if (isSuccess == true)
            yield return Co_ShowDraw();
        else
            TellFailure();
        // The flag falls before the unlocking, because SetVideoButton keeps the advert button grey
        // while it is set.
        IsRolling = false;
        SetButtonInteractable(true);
        UpdateTimer();
    }

    IEnumerator Co_ShowDraw()
    {
        SoundManager.Instance.Play("turning_roulette", ESoundGroup.SFX_UI);
        SetHaloVisible(false);
        ShowTickets();
        RewardManager.Instance.GetRewards(RewardReason.ROULLETE_REWARDS, out var rewards);
        yield return Co_Turn(rewards);
        ShowTickets();
        // Ten rewards get no toast: the reel hands them to _rouletteRewardContainer while it slows
        // down.
        if (rewards is [var only])
            TopIndicatorManager.Instance.Show(GoodsText.About("POPUP_REWARD_TOAST_DESC", only), ToastSeconds, 0);
        RewardManager.Instance.RemoveRewards(RewardReason.ROULLETE_REWARDS);
    }

    void TellFailure()
    {
        // A network error is logged and leaves the booth open for another try. Any other failure,
        // even one without a code, raises an alert whose button closes the booth.
        var code = ServerModel.Instance.error?.code.ToInt();
        if (code == (int)EServerErrors.NETWORK_ERROR)
        {
            Log.Error("[PopupRoulette.Roll] The server did not answer.");
            return;
        }
        var text = code == EventClosed ? "ROULETTE_CLOSED" : "ROULETTE_FAILED";
        SimplePopup.Alert<PopupManager>("ERROR", text, inCenterButtonClick: () => Close());
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupRoulette>(static popup => popup.SetInfo((int)ERouletteEventId.GameEvent));
}
