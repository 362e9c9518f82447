/*
 * Turns one row of the service's file into typed values, read once when the notice is made. The
 * parsers of PublicNotificationCommon give the least value for what is missing or unreadable. Fill
 * keeps the notices whose dates can be read, and Reset compares the rest of the values with the
 * player's.
 */
using static KZMVYQ.PublicNotificationCommon;

namespace KZMVYQ;

/// <summary>A notice as the service describes it. What it leaves out holds for nobody.</summary>
public sealed class PublicNotificationData(JsonNode row)
{
    public const string ID = "id",
        APP_ID = "app_id",
        ORDER = "order",
        START_DATE = "start_date",
        END_DATE = "end_date",
        MARKETS = "markets",
        MIN_VER = "min_ver",
        MAX_VER = "max_ver",
        TIERS = "tiers",
        MIN_AGE = "min_age",
        INC_COUNTRY_CODES = "inc_country_codes",
        EXC_COUNTRY_CODES = "exc_country_codes",
        VIEW_TYPE = "view_type",
        VIEW_URL = "view_url",
        ACTION = "action",
        ACTION_PARAM = "action_param",
        BT_LABEL = "bt_label",
        PLACEMENT = "placement";

    public int id { get; } = row[ID].AsInt;
    public int appId { get; } = row[APP_ID].AsInt;
    public int order { get; } = row[ORDER].AsInt;
    public DateTime startDate { get; } = ParseDateTime(row.TextOf(START_DATE) ?? "");
    /// <summary>
    /// A missing end is the earliest date, so the notice is already over; one without an end has to
    /// say "max". A missing start, by contrast, means it has long begun.
    /// </summary>
    public DateTime endDate { get; } = ParseDateTime(row.TextOf(END_DATE) ?? "");
    /// <summary>
    /// Checked on the raw texts, because the parsed dates no longer show whether reading them
    /// failed.
    /// </summary>
    public bool HasReadableDates { get; } = IsDateTime(row.TextOf(START_DATE)) && IsDateTime(row.TextOf(END_DATE));
    public HashSet<EMarket> markets { get; } = ParseMarkets(row.TextOf(MARKETS));
    public long minVer { get; } = ParseVersion(row[MIN_VER].Value);
    /// <summary>
    /// "max" gives 999999999. A text without three parts gives 0, which lets through only a client
    /// version of 0.
    /// </summary>
    public long maxVer { get; } = ParseVersion(row[MAX_VER].Value);
    /// <summary>
    /// A missing list is an empty set and overlaps with nothing, so the notice reaches nobody. For
    /// excCountryCodes an empty set shuts nobody out.
    /// </summary>
    public HashSet<string> tiers { get; } = ParseTexts(row.TextOf(TIERS));
    public int minAge { get; } = row[MIN_AGE].AsInt;
    public HashSet<string> incCountryCodes { get; } = ParseTexts(row.TextOf(INC_COUNTRY_CODES));
    public HashSet<string> excCountryCodes { get; } = ParseTexts(row.TextOf(EXC_COUNTRY_CODES));
    public EViewType viewType { get; } = ParseEnum<EViewType>(row[VIEW_TYPE].Value);
    public string viewUrl { get; } = RemoveJunkString(row.TextOf(VIEW_URL) ?? "");
    public EAction action { get; } = ParseEnum<EAction>(row[ACTION].Value);

    /// <summary>An address, or the id of an app or of a cross-promotion.</summary>
    public string actionParam { get; } = RemoveJunkString(row.TextOf(ACTION_PARAM) ?? "");
    public string btLabel { get; } = row.TextOf(BT_LABEL) ?? "";
    public int placement { get; } = row[PLACEMENT].AsInt;

    /// <summary>-1 when it is no number.</summary>
    public int ActionParamToInt() => int.TryParse(actionParam, out var number) ? number : -1;
}
