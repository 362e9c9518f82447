namespace Zemvora2;

/// <summary>Receivers that a platform addresses by the name of their scene object. They outlive the scenes.</summary>
public static class NamedObject
{
    /// <summary>The behaviour on the object of that name, by default its class's; both are made when there is none.</summary>
    public static T FindOrCreate<T>(string? name = null)
        where T : Behaviour, new()
    {
        name ??= typeof(T).Name;
        if (SceneManager.Find(name)?.Get<T>() is { IsAlive: true } found)
            return found;
        var holder = new SceneObject(name);
        SceneManager.Keep(holder);
        return holder.Add(new T());
    }
}
