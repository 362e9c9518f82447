namespace Zemvora2.InGame;

// Matching by a table of shapes. The turn doesn't use it: it asks the MatchChecker.
partial class BlockBoard
{
    /// <summary>Cells that patterns have taken since the whole board was last checked.</summary>
    readonly HashSet<int> _checkedMatchIndexs = [];

    public void AddCheckedMatchIndices(IEnumerable<int> cells) => _checkedMatchIndexs.UnionWith(cells);

    /// <summary>The stage's data puts something on the cell that locks its block.</summary>
    public bool HasLockableObstacle(int index) =>
        _engine.StageData.GetObstacleData(index)?.Exists(InGameTypeHelper.IsLockableObstacle) == true;

    /// <summary>Records the first shape that fits from the cell on and that no other match beats.</summary>
    public bool CheckMatchedBlockByPattern(int index, bool isInit)
    {
        if (blocksData[index] is not { IsMatchable: true } centre || IsShutOutOfPatterns(index, isInit))
            return false;
        if (centre is BlockNormal or BlockRandomBliv && centre.CharacterType <= 0)
            return false;
        foreach (var pattern in MatchPattern.it.GetPatterns())
        {
            if (MatchOf(pattern, centre, isInit) is not { } match || !CheckDuplicateMatch(match))
                continue;
            AddCheckedMatchIndices(match.indexs);
            return true;
        }
        return false;
    }

    RemoveBlocksInfo? MatchOf(MatchData pattern, Block centre, bool isInit)
    {
        var others = pattern
            .p_index.Select(offset => MatchData.CellAt(centre.Index, offset))
            .Where(IsVaildArea)
            .TakeWhile(cell => IsLike(blocksData[cell], centre) && !IsShutOutOfPatterns(cell, isInit));
        List<int> cells = [centre.Index, .. others];
        if (cells.Count != pattern.match_count || _checkedMatchIndexs.Overlaps(cells))
            return null;
        return new()
        {
            specialMatchType = pattern.Kind,
            indexs = cells,
            crossIndex = cells.IndexOf(MatchData.CellAt(centre.Index, pattern.cross_index)),
            matchedType = centre.Type,
            matchedCharacterType = centre.CharacterType,
        };
    }

    static bool IsLike(Block? block, Block centre)
    {
        if (block is not { IsActive: true } || block.CharacterType != centre.CharacterType)
            return false;
        var needsSameKind =
            centre.Type >= EBlockType.SPECIAL_ATTACK_START && centre is not (BlockBilliardBall or BlockTurn);
        if (needsSameKind && block.Type != centre.Type)
            return false;
        return block is not BlockMatchableObj || block.ConditionValue == centre.ConditionValue;
    }

    bool IsShutOutOfPatterns(int index, bool isInit) =>
        _engine.obstacleLayer.GetSingleObstacle(index) is { IsRestrictEnableMatch: false }
        || isInit && HasLockableObstacle(index);
}
