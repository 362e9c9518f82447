using KZMComponent;

namespace Zemvora2.WorldMapBanner;

/// <summary>A banner of no game event. It is asked for by name, and the bar doesn't stack it.</summary>
public abstract class EventBanner : WorldMapBanner
{
    public string id => _components.GetComponent<WorldMapBannerEventComponent>()?.id ?? "";

    protected override void OnCreate()
    {
        base.OnCreate();
        _components.GetOrAddComponent<WorldMapBannerEventComponent>().Init(GetType().Name);
    }
}
