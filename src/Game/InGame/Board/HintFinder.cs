using static Zemvora2.IndexChecker;

namespace Zemvora2;

/// <summary>Looks for the moves that a board offers.</summary>
public sealed class HintFinder(GameEngine engine, HintFinder.EFindMode mode)
{
    public enum EFindMode
    {
        NONE,
        FASTEST,
        ALL,
    }

    static readonly EDirection[] _ways = [EDirection.TOP, EDirection.RIGHT, EDirection.BOTTOM, EDirection.LEFT];

    readonly MatchChecker _matches = new(engine);
    readonly List<HintPatternInfo> _hintList = [];

    /// <summary>The stage's obstacles don't exist yet and are read from its data.</summary>
    bool _isForInit;

    /// <summary>Only ALL looks further than the first move.</summary>
    public EFindMode FindMode { get; private set; } = mode;

    /// <summary>The moves of the last search.</summary>
    public IReadOnlyList<HintPatternInfo> Hints => _hintList;

    public void SetHintMode(EFindMode findMode) => FindMode = findMode;

    /// <summary>The move to show.</summary>
    public HintPatternInfo? GetHint() => FindMode == EFindMode.ALL ? FindBiggestHint() : _hintList.FirstOrDefault();

    /// <summary>The first of the moves with the most cells.</summary>
    public HintPatternInfo? FindBiggestHint() => _hintList.MaxBy(static hint => hint.indexs.Count);

    /// <summary>The moves that take more than three cells.</summary>
    public List<HintPatternInfo> FindSpecialHint() => _hintList.FindAll(static hint => hint.indexs.Count > 2);

    /// <summary>Does nothing: of all moves only one is shown.</summary>
    public void RemoveDuplicatedHint() { }

    public void Clear()
    {
        _hintList.ForEach(static hint => hint.Clear());
        _hintList.Clear();
    }

    // --- cells -------------------------------------------------------------------

    /// <summary>The cell can't take part. A swapped one must be free to move; the target (isCriteriaIndex) needn't match itself.</summary>
    public bool CheckInvalid(int index, bool isSwapIndex, bool isCriteriaIndex)
    {
        var block = engine.GetBlock(InGame.BlockBoard.IsVaildArea(index) ? index : -1);
        if (InGameTypeHelper.IsEmptyBlock(block) || !block.IsMatchable && !isCriteriaIndex)
            return true;
        if (isSwapIndex && (!block.CanSliding || HasObstacle(index)))
            return true;
        return _matches.IsCovered(index, _isForInit);
    }

    public ECharacterType GetCharacterType(int index) => _matches.GetCharacterType(index);

    /// <summary>What has no colour matches nothing, not even its like.</summary>
    public bool CheckInvalidCharacterType(ECharacterType colour, int index) =>
        colour == ECharacterType.NONE || GetCharacterType(index) != colour;

    bool HasObstacle(int index) =>
        _isForInit ? engine.StageData.GetObstacleData(index) is { Count: > 0 } : engine.obstacleLayer.IsExist(index);

    bool Fits(int index, ECharacterType colour) =>
        !CheckInvalidCharacterType(colour, index) && !CheckInvalid(index, isSwapIndex: false, isCriteriaIndex: false);

    bool CanMove(int index) => !CheckInvalid(index, isSwapIndex: true, isCriteriaIndex: false);

    // --- the search --------------------------------------------------------------

    /// <summary>Whether there is a move.</summary>
    public bool Find(bool isForInit)
    {
        _isForInit = isForInit;
        Clear();
        var targets = DefaultIndices.Where(cell => !CheckInvalid(cell, isSwapIndex: true, isCriteriaIndex: true));
        var moves = targets
            .SelectMany(target => MovesToPairBeside(target).Concat(MovesToPairAround(target)))
            .Concat(DefaultIndices.SelectMany(MovesOfSpecial));
        foreach (var move in FindMode == EFindMode.ALL ? moves : moves.Take(1))
        {
            move.id = _hintList.Count;
            _hintList.Add(move);
        }
        return _hintList.Count > 0;
    }

    static HintPatternInfo Move(int moved, int target, List<int> cells) =>
        new()
        {
            dstIndex = moved,
            targetIndex = target,
            indexs = cells,
        };

    /// <summary>The blocks of the colour that follow the cell that way, two at most.</summary>
    List<int> Arm(int cell, EDirection way, ECharacterType colour)
    {
        var first = CalcDirection(cell, way);
        var second = CalcDirection(first, way);
        return !Fits(first, colour) ? []
            : Fits(second, colour) ? [first, second]
            : [first];
    }

    /// <summary>The sides from which a block of the colour can move into the target.</summary>
    IEnumerable<EDirection> SidesWith(ECharacterType colour, int target) =>
        _ways.Where(side => CalcDirection(target, side) is var cell && Fits(cell, colour) && CanMove(cell));

    /// <summary>Two equal blocks stand in a line with the target, on one side of it.</summary>
    IEnumerable<HintPatternInfo> MovesToPairBeside(int target)
    {
        foreach (var way in _ways)
        {
            var colour = GetCharacterType(CalcDirection(target, way));
            if (Arm(target, way, colour) is not { Count: 2 } pair)
                continue;
            foreach (var side in SidesWith(colour, target).Where(side => side != way))
            {
                var more = _ways.Except([way, side]).SelectMany(other => Extension(target, other, side, colour));
                yield return Move(CalcDirection(target, side), target, [.. pair, .. more]);
            }
        }
    }

    /// <summary>A further arm joins with two blocks; with one only when that is free and not straight ahead of the moved block.</summary>
    List<int> Extension(int target, EDirection way, EDirection side, ECharacterType colour)
    {
        var arm = Arm(target, way, colour);
        return arm is [var single] && (way == GetOppositeDirection(side) || !CanMove(single)) ? [] : arm;
    }

    /// <summary>The target lies between two equal blocks.</summary>
    IEnumerable<HintPatternInfo> MovesToPairAround(int target)
    {
        foreach (var way in _ways)
        {
            var (colour, back) = (GetCharacterType(CalcDirection(target, way)), GetOppositeDirection(way));
            if (Arm(target, back, colour) is not [var behind, .. var furtherBehind])
                continue;
            if (Arm(target, way, colour) is not [var ahead, .. var furtherAhead])
                continue;
            foreach (var side in SidesWith(colour, target).Except([way, back]))
            {
                List<int> cells = [ahead, behind, .. furtherAhead, .. furtherBehind];
                if (Arm(target, GetOppositeDirection(side), colour) is { Count: 2 } across)
                    cells.AddRange(across);
                yield return Move(CalcDirection(target, side), target, cells);
            }
        }
    }

    /// <summary>A fire cracker is touched; a special block is swapped with another, a random one also with a plain block.</summary>
    IEnumerable<HintPatternInfo> MovesOfSpecial(int index)
    {
        var block = engine.GetBlock(index);
        if (InGameTypeHelper.IsFireCracker(block) && !engine.obstacleLayer.IsExist(index))
            yield return Move(-1, index, []);
        if (!InGameTypeHelper.IsSpecialBliv(block) || !CanMove(index))
            yield break;
        foreach (var other in GetFourDirectionIndices(index).Where(CanMove))
        {
            var partner = engine.GetBlock(other);
            var takesColour = InGameTypeHelper.IsRandomBliv(block) && InGameTypeHelper.IsNormalBlock(partner);
            if (takesColour || InGameTypeHelper.IsSpecialBliv(partner))
                yield return Move(other, index, []);
        }
    }
}
