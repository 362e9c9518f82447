namespace Zemvora2.InGame;

/// <summary>Things that change their cells together: first one sees them go, then the board has them in their new places.</summary>
public sealed class BoardMove(GameEngine engine)
{
    readonly List<IWait> _ways = [];
    readonly List<(TileObject Item, int To)> _moved = [];

    /// <summary>Sends what stands on a cell to another one, or off the board with -1. way starts the motion of one object.</summary>
    public void Send(int from, int to, Func<SceneObject, IWait> way)
    {
        if (engine.GetBlock(from) is { } block)
            Send(block, to, way);
        foreach (var obstacle in engine.GetObstacle(from) ?? [])
        {
            // Those that hold on to their block are carried by it.
            if (obstacle.HasAttribute(EObstacleAttributeType.CanSlidingWithBlock))
                _moved.Add((obstacle, to));
            else
                Send(obstacle, to, way);
        }
    }

    /// <summary>Sends one thing; it may be new on the board.</summary>
    public void Send(TileObject item, int to, Func<SceneObject, IWait> way)
    {
        _moved.Add((item, to));
        _ways.Add(way(item.Object));
    }

    /// <summary>Straight to the middle of a cell.</summary>
    public static Func<SceneObject, IWait> Glide(int cell, double seconds) =>
        item => item.MoveTo(Coordinate.ToPosition(cell, excludeMinusIndex: false), seconds).Ease(Eases.Linear);

    public IEnumerator Run()
    {
        foreach (var way in _ways)
            yield return way;
        foreach (var (item, _) in _moved)
            if (item is Block block && BlockBoard.IsVaildArea(block.Index) && engine.GetBlock(block.Index) == block)
                engine.SetBlock(block.Index, null);
        foreach (var (item, to) in _moved)
            switch (item)
            {
                case Block block when to >= 0:
                    engine.SetBlock(to, block);
                    break;
                case Block block:
                    BlockPool.ReturnToPool(block);
                    break;
                case Obstacle obstacle when to < 0:
                    engine.obstacleLayer.RemoveObstacle(obstacle, isCheckMission: false);
                    break;
                default:
                    item.Index = to;
                    break;
            }
    }

    /// <summary>Things can be moved to the cell: it exists, and nothing larger than a cell stands on it.</summary>
    public static bool CanEnter(GameEngine engine, int cell) =>
        engine.StageData.IsStageExist(cell, false)
        && engine.GetObstacle(cell)?.Exists(static obstacle => obstacle.Data is MultiIndexObstacleData) != true;
}
