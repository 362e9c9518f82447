namespace Zemvora2.InGame.Data.Obstacles;

/// <summary>A gate at the end of a way along which things move.</summary>
public class WaterwayGateData : ObstacleData
{
    public const int START_POSITION = 1,
        END_POSITION = 2;
    public const int WARP_ACTIVITY = 2;

    /// <summary>The cell of the gate to which this one belongs; -1 when it makes what comes out of it.</summary>
    [WhenMissing(-1)]
    public int pair = -1;

    /// <summary>To which side things move here: 0 right, 1 down, 2 left, 3 up.</summary>
    public int direction;
    public int activity_type,
        position_type,
        priority;

    /// <summary>The cells of the way, gates included, on the gate where it begins.</summary>
    public List<string> path = [];
    public int create_count;
    public string create_block_type = "",
        create_block_sptype = "",
        create_minion_hp = "",
        create_turn_block = "";
    public List<ObjectCreationData> create_data_list = [];

    /// <summary>How many of them it has made.</summary>
    int create_Count;

    public virtual bool IsCreating => pair < 0 && activity_type != WARP_ACTIVITY;

    public override void BindCustomData() =>
        create_data_list = ObjectCreationData.ReadList(
            create_count,
            create_block_type,
            create_block_sptype,
            create_minion_hp,
            create_turn_block
        );

    /// <summary>The things of its list in turn, over and over; without a list plain blocks.</summary>
    public ObjectCreationData GetBlockCreateInfo() =>
        create_data_list.Count == 0
            ? new(BlockData.CreateNormalRandomData(-1))
            : create_data_list[create_Count++ % create_data_list.Count];
}

public class ConveyorGateData : WaterwayGateData;

/// <summary>A gate in the middle of a belt; its order tells which two belong together.</summary>
public sealed class WarpConveyorGateData : ConveyorGateData
{
    [WhenMissing(-1)]
    public int order = -1;

    public override bool IsCreating => false;
}
