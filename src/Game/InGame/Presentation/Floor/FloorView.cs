namespace Zemvora2;

/// <summary>Draws the floor: a tile's picture by its kind, and the border round the board.</summary>
public static class FloorView
{
    /// <summary>Each cell's tiles lie a little before those of the cells before it.</summary>
    const float DepthPerCell = 0.001f;

    public static void Draw(Board tile)
    {
        if (PictureOf(tile.Data!) is not { } picture) return;
        var view = tile.Get<SpriteView>();
        if (view is null)
        {
            view = tile.Object.Add<SpriteView>();
            tile.Object.Depth = DepthOf(tile.Type) - DepthPerCell * (tile.Index + 1);
            if (tile.IsBase) DrawBorder(tile);
        }
        view.Sprite = Assets.Sprite(picture);
    }

    static string? PictureOf(BoardData tile) => tile.Kind switch
    {
        EBoardType.EXIST => "tileBg",
        EBoardType.ICE_TILE => $"tileIce_{tile.hp:D2}",
        EBoardType.WATERWAY => $"tilewater_way_{tile.shape:D2}",
        >= EBoardType.RAINBOW_TIRPO and <= EBoardType.RAINBOW_WIXA_MAX => $"tile{tile.Kind.ToString().ToLowerInvariant()}_{Math.Max(1, tile.hp)}",
        EBoardType.WATER_TILE => "tilewater",
        EBoardType.GROUND_TILE => "tileground",
        _ => null,
    };

    static float DepthOf(EBoardType type) => type switch
    {
        EBoardType.ICE_TILE => -3,
        >= EBoardType.RAINBOW_TIRPO and <= EBoardType.RAINBOW_WIXA_MAX => -2,
        _ => 0,
    };

    static void DrawBorder(Board tile)
    {
        foreach (var (sprite, place) in CornerTile.GetPattern(tile.Index))
            new SceneObject(sprite, tile.Object) { Position2 = OffsetOf(place) }.Add<SpriteView>().Sprite = Assets.Sprite(sprite);
    }

    static Vector2 OffsetOf(EDirection place) => place switch
    {
        EDirection.TOP => new(0, EConfig.TileObject.HEIGHT),
        EDirection.BOTTOM => new(0, -EConfig.TileObject.HEIGHT),
        _ => Vector2.Zero,
    };
}
