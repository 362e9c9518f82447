/*
 * Passes requests on to the native store and turns its JSON into records for the callbacks. Init
 * fills ProductSet and PurchaseSet from the player's preferences, GetProductInfo replaces them
 * with what the store reports, and OnPurchased adds a new subscription; the last two also save. A
 * purchase runs from Purchase through OnPurchased or SendPurchaseFail to EndPurchase, which
 * answers the one callback that is held. Unfinished orders go straight to the caller, who decides
 * when ClearCache may forget them.
 */
using static Zemvora2.PaymentStringKeys;

namespace Zemvora2;

/// <summary>Turns the store's answers into records, and keeps its products and subscriptions between runs.</summary>
public sealed partial class PaymentService
{
    public delegate void PurchaseCallback(bool isSuccess, PurchaseInfo? purchase, int errorCode);
    public delegate void ProductInfoCallback(
        bool isSuccess,
        Dictionary<string, ProductInfo> products,
        Dictionary<string, PurchaseInfo> purchases
    );

    public const string InApp = "inapp",
        Subscription = "subs";

    const string ProductsKey = "KZMPaymentService_ProductInfo",
        PurchasesKey = "KZMPaymentService_PurchaseInfo";

    /// <summary>What proves a purchase to others. It is neither stored nor logged.</summary>
    static readonly string[] Proofs = ["purchaseToken", Params.signature, Params.signedData];

    /// <summary>
    /// Belongs to the one purchase under way and is null between purchases. Purchases must not
    /// overlap, since a new one takes this place.
    /// </summary>
    PurchaseCallback? _purchaseCallback;

    /// <summary>By product id.</summary>
    public Dictionary<string, ProductInfo> ProductSet { get; } = [];
    /// <summary>
    /// Also by product id, so a later purchase of the same product replaces the earlier one.
    /// </summary>
    public Dictionary<string, PurchaseInfo> PurchaseSet { get; } = [];

    static PaymentNativeExtension Store => PaymentNativeExtension.Instance;

    public void Init(Action<bool>? callback, bool testMode)
    {
        // Success needs both a status that isn't empty and a result.
        Store.Initialize(
            (status, result) => callback?.Invoke(!string.IsNullOrEmpty(status) && result is not null),
            testMode
        );
        // The saved records are read without waiting for the store's answer, so the sets are
        // filled when Init returns.
        AddProducts(Load(ProductsKey));
        AddPurchases(Load(PurchasesKey));
    }

    public void GetProductInfo(
        ProductInfoCallback? callback,
        IEnumerable<string>? itemIds,
        IEnumerable<string>? subsIds,
        bool testMode
    ) =>
        Store.GetProductInfo(
            itemIds,
            subsIds,
            (_, result) =>
            {
                // Without a result both sets keep what they held, and the callback gets them
                // together with false. They are the live dictionaries, not copies.
                if (result is not null)
                    TakeProductInfo(result);
                Log.Info(result is null ? "NULL" : $"{ProductSet.Count} products, {PurchaseSet.Count} purchases");
                callback?.Invoke(result is not null, ProductSet, PurchaseSet);
            },
            testMode
        );

    public void Purchase(
        PurchaseCallback? callback,
        string productId,
        string ticket,
        string campaign,
        string itemType,
        bool testMode
    )
    {
        // Set before the store is called, so that even an answer given within the call finds it.
        _purchaseCallback = callback;
        Store.Purchase(
            productId,
            itemType,
            $"{ticket};{campaign};{itemType}",
            (_, result) => OnPurchased(result),
            (_, _, errorCode) => SendPurchaseFail(errorCode),
            testMode
        );
    }

    /// <summary>The callback gets null when the store can't tell; its orders must then be left alone.</summary>
    public void CheckUnfinishedPayment(Action<List<UnfinishedPayment>?> callback, bool testMode) =>
        Store.CheckUnfinishedPayment(
            (_, result) =>
            {
                // A missing result makes the whole chain null, while an answer without orders
                // gives an empty list. The difference matters: on an empty list
                // PaymentManager.ProcessUnfinishedPayment calls ClearCacheAll.
                var orders = result?[Params.purchaseInfo].Items.Select(node => new UnfinishedPayment(node)).ToList();
                var ids = orders is null ? "null" : $"[{string.Join(',', orders.Select(order => order.order_id))}]";
                Log.Info("CheckUnfinishedPayment" + ids);
                callback(orders);
            },
            testMode
        );

