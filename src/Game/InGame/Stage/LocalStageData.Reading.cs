using Zemvora2.InGame.Data.Triggers;

namespace Zemvora2;

// Reads the record of a stage file. What can't be read is a FormatException that names it; then the record is of no use.
public sealed partial class LocalStageData
{
    public static LocalStageData Read(JsonNode record)
    {
        var stage = new LocalStageData();
        stage.BindZemvora2LecacyData(record);
        return stage;
    }

    void BindZemvora2LecacyData(JsonNode record)
    {
        int Number(string key) => record[key].Value.ToInt();

        worldType = Number("worldType") == (int)EWorldType.ISLAND ? EWorldType.ISLAND : EWorldType.SPACE;
        index = Number("index");
        boardSize_h = boardSize_v = Number("boardSize");
        if (boardSize_h < 1)
            throw new FormatException($"boardSize is '{record["boardSize"].Value}'");
        for (var kind = 1; kind <= Number("blockKind"); kind++)
            blockKind.Add((ECharacterType)kind);
        turnLimit = Number("limit");
        goalInfo.BindLegacyData(record["goal"]);

        ReadBlocks(record);
        var tiles = EntriesOf(record["boards"]["board"]);
        foreach (var (cell, code) in Layer(record, "layer_board"))
            boardList.Add(SetBoardData(code, cell, tiles));
        foreach (var path in PathsOf(record["waterWayInfo"]))
            WaterwayMovePaths.Add(CellsOf(path));
        foreach (var path in PathsOf(record["iceCreatorInfo"]))
            IceCreatorDatas.Add(new() { path = StageText.ValidInts(path) });
        layer_hidden_board = StageText.ValidInts(record["layer_hidden_board"].Value);

        var obstacles = EntriesOf(record["obstacles"]["obstacle"]);
        foreach (var (cell, code) in Layer(record, "layer_obstacle", optional: true))
            if (code != 0)
                AddObstacle(code, cell, obstacles, record["kingBlivInfo"]);
        foreach (var trigger in EntriesOf(record["triggers"]["trigger"]))
            AddTriggerData(trigger);

        LinkPaths();

        var creation = record["blockCreation"];
        blockCreationInfo.BindLegacyData(creation, goalInfo, obstacle_Dic, boardSize_h);
        if (creation.Has("creationCapsuleTerm") && creation.Has("creationCapsuleCount"))
            KidnapCapsuleData = (
                creation["creationCapsuleTerm"].Value.ToInt(),
                creation["creationCapsuleCount"].Value.ToInt()
            );
        blackHoleInfo.BindLegacyData(record["blackHoleInfo"], boardList, trigger_Dic, boardSize_h);
        foreach (var cell in blackHoleInfo.blackHoleWorkingIndexList)
            AddTo(
                trigger_Dic,
                cell,
                new BlackHoleProtectorTriggerData
                {
                    index = cell,
                    type = (int)ETriggerType.BLACK_HOLE_PROTECTOR,
                    protector_type = (int)BlackHoleProtectorTriggerData.ProtectorType.BROKEN,
                }
            );
        warpGroupInfo.BindLegacyData(record["warpGroupInfo"]);
        hiddenCarrotInfo.BindLegacyData(record["hidden_counts"]);
    }

    // --- the forms of the record ---------------------------------------------

    /// <summary>A layer is a list with one code for each cell.</summary>
    IEnumerable<(int Cell, int Code)> Layer(JsonNode record, string key, bool optional = false)
    {
        if (optional && !record.Has(key))
            return [];
        var codes = StageText.Ints(record[key].Value);
        if (codes.Count != boardSize_h * boardSize_v)
            throw new FormatException($"{key} has {codes.Count} cells, the board {boardSize_h * boardSize_v}");
        return codes.Index();
    }

    /// <summary>A single entry may stand without its list.</summary>
    static IReadOnlyList<JsonNode> EntriesOf(JsonNode node) =>
        node.IsArray ? node.Items
        : node.IsObject ? [node]
        : [];

    static JsonNode? EntryOf(IReadOnlyList<JsonNode> entries, int cell) =>
        entries.FirstOrDefault(entry => entry.TryGet("index", out var index) && index.Value.ToInt() == cell);

    static IEnumerable<string> PathsOf(JsonNode node)
    {
        for (var n = 0; node.TryGet($"path{n}", out var path); n++)
            yield return path.Value;
    }

    static void AddTo<T>(Dictionary<int, List<T>> cells, int cell, T item)
    {
        if (!cells.TryGetValue(cell, out var here))
            cells[cell] = here = [];
        here.Add(item);
    }

    // --- blocks and floor ----------------------------------------------------

    void ReadBlocks(JsonNode record)
    {
        var specials = Layer(record, "layer_block_special").ToList();
        var items = Layer(record, "layer_block_item").ToList();
        foreach (var (cell, code) in Layer(record, "layer_block"))
            block_Dic[cell] = LegacyConvertHelper.GetBlockDataByLegacyData(
                cell,
                code,
                specials[cell].Code,
                items[cell].Code
            );
    }

