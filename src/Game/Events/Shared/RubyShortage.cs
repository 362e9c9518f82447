using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>The way from an event to the cash shop, for who is short of rubies.</summary>
static class RubyShortage
{
    public static bool CanPay(int rubies) => Me.Instance.GetMoney(EItemType.RUBY) >= rubies;

    /// <param name="source">Where the player comes from, for the analytics.</param>
    /// <param name="openShop">In place of opening it at once.</param>
    public static void OfferShop(string source, Action? openShop = null) =>
        SimplePopup.Confirm<PopupManager>(
            "TITLE_ALARM",
            "POPUP_LACK_RUBY_GO_SHOP",
            inYesCallback: () =>
            {
                Zemvora2Analytics.UpdateFrom(source);
                if (openShop != null)
                    openShop();
                else
                    PopupCashShop.Open(EItemType.RUBY);
            }
        );
}
