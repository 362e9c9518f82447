/*
 * Settles a minion's starting health, rates the damage of each kind of removal and writes the
 * stage entry. Hits lower hp, while healthPoint keeps the full amount; BindCustomData brings the
 * two together from whichever was given.
 */
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2;

/// <summary>What a minion still bears, and how much it had.</summary>
public class MinionData : ObstacleData
{
    public enum EAttackDirection
    {
        VERTICAL = 0,
        HORIZONTAL = 1,
    }

    public enum EAttackType
    {
        DEFAULT = 1,
        RANGE = 2,
    }

    public enum EMovingType
    {
        DEFAULT = 0,
        SPECIFIC = 1,
    }

    const int UsualHealth = 30;

    public int healthPoint;

    public MinionData() { }

    public MinionData(MinionData source)
        : base(source) { }

    public override bool HasCumtomDataForExport => true;

    public override void BindCustomData()
    {
        // A positive healthPoint wins over hp. At zero it is filled from hp, so an hp of 12 gives
        // 12, and without a positive hp it becomes 30. A negative one stays as it is.
        if (healthPoint > 0)
            hp = healthPoint;
        else if (healthPoint == 0)
            healthPoint = hp > 0 ? hp : UsualHealth;
    }

    /// <summary>What a removal takes from it. The hammer says itself how hard it strikes.</summary>
    public static int GetDamage(ERemoveBlockInfo kind) =>
        kind switch
        {
            _ when RemoveBlocksInfo.IsNormalExplode(kind) => 3,
            ACTION_SPECIAL_BLOCK => 3,
            EXPLODE_LIGHTNING => 5,
            COMBINE_CIRCLE_CIRCLE => 20,
            ATTACK_HAMMER => 0,
            _ => 10,
        };

    public override void Export(JsonNode json)
    {
        base.Export(json);
        // Writes the full amount and not hp, so damage taken doesn't show in the entry.
        json.SetText("healthPoint", healthPoint);
        json["haveTurn"] = "0";
        json["className"] = "MinionObstacleData";
    }
}
