using System.Security.Cryptography;
using System.Text;
using KZMFramework;

namespace Zemvora2;

/// <summary>
/// Cuts stages out of the content files: for each world an index, and data files with the texts of many stages in a row.
/// </summary>
public sealed class MapDataManager
{
    /// <summary>Where a stage's text lies in its data file.</summary>
    public sealed record MapData(long fileIndex, long id, long startAt, long length)
    {
        /// <summary>None for a world without stages.</summary>
        public string? GetDataFilePath(EWorldType world, Func<string, string> pathOf) =>
            _fileKeys.TryGetValue(world, out var keys) ? pathOf($"{keys.Data}_{fileIndex}") : null;

        /// <summary>Cuts its text out of the decoded file.</summary>
        public string GetData(byte[] file)
        {
            if (startAt < 0 || length < 0 || startAt > file.Length - length)
                throw new FormatException($"The index places stage {id} outside its data file {fileIndex}");
            return Encoding.UTF8.GetString(file, (int)startAt, (int)length);
        }
    }

    static readonly Dictionary<EWorldType, (string Index, string Data)> _fileKeys = new()
    {
        [EWorldType.ISLAND] = ("island_map_index", "island_map_data"),
        [EWorldType.SPACE] = ("space_map_index", "space_map_data"),
    };

    /// <summary>One character, the same as that of the tool that packs the files.</summary>
    static readonly string _password = JsonNode
        .Parse(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "settings", "keys.json")))["map_data_password"]
        .Value;

    readonly Dictionary<EWorldType, Dictionary<long, MapData>> _index = [];

    // The last data file read: neighbouring stages are asked for in a row.
    string _dataFile = "";
    byte[] _data = [];

    public static MapDataManager Instance => SingletonController.Get<MapDataManager>();

    /// <summary>Finds a content file by its key.</summary>
    public Func<string, string> PathOf { get; set; } = PathOfBuilt;

    /// <summary>Among what was built, without a download.</summary>
    public static string PathOfBuilt(string key) =>
        BuiltContent.Download(key) ?? throw new FileNotFoundException($"There is no content file '{key}'");

    /// <summary>Reads both indexes; needed once the content files are there.</summary>
    public void Initialize()
    {
        _index.Clear();
        foreach (var (world, keys) in _fileKeys)
            _index[world] = ReadIndex(Read(GetIndexPath(keys.Index)!));
        (_dataFile, _data) = ("", []);
    }

    /// <summary>None for a key that names no index.</summary>
    public string? GetIndexPath(string key) => _fileKeys.Values.Any(keys => keys.Index == key) ? PathOf(key) : null;

    static Dictionary<long, MapData> ReadIndex(byte[] text)
    {
        Dictionary<long, MapData> stages = [];
        foreach (var stage in Encoding.UTF8.GetString(text).Split(',').Select(ReadEntry))
            if (!stages.TryAdd(stage.id, stage))
                throw new FormatException($"A stage index names stage {stage.id} twice");
        return stages;
    }

    static MapData ReadEntry(string entry)
    {
        var parts = entry.Split('/');
        long Number(int place) =>
            long.TryParse(parts.ElementAtOrDefault(place), out var number)
                ? number
                : throw new FormatException($"'{entry}' is no entry of a stage index");

        return new(Number(0), Number(1), Number(2), Number(3));
    }

    /// <summary>The stages there are, in order.</summary>
    public IEnumerable<int> StagesOf(EWorldType world) =>
        _index.TryGetValue(world, out var stages) ? stages.Keys.Order().Select(static id => (int)id) : [];

    /// <summary>The text of a stage.</summary>
    public string GetMapData(EWorldType world, long stageId)
    {
        if (!_index.TryGetValue(world, out var stages) || !stages.TryGetValue(stageId, out var place))
            throw new KeyNotFoundException($"World {world} has no stage {stageId}; it has {stages?.Count ?? 0}");
        var path = place.GetDataFilePath(world, PathOf)!;
        if (path != _dataFile)
            (_data, _dataFile) = (Read(path), path);
        return place.GetData(_data);
    }

    static byte[] Read(string path)
    {
        var packed = File.ReadAllBytes(path);
        var cipher = KZMZip.Decompress(packed, 0, packed.Length) ?? throw Damaged(path, null);
        try
        {
            return AES.DecryptFromStream(cipher, _password);
        }
        catch (CryptographicException error)
        {
            throw Damaged(path, error);
        }
    }

    static FormatException Damaged(string path, Exception? error) =>
        new($"The stage file {Path.GetFileName(path)} is damaged", error);
}
