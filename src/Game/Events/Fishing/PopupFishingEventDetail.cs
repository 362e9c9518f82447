/*
 * Fills the rule texts from the current event row and counts down to the reward time. PrevOpen
 * starts Co_CountDown, which swaps the timer for the finished notice through ShowFinished when the
 * time is up. Without a running event the notice shows at once and the message labels are left
 * alone.
 */
namespace Zemvora2;

/// <summary>The rules of the fishing contest, and how long it still runs.</summary>
public sealed partial class PopupFishingEventDetail : KzmPopup
{
    const double TickSeconds = 0.5;

    public override void OnButtonEvent(Button button) => Exit();

    protected override void PrevOpen()
    {
        if (GameEventMachine_FISHING_KING.Current is not { FishingEvent: { } row } machine)
        {
            ShowFinished(true);
            return;
        }
        Run(Co_CountDown(machine.RewardComponent.GetRewardDateTime));
        TXT_FishMessage.Text = "POPUP_FISHING_DEATIL_FISH_MESSAGE".Locale(row.pond_fish_max, row.rest_time);
        TXT_LureMessage.Text = "POPUP_FISHING_DEATIL_LURE_MESSAGE".Locale(
            row.clear_lure,
            row.fail_lure,
            row.first_clear_lure
        );
    }

    protected override void PrevClose() => StopSteps();

    IEnumerator Co_CountDown(DateTime end)
    {
        ShowFinished(false);
        // The time is compared again every half second; an end already past skips the loop and
        // goes straight to the finished notice.
        while (TimeManager.localServerTime < end)
        {
            TXT_RemainTime.Text = TimeManager.GetRemainTimeString(end - TimeManager.localServerTime);
            yield return Wait.Seconds(TickSeconds);
        }
        ShowFinished(true);
    }

    void ShowFinished(bool isFinished)
    {
        TXT_FinishedEvent.SetActive(isFinished);
        OBJ_EventTimerBox.SetActive(!isFinished);
    }
}
