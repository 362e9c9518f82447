using KZMFramework;
using ServerStatics;

namespace Zemvora2;

public sealed partial class Statics : KzmGameService.IServerStatic
{
    readonly Dictionary<string, ITable> _tables;

    /// <summary>Every table as the server sent it, with its version. The file holds this, so a later start has all of them.</summary>
    JsonNode _received = JsonNode.Object();

    public Statics() =>
        _tables = typeof(Statics)
            .GetProperties()
            .Where(property => property.PropertyType.IsAssignableTo(typeof(ITable)))
            .ToDictionary(property => property.Name, property => (ITable)property.GetValue(this)!);

    static string CachePath => $"{PathManager.localSavePath}/{"Statics".MD5()}";

    /// <summary>Takes over tables from an answer: each is {"version", "data": all its rows}. The others stay.</summary>
    public void Parse(JsonNode tables)
    {
        if (!tables.IsObject || tables.Count == 0)
            return;
        Apply(tables);
        FileHelper.WriteAllText(CachePath, AES.Encrypt(_received.ToString(), Keys.Statics));
    }

    /// <summary>Makes the tables of the last run usable, or those that came with the program. Nothing is asked of a server.</summary>
    public void LoadFromLocal() => Load(ReadCache() ?? ReadShipped());

    /// <summary>Takes the tables as the program brought them, whatever a server has sent since.</summary>
    public void LoadShipped() => Load(ReadShipped());

    void Load(JsonNode tables)
    {
        _received = JsonNode.Object();
        Apply(tables);
        locale.LoadFromLocal();
    }

    /// <summary>The versions of all tables, for the server to send the newer ones; none when there is no table.</summary>
    public string? GetVersions()
    {
        if (_received.Count == 0)
            return null;
        var versions = JsonNode.Object();
        foreach (var (name, table) in _received.Members)
            versions[name] = table["version"].AsInt;
        return versions.ToString();
    }

    void Apply(JsonNode tables)
    {
        foreach (var (name, table) in tables.Members.Where(member => member.Value.IsObject))
        {
            var data = table["data"];
            if (name == "locale")
                locale.DecodeFromJson(data);
            else if (data.Count > 0 && _tables.TryGetValue(name, out var rows))
                rows.Fill(data);
            // Without rows only the version is new.
            if (data.Count == 0)
                table["data"] = _received[name]["data"];
            _received[name] = table;
        }
    }

    static JsonNode? ReadCache()
    {
        if (!File.Exists(CachePath) || !FileHelper.TryReadAllText(CachePath, out var text))
            return null;
        if (JsonNode.TryParse(AES.Decrypt(text, Keys.Statics), out var tables) && tables.IsObject)
            return tables;
        Log.Warning("The stored tables are damaged; those that came with the program take their place");
        return null;
    }

    static JsonNode ReadShipped()
    {
        var tables = JsonNode.Object();
        foreach (var file in Directory.EnumerateFiles(Path.Combine(BuiltContent.Folder, "tables"), "*.json"))
        {
            // Version 0 is older than any that a server has.
            var table = tables[Path.GetFileNameWithoutExtension(file)] = JsonNode.Object();
            table["version"] = 0;
            table["data"] = JsonNode.Parse(File.ReadAllText(file));
        }
        return tables;
    }
}
