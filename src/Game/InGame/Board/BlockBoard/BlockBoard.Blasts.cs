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
            SPECIAL_BLIV_CIRCLE or STEEL_BLOCK_CIRCLE => IndexChecker.GetCircleIndexs(index),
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
            var colour = GetBlockCharacterTypeExceptList([GameInfo.QEP_BLOCK_TYPE, .. _randomBlivTypeList]);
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
            ERemoveBlockInfo.EXPLODE_SINGLE_CIRCLE => IndexChecker.GetCircleIndexs(index),
            ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE => isVertical
                ? GetVerticalBlockIndexs(index)
                : GetHorizontalBlockIndexs(index),
            ERemoveBlockInfo.EXPLODE_LAZER => isVertical
                ? GetVerticalBlockIndexs(index, oneDir)
                : GetHorizontalBlockIndexs(index, oneDir),
            _ => null,
        };
        if (cells is not null && isMarking)
            SetWillExplode(cells, EExplodeDamage.DAMAGE_SPECIAL);
        return cells;
    }

    /// <summary>The cell and its eight neighbours.</summary>
    List<int> GetListByFireCrackerExplode(int index)
    {
        var cells = IndexChecker.GetIndexsAroundBlock(index);
        SetWillExplode(cells, EExplodeDamage.DAMAGE_SPECIAL);
        return cells;
    }

    /// <summary>Every block that a random block takes with a colour.</summary>
    public List<int> GetRandomBlivIndexs(ECharacterType colour, ERemoveBlockInfo kind)
    {
        List<int> cells = [];
        for (var index = 0; index < blocksData.Length; index++)
            if (
                blocksData[index] is { IsActive: true } block
                && block.CharacterType == colour
                && !IsBlockExploding(index)
                && (
                    InGameTypeHelper.IsNormalBlock(block)
                    || InGameTypeHelper.IsSpecialBliv(block)
                    || InGameTypeHelper.IsQepBlock(block)
                    || block.Type is ADD_TURN or PASSIVE_LIGHTNING
                )
                && !(
                    kind is ERemoveBlockInfo.COMBINE_CIRCLE_RANDOM or ERemoveBlockInfo.COMBINE_STRIPE_RANDOM
                    && IsShutIn(index)
                )
            )
                cells.Add(index);
        return cells;
    }

    bool IsShutIn(int index) =>
        _engine.obstacleLayer.GetObstacle(index, EObstacleAttributeType.IncludeBlock) is { Count: > 0 } obstacles
        && !obstacles.Exists(static obstacle => obstacle.HasAttribute(EObstacleAttributeType.CanMatchBlock));

    // --- stripes -----------------------------------------------------------

    /// <summary>The row blast through a cell: the cell, then outwards; with a direction only that way.</summary>
    public List<int> GetHorizontalBlockIndexs(int index, EDir oneDir = EDir.NONE) =>
        StripeBlast(index, oneDir, EDirection.LEFT, EDirection.RIGHT);

    /// <summary>The column blast through a cell.</summary>
    public List<int> GetVerticalBlockIndexs(int index, EDir oneDir = EDir.NONE) =>
        StripeBlast(index, oneDir, EDirection.TOP, EDirection.BOTTOM);

    List<int> StripeBlast(int index, EDir oneDir, EDirection first, EDirection second)
    {
        List<int> cells = [index];
        if (oneDir != EDir.NONE)
            CheckRangeIndex(index, IndexChecker.DirToDirection(oneDir), cells);
        else
        {
            CheckRangeIndex(index, first, cells);
            CheckRangeIndex(index, second, cells);
        }
        return cells;
    }

    /// <summary>
    /// Adds the cells that a blast reaches from a cell on in a direction. A magnet ends it, once between two slides;
    /// pipes and worm holes lead it elsewhere, each once, so that a ring of them ends. Out of a hole it goes into no other.
    /// </summary>
    void CheckRangeIndex(
        int from,
        EDirection direction,
        List<int> cells,
        HashSet<(int, EDirection)>? passed = null,
        bool isOutOfHole = false
    )
    {
        for (
            var index = IndexChecker.CalcDirection(from, direction);
            index >= 0;
            index = IndexChecker.CalcDirection(index, direction)
        )
        {
            var obstacle = _engine.obstacleLayer.GetSingleObstacle(index);
            if (
                obstacle is { IsActive: true }
                && !(isOutOfHole && obstacle is ObstacleWormHole)
                && obstacle.RedirectBlast(direction) is { } exits
            )
            {
                passed ??= [];
                if (!passed.Add((index, direction)))
                    return;
                foreach (var exit in exits)
                    CheckRangeIndex(
                        exit.Index,
                        exit.Direction,
                        cells,
                        passed,
                        isOutOfHole || obstacle is ObstacleWormHole
                    );
                return;
            }
            cells.Add(index);
            if (
                obstacle is not null
                || blocksData[index] is not { Type: MAGNETIC_FIELD, IsActive: true }
                || hitedMagneticInfo.Exists(hit => hit.Index == index)
            )
                continue;
            hitedMagneticInfo.Add((index, IndexChecker.DirectionToDir(direction)));
            return;
        }
    }
}
