using System.Globalization;
using KzmFootPrint;
using ServerStatics;

namespace Zemvora2;

/// <summary>
/// Buys with real money. The game server gives a ticket, the store sells, the server checks the store's receipt and gives the goods.
/// Only then does the store forget the purchase: one that was cut short is handed in again at the next start or purchase.
/// </summary>
public sealed class PaymentManager
{
    /// <summary>For the player's own use.</summary>
    const string Campaign = "normal";

    readonly PaymentService _store = new();

    public static PaymentManager Instance => SingletonController.Get<PaymentManager>();

    /// <summary>Buys a product while the loading layer covers the game. The callback learns whether the goods are here.</summary>
    public void Purchase(Payment product, Action<bool> callback) => StepRunner.Start(Co_Purchase(product, callback));

    /// <summary>Hands in what was paid earlier. The callback gets true when there was something and all of it arrived.</summary>
    public void ProcessUnfinishedPayment(Action<bool> callback) =>
        StepRunner.Start(Co_ProcessUnfinishedPayment(callback));

    IEnumerator Co_Purchase(Payment product, Action<bool> callback)
    {
        var accepted = new Reply();
        try
        {
            using var wait = SimpleLoading.Wait();
            FootPrint.Instance.PrintPurchase(EFootPrintPurchaseStep.Begin);
            yield return StepRunner.Start(Co_ProcessUnfinishedPayment(static _ => { }));

            var ticket = new Reply();
            ServerModel.Instance.payment_ticket = "";
            Server.Instance.payment_cash_ticket(ticket.Take, product.id, gift_target_id: "");
            yield return ticket;
            if (!ticket.IsSuccess || ServerModel.Instance.payment_ticket.Length == 0)
                yield break;

            KzmDebug.Log($"[PAYMENT] Try to purchase: paymentId({product.id}), productId({product.market_item_id})");
            if (_store.Purchase(product.market_item_id, ServerModel.Instance.payment_ticket) is not { } purchase)
                yield break;
            OnResponsedPurchase(purchase, accepted.Take);
            yield return accepted;
        }
        finally
        {
            callback(accepted.IsSuccess);
        }
    }

    IEnumerator Co_ProcessUnfinishedPayment(Action<bool> callback)
    {
        var purchases = _store.CheckUnfinishedPayment() ?? [];
        var arrived = 0;
        foreach (var purchase in purchases)
        {
            // One that is refused must not keep back the others.
            var accepted = new Reply();
            OnResponsedPurchase(purchase, accepted.Take);
            yield return accepted;
            if (accepted.IsSuccess)
                arrived++;
        }
        callback(arrived > 0 && arrived == purchases.Count);
    }

    /// <summary>Hands the store's receipt to the game server, which gives the goods.</summary>
    void OnResponsedPurchase(PurchaseInfo purchase, Action<bool> callback)
    {
        if (purchase.productId.IsNullOrEmpty() || purchase.ticket.IsNullOrEmpty())
        {
            KzmDebug.LogError("[PAYMENT] Invalid payment ticket!");
            _store.ClearCache(purchase); // nobody can ever tell what it was for
            callback(false);
            return;
        }
        var receipt = JsonNode.Object();
        receipt["tid"] = purchase.order_id;
        receipt["signature"] = "";
        receipt["signedData"] = purchase.signed_data;
        var check = string.Create(
                CultureInfo.InvariantCulture,
                $"{purchase.order_id}{TimeManager.GetUnixTimeStampNow():0}{purchase.productId}"
            )
            .MD5();
        Server.Instance.payment_cash_accept(
            isSuccess =>
            {
                if (isSuccess)
                    _store.ClearCache(purchase);
                FootPrint.Instance.PrintPurchase(EFootPrintPurchaseStep.End);
                callback(isSuccess);
            },
            purchase.ticket,
            Campaign,
            check,
            receipt
        );
    }
}
