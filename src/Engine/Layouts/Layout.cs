using System.Xml.Linq;

namespace Engine;

/// <summary>Takes the nodes of its layout into its fields. The generator writes this for every class that has a layout beside it.</summary>
public interface ILayoutView
{
    void Bind(LayoutNodes nodes);
}

/// <summary>A view that stands around its layout: a popup with the dim layer behind it.</summary>
public interface ILayoutFrame
{
    /// <summary>Furnishes the view's own object; the layout follows as its last child, under the name "Background".</summary>
    void Surround(SceneObject root);
}

/// <summary>A control that keeps its children on an object of its own, as a scroll view does.</summary>
public interface ILayoutParent
{
    SceneObject Content { get; }
}

/// <summary>Makes scene objects from layouts. When a call returns, the objects are created and the fields of their views filled.</summary>
public static class Layout
{
    static readonly Dictionary<string, XDocument?> _documents = [];
    static readonly Dictionary<(string, string), LayoutNode> _layouts = [];
    static LayoutStyles _styles = new();

    /// <summary>Where the texts of layouts come from, by name without ending; none when there is no such layout.</summary>
    public static Func<string, string?> Source { get; set; } = static _ => null;

    /// <summary>Turns the keys in texts into the player's language.</summary>
    public static Func<string, string> Translate { get; set; } = static text => text;

    /// <summary>A worker that registers controls and adds styles while the program starts. No layout is read before it is done.</summary>
    public static Task Preparation { get; set; } = Task.CompletedTask;

    /// <summary>Which look of the styles new objects get.</summary>
    public static string Look { get; set; } = "";

    internal static IReadOnlyDictionary<string, string> Colors => _styles.Colors;

    public static void AddStyles(string text, string file)
    {
        _styles.Add(XDocument.Parse(text, LoadOptions.SetLineInfo), file);
        _layouts.Clear();
    }

    /// <summary>Forgets all styles and layouts read so far.</summary>
    public static void Reset()
    {
        _styles = new();
        _layouts.Clear();
        _documents.Clear();
    }

    /// <summary>True when the class, or one that it derives from, has a layout.</summary>
    public static bool Exists(Type view) => Find(view) is not null;

    public static T Create<T>(SceneObject? parent = null)
        where T : Behaviour => (T)Create(typeof(T), parent);

    /// <summary>Makes a view from the layout that lies beside its class.</summary>
    public static Behaviour Create(Type view, SceneObject? parent = null)
    {
        if (!Exists(view))
            throw new FileNotFoundException($"There is no layout for {view.Name}");
        var root = LayoutBuilder.View(view, null, parent, new LayoutNodes());
        Arrange(root);
        return root.Behaviours.First(view.IsInstanceOfType);
    }

    /// <summary>Makes another of a node that came from a layout, as the layout describes it; beside the first, or below another parent.</summary>
    public static SceneObject Copy(SceneObject template, SceneObject? parent = null) =>
        Copy(template, parent, new LayoutNodes());

    /// <summary>Makes another of a view or of a group with fields.</summary>
    public static T Copy<T>(SceneObject template, SceneObject? parent = null)
        where T : class, new()
    {
        var nodes = new LayoutNodes();
        var copy = Copy(template, parent, nodes);
        return copy.Get<T>() ?? nodes.FirstRecord<T>();
    }

    static SceneObject Copy(SceneObject template, SceneObject? parent, LayoutNodes nodes)
    {
        if (template.Again is null)
            throw new InvalidOperationException($"{template.Name} came from no layout and can't be copied");
        var copy = template.Again(parent ?? template.Parent, nodes);
        copy.SetActive(true);
        Arrange(copy);
        return copy;
    }

    /// <summary>Sizes and places everything below an object now, instead of at the end of the frame.</summary>
    public static void Arrange(SceneObject root)
    {
        foreach (var item in root.Tree())
        {
            if (item.Get<Flow>() is { } flow)
                flow.Arrange();
            else
                item.Get<Fit>()?.Apply();
        }
    }

    /// <summary>All that the layouts of an assembly's views and the shared styles say: for checks of the names in them.</summary>
    public static IEnumerable<LayoutNode> ReadAll(System.Reflection.Assembly assembly)
    {
        Preparation.GetAwaiter().GetResult();
        return assembly
            .GetTypes()
            .Where(static type => type.IsAssignableTo(typeof(ILayoutView)))
            .Select(static type => Find(type.Name))
            .OfType<LayoutNode>()
            .Concat(_styles.ReadStyles());
    }

    /// <summary>The layout of a class or of the nearest one above it that has one.</summary>
    internal static LayoutNode? Find(Type view)
    {
        for (var type = view; type is not null && type != typeof(Behaviour); type = type.BaseType)
            if (Find(type.Name) is { } layout)
                return layout;
        return null;
    }

    static LayoutNode? Find(string name)
    {
        Preparation.GetAwaiter().GetResult();
        if (_layouts.TryGetValue((name, Look), out var layout))
            return layout;
        if (!_documents.TryGetValue(name, out var document))
            _documents[name] = document = Source(name) is { } text
                ? XDocument.Parse(text, LoadOptions.SetLineInfo)
                : null;
        if (document is null)
            return null;
        layout = _styles.Read(document, name + ".xml", Look);
        if (_styles.Errors.Count == 0)
            return _layouts[(name, Look)] = layout;
        var errors = string.Join("\n", _styles.Errors);
        _styles.Errors.Clear();
        throw new FormatException(errors);
    }
}
