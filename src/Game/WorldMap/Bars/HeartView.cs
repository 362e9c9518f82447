using System.Globalization;
using R3;

namespace Zemvora2.WorldMap.TopUI;

/// <summary>The hearts: how many there are and when the next one comes, or how long they are free.</summary>
public sealed partial class HeartView : KzmUI
{
    IDisposable? _clock;

    /// <summary>Where the heart shows, in the frame; hearts that are spent fly from there.</summary>
    public static Vector2 HeartScreenPosition { get; private set; }

    protected override void OnStart()
    {
        HeartScreenPosition = Camera.Main!.ToFrame(IMG_icon.Object.WorldPosition2);
        _clock = Observable.Interval(TimeSpan.FromSeconds(1), Time.Clock).Subscribe(_ => RefreshValue());
    }

    protected override void OnDestroy() => _clock?.Dispose();

    public void RefreshValue()
    {
        var free = FreeHearts.RemainingTime;
        var isFree = free > TimeSpan.Zero;
        SDB_heart.SetActive(isFree);
        IMG_icon.SetActive(!isFree);
        var hearts = ServerModel.Instance.HeartSimulator;
        TXT_amount.Text = isFree ? "" : hearts.HeartCount.ToString(CultureInfo.InvariantCulture);
        TXT_RemainTime.Text =
            isFree ? Text(free)
            : hearts.HeartCount >= IslandStageAllClearAssistant.GetHeartMaxCount() ? "MAX"
            : hearts.NextHeartRemainSeconds > 0 ? Text(TimeSpan.FromSeconds(hearts.NextHeartRemainSeconds))
            : "";
    }

    static string Text(TimeSpan time) =>
        string.Create(CultureInfo.InvariantCulture, $"{(int)time.TotalMinutes:00}:{time.Seconds:00}");

    public override void OnButtonEvent(Button button)
    {
        Zemvora2Analytics.UpdateFrom("/top/heart");
        PopupCashShop.Open(EItemType.HEART);
    }
}
