namespace Zemvora2.InGame.Data.Obstacles;

// Obstacles that remember how they were hit.

public sealed class HammerData : ObstacleData
{
    const int UsualDamage = 5;

    public int damage;
    public bool isHitAtThisTurn;

    public override void BindCustomData()
    {
        if (damage == 0)
            damage = UsualDamage;
    }
}

public sealed class BalloonBoxData : ObstacleData
{
    /// <summary>It has let a balloon go for the present explosions.</summary>
    public bool isHit;
}

/// <summary>Its hp tells how high it burns: at 0 it is out.</summary>
public sealed class BonfireData : ObstacleData
{
    public const int MAX_HP = 4;

    /// <summary>Hit in this turn.</summary>
    public bool isHit;
}

public sealed class GermData : ObstacleData
{
    /// <summary>How many small germs it scatters.</summary>
    public int create_count;

    public override void BindCustomData() => hp = 1;
}

public sealed class BilliardBallData : ObstacleData
{
    public int num;

    /// <summary>The colour of the block that it becomes.</summary>
    public int blockType;
}
