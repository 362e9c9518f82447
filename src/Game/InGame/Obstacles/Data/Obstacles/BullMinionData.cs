namespace Zemvora2.InGame.Data.Obstacles;

/// <summary>Its attackListRange holds no cells, but the ways in which it runs, one after the other.</summary>
public sealed class BullMinionData : RangeableMinionData
{
    public new enum EAttackDirection
    {
        NONE = 0,
        TOP = 1,
        BOTTOM = 2,
        LEFT = 3,
        RIGHT = 4,
    }

    /// <summary>The way of its present run.</summary>
    public EDirection currDirection;

    public BullMinionData() { }

    public BullMinionData(BullMinionData source)
        : base(source) { }
}
