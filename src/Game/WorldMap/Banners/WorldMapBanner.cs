using KZMComponent;

namespace Zemvora2.WorldMapBanner;

/// <summary>A small view at the side of the map.</summary>
public abstract class WorldMapBanner : KzmUI, IDisposable
{
    protected readonly ComponentSystem _components = new();

    /// <summary>Lower ones stand higher; from 100 on at the right side. It can be set once.</summary>
    public int bannerOrder
    {
        get => _components.GetComponent<WorldMapBannerOrderComponent>()?.bannerOrder ?? 0;
        set => _components.GetComponent<WorldMapBannerOrderComponent>()?.Init(value);
    }

    public virtual void Dispose() => _components.Dispose();

    protected override void OnCreate() => _components.GetOrAddComponent<WorldMapBannerOrderComponent>();

    protected override void OnDestroy() => Dispose();
}
