/*
 * Sends log, monitoring and tracking reports to the game server, one request per method. A method
 * packs its arguments into an anonymous object and hands it, with a constant from EServerMethod,
 * to Call or CallAsNobody, whose JsonNode it returns unchanged. The property names of that object
 * are the C# parameter names, so renaming a parameter changes the name that Call receives. Nothing
 * is stored here and no method needs another to run first. Errors and warnings also read user_id,
 * which comes from the class and not from the caller.
 */
using static KzmGameService.Server.EServerMethod;

namespace KzmGameService;

/// <summary>Reports that change nothing.</summary>
public abstract partial class KzmServer
{
    /// <summary>
    /// Passes vars on as a JsonNode and leaves its final form to Call, while logs_ad turns it into
    /// text first. Note that isBatch comes last here but third in Call.
    /// </summary>
    public virtual JsonNode logs_stats(Callback? callback, string? msg, JsonNode? vars, bool isBatch = false) =>
        Call(LOGS_STATS, callback, isBatch, new { msg, vars });

    /// <summary>
    /// Null vars become an empty string here, so the rule that LogAdvert has for null is not
    /// reached from this method. A subclass that wants null to arrive, or has JSON text at hand,
    /// can call LogAdvert directly. Such a call passes by an override of this method, since
    /// LogAdvert is static.
    /// </summary>
    public virtual JsonNode logs_ad(
        Callback? callback,
        string? os,
        long type,
        string? evt,
        long tier,
        long place,
        JsonNode? vars,
        bool isBatch = false
    ) => LogAdvert(callback, os, type, evt, tier, place, vars?.ToString() ?? "", isBatch);

    /// <param name="vars">JSON text; null leaves the parameter out.</param>
    protected static JsonNode LogAdvert(
        Callback? callback,
        string? os,
        long type,
        string? evt,
        long tier,
        long place,
        string? vars,
        bool isBatch
    ) =>
        Call(
            LOGS_AD,
            callback,
            isBatch,
            new
            {
                os,
                type,
                evt,
                tier,
                place,
                vars,
            }
        );

    /// <summary>
    /// Differs from logs_stats and logs_action only in the constant, so a mix-up compiles and files
    /// the same arguments under another method.
    /// </summary>
    public virtual JsonNode logs_notice(Callback? callback, string? msg, JsonNode? vars, bool isBatch = false) =>
        Call(LOGS_NOTICE, callback, isBatch, new { msg, vars });

    public virtual JsonNode logs_action(Callback? callback, string? msg, JsonNode? vars, bool isBatch = false) =>
        Call(LOGS_ACTION, callback, isBatch, new { msg, vars });

    /// <summary>
    /// Goes through CallAsNobody and names the player as a plain argument. The value of user_id is
    /// read when this method runs, so a report carries whatever it holds at that moment.
    /// </summary>
    public virtual JsonNode logs_error(Callback? callback, string? msg, JsonNode? vars, bool isBatch = false) =>
        CallAsNobody(
            LOGS_ERROR,
            callback,
            isBatch,
            new
            {
                msg,
                user_id,
                vars,
            }
        );

    /// <summary>
    /// Has the same arguments as logs_error but shares no helper with it, so a new argument must be
    /// added to both.
    /// </summary>
    public virtual JsonNode logs_warning(Callback? callback, string? msg, JsonNode? vars, bool isBatch = false) =>
        CallAsNobody(
            LOGS_WARNING,
            callback,
            isBatch,
            new
            {
                msg,
                user_id,
                vars,
            }
        );

    /// <summary>
    /// The three values are longs in a row, so swapped numbers compile unnoticed; named arguments
    /// keep them apart.
    /// </summary>
    public virtual JsonNode logs_game_start(
        Callback? callback,
        string? game_id,
        string? game_group_id,
        long value1,
        long value2,
        long value3,
        bool isBatch = false
    ) =>
        Call(
            LOGS_GAME_START,
            callback,
            isBatch,
            new
            {
                game_id,
                game_group_id,
                value1,
                value2,
                value3,
            }
        );

