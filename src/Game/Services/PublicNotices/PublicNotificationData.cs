using Zemvora2;

namespace KZMVYQ;

/// <summary>A notice as the service describes it. What it leaves out holds for nobody.</summary>
public sealed class PublicNotificationData(JsonNode notice)
{
    const int ALL_APP_ID = 999;

    public int Order => notice["order"].AsInt;

    /// <summary>Else it is a page to read.</summary>
    public bool IsPicture => Word("view_type") == "image";
    public string ViewUrl => Text("view_url");
    public string Action => Word("action");
    public string ActionParam => Text("action_param");
    public string ButtonLabel => Text("bt_label");

    /// <summary>Under this the player has it hidden for a day.</summary>
    public string HiddenKey => "PUBLIC_NOTIFICATION_UNVISIBLE_TODAY_" + Text("id");

    public bool IsFor(int placement, string market, string tier, int age, DateTime now) =>
        notice["placement"].AsInt == placement
        && notice["app_id"].AsInt is var app
        && (app == ALL_APP_ID || app == KzmBuildSettings.XPROMO_APP_ID)
        && Has("markets", market)
        && Has("tiers", tier)
        && Has("inc_country_codes", "kr")
        && !List("exc_country_codes").Contains("kr")
        && age >= notice["min_age"].AsInt
        && KZMCommon.CheckEnableVersion(
            KzmBuildSettings.CLIENT_VERSION,
            Word("min_ver").Replace("min", "0"),
            Word("max_ver").Replace("max", "999.999.999")
        )
        && TryDate("start_date", out var start)
        && TryDate("end_date", out var end)
        && start <= now
        && now <= end;

    string Text(string key) => notice.TryGet(key, out var value) && !value.IsNull ? value.Value.Trim() : "";

    string Word(string key) => Text(key).ToLowerInvariant();

    string[] List(string key) => Word(key).Split(',', StringSplitOptions.TrimEntries);

    bool Has(string key, string entry) =>
        List(key) is var list && (list.Contains("all") || list.Contains(entry.ToLowerInvariant()));

    bool TryDate(string key, out DateTime date)
    {
        date = Word(key) == "max" ? DateTime.MaxValue : DateTime.MinValue;
        return Word(key) is "" or "min" or "max" || TimeManager.TryParseDate(Text(key), out date);
    }
}
