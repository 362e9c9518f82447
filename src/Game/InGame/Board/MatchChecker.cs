using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2;

/// <summary>Finds what matches around a cell.</summary>
public sealed partial class MatchChecker(GameEngine engine)
{
    const int LongestArm = 2;

    readonly List<int> _steamIndexList = engine.StageData.GetSteamIndexList() ?? [];

    /// <summary>The stage's obstacles don't exist yet and are read from its data.</summary>
    bool _isForInit;

    Block? BlockAt(int index) => InGame.BlockBoard.IsVaildArea(index) ? engine.blockBoard!.blocksData[index] : null;

    /// <summary>The colour as which a block matches: mission blocks go by their level.</summary>
    public static ECharacterType MatchColourOf(Block? block) =>
        block switch
        {
            BlockMatchableObj { ConditionValue: 1 } => ECharacterType.MATCHABLE_OBJ_1,
            BlockMatchableObj { ConditionValue: 2 } => ECharacterType.MATCHABLE_OBJ_2,
            null or BlockMatchableObj or BlockRandomBliv => ECharacterType.NONE,
            _ => block.CharacterType,
        };

    public ECharacterType GetCharacterType(int index) => MatchColourOf(BlockAt(index));

    public bool CheckInvalidCharacterType(ECharacterType colour, int index) => GetCharacterType(index) != colour;

    /// <summary>The cell can't take part in a match.</summary>
    public bool CheckInvalid(int index) =>
        BlockAt(index) is not { IsMatchable: true } block || MatchColourOf(block) <= 0 || IsCovered(index, _isForInit);

    /// <summary>Something stands over the cell that keeps its block out of matches.</summary>
    public bool IsCovered(int index, bool isForInit) =>
        isForInit
            ? engine.blockBoard!.HasLockableObstacle(index) || _steamIndexList.Contains(index)
            : engine
                .obstacleLayer.GetObstacle(index)
                .Exists(static obstacle => !obstacle.HasAttribute(EObstacleAttributeType.CanMatchBlock));

    /// <summary>True when there is a match around the cell and the board has recorded it.</summary>
    public bool CheckMatched(int index, bool isForInit)
    {
        _isForInit = isForInit;
        var shape = new MatchShape(
            ArmOf(index, EDirection.TOP),
            ArmOf(index, EDirection.RIGHT),
            ArmOf(index, EDirection.BOTTOM),
            ArmOf(index, EDirection.LEFT)
        );
        if (shape.Kind == NONE || CheckInvalid(index))
            return false;
        var (cells, block) = (shape.Cells(index), BlockAt(index)!);
        return engine.blockBoard!.CheckDuplicateMatch(
            new()
            {
                specialMatchType = shape.Kind,
                indexs = cells,
                crossIndex = cells.IndexOf(index),
                matchedType = block.Type,
                matchedCharacterType = block.CharacterType,
                qepExplodeIndexList = shape.Kind is MATCH_SINGLE_THREE or MATCH_SINGLE_STRIPE
                    ? cells[1..^1]
                    : [.. cells],
            }
        );
    }

    /// <summary>How many blocks of the cell's colour follow it that way.</summary>
    int ArmOf(int index, EDirection direction)
    {
        var colour = GetCharacterType(index);
        var (length, at) = (0, IndexChecker.CalcDirection(index, direction));
        while (length < LongestArm && !CheckInvalidCharacterType(colour, at) && !CheckInvalid(at))
            (length, at) = (length + 1, IndexChecker.CalcDirection(at, direction));
        return length;
    }
}
