using KZMFramework;
using static Zemvora2.PaymentStringKeys;

namespace Zemvora2.StandIns;

/// <summary>The orders that the store has sold and the game has not cleared: a file of their signed texts, the oldest first.</summary>
public static class StoreBooks
{
    public static string FilePath => Device.DataFolder + "/store.json";

    /// <summary>Null when the file can't be read just now. One that makes no sense, or is closed to the game, is set aside, so that it blocks no purchase.</summary>
    public static List<string>? Read()
    {
        if (!File.Exists(FilePath))
            return [];
        try
        {
            if (JsonNode.TryParse(File.ReadAllText(FilePath), out var orders) && orders.IsArray)
                return [.. orders.Items.Select(static order => order.Value)];
            return SetAside();
        }
        catch (UnauthorizedAccessException)
        {
            return SetAside();
        }
        catch (IOException error)
        {
            Log.Exception(error, "The store's file can't be read");
            return null;
        }
    }

    public static bool Add(string order) => Read() is { } orders && Write([.. orders, order]);

    public static bool Remove(string orderId) =>
        Read() is { } orders && Write(orders.Where(order => IdOf(order) != orderId));

    public static bool Clear() => !File.Exists(FilePath) || Write([]);

    public static string IdOf(string order) => JsonNode.TryParse(order, out var data) ? data[Params.orderId].Value : "";

    static bool Write(IEnumerable<string> orders) =>
        FileHelper.WriteAllText(FilePath, JsonNode.Array(orders.Select(JsonNode.Text)).ToString());

    static List<string> SetAside()
    {
        SafeFile.SetAside(FilePath);
        TopIndicatorManager.Instance.Show("STORE_FILE_DAMAGED".Locale());
        return [];
    }
}
