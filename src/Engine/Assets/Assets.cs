namespace Engine;

/// <summary>
/// The opened archives, and what is in them by name: names are unique over all archives.
/// A missing picture is a labelled stand-in and never stops play.
/// </summary>
public static class Assets
{
    static readonly Dictionary<string, Archive> _archives = [];
    static readonly Dictionary<string, Sprite> _sprites = [];

    /// <summary>Opens an archive, once for each path. None when it is missing or damaged, which is logged; the next call tries again.</summary>
    public static Archive? Open(string path)
    {
        if (_archives.TryGetValue(path, out var known))
            return known;
        try
        {
            var archive = new Archive(path);
            foreach (var (name, sprite) in archive.Sprites)
                _sprites[name] = sprite;
            return _archives[path] = archive;
        }
        catch (Exception error)
            when (error is IOException or InvalidDataException or FormatException or UnauthorizedAccessException)
        {
            Log.Error($"The archive {path} can't be opened: {error.Message}");
            return null;
        }
    }

    public static bool IsOpen(string path) => _archives.ContainsKey(path);

    public static void Close(string path)
    {
        if (!_archives.Remove(path, out var archive))
            return;
        foreach (var name in archive.Sprites.Keys)
            _sprites.Remove(name);
        archive.Dispose();
    }

    public static void CloseAll()
    {
        foreach (var path in _archives.Keys.ToArray())
            Close(path);
    }

    /// <summary>An asset by its name from whichever archive has it.</summary>
    public static T? Find<T>(string name)
        where T : class
    {
        foreach (var archive in _archives.Values)
            if (archive.Load<T>(name) is { } found)
                return found;
        return null;
    }

    /// <summary>Names of all pictures, and of all figures, in the opened archives.</summary>
    public static IEnumerable<string> PictureNames =>
        _archives.Values.SelectMany(static archive => archive.Sprites.Keys);
    public static IEnumerable<string> FigureNames =>
        _archives.Values.SelectMany(static archive => archive.NamesIn(Archive.Figures));

    public static Sprite? FindSprite(string name) =>
        _sprites.TryGetValue(name, out var sprite) && sprite.Page is not null ? sprite : null;

    /// <summary>The picture, or a stand-in that shows its name.</summary>
    public static Sprite Sprite(string name) =>
        _sprites.TryGetValue(name, out var known) ? known : _sprites[name] = new() { Name = name, Size = new(70, 70) };
}
