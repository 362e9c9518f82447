using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>The way from the pond to the cash shop, for an angler who is short of rubies.</summary>
static class FishingShop
{
    public static bool CanPay(int rubies) => Me.Instance.GetMoney(EItemType.RUBY) >= rubies;

    public static void Offer(Action openShop) =>
        SimplePopup.Confirm<PopupManager>(
            "TITLE_ALARM",
            "POPUP_LACK_RUBY_GO_SHOP",
            inYesCallback: () =>
            {
                Zemvora2Analytics.UpdateFrom("/popup/fishing_event");
                openShop();
            }
        );
}
