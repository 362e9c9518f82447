namespace Zemvora2;

/// <summary>A block that takes hits until none are left.</summary>
public abstract class BlockObstacle : Block
{
    public override void OnUpdateData() { }

    public virtual void Hit(ERemoveBlockInfo kind) =>
        ConditionValue = Math.Max(0, ConditionValue - (kind == ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE ? 2 : 1));
}

/// <summary>One that a single hit breaks.</summary>
public abstract class BlockFragile : BlockObstacle
{
    public override void SetData(BlockData record)
    {
        record.condition_value = 1;
        base.SetData(record);
    }
}

public sealed class BlockBorteki : BlockFragile;

/// <summary>Charges for lasers, and keys of energy locks.</summary>
public sealed class BlockBullet : BlockFragile;

public sealed class BlockMagnetic : BlockFragile;

public sealed class BlockMeteolite : BlockObstacle
{
    /// <summary>Stage records may count the hit points from 50.</summary>
    const int RecordOffset = 50;

    public override void SetData(BlockData record)
    {
        if (record.condition_value > RecordOffset)
            record.condition_value -= RecordOffset;
        base.SetData(record);
    }

    public override void Hit(ERemoveBlockInfo kind)
    {
        base.Hit(kind);
        if (ConditionValue > 0)
            View?.Draw();
    }
}
