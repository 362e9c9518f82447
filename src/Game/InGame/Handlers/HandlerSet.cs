namespace Zemvora2.InGame;

/// <summary>
/// The handlers of one layer, in the order in which their kinds appeared. They are never taken out while a stage lasts;
/// a walk over them leaves out those that it brings forth itself.
/// </summary>
public sealed class HandlerSet<TKind, THandler>(Behaviour layer)
    where TKind : struct, Enum
    where THandler : Handler
{
    readonly OrderedDictionary<TKind, THandler> _handlers = [];

    public GameEngine GameEngine { get; set; } = null!;
    public IReadOnlyList<TKind> Kinds => _handlers.Keys;
    public int Count => _handlers.Count;
    public THandler this[int place] => _handlers.GetAt(place).Value;

    public THandler? Find(TKind kind) => _handlers.GetValueOrDefault(kind);

    /// <summary>By its very class; one derived from it doesn't count.</summary>
    public T? Find<T>()
        where T : Handler
    {
        for (var i = 0; i < Count; i++)
            if (this[i] is T found && found.GetType() == typeof(T))
                return found;
        return null;
    }

    /// <summary>Makes the kind's handler, once.</summary>
    public THandler Add(TKind kind, Type type)
    {
        if (Find(kind) is { } present)
            return present;
        var handler = (THandler)Activator.CreateInstance(type)!;
        (handler.Parent, handler.GameEngine) = (layer, GameEngine);
        return _handlers[kind] = handler;
    }

    public void ForEach(Action<THandler> call)
    {
        for (int i = 0, count = Count; i < count; i++)
            call(this[i]);
    }

    /// <summary>Runs those who asked to act before or after this step of the turn. The turn does not wait for them.</summary>
    public void StartSubscribers(EGameFlow step, Handler.ESubscribeType when)
    {
        for (int i = 0, count = Count; i < count; i++)
            if (this[i].IsProcess(step, when) == Handler.EProcessResult.Yes)
                this[i].StartFlow(null, false, when);
    }

    public void Clear() => _handlers.Clear();
}
