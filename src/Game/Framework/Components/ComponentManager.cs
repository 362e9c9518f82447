/*
 * Keeps a registry of component systems and answers queries for those that have certain components
 * and lack others. Systems sit in a list whose freed places become null and are reused, so the
 * list doesn't grow while there are holes. Removal goes through disposal: a live system is
 * disposed first, and its place is freed only when this is called with it already marked as
 * disposed. The GetComponents overloads all build on GetComponentSystems and differ only in how
 * many components they return per system.
 */
namespace KZMComponent;

/// <summary>Knows every system there is, in the order in which they were made; a new one takes the place that was freed last.</summary>
public sealed class ComponentManager
{
    /// <summary>
    /// A null is a freed place. Removing the entry instead would shift the later ones and make the
    /// stored places wrong.
    /// </summary>
    readonly List<ComponentSystem?> _componentSystems = [];
    /// <summary>
    /// Indexes of the nulls in the list, each of them once.
    /// </summary>
    readonly Stack<int> _freePlaces = [];

    public static ComponentManager instance => Zemvora2.SingletonController.Get<ComponentManager>();

    public void AddComponentSystem(ComponentSystem system)
    {
        // A system stands in the list at most once; removal relies on that, as it clears only the
        // first match.
        if (system.isDisposed || _componentSystems.Contains(system))
            return;
        // With A, B, C in the list, removing B and then A frees places 1 and 0. The next system
        // takes 0, the one after it 1, and only then does the list grow.
        if (_freePlaces.TryPop(out var place))
            _componentSystems[place] = system;
        else
            _componentSystems.Add(system);
    }

    /// <summary>A live system is disposed, and leaves through that.</summary>
    public void RemoveComponentSystem(ComponentSystem system)
    {
        // A system that calls this from its own Dispose must have isDisposed set by then, or it
        // would be disposed again from here.
        if (!system.isDisposed)
            system.Dispose();
        else if (_componentSystems.IndexOf(system) is >= 0 and var place)
        {
            // Once the place is null, a second removal of the same system finds nothing, so no
            // place is pushed twice.
            _componentSystems[place] = null;
            _freePlaces.Push(place);
        }
    }

    public void RemoveAllComponentSystems()
    {
        // Goes through a copy, because a disposal may change the list, and a List throws when it
        // is changed during its own foreach.
        foreach (var system in _componentSystems.ToArray())
            system?.Dispose();
        // Both must be emptied together: a place left on the stack would point past the end of the
        // cleared list at the next add.
        _componentSystems.Clear();
        _freePlaces.Clear();
    }

    /// <summary>The systems that have a component of every type of the one list and of no type of the other.</summary>
    public ComponentSystem[] GetComponentSystems(Type[]? including, Type[]? excluding) =>
        [
            .. from system in _componentSystems
            where system is { isDisposed: false }
            where (including ?? []).All(type => system.GetComponent(type) is not null)
            where (excluding ?? []).All(type => system.GetComponent(type) is null)
            select system,
        ];

    /// <summary>
    /// A null list sets no condition, so two nulls give every system that isn't disposed. The array
    /// is assigned in both cases and is empty, not null, when the result is false.
    /// </summary>
    public bool TryGetComponentSystems(Type[]? including, Type[]? excluding, out ComponentSystem[] systems) =>
        (systems = GetComponentSystems(including, excluding)).Length > 0;

    // --- the components of those systems that have one of each type ----------

    public ValueTuple<T1>[] GetComponents<T1>(Type[]? excluding = null)
        where T1 : Component =>
        Array.ConvertAll(
            GetComponentSystems([typeof(T1)], excluding),
            static system => ValueTuple.Create(system.GetComponent<T1>()!)
        );

    /// <summary>
    /// A tuple of one has no short form in C#, so callers read the component from Item1.
    /// </summary>
    public bool TryGetComponents<T1>(Type[]? excluding, out ValueTuple<T1>[] components)
        where T1 : Component => (components = GetComponents<T1>(excluding)).Length > 0;

