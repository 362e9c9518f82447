namespace Engine;

/// <summary>Finds pictures by name among the opened archives. A missing picture is a labelled stand-in and never stops play.</summary>
public static class Assets
{
    static readonly Dictionary<string, Sprite> _sprites = [];

    public static Sprite? FindSprite(string name) => _sprites.GetValueOrDefault(name);

    /// <summary>The picture, or a stand-in that shows its name.</summary>
    public static Sprite Sprite(string name) =>
        FindSprite(name) ?? (_sprites[name] = new Sprite { Name = name, Size = new(70, 70) });
}
