namespace KZMComponent;

/// <summary>The name of a banner that belongs to no game event.</summary>
public sealed class WorldMapBannerEventComponent : Component
{
    bool _initialized;

    public string id { get; private set; } = "";

    /// <summary>Only the first call counts.</summary>
    public void Init(string bannerId)
    {
        if (_initialized)
            return;
        _initialized = true;
        id = bannerId;
    }
}
