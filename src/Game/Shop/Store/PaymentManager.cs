using KzmFootPrint;
using ServerStatics;
using static Zemvora2.PaymentStringKeys;

namespace Zemvora2;

/// <summary>
/// Buys with real money. The game server gives a ticket, the store sells, the server checks the store's receipt and gives the goods.
/// Only then does the store forget the order: one that was cut short is handed in again at the next start or purchase.
/// </summary>
public sealed class PaymentManager
{
    public enum Campaign
    {
        normal = 0,
        gift = 1,
    }

    const int PollMilliseconds = 33;
    const string StorelessOrder = "plinova_editor";

    public static PaymentManager Instance => SingletonController.Get<PaymentManager>();
    public static string marketType => KZMCommon.market;

    public PaymentService Service { get; } = new();
    public bool testMode { get; private set; }

    /// <summary>The last purchase was paid, but the server's acceptance is missing: the order waits at the store.</summary>
    public bool IsLastOrderPending { get; private set; }

    /// <summary>The last purchase began by delivering orders that had waited at the store.</summary>
    public bool HasDeliveredEarlierOrders { get; private set; }

    public void Init(Action<bool>? callback, bool testMode)
    {
        this.testMode = testMode;
        Service.Init(callback, testMode);
    }

    public void GetProductInfo(
        PaymentService.ProductInfoCallback? callback,
        IEnumerable<string>? itemIds,
        IEnumerable<string>? subsIds
    ) => Service.GetProductInfo(callback, itemIds, subsIds, testMode);

    // --- a purchase ----------------------------------------------------------

    /// <summary>The callback gets true only when the game server has given the goods.</summary>
    public async Task Purchase(
        Action<bool>? callback,
        Campaign campaign,
        int paymentId,
        string productId,
        bool isSubs,
        long giftTargetId
    )
    {
        var isAccepted = false;
        try
        {
            IsLastOrderPending = false;
            FootPrint.Instance.PrintPurchase(EFootPrintPurchaseStep.Begin);
            HasDeliveredEarlierOrders = await Answer<bool>(CheckUnfinishedPaymentWithGettingProductInfo);

            var product = ConvertMarketIdWithDeploy(productId);
            var enc = $"{product}{paymentId}".MD5();
            KzmDebug.Log(
                $"[PAYMENT] Try to purchase: paymentId({paymentId}), productId({product}), enc({enc}), campaign({campaign})"
            );
            KzmDebug.Log("[PAYMENT] RequestPurchase");
            if (await RequestTicket(paymentId, giftTargetId) is not { Length: > 0 } ticket)
                return;

            isAccepted =
                KzmPaymentSettings.RunsWithoutStore || KzmBuildSettings.IsDev
                    ? await BuyWithoutStore(product, ticket, campaign)
                    : await BuyAtStore(product, ticket, campaign, isSubs);
        }
        catch (Exception error)
        {
            Log.Exception(error, $"[PAYMENT] The purchase of {productId} broke off");
        }
        finally
        {
            callback?.Invoke(isAccepted);
        }
    }

    static async Task<string?> RequestTicket(int paymentId, long giftTargetId)
    {
        ServerModel.Instance.payment_ticket = "";
        var target = giftTargetId == 0 ? "" : $"{giftTargetId}";
        var isGiven = await Answer<bool>(done => Server.Instance.payment_cash_ticket(done.Invoke, paymentId, target));
        return isGiven ? ServerModel.Instance.payment_ticket : null;
    }

    Task<bool> BuyWithoutStore(string productId, string ticket, Campaign campaign) =>
        OnResponsedPurchase(
            null,
            StorelessOrder,
            productId,
            ticket,
            campaign.ToString(),
            StorelessOrder + "_signed_data",
            StorelessOrder + "_signature"
        );

    async Task<bool> BuyAtStore(string productId, string ticket, Campaign campaign, bool isSubs)
    {
        KzmDebug.Log("[PAYMENT] RequestPurchase => productId: " + productId);
        var itemType = isSubs ? PaymentService.Subscription : PaymentService.InApp;
        var order = await Answer<PaymentService.PurchaseInfo?>(done =>
            Service.Purchase((_, paid, _) => done(paid), productId, ticket, campaign.ToString(), itemType, testMode)
        );
        if (order is null)
            return false;

        KzmDebug.Log("[PAYMENT] Bought! orderId: " + order.order_id);
        var isAccepted = await OnResponsedPurchase(
            null,
            order.order_id,
            order.productId,
            order.ticket,
            order.campain,
            order.signed_data,
            order.signature
        );
        IsLastOrderPending = !isAccepted;
        if (isAccepted)
            Service.ClearCache(order.order_id);
        return isAccepted;
    }

