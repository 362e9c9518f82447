namespace Zemvora2;

/// <summary>Where the board's graphics find their still pictures, by name.</summary>
public sealed class IGResourceManager
{
    const string ObstacleFolder = "obstacle";

    readonly Dictionary<string, Sprite> _sprites = [];
    readonly bool _ready;

    public IGResourceManager()
    {
        LoadSpriteAtlas();
        LoadResources();
        _ready = true;
    }

    public static IGResourceManager it => SingletonController.Get<IGResourceManager>();

    /// <summary>An archive is closed, and its pictures with it: the next use loads anew.</summary>
    public static void Forget() => SingletonController.Remove<IGResourceManager>();

    /// <summary>Adds the pictures of the opened archives' atlases. Of two with one name the first stays.</summary>
    public void LoadSpriteAtlas()
    {
        foreach (var name in Assets.PictureNames)
            _sprites.TryAdd(name, Assets.Sprite(name));
    }

    /// <summary>Adds the obstacles' pictures, the first time.</summary>
    public void LoadResources()
    {
        if (!_ready)
            LoadImages(ObstacleFolder);
    }

    /// <summary>None when there is no such picture.</summary>
    public Sprite? GetSprite(string name)
    {
        var sprite = _sprites.GetValueOrDefault(name) ?? Assets.FindSprite(name); // of an archive opened later
        if (sprite is null && !App.IsHeadless)
            KzmDebug.LogError($"({name}) sprite not exist");
        return sprite;
    }

    /// <summary>Adds the pictures of a folder, which in an archive is what their names begin with.</summary>
    public void LoadImages(string folder, string prefix = "")
    {
        foreach (var name in Assets.PictureNames.Where(name => name.StartsWith(folder, StringComparison.Ordinal)))
            _sprites[prefix.Length == 0 ? name : $"{prefix}_{name}"] = Assets.Sprite(name);
    }

    public void LoadImage(string path)
    {
        if (Assets.FindSprite(Path.GetFileName(path)) is { } sprite)
            _sprites[sprite.Name] = sprite;
    }
}
