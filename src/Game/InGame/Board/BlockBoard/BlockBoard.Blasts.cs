using static Zemvora2.EBlockType;

namespace Zemvora2.InGame;

// Which cells a blast reaches.
partial class BlockBoard
{
    /// <summary>Colours that random blocks have taken in this explosion step; each takes another one.</summary>
    readonly List<ECharacterType> _randomBlivTypeList = [];

    /// <summary>Magnets that stopped a stripe since the last slide, and the way it came.</summary>
    public readonly List<(int Index, EDir Dir)> hitedMagneticInfo = [];

    public void ClearRandomBlivTypeList() => _randomBlivTypeList.Clear();

    /// <summary>The blast of the special block on a cell, the cell first. With isMarking it is about to happen; else the board stays as it is.</summary>
    public List<int> GetListBySpecialBlockExplode(int index, bool isMarking)
    {
        var type = blocksData[index]?.Type;
        var (colours, magnets) = (_randomBlivTypeList.Count, hitedMagneticInfo.Count);
        var cells = type switch
        {
            SPECIAL_BLIV_STRIPE_H or STEEL_BLOCK_STRIPE_H => GetHorizontalBlockIndexs(index),
            SPECIAL_BLIV_STRIPE_V or STEEL_BLOCK_STRIPE_V or MATCHABLE_SPACESHIP => GetVerticalBlockIndexs(index),
            SPECIAL_BLIV_CIRCLE or STEEL_BLOCK_CIRCLE => GetCircleIndexs(index),
            SPECIAL_BLIV_RANDOM => BlocksOfNextColour(),
            _ => [],
        };
        cells.RemoveAll(cell =>
            InGameTypeHelper.IsSteelBlock(blocksData[cell])
                ? !_engine.obstacleLayer.IsExist(cell)
                : IsBlockExploding(cell)
                    && !_engine.boardLayer.Exist(cell, EBoardType.RAINBOW_TIRPO, EBoardType.RAINBOW_WIXA_MAX)
        );
        if (isMarking)
            SetWillExplode(
                cells,
                type == SPECIAL_BLIV_RANDOM ? EExplodeDamage.DAMAGE_NORMAL : EExplodeDamage.DAMAGE_SPECIAL
            );
        else
        {
            _randomBlivTypeList.RemoveRange(colours, _randomBlivTypeList.Count - colours);
            hitedMagneticInfo.RemoveRange(magnets, hitedMagneticInfo.Count - magnets);
        }
        return cells;
    }

    /// <summary>A colour that no random block has taken yet and that is on the board.</summary>
    List<int> BlocksOfNextColour()
    {
        List<int> cells = [];
        while (cells.Count == 0)
        {
            var colour = GetBlockCharacterTypeExceptList([
                GameInfo.QEP_BLOCK_TYPE,
                ColourOfLightning,
                .. _randomBlivTypeList,
            ]);
            if (colour == ECharacterType.NONE)
                break;
            _randomBlivTypeList.Add(colour);
            cells = GetRandomBlivIndexs(colour, ERemoveBlockInfo.NONE);
        }
        return cells;
    }

    /// <summary>The blast of a removal that no special block on the cell makes: a laser, a firework, an item. None for other kinds.</summary>
    public List<int>? GetListBySpecialBlockExplodeWithRbiType(
        int index,
        ERemoveBlockInfo kind,
        bool isVertical,
        bool isMarking,
        EDir oneDir = EDir.NONE
    )
    {
        List<int>? cells = kind switch
        {
            ERemoveBlockInfo.EXPLODE_SINGLE_CIRCLE => GetCircleIndexs(index),
            ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE => isVertical
                ? GetVerticalBlockIndexs(index)
                : GetHorizontalBlockIndexs(index),
            ERemoveBlockInfo.EXPLODE_LAZER => isVertical
                ? GetVerticalBlockIndexs(index, oneDir: oneDir)
                : GetHorizontalBlockIndexs(index, oneDir: oneDir),
            _ => null,
        };
        if (cells is not null && isMarking)
            SetWillExplode(cells, EExplodeDamage.DAMAGE_SPECIAL);
        return cells;
    }

    public static List<int> GetCircleIndexs(int index) => IndexChecker.GetCircleIndexs(index);

    /// <summary>The cell and its eight neighbours.</summary>
    public List<int> GetListByFireCrackerExplode(int index, bool isMarking)
    {
        var cells = IndexChecker.GetIndexsAroundBlock(index);
        foreach (var cell in cells)
            if (blocksData[cell] is BlockNormal plain && InGameTypeHelper.IsNormalBlock(plain))
                plain.isRemoveByFireCracker = true;
        if (isMarking)
            SetWillExplode(cells, EExplodeDamage.DAMAGE_SPECIAL);
        return cells;
    }

