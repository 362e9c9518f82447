namespace KzmGameService.Encryption;

/// <summary>Values of any type, by type and key, in memory only: the same key under two types names two entries.</summary>
public sealed class FileMap
{
    readonly Dictionary<Type, IDictionary> _maps = [];

    public bool Has<T>(string key) => Find<T>()?.ContainsKey(key) ?? false;

    public T? Get<T>(string key) => Has<T>(key) ? Find<T>()![key] : default;

    public void Set<T>(string key, T value)
    {
        _maps.TryAdd(typeof(T), new Dictionary<string, T>());
        Find<T>()![key] = value;
    }

    public void Remove<T>(string key) => Find<T>()?.Remove(key);

    public void Clear<T>() => Find<T>()?.Clear();

    public void Clear() => _maps.Clear();

    public void SetDictionary<T>(IReadOnlyDictionary<string, T> map) =>
        _maps[typeof(T)] = new Dictionary<string, T>(map);

    /// <summary>A copy; none when nothing of the type was ever set.</summary>
    public Dictionary<string, T>? GetDictionary<T>() => Find<T>() is { } map ? new(map) : null;

    Dictionary<string, T>? Find<T>() => (Dictionary<string, T>?)_maps.GetValueOrDefault(typeof(T));
}
