namespace KZMFramework;

/// <summary>Finds objects and their behaviours below an object, by name or by a path like "a/b".</summary>
public static class KZMUIExtension
{
    /// <summary>The object itself when that is its name, else the child at that path.</summary>
    public static SceneObject? FindObject(this SceneObject item, string path) =>
        item.Name == path ? item : item.Find(path);

    public static T? FindComponent<T>(this SceneObject item, string path)
        where T : class => item.FindObject(path)?.Get<T>();

    /// <summary>The first of that name below the object, depth first.</summary>
    public static SceneObject? FindDeepObject(this SceneObject item, string name) =>
        item.Tree().Skip(1).FirstOrDefault(below => below.Name == name);

    /// <summary>Only with ignoreCase does it search deeper than the children.</summary>
    public static SceneObject? FindFirstChild(this SceneObject item, string name, bool ignoreCase) =>
        ignoreCase
            ? item.Tree().FirstOrDefault(below => below.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
            : item.FindObject(name);

    public static SceneObject? FindObject(this Behaviour part, string path) => part.Object.FindObject(path);

    public static T? FindComponent<T>(this Behaviour part, string path)
        where T : class => part.Object.FindComponent<T>(path);

    public static SceneObject? FindDeepObject(this Behaviour part, string name) => part.Object.FindDeepObject(name);

    public static SceneObject? FindFirstChild(this Behaviour part, string name, bool ignoreCase) =>
        part.Object.FindFirstChild(name, ignoreCase);
}
