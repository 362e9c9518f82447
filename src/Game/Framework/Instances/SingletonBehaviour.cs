namespace Zemvora2;

/// <summary>A scene service that exists once and survives scene changes. <see cref="Instance"/> finds it or makes it.</summary>
public abstract class SingletonBehaviour<T> : Behaviour
    where T : SingletonBehaviour<T>, new()
{
    static T? _instance;
    static bool _hasEnded;

    static SingletonBehaviour() => App.Resetting += static () => _hasEnded = false;

    /// <summary>None once the instance was destroyed, until a new one comes with a scene.</summary>
    public static T Instance
    {
        get
        {
            if (_hasEnded)
                return null!;
            if (_instance.Exists())
                return _instance;
            _instance = FindInScenes();
            if (_instance is not null)
                return _instance;
            var holder = new SceneObject("[Singleton] " + typeof(T).FullName);
            SceneManager.Keep(holder);
            _instance = holder.Add(new T());
            KzmDebug.Log(
                $"[Singleton] An instance of {typeof(T)} was needed, so '{holder.Name}' was made to survive scene changes."
            );
            return _instance;
        }
    }

    static T? FindInScenes()
    {
        var found = SceneManager
            .AllRoots()
            .SelectMany(static root => root.AllInChildren<T>())
            .Where(static one => one.IsAlive)
            .ToArray();
        if (found.Length > 1)
            KzmDebug.LogError(
                "[Singleton] Something went really wrong  - there should never be more than 1 singleton! Reopening the scene might fix it."
            );
        else if (found.Length == 1)
            KzmDebug.Log("[Singleton] Using instance already created: " + found[0].Name);
        return found.FirstOrDefault();
    }

    protected override void OnCreate() => _hasEnded = false;

    // A duplicate that goes leaves the kept instance alone.
    protected override void OnDestroy()
    {
        if (_instance != this)
            return;
        _instance = null;
        _hasEnded = true;
    }
}
