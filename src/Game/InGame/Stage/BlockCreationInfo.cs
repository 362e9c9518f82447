namespace Zemvora2;

/// <summary>
/// The rules of a stage for the blocks that enter the board. Without any, every new block is a normal one of a random colour.
/// A creation point is named by the cell above the one where its blocks enter, so those above the top row are negative.
/// </summary>
public sealed partial class BlockCreationInfo
{
    /// <summary>One rule and how far it has got.</summary>
    sealed class BlockCreationData(List<BlockData> blocks)
    {
        public BlockCreationData(BlockData block)
            : this([block]) { }

        public readonly List<BlockData> creationDataList = blocks;
        public int internalCount;

        /// <summary>How often the rule is asked in vain before it gives its block.</summary>
        public int creationTerm;

        /// <summary>Most of these blocks on the board at once; below 1 there is no such limit.</summary>
        public int maxCreationCount;
    }

    readonly Dictionary<int, BlockCreationData> _creationDataByIndex = [];
    readonly Dictionary<int, BlockData> _creationDataByTurn = [];
    readonly List<BlockCreationData> _creationDataByTerm = [],
        _creationDataByCount = [];
    BlockBoard? _blockBoard;

    /// <summary>Does nothing: a new one has no rules.</summary>
    public void SetDefault() { }

    public void SetBlockBoard(BlockBoard board) => _blockBoard = board;

    public bool HasCreation(int key) => _creationDataByIndex.ContainsKey(key);

    /// <summary>Gem stones or space ships come by a rule.</summary>
    public bool CheckExistMatchableInfo() =>
        _creationDataByCount.Exists(static rule =>
            InGameTypeHelper.IsMatchableMissionBlock(rule.creationDataList[0].Kind)
        );

    /// <summary>The next block of the creation point above the cell.</summary>
    public BlockData? GetCreationDataByIndex(int cell)
    {
        if (PointAbove(cell) is not { } rule)
            return null;
        var entry = rule.creationDataList[rule.internalCount % rule.creationDataList.Count];
        // The last block of such a list goes on for ever, in random colours.
        if (entry.character_type == (ECharacterType)EBlockType.CREATION_TURN_LAST)
            return new(entry.index, entry.Kind, ECharacterType.RANDOM, entry.condition_value);
        rule.internalCount++;
        return Copy(entry);
    }

    public int GetCreationDataByIndexCount(int cell) => PointAbove(cell)?.creationDataList.Count ?? 0;

    BlockCreationData? PointAbove(int cell) => _creationDataByIndex.GetValueOrDefault(cell - EConfig.Screen.HORIZONTAL);

    public BlockData? GetCreationDataByTurn(int turn) =>
        _creationDataByTurn.TryGetValue(turn, out var block) ? Copy(block) : null;

    /// <summary>A block that comes back some time after the last one has left the board.</summary>
    public BlockData? GetCreationDataByTerm()
    {
        foreach (var rule in _creationDataByTerm)
        {
            var entry = rule.creationDataList[0];
            if (CountOnBoard(entry, entry.condition_value) > 0)
                continue;
            if (rule.internalCount++ < rule.creationTerm)
                continue;
            rule.internalCount = 0;
            return Copy(entry);
        }
        return null;
    }

    /// <summary>Now and then a block of which the board may hold a few.</summary>
    public BlockData? GetCreationDataByCount()
    {
        if (_creationDataByCount.Count == 0)
            return null;
        if (Rand.Game.Range(0, GameInfo.BLOCK_KIND.Count) > 0)
            return BlockData.CreateNormalRandomData(-1);
        foreach (var rule in _creationDataByCount)
        {
            var entry = rule.creationDataList[0];
            // Mission blocks are counted one level higher than they are made.
            var level = entry.condition_value + (InGameTypeHelper.IsMatchableMissionBlock(entry.Kind) ? 1 : 0);
            if (rule.maxCreationCount < 1 || CountOnBoard(entry, level) < rule.maxCreationCount)
                return Copy(entry);
        }
        return null;
    }

    int CountOnBoard(BlockData entry, int condition) =>
        _blockBoard?.GetBlockCount(entry.Kind, entry.character_type, condition) ?? 0;

    static BlockData Copy(BlockData block) => new(block.index, block.Kind, block.character_type, block.condition_value);
}
