namespace Zemvora2.StandIns;

/// <summary>Install attribution without a service: it succeeds at once, and what it is told goes among the analytics.</summary>
public sealed class LocalAttributionSdk : IAttributionSdk
{
    readonly AnalyticsFile _file = new();

    public void Initialize(string appKey, AttributionConfig config)
    {
        Write("attribution_start", config.UserId ?? "");
        config.Listener(true);
    }

    public void AddExtraUserId(string id) => Write("attribution_extra_user", id);

    public void ChangeUserId(string id) => Write("attribution_user", id);

    void Write(string name, string user) => _file.LogEvent(name, [new("uid", user)]);
}
