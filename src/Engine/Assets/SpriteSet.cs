namespace Engine;

/// <summary>Pictures that are picked by number or by label. A frame's sprite is called set, "::", label, "_", number.</summary>
public sealed class SpriteSet(string name, IReadOnlyList<Sprite> sprites)
{
    public string Name { get; } = name;
    public IReadOnlyList<Sprite> Sprites { get; } = sprites;
}
