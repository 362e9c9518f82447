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
        var view = tile.Get<SpriteView>();
        if (view is null)
        {
            view = tile.Object.Add<SpriteView>();
            tile.Object.Depth = DepthOf(tile.Type) - DepthPerCell * (tile.Index + 1);
            tile.Object.Position2 = PlaceOf(tile);
            if (tile.IsBase)
                DrawBorder(tile);
            if (tile is { Type: EBoardType.WATERWAY, Data: PathTileBoardData way })
                DrawFlow(tile, way);
        }
        if (tile.Data is PathTileBoardData path)
            (view.Sprite, tile.Object.Rotation) = (
                Assets.Sprite(PathTileLook.Of(path).Picture),
                PathTileLook.Of(path).Turn
            );
        else if (PictureOf(tile.Data!) is { } picture)
            view.Sprite = Assets.Sprite(picture);
    }

    static string? PictureOf(BoardData tile) =>
        tile.Kind switch
        {
            EBoardType.EXIST => "tileBg",
            EBoardType.ICE_TILE => $"tileIce_{tile.hp:D2}",
            >= EBoardType.RAINBOW_TIRPO and <= EBoardType.RAINBOW_WIXA_MAX =>
                $"tile{tile.Kind.ToString().ToLowerInvariant()}_{Math.Max(1, tile.hp)}",
            EBoardType.WATER_TILE => "tilewater",
            EBoardType.GROUND_TILE => "tileground",
            >= EBoardType.CARROT_1X2 and <= EBoardType.CARROT_3X2 => $"tile{tile.Kind.ToString().ToLowerInvariant()}",
            _ => null,
        };

    /// <summary>Floor that does something is a figure. The turn waits for it, so it is there without a window, too.</summary>
    public static EffectAnimation? AnimationOf(Board tile)
    {
        var (name, label, place) = tile.Type switch
        {
            EBoardType.OBJECT_CREATOR => ("BoardObjectCreator", "off", Vector2.Zero),
            EBoardType.TELEPORTER_BLUE => ("BoardTeleporter", "gate_close_B", GateMiddle),
            EBoardType.TELEPORTER_RED => ("BoardTeleporter", "gate_close_P", GateMiddle),
            _ => ("", "", Vector2.Zero),
        };
        if (name == "")
            return null;
        var item = new SceneObject(name, tile.Object) { Position2 = place };
        return item.Add(new EffectAnimation(item.Add(new Figure { Source = name }))).Play(label);
    }

    /// <summary>A gate covers two by two cells, of which its own is the upper left one.</summary>
    static Vector2 GateMiddle => new(EConfig.TileObject.HALF_WIDTH, -EConfig.TileObject.HALF_HEIGHT);

    /// <summary>Ripples tell which way the water runs.</summary>
    static void DrawFlow(Board tile, PathTileBoardData way)
    {
        var item = new SceneObject("Flow", tile.Object) { Rotation = PathTileLook.TravelAngle(way) };
        item.Add(new Figure { Source = "slot_water_way" }).Play("shape_1");
    }

    /// <summary>The middle of the tile. Carrots cover several cells, of which theirs is the upper left one.</summary>
    public static Vector2 PlaceOf(Board tile)
    {
        var (columns, rows) = CarrotHandler.SizeOf(tile.Type);
        return Coordinate.ToPosition(tile.Index)
            + new Vector2((columns - 1) * EConfig.TileObject.HALF_WIDTH, (1 - rows) * EConfig.TileObject.HALF_HEIGHT);
    }

    /// <summary>Hidden things lie on the plain floor and below all other features.</summary>
    static float DepthOf(EBoardType type) =>
        type switch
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
            new SceneObject(sprite, tile.Object) { Position2 = OffsetOf(place) }
                .Add<SpriteView>()
                .Sprite = Assets.Sprite(sprite);
    }

    static Vector2 OffsetOf(EDirection place) =>
        place switch
        {
            EDirection.TOP => new(0, EConfig.TileObject.HEIGHT),
            EDirection.BOTTOM => new(0, -EConfig.TileObject.HEIGHT),
            _ => Vector2.Zero,
        };
}
