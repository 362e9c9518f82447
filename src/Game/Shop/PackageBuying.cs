using KZMFramework;
using ServerStatics;
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>The steps of a purchase for rubies or coins: is there enough, is it meant, and the request.</summary>
public static class PackageBuying
{
    /// <summary>Who has too little is told so and led to the cash shop. from: the screen, for analytics.</summary>
    public static bool HasMoney(EItemType money, int price, string? from, Action? shopClosed = null)
    {
        var balance = Me.Instance.GetMoney(money);
        if (balance >= price)
            return true;
        var key = money == EItemType.COIN ? "POPUP_LACK_COIN_NEED" : "POPUP_LACK_RUBY_NEED";
        SimplePopup.Confirm<PopupManager>(
            "TITLE_ALARM",
            key.Locale(price.ToCommaString(), balance.ToCommaString()),
            inYesCallback: () =>
            {
                if (from is not null)
                    Zemvora2Analytics.UpdateFrom(from);
                PopupCashShop.Open(money, shopClosed);
            },
            inYesButtonText: "BTN_SHOP"
        );
        return false;
    }

    public static void Confirm(ItemPackage package, Action yes, Action? no = null) =>
        PopupManager.Instance.Show<PopupBuyItemConfirm>(
            closedCallback: answer =>
                (answer.CheckAsBoolean(PopupBuyItemConfirm.PARAM_KEY_RESULT) ? yes : no)?.Invoke(),
            param: KZMCommon.Hash(PopupBuyItemConfirm.PARAM_KEY_ITEM_PACKAGE, package)
        );

    /// <summary>Buys one package under the loading overlay.</summary>
    public static void Pay(int packageId, string? shopType, Action<bool> callback)
    {
        var overlay = SimpleLoading.Wait();
        Server.Instance.payment_package(
            isPaid =>
            {
                overlay.Dispose();
                callback(isPaid);
            },
            packageId,
            shopType,
            count: 1
        );
    }
}
