using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Layer;
using static Zemvora2.EObstacleType;

namespace Zemvora2;

// Makes the record of one code on one cell. Entries are a list in which each names its cell, or one such entry alone.
partial class LocalStageData
{
    const string CellKey = "index";

    /// <summary>Fills the record from the entry that has the cell under the key; false when there is none.</summary>
    public bool BindDataByJsonNode(BaseData record, int cell, JsonNode entries, string key)
    {
        if ((key == KingKey ? entries : EntryOf(entries, cell, key)) is not { } entry)
            return false;
        record.BindByJsonNode(entry);
        if (entries.IsArray)
            BindOtherObstacles(record, entry);
        return true;
    }

    static JsonNode? EntryOf(JsonNode entries, int cell, string key = CellKey) =>
        AsList(entries).Items.FirstOrDefault(entry => entry.Has(key) && entry.IntOf(key) == cell);

    public static JsonNode? FindObstacleNode(JsonNode holder, int cell) => EntryOf(holder["obstacle"], cell);

    // --- floor ---------------------------------------------------------------

    public BoardData SetBoardData(int code, int cell, JsonNode entries)
    {
        var record = Kinds.NewData((EBoardType)code);
        var hasEntry = record.GetType() != typeof(BoardData) && record.HaveBindCustomData;
        if (hasEntry && BindDataByJsonNode(record, cell, entries, CellKey) && record.type >= 0)
            return record;

        (record.index, record.type) = (cell, code);
        record.BindCustomData();
        return record;
    }

    /// <summary>The family of a floor code; false for a cell that doesn't exist.</summary>
    public static bool IsMultiType(int code, out EBoardType family)
    {
        family = Board.GetBoardType((EBoardType)code);
        return family != EBoardType.NOT_EXIST;
    }

    /// <summary>Fills a floor record from its code alone, with ice as one kind.</summary>
    public static void ParseBoardSubData(int code, int cell, BoardData record)
    {
        (record.index, record.type) = (cell, code);
        if (Board.GetBoardType(record.Kind) == EBoardType.ICE_TILE)
            (record.type, record.hp) = ((int)EBoardType.ICE_TILE, code - 1);
        else
            record.BindCustomData();
    }

    // --- obstacles -----------------------------------------------------------

    /// <summary>The record has no kind when a larger obstacle covers the cell already, or when it needs an entry and has none.</summary>
    public ObstacleData SetObstacleData(int code, int cell, JsonNode entries, JsonNode? king)
    {
        var record = Kinds.NewData((EObstacleType)code);
        if (CheckObstacleDataBindingException(code))
            (record.index, record.type) = (cell, code);
        else if (record.IsPlain)
            BindObstacleEtcData(record, cell, code, entries);
        else if (record is MultiIndexObstacleData large)
            BindMultiIndexObstacleData(large, cell, entries, king);
        else if (!BindDataByJsonNode(record, cell, entries, CellKey))
            Log.Warning(
                $"Stage {worldType} {index}: {(EObstacleType)code} on cell {cell} has no entry and is left out"
            );
        return record;
    }

    /// <summary>These kinds take nothing from the file: a bonfire never starts lit.</summary>
    public static bool CheckObstacleDataBindingException(int code) =>
        ((EObstacleType)code).Has(EObstacleTrait.AlwaysNew);

    /// <summary>A plain record gets its strength from its code. An entry in the list tells it only where the code doesn't; one given alone always does.</summary>
    public static void BindObstacleEtcData(ObstacleData record, int cell, int code, JsonNode entries)
    {
        record.index = cell;
        record.SetByCode(code);
        if (entries.IsObject)
            record.hp = entries.IntOf("hp", record.hp);
        else if (!ObstacleData.IsStrengthInCode(code) && EntryOf(entries, cell) is { } entry)
            record.hp = Math.Max(1, entry.IntOf("hp"));
    }

    public void BindMultiIndexObstacleData(MultiIndexObstacleData record, int cell, JsonNode entries, JsonNode? king)
    {
        if (CheckAlreadyAddedInMultiIndexObstacle(cell))
            return;
        switch (record)
        {
            case KingMinionData:
                BindDataByJsonNode(record, cell, king ?? JsonNode.Object(), KingKey);
                record.type = (int)KING_MINION;
                break;
            case WaterTankData:
                record.type = (int)WATER_TANK;
                break;
            default:
                BindDataByJsonNode(record, cell, entries, CellKey);
                break;
        }
        record.SetIndexList(cell, boardSize_h);
    }

    public bool CheckAlreadyAddedInMultiIndexObstacle(int cell) =>
        obstacle_Dic
            .Values.SelectMany(static here => here)
            .OfType<MultiIndexObstacleData>()
            .Any(large => large.HasIndex(cell));

