namespace Zemvora2.InGame.Data.Obstacles;

// Minions that keep little or nothing of their own, and what they leave on the board.

public sealed class AlienMinionData : RangeableMinionData
{
    public AlienMinionData() { }

    public AlienMinionData(AlienMinionData source)
        : base(source) { }
}

public sealed class NinjaMinionData : RangeableMinionData
{
    public NinjaMinionData() { }

    public NinjaMinionData(NinjaMinionData source)
        : base(source) { }
}

public sealed class IceMinionData : MinionData
{
    public IceMinionData() { }

    public IceMinionData(IceMinionData source)
        : base(source) { }
}

public sealed class StoneMinionData : MinionData
{
    public StoneMinionData() { }

    public StoneMinionData(StoneMinionData source)
        : base(source) { }
}

public sealed class VineMinionData : MinionData
{
    public VineMinionData() { }

    public VineMinionData(VineMinionData source)
        : base(source) { }
}

public sealed class WeedMinionData : MinionData
{
    public WeedMinionData() { }

    public WeedMinionData(WeedMinionData source)
        : base(source) { }
}

public sealed class GreedyMinionData : MinionData
{
    // What its last meal was.
    public int eatenSpecialCount;
    public int eatenNormalCount;

    public GreedyMinionData() { }

    public GreedyMinionData(GreedyMinionData source)
        : base(source) { }
}

public sealed class LupinMinionData : MinionData
{
    /// <summary>Moves that it will give back.</summary>
    public int stolenTurn;

    public LupinMinionData() { }

    public LupinMinionData(LupinMinionData source)
        : base(source) { }
}

public sealed class WaterMinionData : MinionData
{
    /// <summary>An <see cref="MinionData.EAttackDirection"/>.</summary>
    public int attackDirection;

    public WaterMinionData() { }

    public WaterMinionData(WaterMinionData source)
        : base(source) { }
}

/// <summary>One part of the chain that an octopus grows.</summary>
public sealed class OctopusArmData : ObstacleData
{
    public Obstacle? parent;
}

public sealed class VineData : ObstacleData
{
    /// <summary>The minion that grew it.</summary>
    public Obstacle? parent;
}

/// <summary>Goes at the first hit, but pretends to be as strong as the ninja was that made it.</summary>
public sealed class FakeNinjaData : ObstacleData
{
    public enum EStatus
    {
        LOW = 0,
        MEDIUM = 1,
        HIGH = 2,
    }

    public int fakeHp;
    public int maxHp;
    public EStatus status;
}
