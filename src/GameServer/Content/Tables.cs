using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace GameServer.Content;

/// <summary>
/// The static tables, one file of rows each. A table's version is a fingerprint of what is sent, so it changes whenever
/// the content does, without a counter that somebody would have to raise or keep.
/// </summary>
sealed class Tables
{
    /// <summary>Stands in a table for this server's address, which may differ at every start.</summary>
    public const string Server = "{server}/";

    /// <summary>Tables whose names begin so are not sent to clients, but for the one that tells them of other servers.</summary>
    const string ServerOnly = "server_",
        Detours = "server_detour_url";

    readonly Dictionary<string, (int Version, JsonElement Data)> _tables = [];
    readonly Dictionary<string, string> _systems = [];
    readonly int[] _lastStages;

    public Tables(string contentFolder, Uri address, Func<EventKind, bool> servesEvent)
    {
        Calendar = new EventCalendar(this, servesEvent);
        ContentFolder = contentFolder;
        Address = address;
        var folder = Path.Combine(contentFolder, "tables");
        if (!Directory.Exists(folder))
            throw new DirectoryNotFoundException($"There are no tables in {folder}: build the content first.");
        foreach (var file in Directory.EnumerateFiles(folder, "*.json").Order(StringComparer.Ordinal))
            Replace(Path.GetFileNameWithoutExtension(file), ReadRows(file, address));
        Replace("locale", ContentFiles.Locales(contentFolder, address));
        Lessons = new(this);

        foreach (var row in this["systems"])
            _systems[row.Text("key")] = row.Text("value");
        _lastStages =
        [
            0,
            .. new[] { "stage_s1", "stage_s2" }.Select(table =>
                this[table].Select(row => row.Number("stage_id")).DefaultIfEmpty().Max()
            ),
        ];
    }

    public EventCalendar Calendar { get; }

    public Lessons Lessons { get; }

    public string ContentFolder { get; }

    /// <summary>This server's own.</summary>
    public Uri Address { get; }

    public IEnumerable<Row> this[string table] =>
        _tables.TryGetValue(table, out var found) ? found.Data.EnumerateArray().Select(row => new Row(row)) : [];

    public Row? Find(string table, string column, int value)
    {
        foreach (var row in this[table])
            if (row.Number(column) == value)
                return row;
        return null;
    }

    /// <summary>A value of the table "systems".</summary>
    public string System(string key, string missing = "") => _systems.GetValueOrDefault(key, missing);

    public int System(string key, int missing) => int.TryParse(System(key), out var value) ? value : missing;

    /// <summary>The people whom the server plays, by platform id.</summary>
    public Dictionary<string, Life> Lives { get; init; } = [];

    public Func<string> PeopleLanguage { get; init; } = () => "ko";

    public int LastStage(int season) => _lastStages[season];

    /// <summary>Every table that the client does not hold in its present version, whole.</summary>
    public IEnumerable<string> ChangedSince(string versions)
    {
        var known = new Dictionary<string, string>();
        try
        {
            foreach (var member in JsonElement.Parse(versions).EnumerateObject())
                known[member.Name] = member.Value.ToString();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            // A client that cannot say what it holds gets everything.
        }
        return _tables
            .Where(table => table.Key == Detours || !table.Key.StartsWith(ServerOnly, StringComparison.Ordinal))
            .Where(table => known.GetValueOrDefault(table.Key) != table.Value.Version.ToString())
            .Select(table => table.Key);
    }

    public JsonObject Envelope(IEnumerable<string> names) =>
        new(
            names
                .Where(_tables.ContainsKey)
                .Select(name =>
                    KeyValuePair.Create(
                        name,
                        (JsonNode?)
                            new JsonObject { ["version"] = _tables[name].Version, ["data"] = Node(_tables[name].Data) }
                    )
                )
        );

    static JsonNode? Node(JsonElement data) =>
        data.ValueKind == JsonValueKind.Array ? JsonArray.Create(data) : JsonObject.Create(data);

    /// <summary>An empty table is left out: the client would keep the rows it has.</summary>
    public void Replace(string name, JsonNode data)
    {
        _tables.Remove(name);
        if (data is JsonArray { Count: 0 } or JsonObject { Count: 0 })
            return;
        var text = data.ToJsonString();
        var version =
            BinaryPrimitives.ReadInt32BigEndian(SHA256.HashData(Encoding.UTF8.GetBytes(text))) & int.MaxValue | 1;
        _tables[name] = (version, JsonElement.Parse(text));
    }

    static JsonArray ReadRows(string file, Uri address)
    {
        try
        {
            var text = File.ReadAllText(file).Replace(Server, address.ToString());
            var rows = JsonNode.Parse(text)!.AsArray();
            if (Path.GetFileName(file) == "cdn_url.json")
                foreach (var row in rows)
                    row!["url"] = $"{address}{ContentFiles.CdnPath}{row["file_key"]}_{row["file_ver"]}";
            return rows;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            throw new InvalidDataException($"{file} is no table: {error.Message}", error);
        }
    }
}
