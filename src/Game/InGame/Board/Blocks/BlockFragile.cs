namespace Zemvora2;

/// <summary>One that a single hit breaks.</summary>
public abstract class BlockFragile : BlockObstacle
{
    public override void SetData(BlockData record)
    {
        record.condition_value = 1;
        base.SetData(record);
    }
}
