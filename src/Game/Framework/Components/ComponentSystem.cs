namespace KZMComponent;

/// <summary>Something made of components, at most one of each type. Whoever asks the <see cref="ComponentManager"/> finds it until it is disposed.</summary>
public class ComponentSystem : IDisposable
{
    readonly OrderedDictionary<Type, Component> _components = [];

    public ComponentSystem() => ComponentManager.instance.AddComponentSystem(this);

    public bool isDisposed { get; private set; }

    public T? GetComponent<T>()
        where T : Component => _components.GetValueOrDefault(typeof(T)) as T;

    public bool TryGetComponent<T>([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out T? component)
        where T : Component => (component = GetComponent<T>()) is not null;

    /// <summary>The component that is there, or a new one.</summary>
    public T GetOrAddComponent<T>()
        where T : Component, new() => GetComponent<T>() ?? AddComponent(new T());

    public T AddComponent<T>(T component)
        where T : Component
    {
        _components.Add(typeof(T), component);
        component.componentSystem = this;
        return component;
    }

    public void RemoveComponent<T>()
        where T : Component => GetComponent<T>()?.Dispose();

    /// <summary>Takes all components away.</summary>
    public virtual void Clear()
    {
        foreach (var component in _components.Values.ToArray())
            component.Dispose();
    }

    public virtual void Dispose()
    {
        if (isDisposed)
            return;
        Clear();
        isDisposed = true;
        ComponentManager.instance.RemoveComponentSystem(this);
    }

    internal void Forget(Component component)
    {
        if (_components.FirstOrDefault(entry => entry.Value == component).Key is { } type)
            _components.Remove(type);
    }
}
