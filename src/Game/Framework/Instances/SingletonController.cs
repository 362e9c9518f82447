namespace Zemvora2
{
    /// <summary>One object of each type, made when first asked for.</summary>
    public static class SingletonController
    {
        static readonly KZMFramework.InstanceRegistry _registry = new("[SINGLETON]");

        public static T Get<T>()
            where T : class, new() => _registry.Get<T>();

        public static bool Has<T>() => _registry.Has(typeof(T));

        /// <summary>Makes nothing when there is one already.</summary>
        public static T Create<T>()
            where T : class, new() => Get<T>();

        public static void Remove<T>() => Remove(typeof(T));

        public static void Remove(Type type) => _registry.Remove(type);

        public static void RemoveAll() => _registry.RemoveAll();
    }
}

namespace KZMFramework
{
    /// <summary>The framework's own registry: its instances are others than the game's.</summary>
    public static class SingletonController
    {
        static readonly InstanceRegistry _registry = new("(Singleton)");

        public static T Get<T>()
            where T : class, new() => _registry.Get<T>();

        /// <summary>Makes nothing when there is one already.</summary>
        public static T Create<T>()
            where T : class, new() => Get<T>();

        public static void Remove<T>() => Remove(typeof(T));

        public static void Remove(Type type) => _registry.Remove(type);

        public static void RemoveAll() => _registry.RemoveAll();
    }

    /// <summary>On this, code that is no scene object runs its sequences; they go on across scenes.</summary>
    public sealed class CoroutineManager : Behaviour;

    sealed class InstanceRegistry
    {
        readonly Dictionary<Type, object> _instances = [];
        readonly string _prefix;

        public InstanceRegistry(string prefix)
        {
            _prefix = prefix;
            App.Resetting += RemoveAll;
        }

        public T Get<T>()
            where T : class, new()
        {
            if (_instances.TryGetValue(typeof(T), out var known))
                return (T)known;
            var made = new T();
            if (made is Behaviour behaviour)
            {
                var holder = new SceneObject(_prefix + typeof(T).Name);
                SceneManager.Keep(holder);
                holder.Add(behaviour);
            }
            _instances[typeof(T)] = made;
            return made;
        }

        public bool Has(Type type) => _instances.ContainsKey(type);

        public void Remove(Type type)
        {
            if (_instances.Remove(type, out var instance) && instance is Behaviour behaviour)
                behaviour.Object.Destroy();
        }

        public void RemoveAll()
        {
            foreach (var type in _instances.Keys.ToArray())
                Remove(type);
        }
    }
}