    static BoardData SetBoardData(int code, int cell, IReadOnlyList<JsonNode> entries)
    {
        var record = Kinds.NewData((EBoardType)code);
        (record.index, record.type) = (cell, code);
        if (record.GetType() == typeof(BoardData))
            return record;
        if (!record.HaveBindCustomData)
            record.BindCustomData();
        else if (EntryOf(entries, cell) is { } entry)
        {
            record.BindByJsonNode(entry);
            if (record.type < 0)
                record.type = code;
        }
        return record;
    }

    // --- obstacles -----------------------------------------------------------

    void AddObstacle(int code, int cell, IReadOnlyList<JsonNode> entries, JsonNode king)
    {
        if (code is >= (int)EObstacleType.CARPENTER_WOOD_1 and <= (int)EObstacleType.CARPENTER_WOOD_MAX)
        {
            // A carpenter that stands on the wood it has already put up.
            if (EntryOf(entries, cell) is { } entry)
            {
                var carpenter = Kinds.NewData(EObstacleType.CARPENTER_MINION);
                carpenter.BindByJsonNode(entry);
                (carpenter.index, carpenter.type) = (cell, (int)EObstacleType.CARPENTER_MINION);
                AddTo(obstacle_Dic, cell, carpenter);
            }
            AddTo(
                obstacle_Dic,
                cell,
                ObstacleData.CreateObstacleData(
                    EObstacleType.WOOD,
                    cell,
                    code - (int)EObstacleType.CARPENTER_WOOD_1 + 1
                )
            );
            return;
        }

        if (SetObstacleData(code, cell, EntryOf(entries, cell), king) is not { } record)
            return;
        AddOtherObstacle(record, EntryOf(entries, cell), king);
        if (record.IsStoredIn(this))
            AddTo(obstacle_Dic, record.index, record);
    }

    /// <summary>None when a larger obstacle already covers the cell, or when the kind needs an entry and has none.</summary>
    ObstacleData? SetObstacleData(int code, int cell, JsonNode? entry, JsonNode king)
    {
        var kind = Kinds.DataKey((EObstacleType)code);
        var record = Kinds.NewData(kind);
        (record.index, record.type) = (cell, code);
        if (record.GetType() == typeof(ObstacleData))
        {
            record.SetByCode(code);
            if (entry is not null && entry.TryGet("hp", out var hp))
                record.hp = hp.Value.ToInt();
            return record;
        }
        if (record is MultiIndexObstacleData large)
        {
            if (
                obstacle_Dic.Values.Any(there =>
                    there.Exists(other => other is MultiIndexObstacleData covers && covers.HasIndex(cell))
                )
            )
                return null;
            if (kind == EObstacleType.KING_MINION)
                record.BindByJsonNode(king);
            else if (entry is not null)
                record.BindByJsonNode(entry);
            record.type = (int)kind;
            large.SetIndexList(cell, boardSize_h);
            return record;
        }
        if (entry is null && kind is EObstacleType.BALLOON_BOX or EObstacleType.BONFIRE)
            return record;
        if (entry is null)
        {
            Log.Warning(
                $"Stage {worldType} {index}: {(EObstacleType)code} on cell {cell} has no entry and is left out"
            );
            return null;
        }
        record.BindByJsonNode(entry);
        record.index = cell;
        return record.type > 0 ? record : null;
    }

    /// <summary>Adds what a lockable obstacle holds; it stands below the one that locks it.</summary>
    void AddOtherObstacle(ObstacleData record, JsonNode? entry, JsonNode king)
    {
        if (record is not LockableObstacleData || entry is null || !entry.TryGet("lockedObject", out var locked))
            return;
        var info = new OtherObstacleInfo();
        info.BindByJsonNode(locked);
        info.Parse();
        if (
            info.emptyBlock != 0
            || info.type <= 0
            || SetObstacleData(info.type, record.index, locked, king) is not { } inner
        )
            return;
        if (locked.TryGet("hp", out var hp))
            inner.hp = hp.Value.ToInt();
        AddTo(obstacle_Dic, inner.index, inner);
    }

    // --- triggers ------------------------------------------------------------

    void AddTriggerData(JsonNode entry)
    {
        var type = LegacyConvertHelper.GetTriggerTypeByLegacyType(entry["type"].Value.ToInt());
        if (type == ETriggerType.EMPTY)
            return;
        int CellOf(string key) =>
            LegacyConvertHelper.GetTriggerIndexByLegacyIndex(type, entry[key].Value.ToInt(), boardSize_v);

        var record = Kinds.NewData(type);
        if (record.GetType() != typeof(TriggerData))
            record.BindByJsonNode(entry);
        (record.index, record.type) = (CellOf("index"), (int)type);
        if (record is WarpTriggerData warp)
            warp.pair = entry.Has("pair") ? CellOf("pair") : -1;
        AddTo(trigger_Dic, record.index, record);
    }
}
