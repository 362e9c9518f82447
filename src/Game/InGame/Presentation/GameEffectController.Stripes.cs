namespace Zemvora2;

// A stripe clears a line: on screen a bullet flies from its cell to either end. Which cells go is the board's matter.
partial class GameEffectController
{
    /// <summary>The pipe or worm hole at which a bullet ends, and the way that it was flying.</summary>
    public readonly record struct changeDirObjInfo(EObstacleType type, int index, EDir dir)
    {
        public static readonly changeDirObjInfo None = new(EObstacleType.NONE, -1, EDir.NONE);
    }

    /// <summary>The range of a stripe that takes the lines beside it as well.</summary>
    const int WideRange = 3;

    static readonly EDir[] _alongColumn = [EDir.UP, EDir.DOWN],
        _alongRow = [EDir.LEFT, EDir.RIGHT];

    static int Columns => EConfig.Screen.HORIZONTAL;

    /// <summary>The range of a bullet that nothing stops: it leaves the board from any cell.</summary>
    static int FreeRange => Math.Max(Columns, EConfig.Screen.BLOCK_TOTAL / Columns);

    public void DisplayQepBulletEffect(int index, bool isVertical, int range) =>
        DisplayStripeBulletEffect(index, "play", isVertical, range);

    /// <summary>Fires along the cell's column or row: both ways, or only the one that is named.</summary>
    public void DisplayStripeBulletEffect(
        int index,
        string label,
        bool isVertical,
        int range,
        bool isFromCache = true,
        EDir oneDirection = EDir.NONE,
        bool isDirChanged = false,
        bool isPassedWormHole = false
    )
    {
        // Unseen bullets matter only for the hits on magnets that they use up.
        if (App.IsHeadless && gameEngine.blockBoard!.hitedMagneticInfo.Count == 0)
            return;
        var kind = InGameTypeHelper.IsSpaceShip(gameEngine.GetBlock(index))
            ? ERemoveBlockInfo.EXPLODE_SPACE_SHIP
            : ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE;
        var directions = isVertical ? _alongColumn : _alongRow;
        foreach (var direction in directions)
            if (oneDirection == EDir.NONE || oneDirection == direction)
                Fire(direction, EDir.NONE);
        if (range != WideRange)
            return;
        foreach (var direction in directions)
        foreach (var side in isVertical ? _alongRow : _alongColumn)
            Fire(direction, side);

        void Fire(EDir direction, EDir side)
        {
            var cells = GetEffectRange(index + StepOf(side), direction, out var guide, isDirChanged, isPassedWormHole);
            var bullet = GetCachedExplodeEffect(kind, isFromCache);
            PlayStripeExplodeAnimation(bullet, label, PlaceOf(index) + WayOf(side), direction, cells, guide);
        }
    }

    void PlayStripeExplodeAnimation(
        DragonBonesAnimation bullet,
        string label,
        Vector2 origin,
        EDir direction,
        int cells,
        changeDirObjInfo guide
    )
    {
        var way = WayOf(direction);
        Place(bullet, new(origin + way, 0)).Play(label);
        // The picture flies to the right; to the left it is mirrored, so that its light stays above.
        bullet.Object.Rotation = direction is EDir.UP or EDir.DOWN ? 90 : 0;
        bullet.Object.Scale = new(direction is EDir.LEFT or EDir.DOWN ? -1 : 1, 1);
        bullet.IsMoving = true;
        bullet
            .Object.MoveTo(origin + way * cells, cells * EConfig.InGameSetting.SPECIAL_BLOCK_EFFECT_TIME_PER_BLOCK)
            .Ease(Eases.Linear)
            .OnDone(() =>
            {
                bullet.PlayAndHide("end", () => bullet.IsMoving = false);
                HandOver(guide);
            });
    }

    /// <summary>A pipe or worm hole takes the bullet in and fires it from its exits.</summary>
    void HandOver(changeDirObjInfo guide)
    {
        if (guide.type == EObstacleType.WORM_HOLE)
            gameEngine.obstacleLayer.GetHandler<WormHoleHandler>()!.Action(guide.index, guide.dir);
        else if (guide.type == EObstacleType.PIPE)
            gameEngine.obstacleLayer.GetHandler<PipeHandler>()!.Action(guide.index, guide.dir);
    }

    /// <summary>A bullet comes out of a pipe or worm hole.</summary>
    public void DisplayRedirectedBullet(int index, EDir direction, bool isPassedWormHole) =>
        DisplayStripeBulletEffect(
            index,
            "start",
            isVertical: direction is EDir.UP or EDir.DOWN,
            range: 1,
            oneDirection: direction,
            isDirChanged: true,
            isPassedWormHole: isPassedWormHole
        );

    /// <summary>How many cells a bullet flies: off the board, onto a magnet that has caught it, or up to a pipe or worm hole.</summary>
    public int GetEffectRange(
        int index,
        EDir direction,
        out changeDirObjInfo guide,
        bool isDirChanged = false,
        bool isPassedWormHole = false
    )
    {
        guide = changeDirObjInfo.None;
        var isVertical = direction is EDir.UP or EDir.DOWN;
        var line = GetLineByIndex(index, isVertical);
        for (var cells = 1; line >= 0; cells++)
        {
            var cell = index + StepOf(direction) * cells;
            if (GetLineByIndex(cell, isVertical) != line)
                break;
            if (IsCaughtByMagnet(cell, direction, isDirChanged))
                return cells;
            if (gameEngine.obstacleLayer.GetSingleObstacle(cell) is not { IsActive: true } obstacle)
                continue;
            var leadsOn = obstacle is ObstaclePipe pipe
                ? pipe.IsDirToInput(direction)
                : obstacle is ObstacleWormHole && !isPassedWormHole;
            if (!leadsOn)
                continue;
            guide = new(obstacle.Type, cell, direction);
            return cells - 1;
        }
        return FreeRange;
    }

    bool IsCaughtByMagnet(int cell, EDir direction, bool isDirChanged)
    {
        var hits = gameEngine.blockBoard!.hitedMagneticInfo;
        if (!hits.Contains((cell, direction)))
            return false;
        if (
            gameEngine.GetBlock(cell) is BlockMagnetic { IsActive: true } magnet
            && !gameEngine.obstacleLayer.IsExist(cell)
        )
            return !(isDirChanged && magnet.IsActivatedAtThisTurn);
        hits.RemoveAll(hit => hit == (cell, direction));
        return true;
    }

    /// <summary>The column or row of a cell; -1 outside the board.</summary>
    public static int GetLineByIndex(int index, bool isVertical)
    {
        if (index < 0 || index >= EConfig.Screen.BLOCK_TOTAL)
            return -1;
        return isVertical ? index % Columns : index / Columns;
    }

    static (int Columns, int Rows) OffsetOf(EDir direction) =>
        direction switch
        {
            EDir.UP => (0, -1),
            EDir.DOWN => (0, 1),
            EDir.LEFT => (-1, 0),
            EDir.RIGHT => (1, 0),
            _ => (0, 0),
        };

    static int StepOf(EDir direction) => OffsetOf(direction).Columns + OffsetOf(direction).Rows * Columns;

    static Vector2 WayOf(EDir direction) =>
        new(
            OffsetOf(direction).Columns * EConfig.TileObject.WIDTH,
            -OffsetOf(direction).Rows * EConfig.TileObject.HEIGHT
        );
}
