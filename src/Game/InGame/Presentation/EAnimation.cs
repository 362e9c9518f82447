namespace Zemvora2;

/// <summary>What the board animation queue can play.</summary>
public enum EAnimation
{
    EXPLODE_NORMAL,
    EXPLODE_NORMAL_WITH_RANDOM,
    CREATE_STRIPE,
    CREATE_CIRCLE,
    EXPLODE_SPECIAL,
    EXPLODE_LASTBLIV,
    EXPLODE_RANDOMBLIV_ANOTHER,
    EXPLODE_RANDOMBLIV_RANDOMBLIV,
    EXPLODE_RANDOMBLIV_RANDOMBLIV_END,
    EXPLODE_STRIPE_STRIPE,
    EXPLODE_STRIPE_CIRCLE,
    EXPLODE_CIRCLE_CIRCLE,
    EXPLODE_BY_RBITYPE,
    EXPLODE_BY_LIGHTNING,
    CREATE_SPECIAL_LIGHTNING,
    CREATE_TURN_BLOCK,
    CREATE_WATER_BLOCK_BY_CLOUD,
    CREATE_SNOW_BLOCK_BY_SNOWMAN,
    UPGRADE_MATCHABLE_BLOCK,
    QEP_HAMMER,
    ATTACK_HAMMER,
    IDLE,
}

/// <summary>One item of the board animation queue.</summary>
public sealed class InGameAnimationInfo
{
    public EAnimation id;
    public float time;

    /// <summary>The item's cells; the first one tells equal items apart.</summary>
    public List<int> indexs = [];
    public List<int> targetIndexs = [];
    public object? param;
}
