using KZMFramework;
using static Zemvora2.PaymentStringKeys;

namespace Zemvora2.StandIns;

/// <summary>The orders that the store has sold and the game has not cleared: a file of their signed texts, the oldest first.</summary>
public static class StoreBooks
{
    public static string FilePath => Device.DataFolder + "/store.json";

    /// <summary>Null when the file can't be read now. One that makes no sense is set aside, so that it blocks no purchase.</summary>
    public static List<string>? Read()
    {
        if (!File.Exists(FilePath))
            return [];
        if (!FileHelper.TryReadAllText(FilePath, out var text))
            return null;
        if (text.StartsWith('[') && JsonNode.TryParse(text, out var orders))
            return [.. orders.Items.Select(static order => order.Value)];
        return SetAside(text) ? [] : null;
    }

    public static bool Add(string order) => Read() is { } orders && Write([.. orders, order]);

    public static bool Remove(string orderId) =>
        Read() is { } orders && Write(orders.Where(order => IdOf(order) != orderId));

    public static bool Clear() => !File.Exists(FilePath) || Write([]);

    public static string IdOf(string order) => JsonNode.TryParse(order, out var data) ? data[Params.orderId].Value : "";

    static bool Write(IEnumerable<string> orders) =>
        FileHelper.WriteAllText(FilePath, JsonNode.Array(orders.Select(JsonNode.Text)).ToString());

    static bool SetAside(string text)
    {
        var aside = $"{FilePath}.damaged-{Time.Clock.GetUtcNow():yyyyMMdd-HHmmss}";
        if (!FileHelper.WriteAllText(aside, text) || !Write([]))
            return false;
        Log.Warning($"[PAYMENT] The store's file was damaged; it is kept as {aside}");
        TopIndicatorManager.Instance.Show("STORE_FILE_DAMAGED".Locale());
        return true;
    }
}
