/*
 * Holds a minion's list of ways and its ranking of the cells it likes. The text in positions is
 * read as a ring: GetNextWay takes the entry at currPositionIndex and then moves that counter on,
 * so each call changes the record. The ranking is static and the same for every record.
 */
using static Zemvora2.EBlockType;

namespace Zemvora2.InGame.Data.Obstacles;

public sealed class CarpenterMinionData : MinionData
{
    /// <summary>
    /// Stands on top of each direction in positions, so 1002 means the direction whose value is 2.
    /// </summary>
    public const int DIRECTION_DELTA = 1000;

    static readonly PriorityData[] _priorities =
    [
        PriorityData.EmptyCell,
        PriorityData.Of(TRIGGER_ENERGY, 1),
        PriorityData.Of(TRIGGER_WATER, 1),
        PriorityData.Of(TRIGGER_SNOW_BALL, 1),
        PriorityData.Of(MATCHABLE_GEMSTONE, 1),
        PriorityData.Of(SPECIAL_BLIV_RANDOM, 2),
        PriorityData.Of(SPECIAL_BLIV_CIRCLE, 2),
        PriorityData.Of(SPECIAL_BLIV_STRIPE_V, 2),
        PriorityData.Of(SPECIAL_BLIV_STRIPE_H, 2),
        PriorityData.Of(EObstacleType.WOOD, hp: 1, 3),
        PriorityData.Of(EObstacleType.WOOD, hp: 2, 3),
        PriorityData.Of(EObstacleType.WOOD, hp: 3, 3),
        PriorityData.Of(EObstacleType.WOOD, hp: 4, 3),
        PriorityData.Of(NORMAL, 4),
    ];

    /// <summary>The ways it goes, one after the other; a way is an <see cref="EDirection"/> and a thousand.</summary>
    public string positions = "";

    /// <summary>An <see cref="MinionData.EMovingType"/>.</summary>
    public int movingType;
    public int currPositionIndex;

    public CarpenterMinionData() { }

    public CarpenterMinionData(CarpenterMinionData source)
        : base(source) { }

    /// <summary>Where it likes to go, the dearest first.</summary>
    public static IReadOnlyList<PriorityData> GetPriorityList() => _priorities;

    /// <summary>
    /// Needs at least one number in positions, since a remainder by zero throws. With two ways, the
    /// third call reads entry 2 % 2 = 0 and begins again.
    /// </summary>
    public EDirection GetNextWay()
    {
        var ways = StageText.Ints(positions);
        return (EDirection)(ways[currPositionIndex++ % ways.Count] - DIRECTION_DELTA);
    }
}
