namespace Zemvora2;

// A stripe clears a line: on screen a bullet flies from its cell to either end. Which cells go is the board's matter.
partial class GameEffectController
{
    const float SecondsPerCell = EConfig.InGameSetting.SPECIAL_BLOCK_EFFECT_TIME_PER_BLOCK;
    const int MostLegs = 12;

    /// <summary>Fires along the cell's column or row; a range of 3 takes the lines beside it as well.</summary>
    public void DisplayStripeBulletEffect(int index, bool isVertical, int range)
    {
        if (App.IsHeadless)
            return;
        var name = InGameTypeHelper.IsSpaceShip(gameEngine.GetBlock(index))
            ? "db_explode_space_ship"
            : "db_explode_stripe";
        for (var line = -(range / 2); line <= range / 2; line++)
        {
            var start =
                Coordinate.ToPosition(index)
                + (
                    isVertical
                        ? new Vector2(line * EConfig.TileObject.WIDTH, 0)
                        : new Vector2(0, line * EConfig.TileObject.HEIGHT)
                );
            foreach (
                var direction in isVertical
                    ? (ReadOnlySpan<EDirection>)[EDirection.TOP, EDirection.BOTTOM]
                    : [EDirection.LEFT, EDirection.RIGHT]
            )
                Fire(name, start, direction);
        }
    }

    /// <summary>A lazer fires one way.</summary>
    public void DisplayLazerEffect(int index, EDirection direction)
    {
        if (!App.IsHeadless)
            Fire("db_explode_stripe", Coordinate.ToPosition(index), direction);
    }

    /// <summary>legs: how often pipes and holes have led it on; a ring of them must end.</summary>
    void Fire(string name, Vector2 start, EDirection direction, int legs = 0, bool isOutOfHole = false)
    {
        var way = WayOf(direction);
        var bullet = GetBoneEffect(name, start + way);
        // The picture flies to the right; to the left it is mirrored, so that its light stays above.
        (bullet.Object.Rotation, bullet.Object.Scale) = (way.Y == 0 ? 0 : 90, new(way.X < 0 || way.Y < 0 ? -1 : 1, 1));
        bullet.Play("play");
        var (cells, guide) = RangeOf(Coordinate.ToIndex(start.X, start.Y), direction, isOutOfHole);
        bullet
            .Object.MoveTo(start + way * cells, cells * SecondsPerCell)
            .Ease(Eases.Linear)
            .OnDone(() =>
            {
                bullet.PlayAndHide("end");
                if (guide is null || legs == MostLegs)
                    return;
                guide.GuideBlast(comesOut: false);
                foreach (var exit in guide.RedirectBlast(direction)!)
                {
                    gameEngine.obstacleLayer.GetSingleObstacle(exit.Index)?.GuideBlast(comesOut: true);
                    Fire(name, Coordinate.ToPosition(exit.Index), exit.Direction, legs + 1, guide is ObstacleWormHole);
                }
            });
    }

    static Vector2 WayOf(EDirection direction) =>
        direction switch
        {
            EDirection.TOP => new(0, EConfig.TileObject.HEIGHT),
            EDirection.BOTTOM => new(0, -EConfig.TileObject.HEIGHT),
            EDirection.LEFT => new(-EConfig.TileObject.WIDTH, 0),
            _ => new(EConfig.TileObject.WIDTH, 0),
        };

    /// <summary>How many cells a bullet flies: past the edge of the board, to a magnet that has caught it, or to an obstacle that leads it elsewhere.</summary>
    (int Cells, Obstacle? Guide) RangeOf(int index, EDirection direction, bool isOutOfHole)
    {
        var hits = gameEngine.blockBoard!.hitedMagneticInfo;
        var cells = 1;
        for (
            var next = IndexChecker.CalcDirection(index, direction);
            next >= 0;
            next = IndexChecker.CalcDirection(next, direction), cells++
        )
        {
            if (hits.Contains((next, IndexChecker.DirectionToDir(direction))))
                return (cells, null);
            if (
                gameEngine.obstacleLayer.GetSingleObstacle(next) is { IsActive: true } obstacle
                && !(isOutOfHole && obstacle is ObstacleWormHole)
                && obstacle.RedirectBlast(direction) is not null
            )
                return (cells, obstacle);
        }
        return (cells, null);
    }
}
