/*
 * Decides when an interstitial may be shown and keeps the numbers for that in the player
 * preferences. ShowInterstitial checks the placement, hands over to the overload that works with
 * the SDK, and books the view once the status is SHOWN. IsInterstitialDue reads the same numbers
 * back: views and played stages are kept for each placement, while the time of the last showing is
 * shared by all of them.
 */
using KZMFramework;
using ServerStatics;
using Zemvora2;

namespace KZMAds;

// Interstitials are counted on this device, for each player and day.
public sealed partial class AdsManager
{
    /// <summary>
    /// A suffix, like the next one: the stored key is GetInterstitialKey followed by this text.
    /// </summary>
    public const string TODAY_VIEW_PER_DAY_DATA = "AdsManager:today_view_per_day_data";
    public const string TODAY_PLAYING_STAGE_DATA = "AdsManager:today_playing_stage_data";
    /// <summary>
    /// A whole key without a placement, so a showing at one placement starts the cool time of the
    /// others too.
    /// </summary>
    public const string INTERSTITIAL_TODAY_LAST_SHOWN_DATE = "AdsManager:interstitial_today_last_shown_date";

    /// <summary>The callback learns whether one was shown.</summary>
    public void ShowInterstitial(Action<bool>? inCallback, EInterstitialPlacementId inPlacement)
    {
        // The SDK's events name only an ad unit, so the log entries they cause take the placement
        // from this field.
        _interstitialPlacementId = (int)inPlacement;
        if (!CheckAdsInterstitialUsable(inPlacement, inCheckCooltime: true))
        {
            inCallback?.Invoke(false);
            return;
        }
        ShowInterstitial(
            (int)inPlacement,
            status =>
            {
                if (status == EAdStatus.SHOWN)
                {
                    // All three are stored before the callback runs, so a caller that asks again
                    // from there meets the new limits. Setting the stages to 0 means that the way
                    // around the cool time must be earned anew.
                    AddInterstitialTodayData(inPlacement, TODAY_VIEW_PER_DAY_DATA, 1);
                    SetInterstitialTodayData(inPlacement, TODAY_PLAYING_STAGE_DATA, 0);
                    SetInterstitialLastShownDate(Now);
                }
                inCallback?.Invoke(status == EAdStatus.SHOWN);
            }
        );
    }

    /// <summary>One comes back when the cool time has passed, or when enough stages were played.</summary>
    bool IsInterstitialDue(AdsPlacement row, bool checkCooltime)
    {
        var placement = (EInterstitialPlacementId)row.placement;
        // The daily limit comes first, and no number of played stages lifts it. A limit of 0
        // closes the placement, since an unused counter reads as 0.
        if (GetInterstitialTodayData(placement, TODAY_VIEW_PER_DAY_DATA) >= row.view_per_day)
            return false;
        // With cool_time 300 and played_stage 5, an advert shown 120 seconds ago blocks the next
        // one until 5 stages are counted. A last showing that lies in the future counts as 0
        // seconds ago.
        var isCooling = checkCooltime && SecondsSince(GetInterstitialLastShownDate()) < row.cool_time;
        return !isCooling || GetInterstitialTodayData(placement, TODAY_PLAYING_STAGE_DATA) >= row.played_stage;
    }

    /// <summary>
    /// Built from the number, as in INTERSTITIAL_PLACEMENT_ID_100 for START: renaming a placement
    /// keeps its counters, renumbering it loses them.
    /// </summary>
    public static string GetInterstitialKey(EInterstitialPlacementId inPlacement) =>
        $"INTERSTITIAL_PLACEMENT_ID_{(int)inPlacement}";

    /// <summary>A counter is stored with its day; that of another day reads as 0.</summary>
    public int GetInterstitialTodayData(EInterstitialPlacementId inPlacement, string inKey)
    {
        var stored = PlayerPrefsHelper.GetString(GetInterstitialKey(inPlacement) + inKey);
        // The text must split into exactly a day and a count, as in "yyyy-MM-dd 00:00:00_3"; any
        // other shape reads as 0.
        return stored.Split('_') is [var day, var count] && TimeManager.GetParseDate(day).IsItSameDay(Now)
            ? count.ToInt()
            : 0;
    }

    public void SetInterstitialTodayData(EInterstitialPlacementId inPlacement, string inKey, int inValue) =>
        PlayerPrefsHelper.SetString(GetInterstitialKey(inPlacement) + inKey, $"{DateText(Now.Date)}_{inValue}");

    /// <summary>
    /// The first addition of a day starts from 0: if yesterday ended at 4, adding 1 stores 1.
    /// </summary>
    public void AddInterstitialTodayData(EInterstitialPlacementId inPlacement, string inKey, int inValue) =>
        SetInterstitialTodayData(inPlacement, inKey, GetInterstitialTodayData(inPlacement, inKey) + inValue);

    /// <summary>Of any placement, in local server time.</summary>
    public DateTime GetInterstitialLastShownDate() =>
        TimeManager.GetParseDate(
            PlayerPrefsHelper.GetString(INTERSTITIAL_TODAY_LAST_SHOWN_DATE, "1970-01-01 00:00:00")
        );

    public void SetInterstitialLastShownDate(DateTime inNow) =>
        PlayerPrefsHelper.SetString(INTERSTITIAL_TODAY_LAST_SHOWN_DATE, DateText(inNow));

    /// <summary>
    /// TimeManager.GetParseDate must be able to read this format, and it must hold no underscore,
    /// which parts the day from the count.
    /// </summary>
    static string DateText(DateTime time) => time.ToString("yyyy-MM-dd HH:mm:ss");
}
