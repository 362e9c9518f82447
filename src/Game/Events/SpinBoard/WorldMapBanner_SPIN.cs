/*
 * Opens the wheel at a press, directly if the stored day is current, otherwise only after a
 * successful request; it also runs the countdown on the banner.
 */
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>Leads to the wheel; on a new day it first fetches that day's missions.</summary>
[WorldMapBanner("WorldMapBannerSpin")]
public sealed partial class WorldMapBanner_SPIN : GameEventBanner
{
    public override EGameEventId gameEventId => EGameEventId.SPIN;

    public override void OnButtonEvent(Button button)
    {
        if (button != BTN_Button)
            return;
        if (!NeedEventUpdate())
        {
            PopupManager.Instance.Show<PopupSpinBoardMain>();
            return;
        }

        var overlay = SimpleLoading.Wait();
        Server.Instance.spinboard(isSuccess =>
        {
            // Comes before the check, so that a failed request doesn't leave the loading overlay
            // standing.
            overlay.Dispose();
            if (isSuccess)
                PopupManager.Instance.Show<PopupSpinBoardMain>();
        });
    }

    public bool NeedEventUpdate()
    {
        var machine = GameEventMachine_SPIN.Current;
        // An event that is over needs no new missions; the popup shows it as ended.
        if (machine is { IsUsable: false })
            return false;
        var day = ServerModel.Instance.spinboard_info.day;
        // Also true without a machine, since a number never equals null.
        return day.IsNullOrEmpty() || day.ToInt() != machine?.GetCurrDay();
    }

    protected override void UpdateTimer()
    {
        // Stops the running countdown first, so that a repeated call doesn't leave two.
        StopTimer();
        if (CheckValid() && GameEventMachine_SPIN.Current is { } machine)
            CountDown(TXT_Timer, () => machine.TimeLeft);
    }
}
