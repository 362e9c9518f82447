namespace Zemvora2;

/// <summary>Gem stones and space ships: they grow by being matched, and act when they are fully grown.</summary>
public sealed class BlockMatchableObj : Block
{
    public const int MATCHABLE_OBJ_START_CONDITION = 1,
        MATCHABLE_OBJ_SECOND_CONDITION = 2,
        MATCHABLE_OBJ_MAX_CONDITION = 3;

    public override bool IsRemovable => ConditionValue != MATCHABLE_OBJ_SECOND_CONDITION;
    public override bool IsAffectBySpecial => ConditionValue < MATCHABLE_OBJ_SECOND_CONDITION;

    /// <summary>Records count the levels from 0.</summary>
    public override void SetData(BlockData record)
    {
        record.condition_value = Math.Min(record.condition_value + 1, MATCHABLE_OBJ_MAX_CONDITION);
        base.SetData(record);
    }

    public void UpgradeBlock()
    {
        ConditionValue = Math.Min(ConditionValue + 1, MATCHABLE_OBJ_MAX_CONDITION);
        View?.Draw();
        var sound = Type == EBlockType.MATCHABLE_GEMSTONE ? $"upgrade_gemstone{ConditionValue}" : "upgrade_space_ship";
        SoundManager.Instance.Play(sound, ESoundGroup.SFX_INGAME);
    }

    /// <summary>Takes a level back.</summary>
    public void reduceConValue()
    {
        ConditionValue--;
        View?.Draw();
    }
}
