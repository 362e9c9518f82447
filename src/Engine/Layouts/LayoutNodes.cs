namespace Engine;

/// <summary>The named nodes of one view, or of one group inside it, on their way into its fields.</summary>
public sealed class LayoutNodes(SceneObject? self = null)
{
    readonly Dictionary<string, List<SceneObject>> _nodes = [];
    readonly Dictionary<string, List<LayoutNodes>> _groups = [];

    /// <summary>The node of the group itself.</summary>
    public SceneObject Self => self!;

    internal void Add(string name, SceneObject node) => ListOf(_nodes, name).Add(node);

    internal LayoutNodes AddGroup(IEnumerable<string> names, SceneObject node)
    {
        var group = new LayoutNodes(node);
        foreach (var name in names)
            ListOf(_groups, name).Add(group);
        return group;
    }

    static List<T> ListOf<T>(Dictionary<string, List<T>> lists, string name)
    {
        if (!lists.TryGetValue(name, out var list))
            lists[name] = list = [];
        return list;
    }

    /// <summary>The node of that name, as the object, its rectangle or one of its controls.</summary>
    public T One<T>(string name)
        where T : class =>
        Maybe<T>(name) ?? throw new KeyNotFoundException($"The layout has no {typeof(T).Name} named {name}");

    public T? Maybe<T>(string name)
        where T : class => _nodes.TryGetValue(name, out var found) ? As<T>(found[0]) : null;

    /// <summary>All nodes of that name, in the layout's order.</summary>
    public List<T> List<T>(string name)
        where T : class => _nodes.TryGetValue(name, out var found) ? found.ConvertAll(node => As<T>(node)!) : [];

    public T Group<T>(string name)
        where T : ILayoutView, new() => Bound<T>(_groups[name][0]);

    public T? MaybeGroup<T>(string name)
        where T : class, ILayoutView, new() => _groups.TryGetValue(name, out var found) ? Bound<T>(found[0]) : null;

    public List<T> Groups<T>(string name)
        where T : ILayoutView, new() => _groups.TryGetValue(name, out var found) ? found.ConvertAll(Bound<T>) : [];

    internal T FirstRecord<T>()
        where T : class, new()
    {
        var record = new T();
        (
            record as ILayoutView ?? throw new InvalidOperationException($"{typeof(T).Name} is no group of a layout")
        ).Bind(_groups.Values.First()[0]);
        return record;
    }

    static T Bound<T>(LayoutNodes nodes)
        where T : ILayoutView, new()
    {
        var record = new T();
        record.Bind(nodes);
        return record;
    }

    static T? As<T>(SceneObject node)
        where T : class => node as T ?? node.Rect as T ?? node.Get<T>();
}
