/*
 * Shows the heart count with one of three texts below it: free time left, full, or time to the
 * next heart. It polls twice a second while enabled, so it needs no message when hearts or free
 * time change.
 */
using System.Globalization;
using R3;

namespace Zemvora2;

/// <summary>The player's hearts, and when the next one comes or how long they are free.</summary>
public sealed partial class CashShopHearts : KzmUI
{
    IDisposable? _clock;

    protected override void OnEnable()
    {
        Refresh();
        // The first tick comes only after half a second, hence the direct Refresh before it.
        _clock = Observable.Interval(TimeSpan.FromSeconds(0.5), Time.Clock).Subscribe(_ => Refresh());
    }

    protected override void OnDisable() => _clock?.Dispose();

    public override void OnButtonEvent(Button button) => PopupManager.Instance.Show<PopupRequestHeart>();

    void Refresh()
    {
        var (hearts, free) = (ServerModel.Instance.HeartSimulator, FreeHearts.RemainingTime);
        IMG_heart.SetActive(free <= TimeSpan.Zero);
        SDB_free.SetActive(free > TimeSpan.Zero);
        TXT_count.Text = hearts.HeartCount.ToString(CultureInfo.InvariantCulture);
        // The order of the cases matters: free time hides a full count, and a full count hides the
        // countdown.
        TXT_time.Text =
            free > TimeSpan.Zero ? "SHOP_HEART_FREE".Locale(TimeManager.GetHHMMSS(free))
            : hearts.HeartCount >= IslandStageAllClearAssistant.GetHeartMaxCount() ? "SHOP_HEART_FULL".Locale()
            : "SHOP_HEART_NEXT".Locale(TimeManager.GetRemainTimeString(hearts.NextHeartRemainSeconds, isMM: true));
    }
}
