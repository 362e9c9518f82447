/*
 * Leads the two kinds of cash shop purchase from question to result: rubies for money through
 * StorePurchase, coins and hearts for rubies through PackageBuying. Both pass through Ask, and
 * nothing is paid for until its yes callback runs. Both end in Report, which tells the player of
 * success and the log of failure. No state is kept here between purchases.
 */
using ServerStatics;
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>How the cells of the cash shop ask, buy and report.</summary>
static class CashShopBuying
{
    /// <summary>A gift that was shown beside the product and has ended since isn't silently left out.</summary>
    public static void BuyRubies(Payment product, Action? bought = null)
    {
        // Read before the question opens, since the gift's event may end while the player is
        // deciding. Buy compares this id with a fresh lookup.
        var gift = GameEventMachine_PAYMENT_BASE.GiftWith(product)?.id;
        Ask(product.Items, product.PriceText, Buy);

        void Buy()
        {
            // Without a gift at the time of asking, the purchase goes ahead. If gift 7 was shown,
            // it must still be 7 now; null or 8 brings the notice and nothing is bought.
            if (gift is null || GameEventMachine_PAYMENT_BASE.GiftWith(product)?.id == gift)
                StepRunner.Start(Co_BuyRubies(product, bought));
            else
                SimplePopup.Alert<PopupManager>("TITLE_ALARM", "E_EVENT_CLOSED");
        }
    }

    /// <summary>Coins or hearts. Who has too few rubies is led to their page.</summary>
    public static void BuyPackage(int packageId, int rubies, string failureLog)
    {
        // Having exactly the price is enough. With 99 rubies for a price of 100 the question is
        // never asked, and the popup's button turns the open shop to the ruby page.
        if (Me.Instance.GetMoney(EItemType.RUBY) < rubies)
        {
            SimplePopup.Alert<PopupManager>(
                "TITLE_ALARM",
                "POPUP_LACK_RUBY",
                inCenterButtonClick: static () =>
                    Broker.Publish(new PopupCashShop.Message_SetTab(PopupCashShop.EShopState.RUBY))
            );
            return;
        }
        Ask(
            Statics.Instance.item_package[packageId].Items,
            GoodsText.Money(EItemType.RUBY, rubies),
            () => PackageBuying.Pay(packageId, shopType: null, isPaid => Report(isPaid, failureLog))
        );
    }

    static IEnumerator Co_BuyRubies(Payment product, Action? bought)
    {
        var purchase = new StorePurchase(product);
        yield return purchase.RunInShop();
        // Judged only once RunInShop has finished. The bought callback runs after a success alone,
        // so a failed purchase causes no refresh through it.
        Report(purchase.IsBought, "루비 구매 실패!");
        if (purchase.IsBought)
            bought?.Invoke();
    }

    static void Ask(ItemIdsData[] goods, string price, Action yes)
    {
        var question = "POPUP_BUY_ITEM_QUESTION".Locale(GoodsText.Sentence(goods), price);
        // One unlimited item among the goods is enough to add the second line to the question.
        if (goods.Any(static item => item.IsUnlimited))
            question += "\n" + "POPUP_BUY_TIMED_ITEM".Locale();
        SimplePopup.Confirm<PopupManager>("TITLE_ALARM", question, SimplePopup.Spends, inYesCallback: yes);
    }

    static void Report(bool isBought, string failureLog)
    {
        if (isBought)
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "POPUP_BUY_ITEM_COMPLETE");
        else
            KzmDebug.LogError(failureLog);
    }
}
