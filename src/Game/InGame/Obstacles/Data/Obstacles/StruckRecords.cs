namespace Zemvora2.InGame.Data.Obstacles;

// Obstacles that do something when they are hit.

public sealed class HammerData : ObstacleData
{
    public const int UsualDamage = 5;

    public int damage;
    public bool isHitAtThisTurn;

    public override bool HasCumtomDataForExport => true;

    public override void BindCustomData()
    {
        if (damage == 0)
            damage = UsualDamage;
    }

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("damage", damage);
        json["className"] = "HammerObstacleData";
    }
}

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

public sealed class GermData : ObstacleData
{
    /// <summary>How many small germs it scatters.</summary>
    public int create_count;

    public override bool HasCumtomDataForExport => true;

    public override void BindCustomData() => hp = 1;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("create_count", create_count);
        json["className"] = "GermObstacleData";
    }
}

public sealed class BilliardBallData : ObstacleData
{
    public int num;

    /// <summary>The colour of the block that it becomes.</summary>
    public int blockType;

    public override bool HasCumtomDataForExport => true;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json["className"] = "BillardBallObstacleData";
        json.SetText("blockType", blockType);
        json.SetText("num", num);
    }
}

public sealed class SnowManData : ObstacleData
{
    public int block_type;

    /// <summary>After so many turns his balls have melted.</summary>
    public int turn_count;

    public override bool HasCumtomDataForExport => true;

    public override void Export(JsonNode json)
    {
        json.SetText("block_type", block_type);
        json.SetText("turn_count", turn_count);
    }
}

public sealed class WaterTankData() : MultiIndexObstacleData(ESize.TWO_BY_TWO)
{
    public const int BLOW_COUNT = 9;

    public int chargeCount;

    // What has filled it since the blocks last fell.
    public bool hitByNormal;
    public bool hitBySpecial;
}

public sealed class FireworkData : ObstacleData
{
    public enum FireworkType
    {
        Horizontal = 1,
        Vertical = 2,
        Cross = 18,
    }

    public int block_type;

    /// <summary>One hit makes it ready, the second sets it off.</summary>
    public int hitCount { get; set; }
    public bool isHitAtThisTurn { get; set; }

    public FireworkType Shape => (FireworkType)block_type;

    public override bool HasCumtomDataForExport => true;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("block_type", block_type);
        json["className"] = "FireworkObstacleData";
    }
}
