using Zemvora2.StandIns;

namespace Zemvora2;

/// <summary>One analytics log: an event and its parameters. Sent logs wait in a queue until the client is ready.</summary>
public partial class KzmVYQAnalytics
{
    /// <summary>PC…: shop and offers; RT…: how far a start gets; IG…: how stages end; SC…: what goes to and comes from friends.</summary>
    public enum EventName
    {
        UNKNWON,
        PCSHPOPN,
        PCSHPSEL,
        PCSHPBUY,
        PCOFROPN,
        PCOFRSEL,
        PCOFRBUY,
        RTAPPINT,
        RTAPPLGN,
        RTAPPWRD,
        RTAPPPLY,
        RTAPPEND,
        IGPLYWIN,
        IGPLYFAL,
        IGPLYCAN,
        SCMSGWKU,
        SCMSGEVT,
        SCMSGIVT,
        SCMSGSTG,
        SCMSGGIV,
        SCMSGGHT,
        SCMSGRHT,
        SCMSGTHT,
        SCMSGPST,
    }

    public enum ParamsName
    {
        unknown,
        from,
        uid,
        pid,
        cohort,
        price,
        itempck,
        evnt,
        lastdate,
        paidcash,
        season,
        lv,
        cash,
        country,
        created,
        loginpastdays,
        leftturn,
        igplaytm,
        playingseason,
        playinglv,
        useditems,
    }

    public sealed record EventData(EventName eventName, AnalyticsParameter[] parameters);

    static readonly Queue<EventData> _eventDatas = [];

    readonly EventName _eventName;
    readonly OrderedDictionary<ParamsName, AnalyticsParameter> _params = [];

    /// <summary>While it is empty, all are allowed.</summary>
    readonly HashSet<ParamsName> _enableParams = [];

    static KzmVYQAnalytics() =>
        App.Resetting += static () =>
        {
            _eventDatas.Clear();
            LogEnable = false;
            Client = new AnalyticsFile();
        };

    public KzmVYQAnalytics(EventName eventName)
    {
        _eventName = eventName;
        LogStep("Create", $"{eventName} is created.");
    }

    public static IAnalyticsClient Client { get; set; } = new AnalyticsFile();

    /// <summary>Whether the game's log tells what is built and sent.</summary>
    public static bool LogEnable { get; set; }

    public static bool IsInitializedFirebaseAnalytics =>
        KzmFcmInit.firebaseStatus == KzmFcmInit.EFirebaseAvaiable.AVAIABLE;

    public void SetEnableParameter(ParamsName name) => _enableParams.Add(name);

    public void SetEnableParameters(IEnumerable<ParamsName>? names) => _enableParams.UnionWith(names ?? []);

    public void SetParameter(ParamsName name, string text)
    {
        LogStep("SetParam", $"{name}: {text}");
        if (_enableParams.Count == 0 || _enableParams.Contains(name))
            SetParameter(name, new AnalyticsParameter(name.ToString(), text));
        else
            LogStep("SetParam", $"{name} is unusable.");
    }

    /// <summary>A ready parameter is taken whether it is allowed or not.</summary>
    public void SetParameter(ParamsName name, AnalyticsParameter parameter) => _params[name] = parameter;

    /// <summary>A log that names no player is dropped. What has waited goes out first.</summary>
    public void SendLog()
    {
        LogStep("SendLog", $"{_eventName} is began.");
        if (_params.ContainsKey(ParamsName.uid))
            _eventDatas.Enqueue(new(_eventName, [.. _params.Values]));
        if (!IsInitializedFirebaseAnalytics)
        {
            LogStep("SendLog", "KzmVYQAnalytics is not initialized.");
            return;
        }
        while (_eventDatas.TryDequeue(out var data))
        {
            Client.LogEvent(data.eventName.ToString(), data.parameters);
            LogStep("SendLog", $"{data.eventName} is success.");
        }
    }

    public static void Log(string text)
    {
        if (LogEnable)
            Engine.Log.Info(text);
    }

    static void LogStep(string step, string text) => Log($"<color=#ffff00>[KzmVYQAnalytics::{step}] {text}</color>");

    protected static string Text(object? value) => Convert.ToString(value) ?? "";
}
