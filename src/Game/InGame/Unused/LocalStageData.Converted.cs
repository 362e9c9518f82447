/*
 * Reads a stage from a record with one list per kind of object, and writes such a record. Bind
 * goes through common data, boards, blocks, obstacles and triggers in turn, and the Create methods
 * choose the class of an entry by its type. ExportZemvora2 goes the other way and shares the entry
 * writers with the stage file export. Binding adds to the collections without clearing them, so it
 * wants an instance that holds no stage yet.
 */
using Zemvora2.InGame.Data.Board;

namespace Zemvora2;

// The converted record, for tools: a list of objects in place of each layer. Goal and rules are written in another form than they are read.
partial class LocalStageData
{
    /// <summary>
    /// The result is true whenever it returns; a repeated block cell comes out as a
    /// FormatException, with the data read so far left in place.
    /// </summary>
    public bool Bind(JsonNode record, EWorldType world)
    {
        BindCommonData(record);
        BindBoardData(record);
        BindBlockData(record);
        BindObstacleData(record);
        BindTriggerData(record);
        return true;
    }

    void BindCommonData(JsonNode record)
    {
        index = record.IntOf("stage_index");
        boardSize_h = record.IntOf("board_size_h");
        boardSize_v = record.IntOf("board_size_v");
        blockKind.AddRange(record["block_kind"].Items.Select(static kind => (ECharacterType)kind.Value.ToInt()));
        turnLimit = record.IntOf("turn_limit");
        goalInfo.Bind(record["goal"]);
        blockCreationInfo.Bind(record["block_creation_info"]);
        blackHoleInfo.Bind(record["black_hole_info"]);
        // The capsule entry is optional; without it KidnapCapsuleData stays as it was.
        if (record.TryGet("kidnap_capsule_info", out var capsules))
            KidnapCapsuleData = (capsules.IntOf("term"), capsules.IntOf("count"));
    }

    void BindBoardData(JsonNode record) => boardList.AddRange(record["boards"].Items.Select(CreateBoardData));

    public static BoardData CreateBoardData(JsonNode entry)
    {
        // The type decides the class, so it is read before anything is bound. Types without a
        // class of their own become a plain BoardData.
        var tile = (EBoardType)entry.IntOf("type") switch
        {
            EBoardType.OBJECT_CREATOR => new ObjectCreatorBoardData(),
            EBoardType.WATERWAY => new WaterwayBoardData(),
            _ => new BoardData(),
        };
        tile.BindBaseInfo(entry);
        tile.BindByJsonNode(entry);
        return tile;
    }

    void BindBlockData(JsonNode record)
    {
        foreach (var entry in record["blocks"].Items)
        {
            var block = new BlockData();
            block.Bind(entry);
            // The cell is known only after Bind, and it is the key here. A cell holds at most one
            // block, so a second one is refused rather than replacing the first.
            if (!block_Dic.TryAdd(block.index, block))
                throw new FormatException($"Cell {block.index} has two blocks");
        }
    }

    void BindObstacleData(JsonNode record)
    {
        // Type 0 means no obstacle, and such entries are skipped before a kind is worked out.
        foreach (var entry in record["obstacles"].Items.Where(static entry => entry.IntOf("type") != 0))
        {
            // The data is made for the kind that ChangeTypeException returns, which needn't be the
            // number in the entry.
            var kind = ObstacleLayer.ChangeTypeException((EObstacleType)entry.IntOf("type"));
            Store(SetObstacleData((int)kind, entry.IntOf(CellKey), entry, king: null));
        }
    }

    void BindTriggerData(JsonNode record)
    {
        // Unlike blocks, triggers may share a cell, since each cell has a list of them.
        foreach (var entry in record["triggers"].Items)
            if (entry.IntOf("type") != (int)ETriggerType.EMPTY)
                AddTo(trigger_Dic, SetTriggerData(entry.IntOf("type"), entry.IntOf(CellKey), entry));
    }

    /// <summary>Does nothing: the record holds no more than the other five read.</summary>
    public void BindEtcData(JsonNode record) { }

    public static TriggerData CreateTriggerData(JsonNode entry)
    {
        var kind = (ETriggerType)entry.IntOf("type");
        // Only the black hole protector gets its data from Kinds; the other types use the plain
        // class.
        var trigger = kind == ETriggerType.BLACK_HOLE_PROTECTOR ? Kinds.NewData(kind) : new TriggerData();
        trigger.BindBaseInfo(entry);
        trigger.BindByJsonNode(entry);
        return trigger;
    }

    public JsonNode ExportZemvora2()
    {
        var json = JsonNode.Object();
        json.SetText("stage_index", index);
        json.SetText("board_size_h", boardSize_h);
        json.SetText("board_size_v", boardSize_v);
        json.SetText("turn_limit", turnLimit);
        json["block_kind"] = JsonNode.Array(blockKind.Select(static kind => StageJson.TextOf((int)kind)));
        json["goal"] = goalInfo.Export();
        json["block_creation_info"] = blockCreationInfo.Export();
        json["black_hole_info"] = blackHoleInfo.Export();
        // The pattern matches only when there is a value, so a stage without capsules gets no
        // entry and reads back the same way.
        if (KidnapCapsuleData is var (term, count))
        {
            var capsules = json["kidnap_capsule_info"] = JsonNode.Object();
            capsules.SetText("term", term);
            capsules.SetText("count", count);
        }

        AddList("blocks", block_Dic.Values.Select(static block => block.Export()));
        AddList("boards", boardList.Select(static tile => Written(tile, AddBoardData)));
        // The lists per cell are flattened here; no position is lost, because each entry carries
        // its own cell.
        AddList("obstacles", obstacle_Dic.Values.SelectMany(static here => here).Select(ConvertedEntryOf));
        AddList("triggers", TriggerEntries());
        return json;

        void AddList(string key, IEnumerable<JsonNode> entries)
        {
            // An empty list leaves its key out of the record altogether.
            if (JsonNode.Array(entries) is { Count: > 0 } list)
                json[key] = list;
        }
    }

    static JsonNode ConvertedEntryOf(ObstacleData obstacle)
    {
        var entry = JsonNode.Object();
        entry.SetText(CellKey, obstacle.index);
        entry.SetText("type", obstacle.type);
        // An hp of 0 or less isn't written, so a missing "hp" stands for none.
        if (obstacle.hp > 0)
            entry.SetText("hp", obstacle.hp);
        AddObstacleData(obstacle, entry);
        return entry;
    }
}
