namespace Zemvora2;

/// <summary>Purchases for money. There is no store here yet, so none can be made, and none is ever left unfinished.</summary>
public sealed class PaymentManager
{
    public static PaymentManager Instance { get; } = new();

    /// <summary>Finishes what was paid for but never delivered; the callback learns whether there was something.</summary>
    public void CheckUnfinishedPaymentWithGettingProductInfo(Action<bool> callback) => callback(false);
}
