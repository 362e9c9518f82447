namespace KZMComponent;

/// <summary>A banner's place in the bar.</summary>
public sealed class WorldMapBannerOrderComponent : Component
{
    bool _initialized;

    public int bannerOrder { get; private set; }

    /// <summary>Only the first call counts.</summary>
    public void Init(int order)
    {
        if (_initialized)
            return;
        _initialized = true;
        bannerOrder = order;
    }
}
