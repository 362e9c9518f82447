/*
 * Turns JSON into the records, lists and dictionaries of the model and back. The Parse methods
 * serve the Member classes while an answer or snapshot is read, and build new records through
 * Decode or ParseClass. For writing there are two forms: the complete one, made by ObjectOf and
 * ArrayOf, which the Parse methods can read again, and the form for changes, which ConvertAsJson
 * builds through Member.Encode and in which dictionaries of records give only what is dirty. The
 * Merge methods write into an existing target, so changes can be gathered there over several
 * calls.
 */
using ServerDatas;

namespace KzmGameService;

// How each kind of member is read from an answer and written as JSON.
public abstract partial class KzmServerModel
{
    /// <summary>Whoever holds the old record keeps it as it was; a new one takes its place.</summary>
    public static void ParseClass<T>(ref T record, JsonNode node, string key)
        where T : KzmServerModelDataBase, new()
    {
        // Replaced before the check, so a null or any other non-object in the answer resets the
        // record to a new one.
        record = new();
        if (!node.IsObject)
            return;
        // The setter is quiet while an answer is read and skips KzmCollection.Marked, so the
        // record is given its key here.
        record.SetDirtyFlagMessage(key);
        record.DecodeFromJson(node);
    }

    /// <summary>An answer replaces a list whole, unless it brings none.</summary>
    public static void ParseComponentList<T>(KzmList<T> list, JsonNode node)
        where T : KzmServerModelDataBase, new()
    {
        // An empty array keeps the old content: [A,B] stays [A,B] after [], but becomes [C] after
        // [C].
        if (!IsFilledArray(node))
            return;
        list.ClearFromServer();
        // Elements that are no objects are dropped after the list was emptied, so [null] leaves an
        // empty list.
        foreach (var item in node.Items.Where(static item => item.IsObject))
            list.AddByServer(Decode<T>(item));
    }

    /// <summary>An answer adds and replaces what it names; only the game takes away.</summary>
    public static void ParseComponentSet<T>(KzmDictionary<string, T> set, JsonNode node)
        where T : KzmServerModelDataBase, new()
    {
        // With 1 and 2 in the set, an answer naming 2 and 3 leaves 1 alone, replaces 2 and adds 3.
        // The record is decoded anew, so nothing of the old 2 is carried over; a null under a name
        // is skipped and removes nothing.
        foreach (var (name, item) in node.Members.Where(static member => member.Value.IsObject))
            set.SetByServer(name, Decode<T>(item));
    }

    public static void ParseComponentSetSet<T>(
        KzmDictionary<string, KzmDictionary<string, T>> sets,
        JsonNode node,
        string key
    )
        where T : KzmServerModelDataBase, new()
    {
        foreach (var (name, items) in node.Members.Where(static member => member.Value.IsObject))
        {
            // The inner set is created on first sight, with the key of the outer member; later
            // answers merge into the same object.
            if (!sets.ContainsKey(name))
                sets.AddByServer(name, new(key));
            ParseComponentSet(sets[name], items);
        }
    }

    public static void ParseComponentListSet<T>(KzmDictionary<string, KzmList<T>> lists, JsonNode node, string key)
        where T : KzmServerModelDataBase, new()
    {
        // A name with an empty array is passed over: it creates no list and leaves an existing one
        // untouched.
        foreach (var (name, items) in node.Members.Where(static member => IsFilledArray(member.Value)))
        {
            if (!lists.ContainsKey(name))
                lists.AddByServer(name, new(key));
            ParseComponentList(lists[name], items);
        }
    }

    /// <summary>A list of sets is replaced whole, like any list.</summary>
    public static void ParseComponentSetList<T>(KzmList<KzmDictionary<string, T>> sets, JsonNode node, string key)
        where T : KzmServerModelDataBase, new()
    {
        if (!IsFilledArray(node))
            return;
        sets.ClearFromServer();
        foreach (var items in node.Items.Where(static item => item.IsObject))
        {
            var set = new KzmDictionary<string, T>(key);
            ParseComponentSet(set, items);
            sets.AddByServer(set);
        }
    }