    /// <summary>
    /// Here playtime stands in front of the values: numbers given as 90, 1, 2, 3 mean playtime = 90
    /// and value1 = 1. Its unit is neither checked nor converted.
    /// </summary>
    public virtual JsonNode logs_game_finish(
        Callback? callback,
        string? game_id,
        string? game_group_id,
        string? reason,
        long playtime,
        long value1,
        long value2,
        long value3,
        bool isBatch = false
    ) =>
        Call(
            LOGS_GAME_FINISH,
            callback,
            isBatch,
            new
            {
                game_id,
                game_group_id,
                reason,
                playtime,
                value1,
                value2,
                value3,
            }
        );

    public virtual JsonNode logs_show_specialoffer(
        Callback? callback,
        long special_offer_id,
        string? type,
        string? show_id,
        string? market,
        bool isBatch = false
    ) =>
        Call(
            LOGS_SHOW_SPECIALOFFER,
            callback,
            isBatch,
            new
            {
                special_offer_id,
                type,
                show_id,
                market,
            }
        );

    /// <summary>
    /// The place is text here but a number in logs_ad, and ad_type is called type there, so the
    /// arguments of one do not fit the other.
    /// </summary>
    public virtual JsonNode logs_advertising_log(
        Callback? callback,
        string? ad_agency,
        long tier,
        bool is_tier_change,
        long ad_type,
        string? place,
        string? user_action,
        bool isBatch = false
    ) =>
        Call(
            LOGS_ADVERTISING_LOG,
            callback,
            isBatch,
            new
            {
                ad_agency,
                tier,
                is_tier_change,
                ad_type,
                place,
                user_action,
            }
        );

    /// <summary>
    /// C# treats "from" as a keyword only where a query begins, so it can name a parameter and a
    /// property without an @.
    /// </summary>
    public virtual JsonNode logs_shop_from(
        Callback? callback,
        string? from,
        string? type1,
        string? type2,
        bool pay_complete,
        bool isBatch = false
    ) =>
        Call(
            LOGS_SHOP_FROM,
            callback,
            isBatch,
            new
            {
                from,
                type1,
                type2,
                pay_complete,
            }
        );

    /// <summary>
    /// A caller with fewer columns still has to fill them all, with null for a text and 0 for a
    /// number. That 0 is handed on like any other and cannot be told from a measured one.
    /// </summary>
    public virtual JsonNode logs_olap(
        Callback? callback,
        string? c1,
        string? c2,
        string? c3,
        string? c4,
        long v1,
        long v2,
        long v3,
        long v4,
        long v5,
        string? e_type,
        long e_id,
        bool isBatch = false
    ) =>
        Call(
            LOGS_OLAP,
            callback,
            isBatch,
            new
            {
                c1,
                c2,
                c3,
                c4,
                v1,
                v2,
                v3,
                v4,
                v5,
                e_type,
                e_id,
            }
        );

    public virtual JsonNode monitor_report(
        Callback? callback,
        string? version,
        string? message,
        JsonNode? report_data,
        bool isBatch = false
    ) =>
        Call(
            MONITOR_REPORT,
            callback,
            isBatch,
            new
            {
                version,
                message,
                report_data,
            }
        );

    /// <summary>
    /// The limit is handed on as given, 0 and negative numbers included.
    /// </summary>
    public virtual JsonNode monitor_list(Callback? callback, long limit, bool isBatch = false) =>
        CallAsNobody(MONITOR_LIST, callback, isBatch, new { limit });

    /// <summary>
    /// Takes one string rather than a list, so a caller with several ids joins them first; the
    /// format is not checked here.
    /// </summary>
    public virtual JsonNode monitor_del(Callback? callback, string? ids, bool isBatch = false) =>
        CallAsNobody(MONITOR_DEL, callback, isBatch, new { ids });

    public virtual JsonNode kochava_user_set(Callback? callback, string? kochava_device_id, bool isBatch = false) =>
        Call(KOCHAVA_USER_SET, callback, isBatch, new { kochava_device_id });
}
