namespace Zemvora2.InGame.Data.Obstacles;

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

    /// <summary>A bull that the king has called has no list of ways.</summary>
    static readonly EAttackDirection[] _round =
    [
        EAttackDirection.TOP,
        EAttackDirection.RIGHT,
        EAttackDirection.BOTTOM,
        EAttackDirection.LEFT,
    ];

    /// <summary>The way of its present run.</summary>
    public EDirection currDirection;

    public BullMinionData() { }

    public BullMinionData(BullMinionData source)
        : base(source) { }

    /// <summary>It runs in the ways that its stage lists, one after the other.</summary>
    public EDirection GetDirection()
    {
        var listed = StageText.ValidInts(attackListRange);
        var way =
            listed.Count > 0
                ? (EAttackDirection)listed[attackCount % listed.Count]
                : _round[attackCount % _round.Length];
        return way switch
        {
            EAttackDirection.BOTTOM => EDirection.BOTTOM,
            EAttackDirection.LEFT => EDirection.LEFT,
            EAttackDirection.RIGHT => EDirection.RIGHT,
            _ => EDirection.TOP,
        };
    }
}
