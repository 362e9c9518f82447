using System.Diagnostics;

namespace KZMAds;

// What is written down of adverts: records for the server, and lines for developers.
public abstract partial class KZMAdMediation
{
    public enum ELogStateV2
    {
        EXPOSED,
        STARTED,
        CLOSED,
        REWARDED,
        FAILED,
        LOADED,
    }

    public enum EFailReason
    {
        NONE = 0,
        LOAD_FAILED = 2,
        PLAY_FAILED = 3,
    }

    /// <summary>Of a video, in the records of the first version.</summary>
    public enum ELogState
    {
        SHOW,
        CLOSE,
        REWARD,
        FAIL,
        CLICK,
    }

    /// <summary>Of an interstitial, in the records of the first version.</summary>
    public enum EInterstitialLogState
    {
        SCREEN_VIEW,
        MATCHED,
        IMPRESSION,
        COMPLETE,
        FAIL,
    }

    // A letter for each state, in their order.
    const string StateLetters = "pscrfl";
    const string VideoLetters = "scrfl";
    const string InterstitialLetters = "smicf";

    EFailReason _failReason;
    AdImpression? _impressionData;

    public static string GetEvtString(ELogStateV2 state) => Letter(StateLetters, (int)state);

    static string Letter(string letters, int state) =>
        state >= 0 && state < letters.Length ? letters[state].ToString() : "";

    /// <summary>The last failure, once.</summary>
    public JsonNode? GetFailedVars()
    {
        if (_failReason == EFailReason.NONE)
            return null;
        var vars = JsonNode.Object();
        vars["reason"] = (int)_failReason;
        _failReason = EFailReason.NONE;
        return vars;
    }

    /// <summary>The last impression, once.</summary>
    public JsonNode? GetRewardedVars()
    {
        if (_impressionData is not { } impression)
            return null;
        _impressionData = null;
        var vars = JsonNode.Object();
        vars["net"] = impression.NetworkName;
        vars["adg"] = impression.AdGroupName;
        vars["rev"] = impression.PublisherRevenue is { } revenue ? JsonNode.Number(revenue) : JsonNode.Null;
        vars["prec"] = impression.Precision;
        vars["adt_nm"] = impression.AdUnitName;
        vars["adt_fmt"] = impression.AdUnitFormat;
        vars["cntr"] = impression.Country;
        return vars;
    }

    void SendFailure(EAdsType type, EFailReason reason)
    {
        _failReason = reason;
        SendLogToServerV2(type, NoPlacement, ELogStateV2.FAILED);
    }

    public JsonNode SendRewardLogToServer(ELogState state, int placement, bool isBatch = false) =>
        SendLog("ad", Letter(VideoLetters, (int)state), placement, isBatch);

    public JsonNode SendInterstitialLogToServer(EInterstitialLogState state, int placement, bool isBatch = false) =>
        SendLog("adi", Letter(InterstitialLetters, (int)state), placement, isBatch);

    /// <summary>A record of the first version: kind, state, tier and placement as a path.</summary>
    public JsonNode SendLog(string kind, string letter, int placement, bool isBatch = false) =>
        SendLogToServer(FormattableString.Invariant($"{kind}/{letter}/{GetAdTier()}/{placement}"), isBatch);

    public void Log(string text)
    {
        if (GetLogUsable())
            Engine.Log.Info($"[KZMAdMediation] {text}");
    }

    /// <summary>Passes the engine's log on to an attached debugger; written to the log again, each line would feed itself.</summary>
    protected virtual void OnLogMessageReceived(LogLevel type, string? condition, string? stackTrace)
    {
        if (GetLogUsable())
            Trace.WriteLine($"[{type}] condition: {condition ?? "null"}\nstacktrace:{stackTrace ?? "null"}");
    }
}
