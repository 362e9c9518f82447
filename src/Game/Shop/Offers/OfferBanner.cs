namespace Zemvora2.WorldMapBanner;

/// <summary>The banner of an offer: it counts down to the event's end, and opens the offer while the event is on.</summary>
public abstract class OfferBanner : GameEventBanner
{
    protected Label TXT_Timer = null!;

    /// <summary>Where a purchase comes from, for analytics.</summary>
    protected abstract string Source { get; }

    /// <summary>The banner doesn't wait for the scheduler to take it away when its event is over.</summary>
    protected virtual bool LeavesByItself => false;

    protected bool IsOn => Machine is { IsUsable: true };

    protected abstract void ShowOffer();

    public override void OnButtonEvent(Button button)
    {
        if (!IsOn)
            return;
        Zemvora2Analytics.UpdateFrom(Source);
        ShowOffer();
    }

    protected override void UpdateTimer()
    {
        StopTimer();
        if (!CheckValid())
            return;
        StartTimer(SetTimer);
        SetTimer();
    }

    /// <summary>Writes the time left. When the offer is over its last text stays.</summary>
    public void SetTimer()
    {
        var left = gameEvent?.EndAt - TimeManager.localServerTime;
        if (IsOn && left >= TimeSpan.Zero)
        {
            ShowTimeLeft(TXT_Timer, left.Value);
            return;
        }
        StopTimer();
        if (LeavesByItself)
            AskForRemoval();
    }
}
