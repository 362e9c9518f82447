using System.Globalization;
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
    readonly record struct MapData(int FileIndex, long Id, int StartAt, int Length);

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
        var found = _fileKeys.ToDictionary(world => world.Key, world => ReadIndex(Read(PathOf(world.Value.Index))));
        _index.Clear();
        foreach (var (world, stages) in found)
            _index[world] = stages;
        (_dataFile, _data) = ("", []);
    }

    static Dictionary<long, MapData> ReadIndex(byte[] text) =>
        Encoding
            .UTF8.GetString(text)
            .Split(',')
            .Select(static record =>
            {
                var numbers = record
                    .Split('/')
                    .Select(static part => long.Parse(part, CultureInfo.InvariantCulture))
                    .ToArray();
                return numbers.Length >= 4
                    ? new MapData((int)numbers[0], numbers[1], (int)numbers[2], (int)numbers[3])
                    : throw new FormatException($"'{record}' is no entry of a stage index");
            })
            .ToDictionary(static stage => stage.Id);

    /// <summary>The stages there are, in order.</summary>
    public IEnumerable<int> StagesOf(EWorldType world) =>
        _index.TryGetValue(world, out var stages) ? stages.Keys.Order().Select(static id => (int)id) : [];

    /// <summary>The text of a stage.</summary>
    public string GetMapData(EWorldType world, long stageId)
    {
        if (!_index.TryGetValue(world, out var stages) || !stages.TryGetValue(stageId, out var place))
            throw new KeyNotFoundException($"World {world} has no stage {stageId}; it has {stages?.Count ?? 0}");
        var path = PathOf($"{_fileKeys[world].Data}_{place.FileIndex}");
        if (path != _dataFile)
            (_data, _dataFile) = (Read(path), path);
        if (place.StartAt < 0 || place.Length < 1 || place.StartAt > _data.Length - place.Length)
            throw new FormatException($"The index places stage {stageId} outside its file {Path.GetFileName(path)}");
        return Encoding.UTF8.GetString(_data, place.StartAt, place.Length);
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
