/*
 * Each method builds a PaymentCall and hands it to the plug-in. Those that expect an answer go
 * through Ask, which first registers the callbacks with PaymentResponseHandler; the others call
 * the plug-in directly.
 */
using Zemvora2.StandIns;
using static Zemvora2.PaymentResponseHandler;

namespace Zemvora2;

/// <summary>Sends requests to the plug-in of this build's store, and tells the answer handler who waits for them.</summary>
public sealed class PaymentNativeExtension : Behaviour
{
    public static PaymentNativeExtension Instance => NamedObject.FindOrCreate<PaymentNativeExtension>();

    /// <summary>Chosen at the first request, unless another was put here before.</summary>
    public PaymentPluginBase Plugin
    {
        // Setting null brings the desktop plug-in back at the next use.
        get => field ??= new PaymentPluginForDesktop();
        set;
    }

    /// <summary>
    /// Gives no error completion, so a failure also reaches complete, with a null result.
    /// </summary>
    public void Initialize(CompleteDelegate? complete, bool testMode) =>
        Ask(new PaymentCall(PaymentAction.INITIALIZE, testMode), complete);

    public void Purchase(
        string productId,
        string itemType,
        string extraData,
        CompleteDelegate? complete,
        ErrorDelegate? error,
        bool testMode
    )
    {
        Log.Info($"[PAYMENT] Purchase [{productId}]");
        Ask(new PaymentCallPurchase(productId, itemType, extraData, testMode), complete, error);
    }

    public void ClearCache(string? orderId)
    {
        // Without an order id there is nothing to clear, and no request is sent.
        if (orderId is not null)
            Plugin.request(new PaymentCallClearHistroy(orderId));
    }

    /// <summary>
    /// Nothing is registered to wait here, so with no waiting request of this action an answer is
    /// dropped.
    /// </summary>
    public void ClearCacheAll() => Plugin.request(new PaymentCall(PaymentAction.CLEAR_HISTORY_ALL));

    public void CheckUnfinishedPayment(CompleteDelegate? complete, bool testMode)
    {
        Log.Info("[PAYMENT] Check unfinished payment...");
        Ask(new PaymentCall(PaymentAction.CHECK_UNFINISHED_PAYMENT, testMode), complete);
    }

    public void GetProductInfo(
        IEnumerable<string>? itemIds,
        IEnumerable<string>? subsIds,
        CompleteDelegate? complete,
        bool testMode
    )
    {
        Log.Info("[PAYMENT] GetProductInfo...");
        Ask(new PaymentCallProduntInfo(itemIds, subsIds, testMode), complete);
    }

    public void Restore_IOS(CompleteDelegate? complete, ErrorDelegate? error) =>
        Ask(new PaymentCall(PaymentAction.PAYMENT_RESTORE), complete, error);

    public void RequestReview_IOS() => Plugin.request(new PaymentCall(PaymentAction.REQUEST_REVIEW));

    void Ask(PaymentCall call, CompleteDelegate? complete, ErrorDelegate? error = null)
    {
        // Registered before the request goes out: a plug-in that answers within request would
        // otherwise find nobody waiting, and the answer would be lost.
        PaymentResponseHandler.Instance.Await(call.action, complete, error);
        Plugin.request(call);
    }
}
