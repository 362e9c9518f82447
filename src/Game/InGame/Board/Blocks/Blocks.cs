namespace Zemvora2;

public class BlockNormal : Block;

/// <summary>Stripes and circles.</summary>
public sealed class BlockSpecialBliv : BlockNormal;

public sealed class BlockRandomBliv : Block;

public sealed class BlockFireCracker : Block;

public sealed class BlockSteel : Block
{
    public void HitSteel() => View?.Play("hit");
}

public sealed class BlockLightning : Block
{
    /// <summary>It has fired; a lightning block fires once.</summary>
    public bool isUsed;

    public override void SetData(BlockData record)
    {
        base.SetData(record);
        isUsed = false;
    }
}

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

public sealed class BlockBilliardBall : Block
{
    const double TransformSeconds = 0.5;

    /// <summary>Shows its number and colour again.</summary>
    public void Refresh() => View?.Draw();

    public void DisplayTransformAnimation(Action done)
    {
        View?.Play("transform");
        Tween.Run(Object, TransformSeconds, static _ => { }).OnDone(done);
    }
}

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

public sealed class BlockEnergy : BlockTriggerable;

public sealed class BlockWater : BlockTriggerable;

/// <summary>Its condition value, 0 to 99, stands on the ball.</summary>
public sealed class BlockSnowBall : BlockTriggerable
{
    public bool IsMadeAtThisStep { get; set; }

    public void RefreshHp() => View?.Draw();
}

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
    }
}
