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

    static T? Place<T>(SceneObject item, Vector3 position, bool isLocal, bool isActive)
        where T : class
    {
        if (isLocal)
            item.Position = position;
        else
            item.WorldPosition = position;
        item.SetActive(isActive);
        return item.GetInChildren<T>();
    }
}
