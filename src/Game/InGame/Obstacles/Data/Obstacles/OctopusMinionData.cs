/*
 * Adds to a ranged minion the ranking of the blocks that an octopus grabs. The smaller the number,
 * the dearer the block: triggers, gemstones and billiard balls have 1, special and steel blocks 2,
 * normal ones 3. The list is static, so all records share it.
 */
using static Zemvora2.EBlockType;

namespace Zemvora2.InGame.Data.Obstacles;

public sealed class OctopusMinionData : RangeableMinionData
{
    public const int MAX_ATTACK_COUNT = 7;

    /// <summary>
    /// Entries stand in rising order of their number, as GetPriorityList promises; put a new one
    /// within its group.
    /// </summary>
    static readonly PriorityData[] _priorities =
    [
        PriorityData.Of(TRIGGER_ENERGY, 1),
        PriorityData.Of(TRIGGER_WATER, 1),
        PriorityData.Of(TRIGGER_SNOW_BALL, 1),
        PriorityData.Of(MATCHABLE_GEMSTONE, 1),
        PriorityData.Of(BILLIARD_BALL, 1),
        PriorityData.Of(SPECIAL_BLIV_RANDOM, 2),
        PriorityData.Of(SPECIAL_BLIV_CIRCLE, 2),
        PriorityData.Of(SPECIAL_BLIV_STRIPE_V, 2),
        PriorityData.Of(SPECIAL_BLIV_STRIPE_H, 2),
        PriorityData.Of(STEEL_BLOCK_CIRCLE, 2),
        PriorityData.Of(STEEL_BLOCK_STRIPE_V, 2),
        PriorityData.Of(STEEL_BLOCK_STRIPE_H, 2),
        PriorityData.Of(STEEL_BLOCK_NORMAL, 2),
        PriorityData.Of(NORMAL, 3),
    ];

    public OctopusMinionData() { }

    public OctopusMinionData(OctopusMinionData source)
        : base(source) { }

    /// <summary>What it likes to grab, the dearest first.</summary>
    public static IReadOnlyList<PriorityData> GetPriorityList() => _priorities;
}