    /// <summary>An object, not an array: each record stands under a key that is made up for it.</summary>
    public static JsonNode EncodeComponentList<T>(KzmList<T> list)
        where T : KzmServerModelDataBase
    {
        var node = JsonNode.Object();
        // The names are random, so encoding the same list twice gives different names, and
        // ParseComponentList, which wants an array, doesn't read this form.
        foreach (var record in list)
            node[Guid.NewGuid().ToString()] = record.EncodeAsJson();
        return node;
    }

    public static JsonNode EncodeComponentSet<T>(KzmDictionary<string, T> set)
        where T : KzmServerModelDataBase => ObjectOf(set, static record => record.EncodeAsJson());

    public static JsonNode EncodeComponentSetSet<T>(KzmDictionary<string, KzmDictionary<string, T>> sets)
        where T : KzmServerModelDataBase => ObjectOf(sets, EncodeComponentSet);

    /// <summary>
    /// The inner lists are written as arrays, without made-up names, so ParseComponentListSet can
    /// read them back.
    /// </summary>
    public static JsonNode EncodeComponentListSet<T>(KzmDictionary<string, KzmList<T>> lists)
        where T : KzmServerModelDataBase => ObjectOf(lists, ArrayOf);

    public static JsonNode EncodeComponentSetList<T>(KzmList<KzmDictionary<string, T>> sets)
        where T : KzmServerModelDataBase => JsonNode.Array(sets.Select(EncodeComponentSet));

    /// <summary>Writes the dirty records over those of the target.</summary>
    public static void MergeComponentSet<T>(JsonNode target, KzmDictionary<string, T> set)
        where T : KzmServerModelDataBase
    {
        // Clean records and names the set doesn't have are left in the target as they are.
        foreach (var (name, record) in set.Where(static entry => entry.Value.DirtyFlag))
            target[name] = record.EncodeAsJson();
    }

    /// <summary>One dirty record takes its whole inner set along.</summary>
    public static void MergeComponentSetSet<T>(JsonNode target, KzmDictionary<string, KzmDictionary<string, T>> sets)
        where T : KzmServerModelDataBase
    {
        foreach (var (outerName, set) in sets)
        {
            // Tested before EnsureObject, so a set without dirty records leaves no empty object
            // behind. With a dirty and b clean in one set, both are written.
            if (!set.Values.Any(static record => record.DirtyFlag))
                continue;
            var inner = EnsureObject(target, outerName);
            foreach (var (name, record) in set)
                inner[name] = record.EncodeAsJson();
        }
    }

    /// <summary>Writes those members into the target, each under its key.</summary>
    public void ConvertAsJson(JsonNode target, IEnumerable<EServerModelUpdateEventKey> keys)
    {
        foreach (var key in keys)
            Member.All.GetValueOrDefault(key.ToString())?.Encode(this, target);
    }

    /// <summary>
    /// Not the complete model: it goes through Encode, so dictionaries of records give only their
    /// dirty ones. TakeSnapshot writes everything.
    /// </summary>
    public JsonNode ConvertAsJson()
    {
        var all = JsonNode.Object();
        ConvertAsJson(all, Enum.GetValues<EServerModelUpdateEventKey>());
        return all;
    }

    /// <summary>
    /// False for null as well, since a property pattern doesn't match it.
    /// </summary>
    static bool IsFilledArray(JsonNode node) => node is { IsArray: true, Count: > 0 };

    static T Decode<T>(JsonNode node)
        where T : KzmServerModelDataBase, new()
    {
        var record = new T();
        record.DecodeFromJson(node);
        return record;
    }

    static JsonNode EnsureObject(JsonNode parent, string key)
    {
        // Anything under the key that is not an object is overwritten.
        if (!parent[key].IsObject)
            parent[key] = JsonNode.Object();
        return parent[key];
    }

    static JsonNode ArrayOf<T>(KzmList<T> list)
        where T : KzmServerModelDataBase => JsonNode.Array(list.Select(static record => record.EncodeAsJson()));

    static JsonNode ObjectOf<T>(IEnumerable<KeyValuePair<string, T>> entries, Func<T, JsonNode> write)
    {
        var node = JsonNode.Object();
        foreach (var (name, value) in entries)
            node[name] = write(value);
        return node;
    }
}
