using System.Text.Json.Serialization;
using KzmGameService;
using Zemvora2;

namespace ServerDatas;

/// <summary>
/// What the server keeps of the player, as it sends it: a property for each member, under the member's name. Most are texts, numbers
/// included; <see cref="ExtensionMethod"/> reads them. Setting one publishes a <see cref="KzmCollectionMessage"/>; decoding doesn't.
/// </summary>
public abstract class KzmServerModelDataBase : IServerModelData, IServerModelDataMessage
{
    string? _message;
    bool _isQuiet;

    [JsonIgnore]
    public bool DirtyFlag { get; private set; }

    public void ClearDirtyFlag() => DirtyFlag = false;

    public void SetDirtyFlagMessage(string? message)
    {
        _message = message;
        DirtyFlag = true;
    }

    /// <summary>A record that nobody has taken in has nothing to tell.</summary>
    public void SendDirtyFlagMessage(Hashtable? data)
    {
        if (!string.IsNullOrEmpty(_message))
            Broker.Publish(new KzmCollectionMessage(_message, data));
    }

    public void DecodeFromJson(JsonNode node)
    {
        Quietly(() => JsonFields.Of(GetType()).Read(this, node));
        ReadExtras(node);
    }

    public virtual JsonNode EncodeAsJson() => JsonFields.Of(GetType()).Write(this);

    /// <summary>Reads the members that no plain property stands for.</summary>
    protected virtual void ReadExtras(JsonNode node) { }

    protected void Set<T>(ref T member, T value)
    {
        member = value;
        if (!_isQuiet)
            SendDirtyFlagMessage(null);
    }

    /// <summary>Makes changes that are not published.</summary>
    protected void Quietly(Action change)
    {
        _isQuiet = true;
        change();
        _isQuiet = false;
    }

    /// <summary>From unix milliseconds to local server time.</summary>
    protected static DateTime ToLocalDate(double stamp) =>
        KZMCommon.ConvertToLocalTime(TimeManager.GetTimeFromUnixTimeStamp(stamp, isMilliSeconds: true));

    /// <summary>From local server time to unix milliseconds.</summary>
    protected static double ToStamp(DateTime localDate) =>
        (localDate - KZMCommon.Time1970 - TimeSpan.FromHours(KZMCommon.timeZone)).TotalMilliseconds;

    /// <summary>From universal time to whole unix seconds.</summary>
    protected static string ToSecondsText(DateTime date) => ((long)(date - KZMCommon.Time1970).TotalSeconds).ToString();
}
