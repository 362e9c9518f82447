/*
 * Builds the JSON text of a stage and passes it through the game's own parser, so a test starts
 * from data that was read as a stage file is. Load goes the whole way: Record merges the changes
 * into a complete stage, Text wraps it, and Select sets the current world, parses the text and
 * selects the result. The selection lives in shared managers, so it outlasts the call.
 */
namespace Zemvora2.Tests;

/// <summary>Stage records for tests: a plain island stage of 8 × 8 cells, with whatever a test changes in it.</summary>
static class TestStage
{
    const int Side = 8;

    /// <summary>A layer that holds the code everywhere, but for the cells named.</summary>
    public static string Layer(int code, params (int Cell, int Code)[] others)
    {
        // Cells are numbered row by row from 0, so cell 9 is the second cell of the second row. A
        // cell outside 0 to 63 throws.
        var codes = Enumerable.Repeat(code, Side * Side).ToArray();
        foreach (var (cell, other) in others)
            codes[cell] = other;
        return string.Join(',', codes);
    }

    public static JsonNode Record(params (string Key, JsonNode Value)[] changes)
    {
        var record = JsonNode.Object();
        (string, JsonNode)[] plain =
        [
            ("worldType", 1),
            ("index", 7),
            ("boardSize", Side),
            ("blockKind", 5),
            ("limit", 20),
            ("goal", Goal((int)EMainGoalType.GOAL_SCORE, 0)),
            ("layer_block", Layer(0)),
            ("layer_block_special", Layer(0)),
            ("layer_block_item", Layer(0)),
            ("layer_board", Layer(1)),
        ];
        // The changes come last, so a key that is in both lists ends with the changed value. A
        // nested value such as the goal is replaced whole, not merged.
        foreach (var (key, value) in plain.Concat(changes))
            record[key] = value;
        return record;
    }

    public static JsonNode Goal(int type, int count, params (ESubGoalType Goal, int Count)[] blocks)
    {
        var goal = Object(("type", type), ("goalCount", count), ("score1", 1000), ("score2", 2000), ("score3", 3000));
        foreach (var (i, block) in blocks.Index())
        {
            // The keys count from 1 and the index from 0, so the first block goes to blockMission1
            // and blockCount1.
            goal[$"blockMission{i + 1}"] = (int)block.Goal;
            goal[$"blockCount{i + 1}"] = block.Count;
        }
        return goal;
    }

    public static JsonNode Object(params (string Key, JsonNode Value)[] members)
    {
        var node = JsonNode.Object();
        foreach (var (key, value) in members)
            node[key] = value;
        return node;
    }

    public static string Text(JsonNode record) => Object(("stages", Object(("stage", record)))).ToString();

    public static void Load(params (string Key, JsonNode Value)[] changes) =>
        Select(Text(Record(changes)), EWorldType.ISLAND);

    /// <summary>Reads the text of a stage and selects it.</summary>
    public static void Select(string text, EWorldType world)
    {
        GeneralDataManager.it.currentWorldMapType = (int)world;
        StageDataManager.it.SelectStage(StageDataManager.it.ParseZemvora2LegacyData(text, isCompressed: false, world));
    }
}
