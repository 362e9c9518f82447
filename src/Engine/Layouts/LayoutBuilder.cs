/*
 * Builds trees of scene objects by recursion. Node sends a class that is a view with its own
 * layout to View; other nodes go through Begin, Furnish and End. Furnish adds the behaviours, sets
 * their properties, places the object and calls Node for the children. A LayoutNodes travels down
 * the tree and collects the named objects; View makes a new one and hands it to the view's Bind.
 * Elements must be registered before a layout that needs their classes is built, and the static
 * tables serve every build.
 */
using System.Reflection;

namespace Engine;

/// <summary>Turns the nodes of layouts into scene objects with their controls. Only registered classes are ever created.</summary>
public static class LayoutBuilder
{
    const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    static readonly LayoutControls _controls = new();
    static readonly Dictionary<string, Lazy<Type>> _types = [];
    static readonly Dictionary<Type, Dictionary<string, PropertyInfo>> _words = [];

    static LayoutBuilder() => Register(typeof(LayoutBuilder).Assembly, KnownControls.All);

    /// <summary>Lets layouts create the controls and views of an assembly. Each class is only loaded when a layout first uses it.</summary>
    public static void Register(Assembly assembly, IEnumerable<LayoutControl> controls)
    {
        foreach (var control in controls)
        {
            // The type is resolved when Value is first read, and only then does Load fill
            // control.Words, so read Value before asking which words a control knows. Registering
            // an element again replaces its entry here and in _controls.
            _types[control.Element] = new(() => Load(assembly, control));
            _controls.Add(control);
        }
    }

    static Type Load(Assembly assembly, LayoutControl control)
    {
        var type = assembly.GetType(control.Type, throwOnError: true)!;
        foreach (var (word, property) in WordsOf(type))
            control.Words[word] = (property.Name, property.PropertyType.Name);
        return type;
    }

    /// <summary>The words that a layout may use for a class, with the properties that they set.</summary>
    static Dictionary<string, PropertyInfo> WordsOf(Type type)
    {
        if (_words.TryGetValue(type, out var words))
            return words;
        words = [];
        foreach (var property in type.GetProperties(Members))
        foreach (var word in property.GetCustomAttributes<WordAttribute>())
            words[word.Word] = property;
        // Words on the class are entered last, so they win over the same word on a property.
        foreach (var word in type.GetCustomAttributes<WordAttribute>())
            words[word.Word] = type.GetProperty(word.Property, Members)!;
        return _words[type] = words;
    }

    /// <summary>A node and all below it.</summary>
    internal static SceneObject Node(LayoutNode node, SceneObject? parent, LayoutNodes scope)
    {
        if (
            _types.TryGetValue(node.Control, out var type)
            && type.Value.IsAssignableTo(typeof(ILayoutView))
            && Layout.Exists(type.Value)
        )
        {
            var view = View(type.Value, node, parent, scope);
            // View keeps a scope for what lies inside it, so the node's names in the surrounding
            // layout are entered here. For other nodes Furnish does this.
            foreach (var name in node.Names)
                scope.Add(name.Text, view);
            return view;
        }
        var item = Begin(node.Names.Count > 0 ? node.Names[0].Text : node.Control, parent);
        item.Again = (above, names) => Node(node, above, names);
        Furnish(item, node, scope);
        return End(item, node);
    }

    /// <summary>A view with the layout of its class; where another layout uses it, that one may place it and set its words.</summary>
    internal static SceneObject View(Type type, LayoutNode? use, SceneObject? parent, LayoutNodes scope)
    {
        var layout = Layout.Find(type)!;
        var item = Begin(use?.Names.FirstOrDefault()?.Text ?? type.Name, parent);
        item.Again = (above, names) => View(type, use, above, names);
        var view = (Behaviour)Activator.CreateInstance(type)!;
        // Names inside the view go here and not into scope, so two views in one layout may use the
        // same names.
        var nodes = new LayoutNodes(item);
        if (view is ILayoutFrame frame)
        {
            frame.Surround(item);
            Node(layout, item, nodes).Name = "Background";
        }
        else
            Furnish(item, layout, nodes);
        // The view joins only after Furnish, which finds behaviours by their index; an earlier one
        // would shift them all.
        item.Add(view);
        foreach (var (word, value) in layout.Values)
            Set(view, word, value);
        if (use is not null)
        {
            // These come after the values of the class's own layout and so win over them.
            foreach (var (word, value) in use.Values)
                Set(view, word, value);
            LayoutPlace.Apply(item, use, layout);
        }
        (view as ILayoutView)?.Bind(nodes);
        return End(item, use ?? layout);
    }

    // A tree is switched on when it is complete: then its behaviours hear of their creation, from the top down.
    static SceneObject Begin(string name, SceneObject? parent)
    {
        var item = new SceneObject(name, parent);
        item.SetActive(false);
        return item;
    }

    static SceneObject End(SceneObject item, LayoutNode node)
    {
        // Bind has already run for a view, so its fields are filled before it is switched on.
        // Without the word "active" the object is switched on.
        item.SetActive(node["active"] is not ("no" or "false"));
        return item;
    }

    static void Furnish(SceneObject item, LayoutNode node, LayoutNodes scope)
    {
        item.AddRect();
        var parts = _controls.PartsOf(node, out var main);
        // One behaviour per part, in the same order, so that a part's index is also its
        // behaviour's. Reading Value here also fills the Words that Hearer searches below.
        foreach (var part in parts)
            item.Add((Behaviour)Activator.CreateInstance(_types[part.Element].Value)!);
        foreach (var (word, value) in node.Values)
            if (LayoutControls.Hearer(word, parts, main) is { } hearer)
                Set(item.Behaviours[parts.IndexOf(hearer)], word, value);
        // Placing follows the words because it measures what they set, such as the size of an
        // Image's sprite.
        LayoutPlace.Apply(item, node);
        if (LayoutControls.IsGroup(node))
            scope = scope.AddGroup(node.Names.Select(name => name.Text), item);
        else
            foreach (var name in node.Names)
                scope.Add(name.Text, item);
        var inside = item.Behaviours.OfType<ILayoutParent>().FirstOrDefault()?.Content ?? item;
        // With repeat="3" Node runs three times and the scope lists three objects under the same
        // name; zero or less makes none.
        foreach (var child in node.Children)
            for (
                var copies = int.Parse(child["repeat"] ?? "1", System.Globalization.CultureInfo.InvariantCulture);
                copies > 0;
                copies--
            )
                Node(child, inside, scope);
    }

    static void Set(Behaviour behaviour, string word, LayoutValue value)
    {
        // View hands over all values of a node, those meant for LayoutPlace included, so an
        // unknown word is no error here.
        if (!WordsOf(behaviour.GetType()).TryGetValue(word, out var property))
            return;
        try
        {
            property.SetValue(behaviour, LayoutText.Read(property.PropertyType, value.Text, Layout.Colors));
        }
        catch (Exception error) when (error is FormatException or ArgumentException)
        {
            // The place comes from the value, so a mistake in a style points to the style's file.
            // Enum.Parse reports an unknown name as an ArgumentException, which is why both types
            // are caught.
            throw new FormatException($"{value.File}({value.Line}): {error.Message}", error);
        }
    }
}
