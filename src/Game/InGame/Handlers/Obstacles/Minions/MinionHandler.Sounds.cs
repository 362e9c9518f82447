/*
 * Builds the names of sounds from a minion's kind. The table gives each kind its part of the name
 * and the way its number is found: no number, 1 or 2 by chance, or 1 to 3 by the label of its
 * strength. DieAction plays the hit sound for a minion that survives, and Die plays the other.
 */
using static Zemvora2.EObstacleType;

namespace Zemvora2;

// How each kind cries when it is hit and when it dies.
partial class MinionHandler
{
    enum ECries
    {
        One,
        TwoByChance,
        ThreeByStrength,
    }

    static readonly Dictionary<EObstacleType, (string Name, ECries Cries)> _voices = new()
    {
        [STONE_MINION] = ("stone_minion", ECries.One),
        [WATER_MINION] = ("water_minion", ECries.One),
        [BULL_MINION] = ("bull_minion", ECries.One),
        [VINE_MINION] = ("vine_minion", ECries.TwoByChance),
        [GREEDY_MINION] = ("greedy_minion", ECries.TwoByChance),
        [LUPIN_MINION] = ("lupin_minion", ECries.TwoByChance),
        [ALIEN_MINION] = ("alien_minion", ECries.TwoByChance),
        [CARPENTER_MINION] = ("carpenter_minion", ECries.ThreeByStrength),
        [OCTOPUS_MINION] = ("octopus", ECries.ThreeByStrength),
        [NINJA_MINION] = ("ninja_minion", ECries.ThreeByStrength),
        [ICE_MINION] = ("ice_minion", ECries.ThreeByStrength),
        [WEED_MINION] = ("weed_minion", ECries.ThreeByStrength),
        [FROG_MINION] = ("frog_minion", ECries.ThreeByStrength),
    };

    public static void PlayHitSound(EObstacleType kind, string hpLabel)
    {
        // A kind that isn't in the table is hit in silence.
        if (!_voices.TryGetValue(kind, out var voice))
            return;
        // The arms are tried in order, so only ThreeByStrength reaches the labels; an octopus at
        // LOW gives hit_octopus1.
        var number = (voice.Cries, hpLabel) switch
        {
            (ECries.One, _) => "",
            (ECries.TwoByChance, _) => RandomHelper.Half() ? "1" : "2",
            (_, ObstacleMinion.LOW) => "1",
            (_, ObstacleMinion.MEDIUM) => "2",
            _ => "3",
        };
        Play($"hit_{voice.Name}{number}");
    }

    public static void PlayDieSound(ObstacleMinion minion) =>
        Play(_voices.TryGetValue(minion.Type, out var voice) ? $"explosion_{voice.Name}" : "");
}
