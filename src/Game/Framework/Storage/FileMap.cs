/*
 * Keeps small typed values in memory and moves them to and from a file that is encrypted if a key
 * is given. Set and Get work on one dictionary per value type; Save turns them into JSON by Encode
 * and StoredForm, and Load reverses this by Decode. The Kinds table decides which types can be
 * held and how each is written, so both directions depend on it.
 */
using Zemvora2;

namespace KZMFramework;

/// <summary>Something that an encrypted object file can hold. It writes itself as plain data; no file decides which class is made.</summary>
public interface IStoredObject
{
    JsonNode Encode();
    void Decode(JsonNode node);
}

/// <summary>Values by type and key: the same key under two types names two entries. Holds texts, ints, doubles and bools.</summary>
public sealed class FileMap : IStoredObject
{
    /// <summary>
    /// The names are the group names inside stored files: after a rename, Decode would skip the
    /// groups written under the old name. A new type needs only a row here.
    /// </summary>
    static readonly (Type Type, string Name, Func<object, JsonNode> Write, Func<JsonNode, object> Read)[] Kinds =
    [
        (typeof(string), "text", value => (string)value, node => node.Value),
        (typeof(int), "int", value => (int)value, node => node.AsInt),
        (typeof(double), "double", value => (double)value, node => node.AsDouble),
        (typeof(bool), "bool", value => (bool)value, node => node.AsBool),
    ];

    /// <summary>
    /// Each value is boxed under its exact type, which is what makes the casts in Get,
    /// GetDictionary and Kinds valid.
    /// </summary>
    readonly Dictionary<Type, Dictionary<string, object>> _dic = [];

    /// <summary>Every failure is an error for the caller.</summary>
    public static bool Save(FileMap map, string path, string? key)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        SafeFile.Write(path, FileIOExtension.Encrypted(StoredForm.Write(map), key));
        return true;
    }

    /// <summary>None when the file is missing or holds no map; other failures are errors for the caller.</summary>
    public static FileMap? Load(string path, string? key)
    {
        try
        {
            return File.Exists(path) ? FileIOExtension.Read<FileMap>(path, key) : null;
        }
        catch (FormatException)
        {
            // StoredForm throws this for content that is no map. A wrong key usually shows as a
            // CryptographicException instead, which reaches the caller.
            return null;
        }
    }

    public void Set<T>(string key, T value)
        where T : notnull => EntriesOf<T>()[key] = value;

    Dictionary<string, object> EntriesOf<T>()
    {
        // Refusing unlisted types on the way in keeps Encode from silently leaving their entries
        // out.
        if (!Kinds.Any(kind => kind.Type == typeof(T)))
            throw new ArgumentException($"A FileMap holds no {typeof(T).Name}");
        if (!_dic.TryGetValue(typeof(T), out var entries))
            _dic[typeof(T)] = entries = [];
        return entries;
    }

    /// <summary>
    /// A missing entry gives the type's default, such as 0 or false; Has tells it from a stored 0.
    /// </summary>
    public T? Get<T>(string key) =>
        _dic.TryGetValue(typeof(T), out var entries) && entries.TryGetValue(key, out var value) ? (T)value : default;

    public bool Has<T>(string key) => _dic.TryGetValue(typeof(T), out var entries) && entries.ContainsKey(key);

    public void Remove<T>(string key)
    {
        if (_dic.TryGetValue(typeof(T), out var entries))
            entries.Remove(key);
    }

    public void Clear<T>()
    {
        if (_dic.TryGetValue(typeof(T), out var entries))
            entries.Clear();
    }

    public void Clear() => _dic.Clear();

    /// <summary>
    /// Gives a copy, so changes to it don't reach the map. The result is null for a type without a
    /// dictionary, but empty after Clear of that type alone.
    /// </summary>
    public Dictionary<string, T>? GetDictionary<T>() =>
        _dic.TryGetValue(typeof(T), out var entries)
            ? entries.ToDictionary(entry => entry.Key, entry => (T)entry.Value)
            : null;

    public void SetDictionary<T>(IReadOnlyDictionary<string, T> map)
        where T : notnull
    {
        EntriesOf<T>().Clear();
        foreach (var (key, value) in map)
            Set(key, value);
    }

    /// <summary>
    /// With "a" set to 1 and to "x", the node is {"text":{"a":"x"},"int":{"a":1}}. An unused type
    /// gets no group, while an emptied one gets an empty group.
    /// </summary>
    public JsonNode Encode()
    {
        var node = JsonNode.Object();
        foreach (var kind in Kinds)
        {
            if (!_dic.TryGetValue(kind.Type, out var entries))
                continue;
            var group = node[kind.Name] = JsonNode.Object();
            foreach (var (key, value) in entries)
                group[key] = kind.Write(value);
        }
        return node;
    }

    public void Decode(JsonNode node)
    {
        // Loaded data replaces the present entries and isn't merged with them.
        _dic.Clear();
        foreach (var kind in Kinds)
            if (node.TryGet(kind.Name, out var group))
                _dic[kind.Type] = group.Members.ToDictionary(member => member.Key, member => kind.Read(member.Value));
    }
}
