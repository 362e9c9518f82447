namespace Zemvora2.InGame.Data.Obstacles;

// Obstacles that do something when they are hit.

public sealed class BalloonBoxData : ObstacleData
{
    /// <summary>It has let a balloon go for the present explosions.</summary>
    public bool isHit;

    /// <summary>It has done so for two random blocks that were swapped.</summary>
    public bool isRandomHit;
}

/// <summary>Its hp tells how high it burns: at 0 it is out.</summary>
public sealed class BonfireData : ObstacleData
{
    public const int MAX_HP = 4;

    /// <summary>Hit in this turn.</summary>
    public bool isHit;
}

public sealed class WaterTankData() : MultiIndexObstacleData(ESize.TWO_BY_TWO)
{
    public const int BLOW_COUNT = 9;

    public int chargeCount;

    // What has filled it since the blocks last fell.
    public bool hitByNormal;
    public bool hitBySpecial;
}
