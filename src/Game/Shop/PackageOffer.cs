/*
 * Show picks a package and asks the player, and a yes leads to Buy, which checks the balance
 * before it sends the request. The callback runs only after the server has accepted the payment.
 */
using System.Globalization;
using ServerStatics;

namespace Zemvora2;

/// <summary>Sells the smallest package of a good, after a question. The shops that show them all are still to come.</summary>
public static class PackageOffer
{
    /// <summary>reason: why it is offered, if the player must know. bought comes when the goods are here.</summary>
    public static void Show(EItemType type, int subId = 0, string reason = "", Action? bought = null)
    {
        // Only packages with a price and exactly one item count: of 10, 50 and 100 pieces, the one
        // with 10 is offered. Without a match MinBy gives null.
        var package = ItemPackage.GetItemPackages((int)type, subId).Where(static package => package is { PriceValue: > 0, Items.Length: 1 }).MinBy(static package => package.Items[0].item_count);
        if (package is null)
        {
            if (reason.Length > 0) SimplePopup.Alert<PopupManager>("TITLE_ALARM", reason);
            else TopIndicatorManager.Instance.Show("NOT_OPEN_YET".Locale());
            return;
        }
        var goods = Text(package.Items[0].name, package.Items[0].item_count);
        var money = package.PriceType == PaymentCategory.cash ? EItemType.RUBY : EItemType.COIN;
        var text = "OFFER_QUESTION".Locale(Text(Name(money), package.PriceValue), goods);
        SimplePopup.Confirm<PopupManager>("OFFER_TITLE", reason.Length > 0 ? reason + "\n" + text : text, inYesCallback: () => Buy(package, money, bought));
    }

    static void Buy(ItemPackage package, EItemType money, Action? bought)
    {
        // With a price of 50 and a balance of 30, 20 are missing and nothing is sent; an equal
        // balance goes on.
        if (package.PriceValue - ClientDatas.Me.Instance.GetMoney(money) is > 0 and var missing)
        {
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "OFFER_TOO_DEAR".Locale(Text(Name(money), missing)));
            return;
        }
        var wait = SimpleLoading.Wait();
        Server.Instance.payment_package(isSuccess =>
        {
            // Lifted on failure too, and before the callback, which may open something itself.
            wait.Dispose();
            if (isSuccess) bought?.Invoke();
        }, package.id, shop_type: "", count: 1);
    }

    static string Name(EItemType type) => ItemIdsData.NameKey((int)type, 0).Locale();
    /// <summary>
    /// The invariant culture groups alike on every device: 1234567 becomes "1,234,567".
    /// </summary>
    static string Text(string name, long count) => "OFFER_GOODS".Locale(name, count.ToString("#,##0", CultureInfo.InvariantCulture));
}