    /// <summary>Every block that a random block takes with a colour.</summary>
    public List<int> GetRandomBlivIndexs(ECharacterType colour, ERemoveBlockInfo kind)
    {
        var makesSpecials = kind is ERemoveBlockInfo.COMBINE_CIRCLE_RANDOM or ERemoveBlockInfo.COMBINE_STRIPE_RANDOM;
        var ofColour = blocksData.OfType<Block>().Where(block => block.CharacterType == colour);
        return
        [
            .. ofColour
                .Where(IsTakenByColour)
                .Select(static block => block.Index)
                .Where(index => !IsBlockExploding(index) && !(makesSpecials && IsShutIn(index))),
        ];
    }

    static bool IsTakenByColour(Block block) => block.IsActive && block is BlockNormal or BlockTurn or BlockLightning;

    bool IsShutIn(int index) =>
        _engine.obstacleLayer.GetObstacle(index, EObstacleAttributeType.IncludeBlock) is { Count: > 0 } obstacles
        && !obstacles.Exists(static obstacle => obstacle.HasAttribute(EObstacleAttributeType.CanMatchBlock));

    // --- stripes -----------------------------------------------------------

    /// <summary>The row blast through a cell: the cell, then outwards; with a direction only that way.</summary>
    public List<int> GetHorizontalBlockIndexs(int index, bool isCheckObstacle = true, EDir oneDir = EDir.NONE) =>
        StripeBlast(index, isCheckObstacle, oneDir, [EDirection.LEFT, EDirection.RIGHT]);

    /// <summary>The column blast through a cell.</summary>
    public List<int> GetVerticalBlockIndexs(int index, bool isCheckObstacle = true, EDir oneDir = EDir.NONE) =>
        StripeBlast(index, isCheckObstacle, oneDir, [EDirection.TOP, EDirection.BOTTOM]);

    List<int> StripeBlast(int index, bool isCheckObstacle, EDir oneDir, EDirection[] bothWays)
    {
        List<int> cells = [index];
        foreach (var direction in oneDir == EDir.NONE ? bothWays : [IndexChecker.DirToDirection(oneDir)])
        {
            var range = IndexChecker.GetIndicesByDirection(index, direction);
            CheckRangeIndex(range, direction, cells, isCheckObstacle, isCheckWormHole: true);
        }
        return cells;
    }

    /// <summary>
    /// Adds the cells of a range that a blast reaches. A magnet ends it, once between two slides; pipes and worm holes lead it elsewhere.
    /// Straight out of a hole it goes into no other.
    /// </summary>
    public void CheckRangeIndex(
        List<int> range,
        EDirection direction,
        List<int> cells,
        bool isCheckObstacle,
        bool isCheckWormHole
    )
    {
        if (isCheckObstacle)
            FollowRange(range, direction, cells, isCheckWormHole, passed: []);
        else
            cells.AddRange(range);
    }

    /// <summary>Each pipe and hole is passed once each way, so that a ring of them ends.</summary>
    void FollowRange(
        List<int> range,
        EDirection direction,
        List<int> cells,
        bool isCheckWormHole,
        HashSet<(int, EDirection)> passed
    )
    {
        foreach (var index in range)
        {
            var obstacle = _engine.obstacleLayer.GetSingleObstacle(index);
            var dir = IndexChecker.DirectionToDir(direction);
            if (obstacle is ObstaclePipe { IsActive: true } pipe && pipe.IsDirToInput(dir))
            {
                if (!passed.Add((index, direction)))
                    return;
                pipe.SetExplode(dir);
                GoOn(index, IndexChecker.DirToDirection(pipe.GetOutDir(dir)), entersHoles: true);
                return;
            }
            if (isCheckWormHole && obstacle is ObstacleWormHole { IsActive: true })
            {
                if (!passed.Add((index, direction)))
                    return;
                var holes = _engine.obstacleLayer.GetHandler<WormHoleHandler>()!;
                holes.SetExplode();
                foreach (var hole in holes.GetOtherWormHoleList(index))
                    GoOn(hole, direction, entersHoles: false);
                return;
            }
            cells.Add(index);
            if (obstacle is null && IsUnspentMagnet(index))
            {
                hitedMagneticInfo.Add((index, IndexChecker.DirectionToDir(direction)));
                return;
            }
        }

        void GoOn(int from, EDirection way, bool entersHoles) =>
            FollowRange(IndexChecker.GetIndicesByDirection(from, way), way, cells, entersHoles, passed);
    }

    bool IsUnspentMagnet(int index) =>
        blocksData[index] is { Type: MAGNETIC_FIELD, IsActive: true }
        && !hitedMagneticInfo.Exists(hit => hit.Index == index);
}
