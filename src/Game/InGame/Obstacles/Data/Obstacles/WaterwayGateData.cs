namespace Zemvora2.InGame.Data.Obstacles;

/// <summary>A gate at the end of a way along which things move.</summary>
public class WaterwayGateData : ObstacleData
{
    public const int START_POSITION = 1,
        END_POSITION = 2;
    public const int CREATE_ACTIVITY = 1,
        WARP_ACTIVITY = 2;

    public int path_count;

    /// <summary>The cell of the gate to which this one belongs; -1 when it makes what comes out of it.</summary>
    [WhenMissing(-1)]
    public int pair = -1;

    /// <summary>To which side things move here: 0 right, 1 down, 2 left, 3 up.</summary>
    public int direction;
    public int activity_type;
    public int position_type;
    public int priority;

    /// <summary>The cells of each way, gates included, on the gate where it begins.</summary>
    public List<string>? path;

    /// <summary>How many things the four texts name; 0 when the stage gives the list itself.</summary>
    public int create_count;
    public string create_block_type = "";
    public string create_block_sptype = "";
    public string create_minion_hp = "";
    public string create_turn_block = "";
    public List<ObjectCreationData>? create_data_list;

    /// <summary>How many things it has made.</summary>
    public int create_Count;

    public WaterwayGateData() { }

    public WaterwayGateData(WaterwayGateData source)
        : base(source) => type = (int)EObstacleType.WATERWAY_GATE;

    public override bool HasCumtomDataForExport => true;

    public virtual bool IsCreating => pair < 0;

    /// <summary>Things go in here: no way begins at it.</summary>
    public bool IsEntrance() => path is null;

    public override void BindCustomData()
    {
        if (create_count == 0)
            return;
        var texts = new CreationTexts(
            create_count,
            create_block_type,
            create_block_sptype,
            create_minion_hp,
            create_turn_block
        );
        create_data_list = texts.Read(BlockOf);
    }

    /// <summary>A block of any colour can be special, too.</summary>
    static BlockData BlockOf(int code, int special, int turns)
    {
        var block = LegacyConvertHelper.GetBlockDataByLegacyData(-1, code, special, turns);
        if (code == CreationTexts.AnyColour)
            block.character_type = ECharacterType.RANDOM;
        if (block.Kind == EBlockType.NORMAL && special != (int)ELegacySpecialType.STATE_MAKE_RADOM)
            block.Kind = LegacyConvertHelper.GetBlockTypeByLegacySpecialType(special);
        return block;
    }

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("path_count", path_count);
        json.SetText("pair", pair);
        json.SetText("direction", direction);
        json.SetText("activity_type", activity_type);
        json.SetText("position_type", position_type);
        json.SetText("priority", priority);
        if (path is { Count: > 0 })
            json["path"] = JsonNode.Array(path.Select(JsonNode.Text));
        ObjectCreationData.ExportList(json, create_data_list);
    }
}

public class ConveyorGateData : WaterwayGateData
{
    public ConveyorGateData() { }

    public ConveyorGateData(ConveyorGateData source)
        : base(source) { }
}

/// <summary>A gate in the middle of a belt; its order tells which two belong together.</summary>
public sealed class WarpConveyorGateData : ConveyorGateData
{
    public int order = -1;

    public WarpConveyorGateData() { }

    public WarpConveyorGateData(WarpConveyorGateData source)
        : base(source) { }

    public override bool IsCreating => false;
}

/// <summary>A turtle; its path is the way to its nest.</summary>
public sealed class TurtleData : WaterwayGateData
{
    public TurtleData() { }

    public TurtleData(TurtleData source)
        : base(source) { }
}
