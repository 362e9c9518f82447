namespace KZMFramework;

public interface IAnimatable
{
    void AdvanceTime(float seconds);
}

/// <summary>Hands each frame's time to objects that are no part of the scene, in three rounds.</summary>
public sealed class MonoJuggler : Behaviour
{
    public enum EUpdateType
    {
        PREVIOUS,
        NOW,
        POST,
    }

    public const string GOName = "MonoJuggler";

    static MonoJuggler? _instance;

    /// <summary>By <see cref="EUpdateType"/>.</summary>
    readonly List<IAnimatable>[] _rounds =
    [
        [],
        [],
        [],
    ];

    public static MonoJuggler it
    {
        get
        {
            if (_instance.Exists())
                return _instance;
            _instance = SceneManager.FindFirst<MonoJuggler>();
            if (_instance is not null)
                return _instance;
            _instance = CreateInstance();
            SceneManager.Keep(_instance.Object);
            return _instance;
        }
    }

    public static MonoJuggler CreateInstance() => new SceneObject(GOName).Add<MonoJuggler>();

    /// <summary>Calling it on <see cref="it"/> makes the one instance.</summary>
    public void Initialize() { }

    public void Add(object item, EUpdateType type)
    {
        if (item is IAnimatable animatable && !Contains(item, type))
            RoundOf(type)?.Add(animatable);
    }

    public void Remove(object item, EUpdateType type) => RoundOf(type)?.RemoveAll(item.Equals);

    public bool Contains(object item, EUpdateType type) => RoundOf(type)?.Exists(item.Equals) ?? false;

    public int Count(EUpdateType type) => RoundOf(type)?.Count ?? 0;

    List<IAnimatable>? RoundOf(EUpdateType type) => _rounds.ElementAtOrDefault((int)type);

    // By index, so that what is added during a round has its turn in it.
    protected override void OnFrame()
    {
        foreach (var round in _rounds)
            for (var i = 0; i < round.Count; i++)
                round[i].AdvanceTime(Time.Delta);
    }

    protected override void OnDestroy() => _instance?.Object.Destroy();
}
