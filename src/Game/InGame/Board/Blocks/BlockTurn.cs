namespace Zemvora2;

/// <summary>Gives turns when it goes.</summary>
public sealed class BlockTurn : Block
{
    /// <summary>Its turns have been given already.</summary>
    public bool isTurnAdded;

    public override void SetData(BlockData record)
    {
        if (record.condition_value == 0)
            record.condition_value = 3;
        base.SetData(record);
        isTurnAdded = false;
    }
}
