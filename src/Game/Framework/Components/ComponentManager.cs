namespace KZMComponent;

/// <summary>Knows every system there is, in the order in which they were made.</summary>
public sealed class ComponentManager
{
    readonly List<ComponentSystem> _componentSystems = [];

    public static ComponentManager instance => Zemvora2.SingletonController.Get<ComponentManager>();

    internal void AddComponentSystem(ComponentSystem system) => _componentSystems.Add(system);

    internal void RemoveComponentSystem(ComponentSystem system) => _componentSystems.Remove(system);

    /// <summary>The components of those systems that have both.</summary>
    public (T1, T2)[] GetComponents<T1, T2>()
        where T1 : Component
        where T2 : Component =>
        [
            .. from system in _componentSystems
            let pair = (system.GetComponent<T1>(), system.GetComponent<T2>())
            where pair is (not null, not null)
            select (pair.Item1, pair.Item2),
        ];

    public bool TryGetComponents<T1, T2>(out (T1, T2)[] components)
        where T1 : Component
        where T2 : Component => (components = GetComponents<T1, T2>()).Length > 0;
}
