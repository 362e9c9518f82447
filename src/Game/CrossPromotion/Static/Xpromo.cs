/*
 * Holds one row of the promotion table and decides whether a player can be offered it. Statics
 * fills the columns, then calls PostParse, which derives the tier set and RequiredKey that the
 * tests here read. IsAvailable joins these tests: the pair of apps, the kind, the dates, the tiers
 * and the version of the running client.
 */
namespace CrossPromotion.Static;

/// <summary>A promotion: the source app pays a reward for something done in the destination app.</summary>
public sealed class Xpromo : StaticBase
{
    /// <summary>
    /// Serves as both start and end of an empty promotion, so no later moment falls within them.
    /// </summary>
    const string EarliestDate = "0001-01-01 00:00:00";

    public int id;
    public string name = "";
    public string desc = "";
    public int src_app_id;
    public int dest_app_id;

    /// <summary>The ui texts that tell of the completion, in the source and in the destination.</summary>
    public string src_description_2 = "";
    public string dest_description_2 = "";
    public int expire_time;
    public int expire_day;
    public string reward_key = "";
    public string reward_value = "";
    public string rqre_key = "";
    public int rqre_value;
    public int enabled;
    public string reward_icon = "";
    public string banner_url = "";
    public string banner_text = "";
    public string banner_btn = "";
    public string started = "";
    public string ended = "";

    // A check of 1 admits clients newer than its version, 0 that version alone, -1 older ones.
    public string google_c_ver = "";
    public int google_chk;
    public string ios_c_ver = "";
    public int ios_chk;
    public string dest_ios_c_ver = "";
    public int dest_ios_chk;
    public string dest_google_c_ver = "";
    public int dest_google_chk;
    public string tiers = "";

    HashSet<string> _tierSet = [];

    /// <summary>
    /// Stays NONE until PostParse has run. CreateEmptyXpromo doesn't call that, so its copy has
    /// NONE here even when rqre_key names a kind.
    /// </summary>
    public RequiredKey RequiredKey { get; private set; } = RequiredKey.NONE;
    public int SrcAppId => src_app_id;
    public int DestAppId => dest_app_id;
    public bool Enabled => enabled == 1;
    public bool IsDailyXpromo => expire_day > 0;
    public override bool IsSound => Util.DateValue(started) is not null && Util.DateValue(ended) is not null;

    public override void PostParse()
    {
        _tierSet = Util.WordSet(tiers);
        // The name has to match exactly, case included. An unknown one gives NONE, and such a
        // promotion is found when the search asks for NONE, not when it asks for a particular
        // kind.
        RequiredKey = Enum.IsDefined(typeof(RequiredKey), rqre_key)
            ? Enum.Parse<RequiredKey>(rqre_key)
            : RequiredKey.NONE;
    }

    /// <summary>The key NONE stands for any.</summary>
    public bool IsAvailable(int source, int destination, RequiredKey key, DateTime now, string[]? playerTiers)
    {
        var isAskedFor = (source, destination) == (src_app_id, dest_app_id) && IsOfKind(key);
        var isOpen = Enabled && IsAvailableDate(now) && IsAvailableTiers(playerTiers);
        return isAskedFor && isOpen && FitsClient();
    }

    /// <summary>
    /// Both ends count as inside, and an unreadable date makes the comparison false.
    /// </summary>
    public bool IsAvailableDate(DateTime now) => Util.DateValue(started) <= now && now <= Util.DateValue(ended);

    /// <summary>
    /// A promotion without tiers is open to all. Otherwise one shared tier is enough, and a player
    /// whose tiers are null is refused.
    /// </summary>
    public bool IsAvailableTiers(string[]? playerTiers) =>
        _tierSet.Count == 0 || _tierSet.Overlaps((playerTiers ?? []).Select(Util.Normalize));

    public bool IsAvailableSrcVersion() =>
        Manager.IsIPhone ? Admits(ios_chk, ios_c_ver) : Admits(google_chk, google_c_ver);

    public bool IsAvailableDestVersion() =>
        Manager.IsIPhone ? Admits(dest_ios_chk, dest_ios_c_ver) : Admits(dest_google_chk, dest_google_c_ver);

    /// <summary>Keeps an app in the list while it has no promotion: it looks like this one, but is never within its dates.</summary>
    public Xpromo CreateEmptyXpromo() =>
        new()
        {
            started = EarliestDate,
            ended = EarliestDate,
            name = name,
            desc = desc,
            src_app_id = src_app_id,
            dest_app_id = dest_app_id,
            src_description_2 = src_description_2,
            dest_description_2 = dest_description_2,
            expire_time = expire_time,
            expire_day = expire_day,
            reward_key = reward_key,
            reward_value = reward_value,
            rqre_key = rqre_key,
            rqre_value = rqre_value,
            enabled = enabled,
            reward_icon = reward_icon,
            banner_url = banner_url,
            banner_text = banner_text,
            banner_btn = banner_btn,
        };

    bool IsOfKind(RequiredKey key) => key == RequiredKey.NONE || key == RequiredKey;

    /// <summary>
    /// The running client is tested against the version columns for its own role. If it is neither
    /// the source nor the destination, the promotion doesn't fit.
    /// </summary>
    bool FitsClient() =>
        Manager.MyAppId == src_app_id
            ? IsAvailableSrcVersion()
            : Manager.MyAppId == dest_app_id && IsAvailableDestVersion();

    /// <summary>
    /// Equality is what counts: with check 0 and version 1.2.0, client 1.2.1 compares as 1 and is
    /// refused.
    /// </summary>
    static bool Admits(int check, string version) => check == Manager.CompareVersion(Manager.ClientVersion, version);
}