    /// <summary>
    /// The query has already required both types, which is why the lookups are taken as not null.
    /// The tuples follow the order of the systems' places, and their items the order of the type
    /// arguments.
    /// </summary>
    public (T1, T2)[] GetComponents<T1, T2>(Type[]? excluding = null)
        where T1 : Component
        where T2 : Component =>
        Array.ConvertAll(
            GetComponentSystems([typeof(T1), typeof(T2)], excluding),
            static system => (system.GetComponent<T1>()!, system.GetComponent<T2>()!)
        );

    /// <summary>
    /// False comes with an empty array, so a caller may loop over the result without checking.
    /// </summary>
    public bool TryGetComponents<T1, T2>(Type[]? excluding, out (T1, T2)[] components)
        where T1 : Component
        where T2 : Component => (components = GetComponents<T1, T2>(excluding)).Length > 0;

    /// <summary>
    /// A type named both here and in excluding can't be satisfied, and the result is empty.
    /// </summary>
    public (T1, T2, T3)[] GetComponents<T1, T2, T3>(Type[]? excluding = null)
        where T1 : Component
        where T2 : Component
        where T3 : Component =>
        Array.ConvertAll(
            GetComponentSystems([typeof(T1), typeof(T2), typeof(T3)], excluding),
            static system => (system.GetComponent<T1>()!, system.GetComponent<T2>()!, system.GetComponent<T3>()!)
        );

    public bool TryGetComponents<T1, T2, T3>(Type[]? excluding, out (T1, T2, T3)[] components)
        where T1 : Component
        where T2 : Component
        where T3 : Component => (components = GetComponents<T1, T2, T3>(excluding)).Length > 0;

    /// <summary>
    /// The array is a snapshot: systems added or removed later don't change it, but a component in
    /// it may be disposed by the time it is used.
    /// </summary>
    public (T1, T2, T3, T4)[] GetComponents<T1, T2, T3, T4>(Type[]? excluding = null)
        where T1 : Component
        where T2 : Component
        where T3 : Component
        where T4 : Component =>
        Array.ConvertAll(
            GetComponentSystems([typeof(T1), typeof(T2), typeof(T3), typeof(T4)], excluding),
            static system =>
                (
                    system.GetComponent<T1>()!,
                    system.GetComponent<T2>()!,
                    system.GetComponent<T3>()!,
                    system.GetComponent<T4>()!
                )
        );

    public bool TryGetComponents<T1, T2, T3, T4>(Type[]? excluding, out (T1, T2, T3, T4)[] components)
        where T1 : Component
        where T2 : Component
        where T3 : Component
        where T4 : Component => (components = GetComponents<T1, T2, T3, T4>(excluding)).Length > 0;

    /// <summary>
    /// Each call searches all systems anew and allocates its arrays; nothing is cached between
    /// calls.
    /// </summary>
    public (T1, T2, T3, T4, T5)[] GetComponents<T1, T2, T3, T4, T5>(Type[]? excluding = null)
        where T1 : Component
        where T2 : Component
        where T3 : Component
        where T4 : Component
        where T5 : Component =>
        Array.ConvertAll(
            GetComponentSystems([typeof(T1), typeof(T2), typeof(T3), typeof(T4), typeof(T5)], excluding),
            static system =>
                (
                    system.GetComponent<T1>()!,
                    system.GetComponent<T2>()!,
                    system.GetComponent<T3>()!,
                    system.GetComponent<T4>()!,
                    system.GetComponent<T5>()!
                )
        );

    /// <summary>
    /// Runs the query once and tests the length of that result, which spares the caller a second
    /// search.
    /// </summary>
    public bool TryGetComponents<T1, T2, T3, T4, T5>(Type[]? excluding, out (T1, T2, T3, T4, T5)[] components)
        where T1 : Component
        where T2 : Component
        where T3 : Component
        where T4 : Component
        where T5 : Component => (components = GetComponents<T1, T2, T3, T4, T5>(excluding)).Length > 0;
}
