namespace Zemvora2.InGame;

/// <summary>What waterways, belts, gears and gates have in common: they carry whatever stands on a cell to another.</summary>
public static class Carrying
{
    /// <summary>Things can be carried to the cell and away: it exists, and nothing larger than a cell stands on it.</summary>
    public static bool CanCarry(this GameEngine engine, int cell) =>
        engine.StageData.IsStageExist(cell, false) && engine.obstacleLayer.GetMultiIndexObstacle(cell) is null;

    /// <summary>What is seen to move when a cell is carried off. Obstacles that hold on to their block need no move of their own.</summary>
    public static IEnumerable<TileObject> MovingOn(this GameEngine engine, int cell)
    {
        if (engine.GetBlock(cell) is { } block)
            yield return block;
        foreach (var obstacle in engine.GetObstacle(cell))
            if (!obstacle.HasAttribute(EObstacleAttributeType.CanSlidingWithBlock))
                yield return obstacle;
    }

    /// <summary>
    /// Sends all that stands on a cell along a way, which is made anew for each. The obstacles take their new cell by themselves;
    /// the blocks are shifted by the caller, all at once.
    /// </summary>
    public static void AddCell(
        this GroupChainActivity group,
        GameEngine engine,
        int from,
        int to,
        Func<BaseActivity[]> way
    )
    {
        if (engine.GetBlock(from) is { } block)
            group.AddActor(block, way());
        foreach (var obstacle in engine.GetObstacle(from))
        {
            var shown = obstacle.HasAttribute(EObstacleAttributeType.CanSlidingWithBlock) ? [] : way();
            group.AddActor(obstacle, [.. shown, new ChangeDataActivity(engine.obstacleLayer, to)]);
        }
    }

    /// <summary>Lets the belt of a cell run, if it has one with frames.</summary>
    public static void AddBelt(this GroupChainActivity group, GameEngine engine, int cell, float seconds)
    {
        foreach (var tile in engine.boardLayer.GetBoardTile(cell))
            if (tile.AnimationSprites.Count > 0)
                group.AddActor(tile, new BoardSpriteAnimationActivity(seconds));
    }

    /// <summary>Each block of a ring takes the next cell, the last one the first.</summary>
    public static void ShiftBlocks(this GameEngine engine, IReadOnlyList<int> ring) =>
        engine.RotateBlockData(ring, [.. ring.Skip(1), .. ring.Take(1)]);
}
