namespace KZMComponent;

/// <summary>What the bar moves when it stacks a banner.</summary>
public sealed class WorldMapBannerGameObjectComponent : Component
{
    bool _initialized;

    public SceneObject? gameObject { get; private set; }

    /// <summary>Only the first call counts.</summary>
    public void Init(SceneObject view)
    {
        if (_initialized)
            return;
        _initialized = true;
        gameObject = view;
    }

    public override void Dispose()
    {
        base.Dispose();
        gameObject = null;
    }
}
