using static Zemvora2.CornerTile.ESpriteName;
using static Zemvora2.EDirection;

namespace Zemvora2;

/// <summary>Draws the border round the playing field, cell by cell.</summary>
public static class CornerTile
{
    /// <summary>The pictures of the border, named after their side and what they join.</summary>
    public enum ESpriteName
    {
        none,
        bottom_left,
        bottom_leftside,
        bottom_max,
        bottom_min,
        bottom_right,
        bottom_rightside,
        in_bottom_left,
        in_bottom_right,
        in_top_left,
        in_top_right,
        left_bottomside,
        left_max,
        left_min,
        left_topside,
        right_bottomside,
        right_max,
        right_min,
        right_topside,
        top_left,
        top_leftside,
        top_max,
        top_min,
        top_right,
        top_rightside,
    }

    /// <summary>Before the floor, whose tiles have square corners, and behind the blocks.</summary>
    const float Depth = -4;

    /// <summary>The pieces of one cell, and for each the neighbour in whose cell it is drawn; none for the cell itself.</summary>
    public sealed class CornerTilePattern
    {
        public List<ESpriteName> spriteNameList { get; } = [];
        public List<EDirection> directionList { get; } = [];

        public void Add(ESpriteName piece, EDirection place = NONE)
        {
            spriteNameList.Add(piece);
            directionList.Add(place);
        }
    }

    /// <summary>One end of a side: the neighbour along the side, the one beyond its corner, and the corners that can stand there.</summary>
    sealed record End(EDirection Along, EDirection Diagonal, ESpriteName Inner = none, ESpriteName Outer = none);

    /// <summary>Its middle piece goes on at neither end, at the first, at the second, or at both.</summary>
    sealed record Side(EDirection Direction, End First, End Second, ESpriteName[] Middles);

    static readonly Side _top = new(
        TOP,
        new(LEFT, TL, in_bottom_left, top_left),
        new(RIGHT, TR, in_bottom_right, top_right),
        [top_min, top_leftside, top_rightside, top_max]
    );
    static readonly Side _bottom = new(
        BOTTOM,
        new(LEFT, BL, in_top_left, bottom_left),
        new(RIGHT, BR, in_top_right, bottom_right),
        [bottom_min, bottom_leftside, bottom_rightside, bottom_max]
    );
    static readonly Side _right = new(
        RIGHT,
        new(TOP, TR),
        new(BOTTOM, BR),
        [right_min, right_topside, right_bottomside, right_max]
    );
    static readonly Side _left = new(
        LEFT,
        new(TOP, TL),
        new(BOTTOM, BL),
        [left_min, left_topside, left_bottomside, left_max]
    );

    public static void SetCornerTile(Board tile)
    {
        if (App.IsHeadless)
            return;
        var pattern = GetPattern(tile.Index);
        foreach (var (piece, place) in pattern.spriteNameList.Zip(pattern.directionList))
        {
            var item = new SceneObject($"corner_tile_{tile.Index}", tile.Object)
            {
                Position2 = GetTilePosition(place),
                Depth = Depth,
            };
            item.Add<SpriteView>().Sprite = IGResourceManager.it.GetSprite(piece.ToString());
        }
    }

    public static CornerTilePattern GetPattern(int index)
    {
        var pattern = new CornerTilePattern();
        CheckTopSide(index, pattern);
        CheckBottomSide(index, pattern);
        CheckRightSide(index, pattern);
        CheckLeftSide(index, pattern);
        return pattern;
    }

    public static void CheckTopSide(int index, CornerTilePattern pattern) => Check(index, _top, pattern);

    public static void CheckBottomSide(int index, CornerTilePattern pattern) => Check(index, _bottom, pattern);

    public static void CheckRightSide(int index, CornerTilePattern pattern) => Check(index, _right, pattern);

    public static void CheckLeftSide(int index, CornerTilePattern pattern) => Check(index, _left, pattern);

    public static bool IsSideExist(int index, EDirection direction) =>
        StageDataManager.it.IsStageExist(IndexChecker.CalcDirection(index, direction), false);

    public static Vector2 GetTilePosition(EDirection place) =>
        place switch
        {
            TOP => new(0, EConfig.TileObject.HEIGHT),
            RIGHT => new(EConfig.TileObject.WIDTH, 0),
            BOTTOM => new(0, -EConfig.TileObject.HEIGHT),
            LEFT => new(-EConfig.TileObject.WIDTH, 0),
            _ => Vector2.Zero,
        };

    static void Check(int index, Side side, CornerTilePattern pattern)
    {
        if (IsSideExist(index, side.Direction))
            return;
        AddCorner(side.First);
        pattern.Add(side.Middles[(GoesOn(side.First) ? 1 : 0) + (GoesOn(side.Second) ? 2 : 0)]);
        AddCorner(side.Second);

        bool GoesOn(End end) => IsSideExist(index, end.Along) && !IsSideExist(index, end.Diagonal);

        // Only the upper and the lower side bring corners.
        void AddCorner(End end)
        {
            if (end.Inner == none)
                return;
            if (IsSideExist(index, end.Diagonal))
                pattern.Add(end.Inner, side.Direction);
            else if (!IsSideExist(index, end.Along))
                pattern.Add(end.Outer);
        }
    }
}
