using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>Leads to the rubies of the cash shop while the largest pile comes with a gift.</summary>
[WorldMapBanner("icon/WorldMapBanner_PAYMENT_99000WON")]
public sealed partial class WorldMapBanner_PAYMENT_99000WON : CdnBanner
{
    public override EGameEventId gameEventId => EGameEventId.PAYMENT_99000WON;

    public override void OnButtonEvent(Button button) => PopupCashShop.Open(EItemType.RUBY);
}
