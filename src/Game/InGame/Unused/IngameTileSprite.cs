/*
 * Keeps three lists of sprites and finds one by its kind and number. The lists start empty, and
 * their order decides the numbers, so inserting a sprite shifts those after it.
 */
namespace Zemvora2;

/// <summary>Pictures of tiles, their shadows and their ornaments, by number.</summary>
public sealed class IngameTileSprite : Behaviour
{
    public enum ETileType
    {
        TYPE_TILE,
        TYPE_SHADOW,
        TYPE_ACC,
    }

    public List<Sprite> tile_sprites { get; } = [];
    public List<Sprite> acc_sprites { get; } = [];
    public List<Sprite> shadow_sprites { get; } = [];

    /// <summary>Numbers start at 1.</summary>
    public Sprite? GetResource(ETileType inType, int inId)
    {
        var sprites = inType switch
        {
            ETileType.TYPE_TILE => tile_sprites,
            ETileType.TYPE_SHADOW => shadow_sprites,
            ETileType.TYPE_ACC => acc_sprites,
            _ => [],
        };
        // Number 3 is element 2. A number below 1 or past the end gives null, as does an unknown
        // kind.
        return sprites.ElementAtOrDefault(inId - 1);
    }
}
