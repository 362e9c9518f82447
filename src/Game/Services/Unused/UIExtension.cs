namespace KzmAgeGate.Core;

/// <summary>Finds parts of a view, the root among them.</summary>
public static class UIExtension
{
    public static SceneObject? FindObject(SceneObject root, string path) => root.Name == path ? root : root.Find(path);

    public static T? FindComponent<T>(SceneObject root, string path)
        where T : class => FindObject(root, path)?.Get<T>();

    /// <summary>With ignoreCase the name is sought at any depth; without, it is a path.</summary>
    public static SceneObject? FindFirstChild(SceneObject root, string name, bool ignoreCase)
    {
        if (!ignoreCase)
            return FindObject(root, name);
        if (root.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
            return root;
        return root
            .Children.Select(child => FindFirstChild(child, name, ignoreCase))
            .FirstOrDefault(static found => found is not null);
    }
}
