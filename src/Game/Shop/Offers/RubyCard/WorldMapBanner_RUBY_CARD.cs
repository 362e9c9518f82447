/*
 * Shows where the player stands with the ruby card and acts on it when pressed. UpdateBanner works
 * out the state: on sale, reward waiting, or reward taken. Where there is something to count down
 * to, UpdateTimer starts a timer that calls SetTimer, and once the moment has passed SetTimer
 * calls UpdateBanner to work out the state again. OnButtonEvent relies on the _state left by the
 * last update.
 */
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>Sells the ruby card; once it is bought, it pays the day's reward and counts down to the next.</summary>
[WorldMapBanner("WorldMapBannerRubyCard")]
public sealed partial class WorldMapBanner_RUBY_CARD : GameEventBanner
{
    public enum EState
    {
        /// <summary>
        /// Holds until the first update; a press does nothing in it.
        /// </summary>
        UNKNOWN = 0,
        PURCHASABLE = 1,
        GETABLE_TODAY_REWARD = 2,
        GOT_TODAY_REWARD = 3,
    }

    EState _state;
    int _todayStep;

    public override EGameEventId gameEventId => EGameEventId.RUBY_CARD;
    public static DateTime serverTime => TimeManager.localServerTime;

    GameEventMachine_RUBY_CARD? CardEvent => Machine as GameEventMachine_RUBY_CARD;
    static OfferRecords Records => GameEventMachine_RUBY_CARD.Records;

    protected override void UpdateTimer() => UpdateBanner();

    public void UpdateBanner()
    {
        // Ends the former countdown first, so that it cannot write over the text of the new state.
        StopTimer();
        if (CardEvent is not { IsUsable: true } card || IsOver(card))
            AskForRemoval();
        else if (card.IsBought)
            ShowDays(card.Card?.max_step ?? 0, card.HasNextDay);
        else
        {
            _state = EState.PURCHASABLE;
            UpdateTimer(serverTime + card.SaleTimeLeft);
        }
    }

    /// <summary>
    /// A bought card lasts until its days have run out, even when the sale has ended.
    /// </summary>
    static bool IsOver(GameEventMachine_RUBY_CARD card) =>
        card.IsBought ? card.HasRunOut : card.SaleTimeLeft < TimeSpan.Zero;

    void ShowDays(int maxStep, bool hasNextDay)
    {
        var lastStep = Records.LastStep;
        // Counts from the purchase until a step is taken, then from the last step. With step 3
        // taken today it is 3 + 0 = 3; a day later it is 3 + 1 = 4.
        _todayStep = lastStep == 0 ? Records.DaysSincePurchase : lastStep + (Records.DaysSinceLastStep ?? 0);
        if (_todayStep > maxStep)
        {
            AskForRemoval();
            return;
        }

        // Equal numbers mean that no day has passed since the last step: 3 and 3 is taken, 4 and 3
        // is waiting.
        _state = _todayStep == lastStep ? EState.GOT_TODAY_REWARD : EState.GETABLE_TODAY_REWARD;
        // A waiting reward and a completed card have a fixed text; otherwise the banner counts
        // down to the next midnight of the server's time.
        if (_state == EState.GETABLE_TODAY_REWARD)
            TXT_Timer.Text = "WORLD_MAP_BANNER_GET_REWARD".Locale();
        else if (_todayStep == maxStep || !hasNextDay)
            TXT_Timer.Text = "WORLD_MAP_BANNER_RUBY_CARD_COMPLETE".Locale();
        else
            UpdateTimer(serverTime.Date.AddDays(1));
    }

    /// <summary>Counts down to the moment at which the banner changes.</summary>
    public void UpdateTimer(DateTime stepEndTime)
    {
        if (!CheckValid())
            return;
        // The timer starts before the direct call: if the end has already passed, that call
        // reaches UpdateBanner, which must be able to stop it.
        StartTimer(() => SetTimer(stepEndTime));
        SetTimer(stepEndTime);
    }

    public void SetTimer(DateTime stepEndTime)
    {
        var left = stepEndTime - serverTime;
        if (left >= TimeSpan.Zero)
            ShowTimeLeft(TXT_Timer, left);
        else
            UpdateBanner();
    }

    public override void OnButtonEvent(Button button)
    {
        switch (_state)
        {
            case EState.PURCHASABLE:
                Zemvora2Analytics.UpdateFrom("/banner/rubycard_sp");
                PopupManager.Instance.Show<PopupRubyCardPurchase>();
                break;
            case EState.GETABLE_TODAY_REWARD:
                GetTodayReward();
                break;
            case EState.GOT_TODAY_REWARD:
                ShowDetail();
                break;
        }
    }

    void ShowDetail()
    {
        if (CardEvent is not { Card: { } card, HasNextDay: var hasNextDay })
            return;
        // _todayStep comes from the last update, while the number of steps taken is read afresh.
        PopupManager.Instance.Show<PopupRubyCardDetail>(popup =>
            popup.SetInfo(card.max_step, _todayStep, Records.StepNumbers.Count(), card.detail_img_url, hasNextDay)
        );
    }

    /// <summary>The bar runs it: a reset of the scheduler replaces this banner, in the end and perhaps before.</summary>
    public void GetTodayReward()
    {
        // Asked again at the press, since the day or the event may have moved on after the banner
        // was drawn.
        if (CardEvent?.DueStep is not { } step)
        {
            StorePurchase.TellFailure("POPUP_RUBY_CARD_FAILED", wasTried: false);
            return;
        }
        // Keeps a second press from requesting the same step while the first is under way.
        BTN_Button.IsInteractable = false;
        GetInParents<WorldMapBannerUI>()!
            .Run(GameEventMachine_RUBY_CARD.Co_PayDay(step, static () => GameEventScheduler.Instance.Reset()));
    }
}
