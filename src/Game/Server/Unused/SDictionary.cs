namespace ServerStatics;

/// <summary>A row of an <see cref="SDictionary{TKey, TValue}"/>.</summary>
public interface ISData<out TKey>
{
    void OnSyncEnd();
    TKey GetKey();
}

public class SVersion
{
    public string? version;
}

/// <summary>A table that is filled row by row and indexed at the end.</summary>
public class SDictionary<TKey, TValue> : SVersion
    where TKey : notnull
    where TValue : class, ISData<TKey>
{
    readonly Dictionary<TKey, TValue> _dic = [];

    /// <summary>The rows that wait for <see cref="OnSyncEnd"/>.</summary>
    public List<TValue>? data = [];

    public int Count => _dic.Count;
    public IReadOnlyCollection<TKey> Keys => _dic.Keys;
    public IReadOnlyCollection<TValue> Values => _dic.Values;

    /// <summary>None, and an error in the log, for a key that it lacks.</summary>
    public TValue? this[TKey key]
    {
        get
        {
            if (!TryGetValue(key, out var row))
                Log.Error($"{this} not contains key - {key}");
            return row;
        }
    }

    public bool ContainsKey(TKey key) => _dic.ContainsKey(key);

    public bool TryGetValue(TKey key, out TValue? row) => _dic.TryGetValue(key, out row);

    public void Clear()
    {
        data?.Clear();
        _dic.Clear();
    }

    /// <summary>The waiting rows take the place of all others.</summary>
    public void OnSyncEnd()
    {
        _dic.Clear();
        foreach (var row in data ?? [])
        {
            row.OnSyncEnd();
            _dic.Add(row.GetKey(), row);
        }
        data?.Clear();
    }
}