    /// <summary>Hands the store's receipt to the game server, which gives the goods. The result is what the callback gets.</summary>
    public async Task<bool> OnResponsedPurchase(
        Action<bool>? callback,
        string? orderId,
        string? productId,
        string? ticket,
        string? campaign,
        string? signedData,
        string? signature
    )
    {
        if (ExtensionMethod.IsNullOrEmpty(productId) || ExtensionMethod.IsNullOrEmpty(ticket))
        {
            KzmDebug.LogError("[PAYMENT] Invalid payment ticket!");
            Service.ClearCache(orderId); // nobody can ever tell what it was for
            callback?.Invoke(false);
            return false;
        }

        var receipt = JsonNode.Object();
        receipt[Params.tID] = orderId ?? "";
        receipt[Params.signature] = signature ?? "";
        receipt[Params.signedData] = signedData ?? "";
        var check = $"{orderId}{(long)TimeManager.GetUnixTimeStampNow()}{productId}".MD5();
        var isAccepted = await Answer<bool>(done =>
            Server.Instance.payment_cash_accept(done.Invoke, ticket, GetCampaign(campaign), check, receipt)
        );
        FootPrint.Instance.PrintPurchase(EFootPrintPurchaseStep.End);
        callback?.Invoke(isAccepted);
        return isAccepted;
    }

    // --- orders that were cut short --------------------------------------------

    /// <summary>Refreshes the store's products, and then does as <see cref="ProcessUnfinishedPayment"/>.</summary>
    public void CheckUnfinishedPaymentWithGettingProductInfo(Action<bool>? callback) =>
        GetProductInfo(
            (isSuccess, products, purchases) =>
            {
                KzmDebug.Log("[PROC_UPDATE_INAPP_PRODUCTS] GetProductInfo : " + isSuccess);
                if (isSuccess)
                    _ = ProcessUnfinishedPayment(callback);
                else
                    callback?.Invoke(false);
            },
            Payment.GetProductIdListByMarket(marketType),
            subsIds: null
        );

    /// <summary>Hands in what was paid earlier. The callback gets true when there was something and all of it arrived.</summary>
    public async Task ProcessUnfinishedPayment(Action<bool>? callback)
    {
        var orders = await Answer<List<PaymentService.UnfinishedPayment>?>(done =>
            Service.CheckUnfinishedPayment(done, testMode)
        );
        if (orders is [])
            Service.ClearCacheAll();

        var areAllAccepted = orders is [_, ..];
        foreach (var order in orders ?? [])
        {
            var isAccepted = await OnResponsedPurchase(
                null,
                order.order_id,
                order.productId,
                order.ticket,
                order.campain,
                order.signed_data,
                order.signature
            );
            if (isAccepted)
                Service.ClearCache(order.order_id);
            areAllAccepted &= isAccepted; // one that is refused doesn't keep back the others
        }
        callback?.Invoke(areAllAccepted);
    }

    // --- names and rows --------------------------------------------------------

    /// <summary>Each server environment sells products of its own: "a.service.b" is "a.stage.b" in a build for the stage.</summary>
    public static string ConvertMarketIdWithDeploy(string productId)
    {
        if (KzmPaymentSettings.Market == KzmPaymentSettings.MARKET.ONESTORE)
            return "";
        var level = KzmBuildSettings.Deploy.ToString().ToLowerInvariant();
        var converted = productId.Replace(".service.", $".{level}.", StringComparison.Ordinal);
        KzmDebug.Log("converted product_id: " + converted);
        return converted;
    }

    /// <summary>The campaign's name, by itself or out of a purchase's extra data.</summary>
    public static string GetCampaign(string? text) => text?.Split(';') is [_, var second, ..] ? second : text ?? "";

    public static Payment? GetPaymentByStandardId(int standardId) =>
        Statics.Instance.payment.GetByStandardId(standardId) is { id: not 0 } row ? row : null;

    public static Payment? GetPaymentById(int id) =>
        Statics.Instance.payment.GetValueOrDefault(id) is { IsOfThisMarket: true } row ? row : null;

    /// <summary>Makes a request, and waits for what its callback brings.</summary>
    static async Task<T> Answer<T>(Action<Action<T>> request)
    {
        T answer = default!;
        var waiting = new AsyncWaiting(PollMilliseconds);
        request(value =>
        {
            answer = value;
            waiting.Signal();
        });
        await waiting.Wait();
        return answer;
    }
}
