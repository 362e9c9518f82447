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
            _instance = SceneManager.FindFirst<T>();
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
