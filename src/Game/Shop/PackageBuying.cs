using KZMFramework;
using ServerStatics;
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>How everything is bought for rubies and coins: is there enough, is it meant, and what has come.</summary>
public static class PackageBuying
{
    /// <summary>The callback learns whether the goods are here. from: the screen, for those who want to know where players buy.</summary>
    public static void Buy(ItemPackage package, string from, Action<bool>? callback = null) =>
        StepRunner.Start(Co_Buy(package, from, callback));

    static IEnumerator Co_Buy(ItemPackage package, string from, Action<bool>? callback)
    {
        var reply = new Reply();
        if (HasMoney(package.PriceType.ToItemType(), package.PriceValue, from))
        {
            var answer = new Reply();
            Confirm(package, answer.Take, () => answer.Take(false));
            yield return answer;
            if (answer.IsSuccess)
            {
                Pay(package.id, shopType: "", reply.Take);
                yield return reply;
                // A continue isn't kept: it shows on the board.
                if (reply.IsSuccess && !package.IsContinue)
                    yield return PopupManager.Instance.ShowUntilClosed<PopupBuyItemResult>(popup =>
                        popup.SetInfo(package.Items)
                    );
            }
        }
        callback?.Invoke(reply.IsSuccess);
    }

    /// <summary>Who has too little is told so and led to the cash shop.</summary>
    public static bool HasMoney(EItemType money, int price, string from)
    {
        var balance = Me.Instance.GetMoney(money);
        if (balance >= price)
            return true;
        var text = (money == EItemType.COIN ? "POPUP_LACK_COIN_NEED" : "POPUP_LACK_RUBY_NEED").Locale(
            price.ToCommaString(),
            balance.ToCommaString()
        );
        SimplePopup.Confirm<PopupManager>(
            "TITLE_ALARM",
            text,
            inYesCallback: () =>
            {
                Zemvora2Analytics.UpdateFrom(from);
                PopupCashShop.Open(money);
            },
            inYesButtonText: "BTN_SHOP"
        );
        return false;
    }

    public static void Confirm(ItemPackage package, Action yes, Action? no = null) =>
        PopupManager.Instance.Show<PopupBuyItemConfirm>(
            popup => popup.SetInfo(package),
            closedCallback: answer => (answer.CheckAsBoolean(PopupBuyItemConfirm.PARAM_KEY_YES) ? yes : no)?.Invoke()
        );

    /// <summary>Buys one package under the loading overlay.</summary>
    public static void Pay(int packageId, string shopType, Action<bool> callback)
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
