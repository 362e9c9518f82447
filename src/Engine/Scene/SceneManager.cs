namespace Engine;

/// <summary>A set of objects that come and go together.</summary>
public sealed class Scene(string name)
{
    readonly List<SceneObject> _roots = [];

    public string Name { get; } = name;
    public IReadOnlyList<SceneObject> Roots => _roots;

    internal void Add(SceneObject root)
    {
        root.Scene = this;
        _roots.Add(root);
        SceneObject.Revision++;
    }

    internal void Remove(SceneObject root)
    {
        root.Scene = null;
        _roots.Remove(root);
    }
}

/// <summary>A scene on its way. It waits at a progress of 0.9 until <see cref="AllowActivation"/> is set.</summary>
public sealed class SceneLoad(string name) : IWait
{
    public string Name { get; } = name;
    public bool AllowActivation { get; set; } = true;
    public float Progress { get; internal set; }
    public bool IsDone { get; internal set; }

    /// <summary>The old scene has ended already.</summary>
    internal bool IsUnderWay { get; set; }
}

/// <summary>Knows the scenes by name, keeps the current one and changes it between frames.</summary>
public static class SceneManager
{
    static readonly Dictionary<string, Action> _builders = [];
    static SceneLoad? _loading;

    /// <summary>What outlives the scenes.</summary>
    internal static Scene Kept { get; } = new("Kept");
    public static Scene Current { get; private set; } = new("Empty");
    public static IEnumerable<string> Names => _builders.Keys;

    /// <summary>The old scene's objects still live; the new scene's come after this.</summary>
    public static event Action<string>? Changing;

    /// <summary>The new scene's objects are made.</summary>
    public static event Action? Changed;

    /// <summary>What a scene consists of: the builder makes its objects.</summary>
    public static void Register(string name, Action build) => _builders[name] = build;

    /// <summary>Loads in the background; the change happens at the start of a later frame.</summary>
    public static SceneLoad LoadAsync(string name)
    {
        if (!_builders.ContainsKey(name))
            throw new ArgumentException($"There is no scene '{name}'; there are: {string.Join(", ", _builders.Keys)}");
        return _loading = new SceneLoad(name);
    }

    /// <summary>Ends the current scene at once; the new one is made before the frame is over.</summary>
    public static void Load(string name) => EndCurrent(LoadAsync(name));

    /// <summary>Every object of the current scene and all that are kept for good.</summary>
    public static IEnumerable<SceneObject> AllRoots() => Kept.Roots.Concat(Current.Roots);

    public static SceneObject? Find(string path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var root in AllRoots())
            if (root.Name == name && !root.IsDestroyed)
                return slash < 0 ? root : root.Find(path[(slash + 1)..]);
        return null;
    }

    public static T? FindFirst<T>()
        where T : class
    {
        foreach (var root in AllRoots())
            if (!root.IsDestroyed && root.GetInChildren<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The object outlives its scene.</summary>
    public static void Keep(SceneObject root)
    {
        if (root.Parent is not null)
            throw new InvalidOperationException($"{root.Name} hangs below {root.Parent.Name}; only a root can be kept");
        root.Scene?.Remove(root);
        Kept.Add(root);
    }

    internal static void Adopt(SceneObject root) => Current.Add(root);

    /// <summary>Destroys every object, the kept ones too, and forgets the scene that is on its way and whoever waits for a change.</summary>
    internal static void Clear()
    {
        while (AllRoots().ToArray() is { Length: > 0 } roots)
        {
            foreach (var root in roots)
                root.Destroy();
            SceneObject.DestroyPending();
        }
        _loading = null;
        Changing = null;
        Changed = null;
        Current = new("Empty");
    }

    internal static void Advance()
    {
        if (_loading is { IsUnderWay: false } load)
        {
            if (load.Progress < 0.9f)
                load.Progress = 0.9f;
            else if (load.AllowActivation)
                EndCurrent(load);
        }
        BuildNext();
    }

    static void EndCurrent(SceneLoad load)
    {
        load.IsUnderWay = true;
        Changing?.Invoke(load.Name);
        foreach (var root in Current.Roots.ToArray())
            root.Destroy();
    }

    /// <summary>Makes the scene that follows one which has ended.</summary>
    internal static void BuildNext()
    {
        if (_loading is not { IsUnderWay: true } load)
            return;
        _loading = null;
        foreach (var root in Current.Roots.ToArray())
            root.Destroy(); // what was made after the end
        SceneObject.DestroyPending();
        Current = new Scene(load.Name);
        try
        {
            _builders[load.Name]();
            Changed?.Invoke();
        }
        finally
        {
            load.Progress = 1;
            load.IsDone = true;
        }
    }
}
