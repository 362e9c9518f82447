namespace Zemvora2;

/// <summary>Offers a short film for a heart to a player who has none. Whoever closes it may buy some instead.</summary>
public sealed partial class PopupAdsLackHeart : KzmPopup
{
    protected override void PrevOpen()
    {
        base.PrevOpen();
        _ads.IsLastStep = true;
        _ads.Refresh();
        _ads.Seen += (isSuccess, _) =>
        {
            if (isSuccess)
                Exit();
        };
    }

    public override void OnButtonEvent(Button button)
    {
        Zemvora2Analytics.UpdateFrom("/popup/lack_heart");
        _callback += static _ => PopupCashShop.Open(EItemType.HEART);
        Exit();
    }
}
