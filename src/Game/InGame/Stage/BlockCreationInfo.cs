namespace Zemvora2;

/// <summary>
/// The rules of a stage for the blocks that enter the board. Without any, every new block is a normal one of a random colour.
/// A creation point is named by the cell above the one where its blocks enter, so those above the top row are negative.
/// </summary>
public sealed class BlockCreationInfo
{
    /// <summary>One rule and how far it has got.</summary>
    sealed class BlockCreationData(List<BlockData> blocks)
    {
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

    public void SetBlockBoard(BlockBoard board) => _blockBoard = board;

    public bool HasCreation(int key) => _creationDataByIndex.ContainsKey(key);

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

    // --- reading -----------------------------------------------------------

    /// <summary>Reads the rules of a stage that is <paramref name="width"/> cells wide.</summary>
    public void BindLegacyData(
        JsonNode node,
        GoalPatternInfo goal,
        Dictionary<int, List<ObstacleData>> obstacles,
        int width
    )
    {
        List<int> List(string key) =>
            node[key] is { Kind: JsonKind.Text or JsonKind.Number, Value.Length: > 0 } text
                ? StageText.Ints(text.Value)
                : [];

        var listed = List("blockIndexByPos");
        foreach (var position in List("creationBlockPosition"))
        {
            // Positions above the top row count -1, -2, … from the left; their lists are numbered from 101.
            var key = position >= 0 ? position : -position - 1 - width;
            _creationDataByIndex.TryAdd(key, ReadCycle(node, key, position >= 0 ? position : 100 - position, listed));
        }

        var (turns, types, specials) = (
            List("creationBlockTurn"),
            List("creationBlockType"),
            List("creationSpecialType")
        );
        if (types.Count < turns.Count || specials.Count < turns.Count)
            throw new FormatException(
                "creationBlockTurn names more turns than creationBlockType and creationSpecialType have blocks"
            );
        for (var i = 0; i < turns.Count; i++)
            _creationDataByTurn[turns[i]] = LegacyConvertHelper.GetBlockDataByLegacyData(-1, types[i], specials[i], 0);

        int Limit(string key) => node.Has(key) ? node[key].Value.ToInt() : 0;

        if (Limit("creationEnergyTerm") is >= 0 and var term && goal.MainGoal == EMainGoalType.GOAL_ENERGY)
            _creationDataByTerm.Add(
                new([new(-1, EBlockType.TRIGGER_ENERGY, ECharacterType.NONE)]) { creationTerm = term }
            );

        void AddByCount(string key, bool wanted, EBlockType type, int condition)
        {
            if (wanted && Limit(key) is >= 0 and var most)
                _creationDataByCount.Add(
                    new([new(-1, type, ECharacterType.NONE, condition)]) { maxCreationCount = most }
                );
        }

        AddByCount("creationGemstoneTerm", goal.IsGemstoneMission(), EBlockType.MATCHABLE_GEMSTONE, 0);
        AddByCount(
            "creationLazerBulletTerm",
            obstacles.Values.Any(cell => cell.Any(obstacle => obstacle.Kind == EObstacleType.LAZER)),
            EBlockType.LAZER_BULLET,
            1
        );
        AddByCount("creationSpaceship1Term", goal.IsSpaceShipMission(), EBlockType.MATCHABLE_SPACESHIP, 0);
        AddByCount("creationSpaceship2Term", goal.IsSpaceShipMission(), EBlockType.MATCHABLE_SPACESHIP, 1);
    }

    static BlockCreationData ReadCycle(JsonNode node, int key, int number, List<int> listed)
    {
        string[] parts = [$"pos{number}_num", $"pos{number}_type", $"pos{number}_state", $"pos{number}_count"];
        if (!listed.Contains(number) || !parts.All(node.Has))
            return new([BlockData.CreateNormalRandomData(key)]);
        var lists = parts.Select(part => StageText.Ints(node[part].Value)).ToArray();
        var count = lists[0].Count;
        if (lists.Any(list => list.Count < count))
            throw new FormatException($"{parts[0]} names {count} blocks, but their lists are shorter");
        return new([
            .. Enumerable
                .Range(0, count)
                .Select(i => LegacyConvertHelper.GetBlockDataByLegacyData(key, lists[1][i], lists[2][i], lists[3][i])),
        ]);
    }
}
