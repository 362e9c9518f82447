/*
 * Fills the stage from a parsed stage file: first size, characters, limit and goal, then blocks,
 * floor, obstacles and triggers, then what builds on them. Layers are texts of codes in cell
 * order; kinds that need more take it from entries matched by cell. The order of calls matters:
 * the sizes serve the cell arithmetic, creation is given the goal and the obstacles, and the black
 * hole is given the floor and the triggers. Nothing here empties the lists first, so a second call
 * on the same object would append to them.
 */
using Zemvora2.InGame.Data.Triggers;

namespace Zemvora2;

// Reads the record of a stage file, layer by layer.
partial class LocalStageData
{
    /// <summary>
    /// BindDataByJsonNode compares its key with this one: for the king it takes the given node
    /// whole instead of searching a list for the cell.
    /// </summary>
    const string KingKey = "kingBlivInfo";

    /// <summary>What can't be read is a <see cref="FormatException"/> that names it; then the stage is of no use.</summary>
    public void BindZemvora2LecacyData(JsonNode record)
    {
        worldType = record.IntOf("worldType") == (int)EWorldType.ISLAND ? EWorldType.ISLAND : EWorldType.SPACE;
        index = record.IntOf("index");
        boardSize_h = boardSize_v = record.IntOf("boardSize");
        if (boardSize_h < 1)
            throw new FormatException($"boardSize is '{record["boardSize"].Value}'");
        // Characters count from 1: a blockKind of 4 adds 1, 2, 3 and 4, and 0 adds none.
        for (var kind = 1; kind <= record.IntOf("blockKind"); kind++)
            blockKind.Add((ECharacterType)kind);
        turnLimit = record.IntOf("limit");
        goalInfo.BindLegacyData(record["goal"]);

        // Blocks come before obstacles because a billiard ball with num 1 overwrites the block of
        // its cell. The floor comes before them because carpet rollers append tiles to boardList,
        // while LinkPaths takes boardList[cell] as the tile of that cell.
        ReadBlocks(record);
        ReadFloor(record);
        ReadObstacles(record);
        ReadTriggers(record);
        ReadCreation(record["blockCreation"]);
        ReadBlackHole(record["blackHoleInfo"]);
        warpGroupInfo.BindLegacyData(record["warpGroupInfo"]);
        hiddenCarrotInfo.BindLegacyData(record["hidden_counts"]);
    }

    /// <summary>A layer is a text with one code for each cell.</summary>
    static IEnumerable<(int Cell, int Code)> CodesOf(JsonNode layer) =>
        layer.Value.Length == 0 ? [] : StageText.Ints(layer.Value).Index();

    /// <summary>A single entry may stand without its list.</summary>
    static JsonNode AsList(JsonNode entries) =>
        entries.IsArray ? entries : JsonNode.Array(entries.IsObject ? [entries] : []);

    void ReadBlocks(JsonNode record)
    {
        var blocks = StageText.Ints(record["layer_block"].Value);
        var specials = Beside("layer_block_special");
        var items = Beside("layer_block_item");
        foreach (var (cell, code) in blocks.Index())
            block_Dic[cell] = LegacyConvertHelper.GetBlockDataByLegacyData(cell, code, specials[cell], items[cell]);

        List<int> Beside(string key)
        {
            var codes = StageText.Ints(record[key].Value);
            // Surplus codes are ignored, but too few would make the lookup by cell fail in the
            // middle of the layer.
            if (codes.Count < blocks.Count)
                throw new FormatException($"{key} has {codes.Count} cells, layer_block {blocks.Count}");
            return codes;
        }
    }

    void ReadFloor(JsonNode record)
    {
        var entries = AsList(record["boards"]["board"]);
        // Unlike in the obstacle layer, code 0 is not skipped: one tile for each code keeps the
        // position in the list equal to the cell.
        foreach (var (cell, code) in CodesOf(record["layer_board"]))
            boardList.Add(SetBoardData(code, cell, entries));

        waterwayMovePathList.AddRange(record["waterWayInfo"].NumberedTexts("path"));
        foreach (var path in record["iceCreatorInfo"].NumberedTexts("path"))
        {
            var creator = new IceCreatorData();
            creator.Parse(path);
            IceCreatorDatas.Add(creator);
        }
        layer_hidden_board.AddRange(StageText.ValidInts(record["layer_hidden_board"].Value));
    }

    void ReadObstacles(JsonNode record)
    {
        var entries = AsList(record["obstacles"]["obstacle"]);
        foreach (var (cell, code) in CodesOf(record["layer_obstacle"]).Where(static there => there.Code != 0))
        {
            var kind = ObstacleLayer.ChangeTypeException((EObstacleType)code);
            var obstacle = SetObstacleData((int)kind, cell, entries, record[KingKey]);
            // What a lock holds is stored before the lock itself, which puts it below. When
            // BindExceptionData returns true, it has already stored what replaces the record.
            AddOtherObstacle(obstacle, entries);
            if (!BindExceptionData(obstacle, entries))
                Store(obstacle);
        }
    }

    void ReadTriggers(JsonNode record)
    {
        foreach (var entry in AsList(record["triggers"]["trigger"]).Items)
        {
            if (!entry.IsObject)
                throw new FormatException($"The trigger {entry} is no object");
            // Rewrites the positions in the entry as cells, so an entry may pass through only
            // once; a second pass would divide them again.
            AddTriggerData(entry);
        }
    }

    void ReadCreation(JsonNode creation)
    {
        blockCreationInfo.BindLegacyData(creation, goalInfo, obstacle_Dic, boardSize_h);
        // Both values are needed; with one missing, KidnapCapsuleData keeps what it had.
        if (creation.Has("creationCapsuleTerm") && creation.Has("creationCapsuleCount"))
            KidnapCapsuleData = (creation.IntOf("creationCapsuleTerm"), creation.IntOf("creationCapsuleCount"));
    }

    /// <summary>A broken protector marks each column in which the hole works.</summary>
    void ReadBlackHole(JsonNode node)
    {
        List<int> working = [];
        // This call is given trigger_Dic as well as the list to fill, and the broken protectors
        // are added only after it has returned.
        blackHoleInfo.BindLegacyData(node, boardList, trigger_Dic, working, boardSize_h);
        foreach (var cell in working)
        {
            var broken = new BlackHoleProtectorTriggerData
            {
                index = cell,
                type = (int)ETriggerType.BLACK_HOLE_PROTECTOR,
                protector_type = (int)BlackHoleProtectorTriggerData.ProtectorType.BROKEN,
            };
            AddTo(trigger_Dic, broken);
        }
    }
}
