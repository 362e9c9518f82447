namespace KZMComponent;

/// <summary>What a system knows or does in one respect.</summary>
public abstract class Component : IDisposable
{
    public bool isDisposed { get; private set; }
    public ComponentSystem? componentSystem { get; internal set; }

    public virtual void Dispose()
    {
        if (isDisposed)
            return;
        isDisposed = true;
        componentSystem?.Forget(this);
        componentSystem = null;
    }
}
