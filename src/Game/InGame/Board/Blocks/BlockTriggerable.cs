namespace Zemvora2;

/// <summary>A block that leaves the board when it comes to stand above an end point.</summary>
public abstract class BlockTriggerable : Block
{
    /// <summary>It has reached its goal.</summary>
    public bool IsTriggered { get; set; }

    public override void SetData(BlockData record)
    {
        base.SetData(record);
        IsTriggered = false;
    }
}
