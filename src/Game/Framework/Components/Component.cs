namespace KZMComponent;

/// <summary>What a system knows or does in one respect.</summary>
public abstract class Component : IDisposable
{
    ComponentSystem? _componentSystem;

    public bool isDisposed { get; set; }

    /// <summary>The first owner stays.</summary>
    public ComponentSystem? componentSystem
    {
        get => _componentSystem;
        set => _componentSystem ??= value;
    }

    public virtual void Dispose()
    {
        if (isDisposed)
            return;
        isDisposed = true;
        _componentSystem?.RemoveComponent(GetType());
        _componentSystem = null;
    }
}
