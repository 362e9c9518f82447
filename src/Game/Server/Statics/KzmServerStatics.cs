using KZMFramework;
using ServerStatics;
using Zemvora2;

namespace KzmGameService;

// How the tables arrive, and how they are kept from one run to the next.
public partial class KzmServerStatics : IServerStatic
{
    /// <summary>What a login sends that has no table at all.</summary>
    public const string NoVersions = """{"0":0}""";

    readonly Dictionary<string, ITable> _tables;

    /// <summary>Every table as the server sent it, with its version. The file holds this, so a later start has all of them.</summary>
    JsonNode _jsonClass = JsonNode.Object();

    public KzmServerStatics() =>
        _tables = typeof(KzmServerStatics)
            .GetProperties()
            .Where(property => property.PropertyType.IsAssignableTo(typeof(ITable)))
            .ToDictionary(property => property.Name, property => (ITable)property.GetValue(this)!);

    /// <summary>Of the tables that came last; none before the first.</summary>
    public OrderedDictionary<string, int>? versions { get; set; }

    static string CachePath => $"{PathManager.localSavePath}/{"Statics".MD5()}";

    public static bool FileExists(string path) => File.Exists(path);

    /// <summary>"item_shop" gives "ItemShop".</summary>
    public static string ConvertClassString(string key) =>
        string.Concat(
            key.Split('_', StringSplitOptions.RemoveEmptyEntries)
                .Select(word => char.ToUpperInvariant(word[0]) + word[1..])
        );

    /// <summary>Replaces all rows. Of two with the same key the later stays.</summary>
    public static void ParseSheetData<TKey, TRow>(Table<TKey, TRow> table, JsonNode rows)
        where TKey : notnull
        where TRow : IServerStaticData<TKey>, new()
    {
        table.Clear();
        table.EnsureCapacity(rows.Count);
        foreach (var node in rows.Items.Where(node => node.IsObject))
        {
            var row = new TRow();
            row.DecodeFromJson(node);
            table[row.GetKey()] = row;
        }
    }

    /// <summary>No call has an address of its own here; detours stand in their table.</summary>
    public virtual void GetServerUrl(string api, ref string url) { }

    /// <summary>None: the requests read the table of errors themselves.</summary>
    public virtual ServerDatas.ErrorMsgs? GetErrorMsgs(ServerDatas.Error error) => null;

    /// <summary>Takes over tables, each {"version", "data": all its rows}, and stores them with the others.</summary>
    public virtual void Parse(JsonNode? tables)
    {
        if (tables is not { IsObject: true })
            return;
        Apply(tables);
        if (tables.Count == 0)
            return;
        Log.Info($"SaveToLocal {tables.Count}");
        SaveToLocal();
    }

    public void SaveToLocal() => FileHelper.WriteAllText(CachePath, AES.Encrypt(_jsonClass.ToString(), Keys.Statics));

    /// <summary>The tables of the last run, or else those that came with the program.</summary>
    public JsonNode? LoadFromLocal() => ReadCache() ?? ReadShipped();

    /// <summary>Takes over the stored tables, and gives their versions as a JSON object of texts.</summary>
    public string GetLocalSavedVersions()
    {
        _jsonClass = JsonNode.Object();
        if (LoadFromLocal() is not { } stored)
            return NoVersions;
        Parse(stored);
        return WriteVersions(version => $"{version}");
    }

    /// <summary>Takes the tables and texts as the program brought them, whatever a server has sent since.</summary>
    public void LoadShipped()
    {
        _jsonClass = JsonNode.Object();
        Apply(ReadShipped() ?? JsonNode.Object());
        locale.LoadFromLocal(locale.GetUrl());
    }

    protected string WriteVersions(Func<int, JsonNode> write)
    {
        var all = JsonNode.Object();
        foreach (var (name, version) in versions ?? [])
            all[name] = write(version);
        return all.ToString();
    }

    void Apply(JsonNode tables)
    {
        versions = [];
        foreach (var (name, table) in tables.Members.Where(member => member.Value.IsObject))
        {
            versions[name] = table["version"].AsInt;
            var data = table["data"];
            if (data.IsArray)
                ApplyRows(name, table);
            else if (name == nameof(locale))
            {
                locale = new();
                locale.DecodeFromJson(data);
                _jsonClass[name] = table;
            }
        }
    }

    /// <summary>Without rows only the version is new, in the file as in memory.</summary>
    void ApplyRows(string name, JsonNode table)
    {
        if (table["data"].Count > 0)
            _tables.GetValueOrDefault(name)?.Fill(table["data"]);
        else if (_jsonClass.TryGet(name, out var kept))
            table["data"] = kept["data"];
        _jsonClass[name] = table;
    }

    static JsonNode? ReadCache()
    {
        if (!FileExists(CachePath) || !FileHelper.TryReadAllText(CachePath, out var text))
            return null;
        if (JsonNode.TryParse(AES.Decrypt(text, Keys.Statics), out var tables) && tables.IsObject)
            return tables;
        Log.Warning("The stored tables are damaged; those that came with the program take their place");
        return null;
    }

    static JsonNode? ReadShipped()
    {
        var folder = Path.Combine(BuiltContent.Folder, "tables");
        if (!Directory.Exists(folder))
            return null;
        var tables = JsonNode.Object();
        foreach (var file in Directory.EnumerateFiles(folder, "*.json"))
        {
            // Version 0 is older than any that a server has.
            var table = tables[Path.GetFileNameWithoutExtension(file)] = JsonNode.Object();
            table["version"] = 0;
            table["data"] = JsonNode.Parse(File.ReadAllText(file));
        }
        return tables.Count > 0 ? tables : null;
    }
}
