namespace Zemvora2;

/// <summary>What the game needs of an SDK that tells where installs come from.</summary>
public interface IAttributionSdk
{
    /// <summary>Calls the listener of the configuration once.</summary>
    void Initialize(string appKey, AttributionConfig config);
    void AddExtraUserId(string id);
    void ChangeUserId(string id);
}

public sealed record AttributionConfig(string? UserId, bool IsTestMode, Action<bool> Listener)
{
    public bool CollectsAdvertisingId { get; init; } = true;
    public bool ValidatesVersions { get; init; } = true;
    public bool SendsAttributionData { get; init; } = true;
}
