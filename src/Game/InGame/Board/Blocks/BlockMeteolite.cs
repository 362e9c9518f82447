/*
 * Takes as many hits as its condition value allows, with a sound at each hit and a new picture
 * while points remain.
 */
namespace Zemvora2;

public sealed class BlockMeteolite : BlockObstacle
{
    /// <summary>Stage records may count the hit points from 50.</summary>
    const int RecordOffset = 50;

    public override void SetData(BlockData record)
    {
        // Only values above 50 are reduced: 53 becomes 3, but 50 stays 50.
        if (record.condition_value > RecordOffset)
            record.condition_value -= RecordOffset;
        base.SetData(record);
    }

    public override void Hit(ERemoveBlockInfo kind)
    {
        base.Hit(kind);
        SoundManager.Instance.Play("meteolite_explosion", ESoundGroup.SFX_INGAME);
        // base.Hit has already lowered the value, so the last hit draws nothing.
        if (ConditionValue > 0)
            View?.Draw();
    }
}
