using System.Globalization;

namespace GameServer;

/// <summary>The tables of the cross-promotion service; in the content they are called "server_xpromo_NAME".</summary>
static class PromotionTables
{
    public const long Day = 86_400_000;
    const string Prefix = "server_xpromo_";

    static readonly string[] s_sent =
    [
        "system",
        "ui_text",
        "app_weight",
        "app",
        "app_frequency",
        "error_msgs",
        "banner",
        "special_offer",
        "xpromo_order",
        "xpromo",
    ];

    public static IEnumerable<Row> Rows(Call call, string table) => call.Tables[Prefix + table];

    public static Row? Find(Call call, string table, string column, int value) =>
        call.Tables.Find(Prefix + table, column, value);

    /// <summary>Every table that the client does not hold in its present version.</summary>
    public static JsonObject ChangedFor(Call call)
    {
        var held = call.Object("static_versions");
        var changed = new JsonObject();
        foreach (var (name, stored) in call.Tables.Envelope(s_sent.Select(name => Prefix + name)))
        {
            var table = stored!.DeepClone();
            RenewDates(table, call.Now);
            var sentName = name[Prefix.Length..];
            if (held.GetValueOrDefault(sentName).ToString() != table["version"]!.ToString())
                changed[sentName] = table;
        }
        return changed;
    }

    public static string DateText(long milliseconds) =>
        DateTimeOffset
            .FromUnixTimeMilliseconds(milliseconds)
            .ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>A row with "renews_after_days" gets the dates of its present run, and its table a version that tells of it.</summary>
    static void RenewDates(JsonNode table, long now)
    {
        foreach (var row in table["data"]!.AsArray())
        {
            if (row!["renews_after_days"]?.GetValue<int>() is not (> 0 and int days))
                continue;
            var length = days * Day;
            var run = now / length;
            row["started"] = DateText(run * length);
            row["ended"] = DateText((run + 1) * length);
            table["version"] = (int)((table["version"]!.GetValue<int>() + run) % int.MaxValue);
        }
    }
}
