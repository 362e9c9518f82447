using System.IO.Compression;

namespace Engine;

/// <summary>
/// Pictures, figures, sounds and texts in one file: a zip, or a folder with the same files below it.
/// Everything in it is found by its bare name; folders and endings in an address don't count.
/// </summary>
public sealed class Archive : IDisposable
{
    /// <summary>Folders of the archive, by what is kept in them.</summary>
    public const string Figures = "figures/",
        Sounds = "sounds/",
        Texts = "texts/",
        Fonts = "fonts/";

    static readonly Dictionary<Type, Func<Archive, string, object?>> _loaders = new()
    {
        [typeof(Sprite)] = static (archive, name) => archive.Sprites.GetValueOrDefault(name),
        [typeof(SpriteSet)] = static (archive, name) => archive.Set(name),
        [typeof(FigureData)] = static (archive, name) =>
            archive.ReadFile(Figures + name) is { } file ? FigureData.Read(name, file) : null,
        [typeof(AudioClip)] = static (archive, name) => archive.Sound(name),
        [typeof(string)] = static (archive, name) =>
            archive.ReadFile(Texts + name) is { } file ? System.Text.Encoding.UTF8.GetString(file) : null,
    };

    readonly ZipArchive? _zip;
    readonly Dictionary<string, string> _files = new(StringComparer.Ordinal);
    readonly Dictionary<(Type, string), object> _loaded = [];
    readonly Dictionary<string, List<PictureIndex.Frame>> _sets = [];

    public string Path { get; }
    public IReadOnlyDictionary<string, Sprite> Sprites { get; } = new Dictionary<string, Sprite>();
    public IReadOnlyList<AtlasPage> Pages { get; } = [];

    /// <summary>Throws <see cref="IOException"/> or <see cref="InvalidDataException"/> when the file is missing or damaged.</summary>
    public Archive(string path)
    {
        Path = path;
        try
        {
            if (Directory.Exists(path))
            {
                foreach (var file in Directory.EnumerateFiles(path, "*", SearchOption.AllDirectories))
                    _files[KeyOf(System.IO.Path.GetRelativePath(path, file).Replace('\\', '/'))] = file;
            }
            else
            {
                _zip = ZipFile.OpenRead(path);
                foreach (var entry in _zip.Entries)
                    _files[KeyOf(entry.FullName)] = entry.FullName;
            }
            if (ReadFile(PictureIndex.File) is { } index)
                (Pages, Sprites) = ReadPictures(index);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>The asset of that kind and name; none when the archive has none or it can't be read, which is logged.</summary>
    public T? Load<T>(string address)
        where T : class => (T?)Load(typeof(T), address);

    public object? Load(Type type, string address)
    {
        var name = System.IO.Path.GetFileNameWithoutExtension(address);
        if (_loaded.TryGetValue((type, name), out var known))
            return known;
        if (!_loaders.TryGetValue(type, out var load))
            throw new ArgumentException($"Archives hold no {type.Name}");
        try
        {
            var asset = load(this, name);
            if (asset is not null)
                _loaded[(type, name)] = asset;
            return asset;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or FormatException)
        {
            Log.Error($"{type.Name} {name} of {Path} is damaged: {error.Message}");
            return null;
        }
    }

    /// <summary>Names of the files in one of its folders.</summary>
    public IEnumerable<string> NamesIn(string folder) =>
        _files.Keys.Where(key => key.StartsWith(folder, StringComparison.Ordinal)).Select(key => key[folder.Length..]);

    /// <summary>A file's bytes, by folder and bare name; none when it isn't there.</summary>
    public byte[]? ReadFile(string name)
    {
        lock (_files)
        {
            using var stream = OpenFile(name, out var length);
            if (stream is null)
                return null;
            var bytes = new byte[length];
            stream.ReadExactly(bytes);
            return bytes;
        }
    }

    // Readers of one zip share its file: only one may read at a time.
    Stream? OpenFile(string name, out long length)
    {
        length = 0;
        if (!_files.TryGetValue(KeyOf(name), out var file))
            return null;
        if (_zip is null)
        {
            var stream = File.OpenRead(file);
            length = stream.Length;
            return stream;
        }
        var entry = _zip.GetEntry(file)!;
        length = entry.Length;
        return entry.Open();
    }

    AudioClip? Sound(string name)
    {
        lock (_files)
        {
            using var head = OpenFile(Sounds + name, out var length);
            return head is null ? null : new(name, head, length, () => ReadFile(Sounds + name)!);
        }
    }

    static string KeyOf(string file) =>
        file == PictureIndex.File ? file : file[..(file.Length - System.IO.Path.GetExtension(file).Length)];

    (AtlasPage[], Dictionary<string, Sprite>) ReadPictures(byte[] file)
    {
        using var reader = new BinaryReader(new MemoryStream(file));
        var index = PictureIndex.Read(reader);
        var pages = index
            .Pages.Select(page => new AtlasPage(
                $"{page.File} of {Path}",
                page.Width,
                page.Height,
                () => ReadFile(page.File) ?? throw new InvalidDataException("the file is missing"),
                () => ReadFile(PictureIndex.SmallPages + page.File)
            ))
            .ToArray();
        foreach (var (name, frames) in index.Sets)
            _sets[name] = frames;
        return (
            pages,
            index.Pictures.ToDictionary(
                picture => picture.Name,
                picture => new Sprite
                {
                    Name = picture.Name,
                    Size = picture.Size,
                    Pivot = picture.Pivot,
                    Slice = picture.Slice,
                    Page = pages[picture.Page],
                    Source = picture.Source,
                    Filled = picture.Filled,
                }
            )
        );
    }

    SpriteSet? Set(string name) =>
        _sets.TryGetValue(name, out var frames)
            ? new(
                name,
                [
                    .. frames.Select(
                        (frame, number) => Assets.Sprite(frame.Picture).Named($"{name}::{frame.Label}_{number:0000}")
                    ),
                ]
            )
            : null;

    public void Dispose() => _zip?.Dispose();
}
