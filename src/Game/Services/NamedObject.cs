namespace Zemvora2;

/// <summary>Receivers that a platform addresses by the name of their scene object. They outlive the scenes.</summary>
public static class NamedObject
{
    /// <summary>The behaviour on the object that bears its class's name; both are made when there is none.</summary>
    public static T FindOrCreate<T>()
        where T : Behaviour, new()
    {
        if (SceneManager.Find(typeof(T).Name)?.Get<T>() is { IsAlive: true } found)
            return found;
        var holder = new SceneObject(typeof(T).Name);
        SceneManager.Keep(holder);
        return holder.Add(new T());
    }
}
