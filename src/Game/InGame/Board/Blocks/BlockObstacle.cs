namespace Zemvora2;

/// <summary>A block that takes hits until none are left.</summary>
public abstract class BlockObstacle : Block
{
    public override void OnUpdateData() { }

    public virtual void Hit(ERemoveBlockInfo kind) =>
        ConditionValue = Math.Max(0, ConditionValue - (kind == ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE ? 2 : 1));
}
