/*
 * Turns the rules for new blocks into records and back. There are four sorts: by index (a point on
 * or above the board), by turn, by term and by count. BindLegacyData and ImportFrom both go
 * through Read and differ in whether rules the stage has no use for are dropped; Bind takes the
 * converted record, without such a choice. The readers add to the rules already there. Export
 * starts from the texts of a stage without rules and writes over them, so every key is present in
 * its result.
 */
using JsonObject = System.Text.Json.Nodes.JsonObject;

namespace Zemvora2;

// How the rules are read and written.
partial class BlockCreationInfo
{
    /// <summary>Points above the top row count -1, -2, … from the left; the lists of these points are numbered from here on.</summary>
    const int NumbersAboveBoard = 100;

    const string EnergyKey = "creationEnergyTerm";

    /// <summary>The rules by count, in the order in which they are asked.</summary>
    static readonly (string Key, EBlockType Type, int Condition)[] _countKeys =
    [
        ("creationGemstoneTerm", EBlockType.MATCHABLE_GEMSTONE, 0),
        ("creationLazerBulletTerm", EBlockType.LAZER_BULLET, 1),
        ("creationSpaceship1Term", EBlockType.MATCHABLE_SPACESHIP, 0),
        ("creationSpaceship2Term", EBlockType.MATCHABLE_SPACESHIP, 1),
    ];

    /// <summary>What a stage without any rule is written as.</summary>
    static readonly (string Key, string Text)[] _withoutRules =
    [
        ("creationCapsuleTerm", "-1"),
        ("creationCapsuleCount", "-1"),
        ("creationBlockTurn", ""),
        ("creationBlockType", ""),
        ("creationSpecialType", ""),
        ("creationSheepPositionRandom", "0"),
        ("creationSheepPosition", "0"),
        ("creationBlockPosition", ""),
        ("blockIndexByPos", ""),
        ("creationLazerBulletTerm", "-1"),
        ("creationSheepTerm", "-1"),
        (EnergyKey, "-1"),
        ("creationGemstoneTerm", "-1"),
        ("creationSpaceship1Term", "-1"),
        ("creationSpaceship2Term", "-1"),
        ("creationSeedTerm", "-1"),
    ];

    // --- the record of a stage file --------------------------------------------

    /// <summary>Blocks that the stage has no use for get no rule. The board is the played one unless its width is given.</summary>
    public void BindLegacyData(
        JsonNode node,
        GoalPatternInfo goal,
        Dictionary<int, List<ObstacleData>> obstacles,
        int? width = null
    )
    {
        // Read asks only about energy and the types in _countKeys, so the last arm stands for the
        // lazer bullet, which is of use when some cell holds a lazer.
        bool IsOfUse(EBlockType type) =>
            type switch
            {
                EBlockType.TRIGGER_ENERGY => goal.MainGoal == EMainGoalType.GOAL_ENERGY,
                EBlockType.MATCHABLE_GEMSTONE => goal.IsGemstoneMission(),
                EBlockType.MATCHABLE_SPACESHIP => goal.IsSpaceShipMission(),
                _ => obstacles.Values.Any(static cell =>
                    cell.Exists(static there => there.Kind == EObstacleType.LAZER)
                ),
            };

        Read(node, width ?? EConfig.Screen.HORIZONTAL, IsOfUse);
    }

    /// <summary>Reads every rule, whatever the goal and the obstacles.</summary>
    public void ImportFrom(JsonObject document) =>
        Read(StageJson.From(document), EConfig.Screen.HORIZONTAL, static _ => true);

    void Read(JsonNode node, int width, Func<EBlockType, bool> isOfUse)
    {
        ReadByIndex(node, width);
        ReadByTurn(node);

        // A negative term means that there is no rule, as in _withoutRules; 0 is a rule. The
        // counts below are read the same way.
        var term = node.IntOf(EnergyKey);
        if (term >= 0 && isOfUse(EBlockType.TRIGGER_ENERGY))
            _creationDataByTerm.Add(
                new(new BlockData(-1, EBlockType.TRIGGER_ENERGY, ECharacterType.NONE)) { creationTerm = term }
            );

        foreach (var (key, type, condition) in _countKeys)
        {
            var most = node.IntOf(key);
            if (most >= 0 && isOfUse(type))
                _creationDataByCount.Add(
                    new(new BlockData(-1, type, ECharacterType.NONE, condition)) { maxCreationCount = most }
                );
        }
    }

    /// <summary>
    /// An absent or empty text gives an empty list, so the callers can loop without a test of their
    /// own.
    /// </summary>
    static List<int> ListOf(JsonNode text) =>
        ExtensionMethod.IsNullOrEmpty(text.Value) ? [] : StageText.Ints(text.Value);

    void ReadByIndex(JsonNode node, int width)
    {
        var listed = ListOf(node["blockIndexByPos"]);
        foreach (var position in ListOf(node["creationBlockPosition"]))
        {
            // Points above the top row become the negative indices of a row just over the board.
            // With a width of 9, position -1 becomes -9, which is one row above cell 0, and -9
            // becomes -1, above cell 8. Their cycles are filed under 101 to 109.
            var key = position >= 0 ? position : -position - 1 - width;
            var number = position >= 0 ? position : NumbersAboveBoard - position;
            // Only a number named in blockIndexByPos has a cycle; the other points create one
            // random block.
            var cycle = listed.Contains(number) ? CycleEntry.ReadAll(node, $"{number}") : null;
            var blocks = cycle?.ConvertAll(entry => entry.ToBlock(key)) ?? [BlockData.CreateNormalRandomData(key)];
            // When a point is named twice the first rule stays. For turns it is the other way
            // round: the last one replaces the earlier.
            _creationDataByIndex.TryAdd(key, new(blocks));
        }
    }

