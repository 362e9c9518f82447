/*
 * Writes a stage as layers, which are rows of one code per cell, with extra entries for objects
 * whose data doesn't fit in a code. Export writes the common values, then lets ExportBlocks,
 * ExportFloor and ExportObstacles add their layers to the same object, and wraps the result in
 * "stages" and "stage". LegacyConvertHelper supplies most of the codes. The Add methods and
 * TriggerEntries also serve the converted record.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

// Writes the record of a stage file, for tools. It loses what the codes' way back loses; see LegacyConvertHelper.
partial class LocalStageData
{
    /// <summary>World and board size are those of the selected stage.</summary>
    public JsonNode Export()
    {
        var json = JsonNode.Object();
        json.SetText("worldType", GeneralDataManager.it.currentWorldMapType);
        json.SetText("index", index);
        json.SetText("boardSize", EConfig.Screen.HORIZONTAL);
        json.SetText("limit", turnLimit);
        // Only the number of kinds is written here, not the kinds themselves.
        json.SetText("blockKind", blockKind.Count);
        json["goal"] = goalInfo.Export();
        var creation = json["blockCreation"] = blockCreationInfo.Export();
        // The capsule values go inside the block creation object and have no entry of their own.
        if (KidnapCapsuleData is var (term, count))
        {
            creation.SetText("creationCapsuleTerm", term);
            creation.SetText("creationCapsuleCount", count);
        }
        json["blackHoleInfo"] = blackHoleInfo.Export();

        ExportBlocks(json);
        ExportFloor(json);
        ExportObstacles(json);
        json["triggers"] = StageJson.Holding("trigger", JsonNode.Array(TriggerEntries()));
        json["waterWayInfo"] = PathsOf(waterwayMovePathList);
        if (IceCreatorDatas.Count > 0)
            json["iceCreatorInfo"] = PathsOf(
                IceCreatorDatas.ConvertAll(static creator => string.Join(',', creator.path))
            );
        json["warpGroupInfo"] = Written(warpGroupInfo.Export);
        return StageJson.Holding("stages", StageJson.Holding("stage", json));
    }

    /// <summary>A new object with what the export adds to it.</summary>
    static JsonNode Written(Action<JsonNode> export)
    {
        var json = JsonNode.Object();
        export(json);
        return json;
    }

    /// <summary>
    /// Passes the record on to its writer, so that a list of records can be turned into entries
    /// with one call each.
    /// </summary>
    static JsonNode Written<T>(T record, Action<T, JsonNode> add) => Written(entry => add(record, entry));

    public static void AddBoardData(BoardData tile, JsonNode entry) => tile.Export(entry);

    public static void AddObstacleData(ObstacleData obstacle, JsonNode entry) => obstacle.Export(entry);

    public static void AddTriggerData(TriggerData trigger, JsonNode entry) => trigger.Export(entry);

    /// <summary>
    /// Runs through the triggers anew each time it is enumerated, cell by cell.
    /// </summary>
    IEnumerable<JsonNode> TriggerEntries() =>
        trigger_Dic.Values.SelectMany(static here => here).Select(static trigger => Written(trigger, AddTriggerData));

    static JsonNode PathsOf(List<string> paths)
    {
        // Two paths give "path_count" 2, "path0" and "path1"; the numbers start at 0.
        var json = JsonNode.Object();
        json.SetText("path_count", paths.Count);
        foreach (var (number, path) in paths.Index())
            json[$"path{number}"] = path;
        return json;
    }

    void ExportBlocks(JsonNode json)
    {
        // Fills the cells without a block, so that the three layers have one number per cell and
        // the same position means the same cell in each.
        var none = new BlockData(-1, EBlockType.EMPTY, ECharacterType.NONE);
        var blocks = IndexChecker.DefaultIndices.Select(cell => block_Dic.GetValueOrDefault(cell, none)).ToList();
        var codes = blocks.ConvertAll(LegacyConvertHelper.GetLegacyBlockType);
        json.SetText("layer_block", codes.Select(static code => (int)code.Block));
        json.SetText("layer_block_special", codes.Select(static code => (int)code.Special));
        json.SetText("layer_block_item", blocks.Select(ItemOf));

        // Only added turns and coins carry a number: a coin block with a condition value of 5
        // writes 5, a normal block 0.
        static int ItemOf(BlockData block) =>
            block.Kind is EBlockType.ADD_TURN or EBlockType.ADD_COIN ? block.condition_value : 0;
    }

    void ExportFloor(JsonNode json)
    {
        var cells = IndexChecker.DefaultIndices;
        // Tiles beyond the board's cells are left out; with fewer tiles than cells the layer is
        // shorter.
        var tiles = boardList.Take(cells.Count).ToList();
        json.SetText("layer_board", tiles.Select(LegacyConvertHelper.GetLegacyBoardType));
        // These tiles appear twice: as a code in the layer and as an entry with the rest of their
        // data.
        var entries = tiles
            .Where(static tile => tile.HasCumtomDataForExport)
            .Select(static tile => Written(tile, AddBoardData));
        json["boards"] = StageJson.Holding("board", JsonNode.Array(entries));

        // Cells past the end of the list get the default value, so this layer has its full length
        // even if nothing is hidden.
        json.SetText("layer_hidden_board", cells.Select(cell => layer_hidden_board.ElementAtOrDefault(cell)));
        if (hiddenCarrotInfo.Counts.Count > 0)
            json["hidden_counts"] = Written(hiddenCarrotInfo.Export);
        // Written even when it is 0, while the counts themselves are left out then.
        json.SetText("number_hidden_counts", hiddenCarrotInfo.Counts.Count);
    }

    void ExportObstacles(JsonNode json)
    {
        // Cells that no obstacle covers keep the code 0.
        var codes = new int[EConfig.Screen.BLOCK_TOTAL];
        var entries = JsonNode.Array();
        foreach (var (cell, here) in obstacle_Dic.Where(static there => BlockBoard.IsVaildArea(there.Key)))
        {
            // A cell has room for one code, so one obstacle speaks for it: a glass box or a
            // carpenter wherever it is in the list, otherwise the first. The list must not be
            // empty.
            var named = here.Find(static obstacle => obstacle is GlassBoxData or CarpenterMinionData) ?? here[0];
            var covered = named is MultiIndexObstacleData large ? large.indexList : [cell];
            // A large obstacle puts its code in each of its cells on the board. If two cover the
            // same cell, the one handled later wins. A carpenter over wood with hp 2 writes
            // CARPENTER_MINION + 2.
            foreach (var part in covered.Where(BlockBoard.IsVaildArea))
                codes[part] = CodeOf(named, here);

            // The king has a key of its own in the record and is kept out of the list of
            // obstacles.
            if (named is KingMinionData)
                json[KingKey] = Written(named, AddObstacleData);
            else if (named.HasCumtomDataForExport)
                entries.Add(Written(named, AddObstacleData));
        }
        json.SetText("layer_obstacle", codes);
        json["obstacles"] = StageJson.Holding("obstacle", entries);
    }

    /// <summary>A carpenter and the wood below it share one code.</summary>
    static int CodeOf(ObstacleData obstacle, List<ObstacleData> ofCell) =>
        obstacle is CarpenterMinionData
            ? (int)EObstacleType.CARPENTER_MINION
                + (ofCell.Find(static other => other.Kind == EObstacleType.WOOD)?.hp ?? 0)
            : LegacyConvertHelper.GetLegacyObstacleType(obstacle);
}
