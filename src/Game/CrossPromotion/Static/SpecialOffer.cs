/*
 * Holds one row of the special offer table, and works out whether the offer is running, how large
 * its reward is and when its countdown ends. Statics asks IsSound after decoding and drops a row
 * with an unreadable date.
 */
namespace CrossPromotion.Static;

/// <summary>A promotion with a better reward, or a link, that heads the list for a time.</summary>
public sealed class SpecialOffer : StaticBase
{
    public enum EConditionType
    {
        None = 0,
        XpromoDone = 1,
        StageClear = 2,
    }

    public enum EType
    {
        Highlight = 1,
        Link = 2,
    }

    public int id;
    public int src_app_id;
    public int dest_app_id;
    public int related_xpromo_id;
    public EConditionType condition_type;
    public int condition_value;
    public EType type;

    /// <summary>"type:sub id:count"</summary>
    public string reward_item_ids = "";
    public string reward_key = "";
    public string started = "";
    public string ended = "";
    public int timer;
    public string speech_bubble = "";
    public int badge_label;
    public string banner_url = "";
    public string reward_icon = "";
    public string app_icon = "";
    public string banner_text = "";
    public string link_url = "";
    public string google_c_ver = "";
    public int google_chk;
    public string ios_c_ver = "";
    public int ios_chk;

    public override bool IsSound => Util.DateValue(started) is not null && Util.DateValue(ended) is not null;

    /// <summary>None when the offer names no item.</summary>
    public string? RewardCount => reward_item_ids.Split(':').ElementAtOrDefault(2);

    /// <summary>None for an offer without a countdown.</summary>
    public DateTime? TimerEnd => timer == 1 ? Util.DateValue(ended) : null;

    public bool IsAvailable(DateTime now)
    {
        // Both ends count as inside. An unreadable date is null, and a comparison with null is
        // false, so such an offer never runs.
        var isRunning = Util.DateValue(started) <= now && now <= Util.DateValue(ended);
        // The check has to equal the comparison's result exactly. On an iPhone no offer is
        // available, whatever its ios columns say.
        return !Manager.IsIPhone && isRunning && google_chk == Manager.CompareVersion(google_c_ver);
    }
}
