using KZMFramework;

namespace Zemvora2;

/// <summary>
/// The store of this machine. It takes no money, but keeps its word as a real one does: a purchase stays in its books until the
/// game says that the goods have arrived, even if the program ends before.
/// </summary>
public sealed class PaymentService
{
    static string BooksFile => Device.DataFolder + "/store.json";

    /// <summary>Sells a product. The server's ticket stays with the purchase. None when the store can't write it down.</summary>
    public PurchaseInfo? Purchase(string productId, string ticket)
    {
        if (CheckUnfinishedPayment() is not { } books)
            return null;
        var receipt = JsonNode.Object();
        receipt["orderId"] = Guid.NewGuid().ToString("N");
        receipt["productId"] = productId;
        receipt["purchaseTime"] = TimeManager.GetUnixTimeStamp(TimeManager.serverTime);
        receipt["developerPayload"] = ticket;
        var purchase = new PurchaseInfo(receipt.ToString());
        return Write([.. books, purchase]) ? purchase : null;
    }

    /// <summary>What was paid and has not arrived, the oldest first; none when the books can't be read.</summary>
    public List<PurchaseInfo>? CheckUnfinishedPayment()
    {
        if (!File.Exists(BooksFile))
            return [];
        if (FileHelper.TryReadAllText(BooksFile, out var text) && JsonNode.TryParse(text, out var books))
            return [.. books.Items.Select(static receipt => new PurchaseInfo(receipt.Value))];
        KzmDebug.LogError($"[PAYMENT] {BooksFile} can't be read: what was bought and has not arrived waits in it");
        return null;
    }

    /// <summary>The goods have arrived.</summary>
    public void ClearCache(PurchaseInfo purchase)
    {
        if (CheckUnfinishedPayment() is { } books)
            Write(books.Where(other => other != purchase));
    }

    static bool Write(IEnumerable<PurchaseInfo> books) =>
        FileHelper.WriteAllText(
            BooksFile,
            JsonNode.Array(books.Select(static purchase => JsonNode.Text(purchase.signed_data))).ToString()
        );
}

/// <summary>A purchase as the store confirms it. All but the text itself is read from it.</summary>
public sealed record PurchaseInfo(string signed_data)
{
    readonly JsonNode _receipt = JsonNode.TryParse(signed_data, out var receipt) ? receipt : JsonNode.Object();

    public string order_id => _receipt["orderId"].Value;
    public string productId => _receipt["productId"].Value;
    public string ticket => _receipt["developerPayload"].Value;

    public bool Equals(PurchaseInfo? other) => other?.signed_data == signed_data;

    public override int GetHashCode() => signed_data.GetHashCode(StringComparison.Ordinal);
}
