namespace Zemvora2;

/// <summary>A block that leaves the board when it comes to stand above an end point.</summary>
public abstract class BlockTriggerable : Block
{
    /// <summary>It has reached its goal.</summary>
    public bool IsTriggered { get; set; }

    /// <summary>Where the fall began that takes it to its goal.</summary>
    public int TriggerFromIndex { get; set; }

    public static void SetArrived(Block block) => ((BlockTriggerable)block).IsTriggered = true;

    public static bool IsArrived(Block block) => ((BlockTriggerable)block).IsTriggered;

    public static void SetTriggerFromIndex(Block block, int index) =>
        ((BlockTriggerable)block).TriggerFromIndex = index;

    public static int GetTriggerFromIndex(Block block) => ((BlockTriggerable)block).TriggerFromIndex;

    public override void SetData(BlockData record)
    {
        base.SetData(record);
        (IsTriggered, TriggerFromIndex) = (false, 0);
    }
}
