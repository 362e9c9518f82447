using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace ContentBuilder;

/// <summary>Makes what the program loads out of what a person edits.</summary>
public sealed class ContentBuild(string sources, string output)
{
    /// <summary>The archives that ship with the program, by the folder that their content lies in. The others are downloaded.</summary>
    static readonly Dictionary<string, string> Shipped = new()
    {
        ["core"] = "local_popup",
        ["fonts"] = "fonts",
        ["local_sound"] = "local_sound",
    };

    readonly SortedDictionary<string, ArchiveFiles> _archives = new(StringComparer.Ordinal);
    readonly Output _output = new(output);

    /// <summary>The rows of the table "cdn_url".</summary>
    readonly ConcurrentDictionary<string, JsonNode> _downloads = new();

    public string Sources => sources;
    public Mistakes Mistakes { get; } = new();
    public Cache Cache { get; } = new(Path.Combine(output, ".cache"));

    /// <summary>The archive of that name; it exists from the first time someone asks for it.</summary>
    public ArchiveFiles Archive(string name)
    {
        if (!_archives.TryGetValue(name, out var archive))
            _archives[name] = archive = new();
        return archive;
    }

    /// <summary>False when there are mistakes; the built content then stays as it was.</summary>
    public bool Run()
    {
        var pictures = new PictureFolder(this);
        var sounds = new SoundFolder(this);
        sounds.Build();
        new FigureFolder(this).Build(pictures, sounds);
        AddFont();
        foreach (var (language, bytes) in TextFolder.Build(this))
            _output[$"locale/{language}.json"] = bytes;
        foreach (var (name, bytes) in TableFolder.Build(this))
            _output[$"tables/{name}.json"] = bytes;
        foreach (var (name, bytes) in WebPictures.Build(this))
            _output[$"pictures/{name}.png"] = bytes;
        foreach (var (path, bytes) in WebFolder.Build(this))
            _output[$"web/{path}"] = bytes;
        foreach (var (name, bytes) in ProgramIcon.Build(this))
            _output[$"icon/{name}"] = bytes;
        new StageFolder(this).Build();
        if (Mistakes.Any)
            return false;

        Parallel.ForEach(_archives, archive => AddArchive(archive.Key, archive.Value));
        AddTableOfDownloads();
        _output.Commit();
        Cache.Sweep();
        return true;
    }

    public void AddTable(string name, IEnumerable<JsonNode> rows) =>
        _output[$"tables/{name}.json"] = TableFolder.Write(rows);

    void AddArchive(string name, ArchiveFiles archive)
    {
        archive.AddSmallPages(Cache);
        var packed = archive.Pack(Cache);
        if (Shipped.TryGetValue(name, out var shipped))
            _output[$"shipped/AssetBundles/{shipped}"] = packed;
        else
            AddDownload(name, packed);
    }

    void AddTableOfDownloads()
    {
        var rows = _downloads.OrderBy(row => row.Key, StringComparer.Ordinal).Select(row => row.Value).ToList();
        foreach (var (place, row) in rows.Index())
            row["id"] = place + 1;
        AddTable("cdn_url", rows);
    }

    /// <summary>The typeface goes with the program, so that texts look the same on machines that lack it.</summary>
    void AddFont()
    {
        foreach (var file in Files.Below(Path.Combine(sources, "fonts"), ".ttf"))
            Archive("fonts")[Engine.Archive.Fonts + Path.GetFileName(file)] = File.ReadAllBytes(file);
    }

    /// <summary>A file of the content server. Its version comes from its bytes: the same content keeps its version on every machine.</summary>
    public void AddDownload(string key, byte[] bytes)
    {
        var hash = SHA256.HashData(bytes);
        var version = BitConverter.ToInt32(hash) & int.MaxValue;
        _output[$"cdn/{key}_{version}"] = bytes;
        var row = JsonNode.Object();
        row["file_key"] = key;
        row["file_ver"] = version;
        row["file_size"] = (bytes.Length + 1023) / 1024;
        row["file_hash"] = Convert.ToHexStringLower(hash);
        row["market"] = "all";
        row["min_ver"] = "0.0.0";
        row["max_ver"] = "999.999.999";
        _downloads[key] = row;
    }
}
