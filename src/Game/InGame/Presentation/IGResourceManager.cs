namespace Zemvora2;

/// <summary>Where the board's graphics find their still pictures, by name.</summary>
public sealed class IGResourceManager
{
    /// <summary>Pictures that were added under names of their own. All others are those of the opened archives.</summary>
    readonly Dictionary<string, Sprite> _sprites = [];

    public static IGResourceManager it => SingletonController.Get<IGResourceManager>();

    /// <summary>None when there is no such picture.</summary>
    public Sprite? GetSprite(string name)
    {
        var sprite = _sprites.GetValueOrDefault(name) ?? Assets.FindSprite(name);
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