    void ReadByTurn(JsonNode node)
    {
        var turns = ListOf(node["creationBlockTurn"]);
        var types = ListOf(node["creationBlockType"]);
        var specials = ListOf(node["creationSpecialType"]);
        // The three lists belong together by place. The check comes before the loop, so no turn is
        // stored from a record that is too short; surplus types or specials are ignored.
        if (types.Count < turns.Count || specials.Count < turns.Count)
            throw new FormatException(
                "creationBlockTurn names more turns than creationBlockType and creationSpecialType have blocks"
            );
        for (var i = 0; i < turns.Count; i++)
            _creationDataByTurn[turns[i]] = LegacyConvertHelper.GetBlockDataByLegacyData(-1, types[i], specials[i], 0);
    }

    public JsonNode Export()
    {
        var json = JsonNode.Object();
        // The defaults must be written first, because the steps below set only the keys for which
        // they have a rule.
        foreach (var (key, text) in _withoutRules)
            json[key] = text;

        ExportByIndex(json);

        // Keys and values of the dictionary are listed in the same order, so the three texts match
        // place by place, as ReadByTurn expects.
        var ofTurns = _creationDataByTurn.Values.Select(EntryOf).ToList();
        json.SetText("creationBlockTurn", _creationDataByTurn.Keys);
        json.SetText("creationBlockType", ofTurns.Select(static entry => entry.Type));
        json.SetText("creationSpecialType", ofTurns.Select(static entry => entry.State));

        // The format has one term, that of energy. Rules for other blocks are passed over, and of
        // several energy rules the last is written.
        foreach (
            var rule in _creationDataByTerm.Where(static rule =>
                rule.creationDataList[0].Kind == EBlockType.TRIGGER_ENERGY
            )
        )
            json.SetText(EnergyKey, rule.creationTerm);

        foreach (var (key, type, condition) in _countKeys)
        {
            // Rules are matched by legacy code and not by Kind: both spaceship keys share one Kind
            // and differ only in the condition, so Kind alone would put each rule under both keys.
            var code = EntryOf(new(-1, type, ECharacterType.NONE, condition)).Type;
            foreach (var rule in _creationDataByCount.Where(rule => EntryOf(rule.creationDataList[0]).Type == code))
                json.SetText(key, rule.maxCreationCount);
        }
        return json;
    }

    public void ExportTo(JsonObject document) => Export().CopyTo(document);

    /// <summary>Every point is written like those above the top row.</summary>
    void ExportByIndex(JsonNode json)
    {
        List<int> positions = [];
        foreach (var (key, rule) in _creationDataByIndex)
        {
            // Undoes the reckoning in ReadByIndex, also for cells on the board. With a width of 9,
            // index -9 gives -1 and cell 0 gives -10, which is read back as 10 - 1 - 9 = 0. The
            // index returns only if the reader uses the same width.
            var position = -(key + EConfig.Screen.HORIZONTAL) - 1;
            positions.Add(position);
            var entries = rule.creationDataList.ConvertAll(EntryOf);
            // Each entry is numbered by its place, from 0 on, and the cycle is filed under the
            // number that ReadByIndex works out from the position, such as 110 for -10.
            CycleEntry.WriteAll(json, NumbersAboveBoard - position, Enumerable.Range(0, entries.Count), entries);
        }
        json.SetText("creationBlockPosition", positions);
        // Every position is listed here as well, since the reader would otherwise ignore its cycle
        // and create a random block.
        json.SetText("blockIndexByPos", positions.Select(static position => NumbersAboveBoard - position));
    }

    static CycleEntry EntryOf(BlockData block)
    {
        var (code, special) = LegacyConvertHelper.GetLegacyBlockType(block);
        return new((int)code, (int)special, 0);
    }

    // --- the converted record --------------------------------------------------

    public void Bind(JsonNode node)
    {
        foreach (var rule in node["creation_by_index"].Items)
        {
            var blocks = rule["creation_data_list"].Items.Select(BlockOf).ToList();
            var key = rule.IntOf("index");
            // As in ReadByIndex, the first rule for an index stays and an empty list becomes one
            // random block.
            _creationDataByIndex.TryAdd(key, new(blocks.Count > 0 ? blocks : [BlockData.CreateNormalRandomData(key)]));
        }
        foreach (var rule in node["creation_by_turn"].Items)
            _creationDataByTurn[rule.IntOf("turn")] = BlockOf(rule["creation_data"]);
        foreach (var rule in node["creation_by_term"].Items)
            _creationDataByTerm.Add(new(BlockOf(rule["creation_data"])) { creationTerm = rule.IntOf("term") });
        foreach (var rule in node["creation_by_count"].Items)
            _creationDataByCount.Add(
                new(BlockOf(rule["creation_data"])) { maxCreationCount = rule.IntOf("max_creation_count") }
            );
    }

    static BlockData BlockOf(JsonNode node)
    {
        var block = new BlockData();
        block.Bind(node);
        return block;
    }
}