    /// <summary>Notes the obstacle that the entry of a lock or a box has inside.</summary>
    public static void BindOtherObstacles(BaseData record, JsonNode entry)
    {
        if (
            record is not LockableObstacleData lockable
            || !entry.TryGet(LockableObstacleData.LockedObjectKey, out var locked)
        )
            return;
        var info = new OtherObstacleInfo();
        info.BindByJsonNode(locked);
        info.nodeName = LockableObstacleData.LockedObjectKey;
        info.Parse();
        lockable.otherObstacleInfos ??= [];
        if (info.emptyBlock == 0)
            lockable.otherObstacleInfos.Add(info);
    }

    /// <summary>Adds what a lockable obstacle holds; it stands below the one that locks it.</summary>
    public void AddOtherObstacle(ObstacleData record, JsonNode entries)
    {
        if (
            record is not LockableObstacleData { otherObstacleInfos: { } infos }
            || EntryOf(entries, record.index) is not { } entry
        )
            return;
        foreach (var info in infos.Where(static info => info.type != 0))
        {
            var kind = ObstacleLayer.ChangeTypeException((EObstacleType)info.type);
            Store(SetObstacleData((int)kind, record.index, entry[info.nodeName], king: null));
        }
    }

    /// <summary>Some obstacles bring other things with them. True when the record has been turned into those and is not stored itself.</summary>
    public bool BindExceptionData(ObstacleData record, JsonNode entries)
    {
        var cell = record.index;
        switch (record)
        {
            case BilliardBallData { Kind: BILLIARD_BALL, num: 1 } first:
                block_Dic[cell] = new(cell, EBlockType.BILLIARD_BALL, (ECharacterType)first.blockType, first.num);
                return true;
            case CarpetRollerData { Kind: CARPET_ROLLER, carpetRoute.Length: > 0 } roller:
                boardList.AddRange(LegacyConvertHelper.GetCarpetTileBoardData(roller, boardSize_v));
                return false;
            case { Kind: >= CARPENTER_WOOD_1 and <= CARPENTER_WOOD_MAX }:
                // A carpenter that stands on the wood it has already put up.
                var carpenter = new CarpenterMinionData();
                if (BindDataByJsonNode(carpenter, cell, entries, CellKey))
                    carpenter.type = (int)CARPENTER_MINION;
                Store(carpenter);
                Store(ObstacleData.CreateObstacleData(WOOD, cell, record.Kind - CARPENTER_WOOD_1 + 1));
                return true;
            default:
                return false;
        }
    }

    void Store(ObstacleData record)
    {
        if (record.Kind > NONE)
            AddTo(obstacle_Dic, record);
    }

    // --- triggers ------------------------------------------------------------

    /// <summary>The positions in the entry are turned into cells.</summary>
    public void AddTriggerData(JsonNode entry)
    {
        var type = LegacyConvertHelper.GetTriggerTypeByLegacyType(entry.IntOf("type"));
        if (type == ETriggerType.EMPTY)
            return;
        int CellOf(string key) => LegacyConvertHelper.GetTriggerIndexByLegacyIndex(type, entry.IntOf(key), boardSize_v);

        var cell = CellOf(CellKey);
        entry[CellKey] = cell;
        if (entry.Has("pair"))
            entry["pair"] = CellOf("pair");

        var record = SetTriggerData((int)type, cell, entry);
        record.type = (int)type;
        AddTo(trigger_Dic, record);
    }

    public TriggerData SetTriggerData(int type, int cell, JsonNode entries)
    {
        var record = Kinds.NewData((ETriggerType)type);
        if (record.GetType() == typeof(TriggerData))
            ParseTriggerSubData(type, cell, record);
        else
            BindDataByJsonNode(record, cell, entries, CellKey);
        return record;
    }

    public static void ParseTriggerSubData(int type, int cell, TriggerData record) =>
        (record.index, record.type) = (cell, type);

    // --- others, and the classes of all kinds --------------------------------

    /// <summary>These kinds have no record class of their own, and nothing in the file.</summary>
    public static BaseData SetOthersData(EOthersType type, int cell, JsonNode entries) => new();

    /// <summary>The class with the kind's name between the front and the end, or none. ICE_1 becomes Ice: the classes of a kind serve all its strengths.</summary>
    public static Type? GetObjectType<T>(T kind, string area, string front, string end)
        where T : notnull
    {
        var words = $"{kind}".Split('_').Where(static word => !char.IsDigit(word[0]));
        var name = string.Concat(words.Select(static word => word[..1] + word[1..].ToLowerInvariant()));
        var game = typeof(LocalStageData).Assembly;
        var found =
            game.GetType($"Zemvora2.{front}{name}{end}") ?? game.GetType($"Zemvora2.InGame.{area}.{front}{name}{end}");
        return found is { IsAbstract: false } ? found : null;
    }
}
