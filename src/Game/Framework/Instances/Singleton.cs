namespace Zemvora2;

/// <summary>The one object of a class that nobody else can make, safe on any thread.</summary>
public class Singleton<T>
    where T : class
{
    static readonly Lock _syncobj = new();
    static volatile T? _instance;

    public static T Instance => _instance ?? CreateInstance();

    static T CreateInstance()
    {
        if (typeof(T).GetConstructors().Length > 0)
            throw new InvalidOperationException(
                $"{typeof(T).Name} has at least one accesible ctor making it impossible to enforce singleton behaviour"
            );
        lock (_syncobj)
            return _instance ??= (T)Activator.CreateInstance(typeof(T), nonPublic: true)!;
    }
}

/// <summary>A class whose one object the <see cref="SingletonController"/> keeps.</summary>
public abstract class SingletonControlBase<T>
    where T : class, new()
{
    public static T it => SingletonController.Get<T>();
}