    public void ClearCache(string? orderId) => Store.ClearCache(orderId);

    public void ClearCacheAll() => Store.ClearCacheAll();

    /// <summary>
    /// Ends the purchase without a record, so the callback gets false and the code. Does nothing
    /// when no purchase is under way.
    /// </summary>
    public void SendPurchaseFail(int errorCode) => EndPurchase(null, errorCode);

    void OnPurchased(JsonNode? result)
    {
        var purchase = result?.Has(Params.purchaseInfo) == true ? new PurchaseInfo(result[Params.purchaseInfo]) : null;
        // Catches a missing result, one without purchaseInfo, and a payload with fewer than two
        // parts. The game server can't be asked for the goods without a ticket, so all of these
        // end as failures.
        if (purchase is not { ticket: not null, campain: not null })
        {
            SendPurchaseFail(PaymentResponseHandler.NoErrorCode);
            return;
        }
        // Whatever isn't marked as InApp is kept, including a purchase whose payload names no
        // type. One without a product id has no key and is only reported.
        if (purchase.itemType != InApp && purchase.productId is { } productId)
        {
            purchase.autoRenewing = true;
            PurchaseSet[productId] = purchase;
            Save();
        }
        // Comes last, so that the callback finds PurchaseSet already updated and saved.
        EndPurchase(purchase, errorCode: 0);
    }

    void EndPurchase(PurchaseInfo? purchase, int errorCode)
    {
        // The field is emptied before the call, so the callback may start the next purchase
        // without losing that one's callback, and a second answer to this one reaches nobody.
        var callback = _purchaseCallback;
        _purchaseCallback = null;
        callback?.Invoke(purchase is not null, purchase, errorCode);
    }

    // --- the two caches ------------------------------------------------------

    void TakeProductInfo(JsonNode result)
    {
        // Each set is replaced only if the answer has its key; an empty list empties the set, a
        // missing key leaves it alone.
        if (result.Has(Params.productInfo))
        {
            ProductSet.Clear();
            AddProducts(result[Params.productInfo].Items);
        }
        if (result.Has(Params.purchaseInfo))
        {
            PurchaseSet.Clear();
            AddPurchases(result[Params.purchaseInfo].Items);
        }
        Save();
    }

    void AddProducts(IEnumerable<JsonNode> nodes)
    {
        // Products without an id are skipped, and of two with the same id the later one stays.
        foreach (var product in nodes.Select(node => new ProductInfo(node)))
            if (product.productId is { } id)
                ProductSet[id] = product;
    }

    void AddPurchases(IEnumerable<JsonNode> nodes)
    {
        foreach (var purchase in nodes.Select(node => new PurchaseInfo(node)))
            if (purchase.productId is { } id)
                PurchaseSet[id] = purchase;
            else
                Log.Info($"[PAYMENT] The order {purchase.order_id} names no product");
    }

    /// <summary>
    /// Gives no records when nothing was saved, when the text isn't a list or when it can't be
    /// parsed, so a damaged entry doesn't stop Init.
    /// </summary>
    static IEnumerable<JsonNode> Load(string key)
    {
        var text = PlayerPrefsHelper.GetString(key, "[]");
        return text.StartsWith('[') && JsonNode.TryParse(text, out var records) ? records.Items : [];
    }

    void Save()
    {
        Save(ProductsKey, ProductSet.Values.Select(product => product.GetJsonString()));
        Save(PurchasesKey, PurchaseSet.Values.Select(WithoutProofs));
    }

    /// <summary>
    /// Joins texts that are JSON already into a list, the form that Load expects: {"a":1} and
    /// {"b":2} become [{"a":1},{"b":2}], and no records become [].
    /// </summary>
    static void Save(string key, IEnumerable<string> records) =>
        PlayerPrefsHelper.SetString(key, $"[{string.Join(',', records)}]");

    static string WithoutProofs(PurchaseInfo purchase)
    {
        // Works on a parsed copy, so the purchase in PurchaseSet keeps its proofs while the game
        // runs.
        var copy = JsonNode.Parse(purchase.GetJsonString());
        foreach (var proof in Proofs)
        {
            // Removed on both levels, because PurchaseInfo reads the signature from the outer node
            // but the token from purchaseData when there is one. A new secret key belongs in
            // Proofs.
            copy.Remove(proof);
            if (copy.Has(Params.purchaseData))
                copy[Params.purchaseData].Remove(proof);
        }
        return copy.ToString();
    }
}
