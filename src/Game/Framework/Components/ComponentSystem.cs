using System.Diagnostics.CodeAnalysis;

namespace KZMComponent;

/// <summary>Something made of components, at most one of each type. Whoever asks the <see cref="ComponentManager"/> finds it until it is disposed.</summary>
public class ComponentSystem : IDisposable
{
    readonly OrderedDictionary<Type, Component> _components = [];

    public ComponentSystem() => ComponentManager.instance.AddComponentSystem(this);

    public bool isDisposed { get; set; }

    public Component? GetComponent(Type type) =>
        _components.GetValueOrDefault(type) is { isDisposed: false } live ? live : null;

    public T? GetComponent<T>()
        where T : Component => GetComponent(typeof(T)) as T;

    public bool TryGetComponent(Type type, [NotNullWhen(true)] out Component? component) =>
        (component = GetComponent(type)) is not null;

    public bool TryGetComponent<T>([NotNullWhen(true)] out T? component)
        where T : Component => (component = GetComponent<T>()) is not null;

    /// <summary>What is kept under that type, else a new component that belongs to this system.</summary>
    public Component AddComponent(Type type)
    {
        if (_components.TryGetValue(type, out var known))
            return known;
        var component = (Component)Activator.CreateInstance(type)!;
        component.componentSystem = this;
        return _components[type] = component;
    }

    public T AddComponent<T>()
        where T : Component, new() => (T)AddComponent(typeof(T));

    /// <summary>Keeps a component that was made elsewhere, without becoming its owner. The type must be new here.</summary>
    public T AddComponent<T>(T component)
        where T : Component
    {
        _components.Add(typeof(T), component);
        return component;
    }

    public Component GetOrAddComponent(Type type) => GetComponent(type) ?? AddComponent(type);

    public T GetOrAddComponent<T>()
        where T : Component, new() => (T)GetOrAddComponent(typeof(T));

    /// <summary>A live component is disposed, and leaves through that if this system owns it.</summary>
    public void RemoveComponent(Type type)
    {
        if (GetComponent(type) is { } live)
            live.Dispose();
        else
            _components.Remove(type);
    }

    public void RemoveComponent<T>()
        where T : Component => RemoveComponent(typeof(T));

    public void RemoveAllComponents()
    {
        foreach (var component in _components.Values.ToArray())
            component.Dispose();
        _components.Clear();
    }

    public virtual void Clear() => RemoveAllComponents();

    public virtual void Dispose()
    {
        if (isDisposed)
            return;
        Clear();
        isDisposed = true;
        ComponentManager.instance.RemoveComponentSystem(this);
    }
}
