namespace Zemvora2;

/// <summary>Makes scene objects from layouts and puts them in place.</summary>
public static class ObjectCreator
{
    /// <summary>Copies an object that came from a layout; gives the first behaviour of that class on it or below.</summary>
    public static T? CreateObj<T>(
        SceneObject template,
        SceneObject? parent,
        Vector3 position,
        bool isLocal,
        bool isActive
    )
        where T : class => Place<T>(Layout.Copy(template, parent), position, isLocal, isActive);

    /// <summary>The same from the layout of a view class; none when it has no layout.</summary>
    public static T? CreateObj<T>(Type view, SceneObject? parent, Vector3 position, bool isLocal, bool isActive)
        where T : class =>
        Layout.Exists(view) ? Place<T>(Layout.Create(view, parent).Object, position, isLocal, isActive) : null;

    /// <summary>Copies an object that came from a layout.</summary>
    public static SceneObject CreateGameObj(
        SceneObject template,
        SceneObject? parent,
        Vector3 position,
        bool visible,
        bool isLocal
    ) => Place(Layout.Copy(template, parent), position, isLocal, visible);

    /// <summary>The same from the layout of the view class that a path ends with; none when there is none.</summary>
    public static SceneObject? CreateGameObj(
        SceneObject? parent,
        string path,
        Vector3 position,
        bool visible,
        bool isLocal
    )
    {
        var name = Path.GetFileName(path);
        var views = typeof(ObjectCreator)
            .Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(Behaviour)));
        return views.FirstOrDefault(view => view.Name == name && Layout.Exists(view)) is { } found
            ? Place(Layout.Create(found, parent).Object, position, isLocal, visible)
            : null;
    }

    /// <summary>The same a frame later; the callback comes only when the object or one below it has such a behaviour.</summary>
    public static IEnumerator Co_CreateObj<T>(
        Action<T> callback,
        SceneObject? parent,
        string path,
        Vector3 position,
        bool visible
    )
        where T : class
    {
        yield return null;
        if (CreateGameObj(parent, path, position, visible, isLocal: true)?.GetInChildren<T>() is { } made)
            callback(made);
    }

    static T? Place<T>(SceneObject item, Vector3 position, bool isLocal, bool isActive)
        where T : class => Place(item, position, isLocal, isActive).GetInChildren<T>();

    static SceneObject Place(SceneObject item, Vector3 position, bool isLocal, bool isActive)
    {
        if (isLocal)
            item.Position = position;
        else
            item.WorldPosition = position;
        item.SetActive(isActive);
        return item;
    }
}
