using System.Text.Json;

namespace GameServer;

/// <summary>A table of documents that belong to no single player. Keys begin with the feature's name.</summary>
sealed class SharedStore(Database database, string table)
{
    readonly Dictionary<string, (object Document, string State)> _loaded = [];

    /// <summary>The document under a key, or a new one. Changes to it are kept when the request succeeds.</summary>
    public T Get<T>(string key)
        where T : class, new()
    {
        if (_loaded.TryGetValue(key, out var found))
            return (T)found.Document;
        var document = database.Value($"SELECT state FROM {table} WHERE key = $1", key) is string state
            ? JsonSerializer.Deserialize<T>(state)!
            : new T();
        _loaded[key] = (document, JsonSerializer.Serialize(document));
        return document;
    }

    /// <summary>Writes the documents that the request changed. True when there were any.</summary>
    public bool Save()
    {
        var any = false;
        foreach (var (key, (document, before)) in _loaded)
        {
            var state = JsonSerializer.Serialize(document);
            if (state == before)
                continue;
            database.Execute($"INSERT OR REPLACE INTO {table} VALUES ($1, $2, checksum_of($2))", key, state);
            any = true;
        }
        return any;
    }

    public void Forget() => _loaded.Clear();
}
