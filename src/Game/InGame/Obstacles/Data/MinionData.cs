using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2
{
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

        public override void BindCustomData()
        {
            if (healthPoint <= 0)
                healthPoint = hp > 0 ? hp : UsualHealth;
            hp = healthPoint;
        }

        public override void SetCreationValues(int value1, int value2, bool isBlackHole)
        {
            healthPoint = value1;
            BindCustomData();
        }

        /// <summary>How it looks and sounds: "high", "medium" or "low".</summary>
        public virtual string GetHPLabel() =>
            hp > 2 * (healthPoint / 3) ? "high"
            : hp > healthPoint / 3 ? "medium"
            : "low";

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
    }

    /// <summary>A minion that reaches every cell, or those that its stage lists.</summary>
    public class RangeableMinionData : MinionData
    {
        [WhenMissing((int)EAttackType.DEFAULT)]
        public int attackType = (int)EAttackType.DEFAULT;
        public int attackCount;
        public string attackListRange = "";

        public bool IsRanged => attackType == (int)EAttackType.RANGE;

        public IReadOnlyList<int> GetRange() =>
            IsRanged ? StageText.Cells(attackListRange) : IndexChecker.DefaultIndices;
    }
}

namespace Zemvora2.InGame.Data.Obstacles
{
    public sealed class OctopusMinionData : RangeableMinionData
    {
        public const int MAX_ATTACK_COUNT = 7;
    }

    /// <summary>One part of the chain that an octopus grows.</summary>
    public sealed class OctopusArmData : ObstacleData
    {
        public Obstacle? parent;
    }

    /// <summary>Goes at the first hit, but pretends to be as strong as the ninja was that made it.</summary>
    public sealed class FakeNinjaData : MinionData
    {
        public int fakeHp;

        public override void BindCustomData() => hp = 1;

        public override string GetHPLabel() => new MinionData { hp = fakeHp, healthPoint = healthPoint }.GetHPLabel();
    }

    public sealed class BullMinionData : RangeableMinionData
    {
        static readonly EDirection[] _ways =
        [
            EDirection.TOP,
            EDirection.TOP,
            EDirection.BOTTOM,
            EDirection.LEFT,
            EDirection.RIGHT,
        ];

        /// <summary>It runs in the ways that its stage lists, one after the other; one that the king has called has no list and goes round.</summary>
        public EDirection GetDirection()
        {
            var codes = StageText.ValidInts(attackListRange) is { Count: > 0 } listed ? listed : [1, 4, 2, 3];
            return _ways.ElementAtOrDefault(codes[attackCount % codes.Count]);
        }
    }

    public sealed class CarpenterMinionData : MinionData
    {
        const int DIRECTION_DELTA = 1000;

        /// <summary>An <see cref="MinionData.EMovingType"/>.</summary>
        public int movingType;

        /// <summary>The ways it goes, one after the other; a way is an <see cref="EDirection"/> and a thousand.</summary>
        public string positions = "";
        public int currPositionIndex;

        public EDirection GetNextWay()
        {
            var ways = StageText.ValidInts(positions);
            if (ways.Count > 0)
                return (EDirection)(ways[currPositionIndex++ % ways.Count] - DIRECTION_DELTA);
            KzmDebug.LogError($"The carpenter on cell {index} has no ways to go");
            return EDirection.NONE;
        }
    }

    public sealed class WaterMinionData : MinionData
    {
        /// <summary>An <see cref="MinionData.EAttackDirection"/>.</summary>
        public int attackDirection;

        public override void SetCreationValues(int value1, int value2, bool isBlackHole)
        {
            base.SetCreationValues(value1, value2, isBlackHole);
            attackDirection = value2;
        }
    }

    public sealed class LupinMinionData : MinionData
    {
        /// <summary>Moves that it will give back.</summary>
        public int stolenTurn;
    }

    public sealed class FrogMinionData : MinionData
    {
        public override string GetHPLabel() => hp > healthPoint / 2 ? "high" : "low";
    }
}
