using Zemvora2.InGame.Data.Board;
using Zemvora2.InGame.Handlers.Boards;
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
            tile.Object.Position2 = PlaceOf(tile);
            if (tile.IsBase) DrawBorder(tile);
        }
        view.Sprite = Assets.Sprite(picture);
        if (tile.Data is CarpetTileBoardData carpet) tile.Object.Rotation = TurnOf(carpet);
    }

    static string? PictureOf(BoardData tile) => tile.Kind switch
    {
        EBoardType.EXIST => "tileBg",
        EBoardType.ICE_TILE => $"tileIce_{tile.hp:D2}",
        EBoardType.WATERWAY => $"tilewater_way_{tile.shape:D2}",
        >= EBoardType.RAINBOW_TIRPO and <= EBoardType.RAINBOW_WIXA_MAX => $"tile{tile.Kind.ToString().ToLowerInvariant()}_{Math.Max(1, tile.hp)}",
        EBoardType.CARPET_TILE when tile is CarpetTileBoardData carpet => $"carpet_tile_{(carpet.IsEnd ? "end" : carpet.IsStraight ? "line" : "corner")}",
        EBoardType.WATER_TILE => "tilewater",
        EBoardType.GROUND_TILE => "tileground",
        >= EBoardType.CARROT_1X2 and <= EBoardType.CARROT_3X2 => $"tile{tile.Kind.ToString().ToLowerInvariant()}",
        _ => null,
    };

    /// <summary>The end is drawn with its carpet on the right, the corner between left and bottom.</summary>
    static float TurnOf(CarpetTileBoardData carpet)
    {
        var (back, ahead) = (AngleOf(carpet.toRoller), AngleOf(carpet.onwards));
        return carpet.IsEnd || carpet.IsStraight ? back : ((back + 90) % 360 == ahead ? back : ahead) - 180;
    }

    static float AngleOf(EDirection direction) => direction switch { EDirection.TOP => 90, EDirection.LEFT => 180, EDirection.BOTTOM => 270, _ => 0 };

    /// <summary>The middle of the tile. Carrots cover several cells, of which theirs is the upper left one.</summary>
    public static Vector2 PlaceOf(Board tile)
    {
        var (columns, rows) = CarrotHandler.SizeOf(tile.Type);
        return Coordinate.ToPosition(tile.Index) + new Vector2((columns - 1) * EConfig.TileObject.HALF_WIDTH, (1 - rows) * EConfig.TileObject.HALF_HEIGHT);
    }

    /// <summary>Hidden things lie on the plain floor and below all other features.</summary>
    static float DepthOf(EBoardType type) => type switch
    {
        EBoardType.EXIST => 0,
        >= EBoardType.CARROT_1X2 and <= EBoardType.CARROT_3X2 => -0.5f,
        EBoardType.ICE_TILE => -3,
        >= EBoardType.RAINBOW_TIRPO and <= EBoardType.RAINBOW_WIXA_MAX => -2,
        _ => -1,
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
