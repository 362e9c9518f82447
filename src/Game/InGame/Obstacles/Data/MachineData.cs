namespace Zemvora2.InGame.Data.Obstacles;

// Obstacles that gather until they act.

/// <summary>Opens when enough blocks of its colour have gone, and makes special blocks around it.</summary>
public sealed class SlotBoxData : ObstacleData
{
    public enum ECreateType
    {
        NONE,
        HORIZONTAL,
        VERTICAL,
        CIRCLE,
        RANDOM,
    }

    public enum ECreateDir
    {
        NONE,
        HORIZONTAL,
        VERTICAL,
        CIRCLE,
    }

    /// <summary>Which special block it makes, and where.</summary>
    public int createType,
        createDir;

    /// <summary>The colour that it counts.</summary>
    public int matchType;
    public int chargeCount;

    /// <summary>How many are missing.</summary>
    public int currChargeCount;

    public override void BindCustomData() => ResetCurrChargeCount();

    public void ResetCurrChargeCount() => currChargeCount = chargeCount;
}

public sealed class SteamMachineData : ObstacleData
{
    enum Direction
    {
        Top = 1,
        Bottom,
        Left,
        Right,
    }

    const int Strength = 3;

    public string direction = "",
        steam_index = "";

    public override void BindCustomData() => hp = Strength;

    /// <summary>The cells that it keeps under steam.</summary>
    public List<int> SteamIndexList => StageText.Cells(steam_index);
    public float Degrees =>
        (Direction)StageText.Ints(direction).FirstOrDefault() switch
        {
            Direction.Bottom => 180,
            Direction.Left => 90,
            Direction.Right => -90,
            _ => 0,
        };
}

public sealed class SnowManData : ObstacleData
{
    public int block_type;

    /// <summary>After so many turns his balls have melted.</summary>
    public int turn_count;
}

public sealed class WaterTankData() : MultiIndexObstacleData(ESize.TWO_BY_TWO)
{
    public const int BLOW_COUNT = 9;

    public int chargeCount;

    /// <summary>What has filled it since the blocks last fell.</summary>
    public bool hitByNormal,
        hitBySpecial;
}

public sealed class LazerData : ObstacleData
{
    enum ELazerDir
    {
        NONE,
        UP,
        RIGHT,
        DOWN,
        LEFT,
    }

    public const int MAX = 3;

    public int direction;
    public int charge;

    public EDir GetConvertedDirection() =>
        (ELazerDir)direction switch
        {
            ELazerDir.UP => EDir.UP,
            ELazerDir.RIGHT => EDir.RIGHT,
            ELazerDir.DOWN => EDir.DOWN,
            ELazerDir.LEFT => EDir.LEFT,
            _ => EDir.NONE,
        };
}

/// <summary>Shows one colour after the other; only what has that colour, or a blast, takes a floor from it.</summary>
public sealed class RainbowDiceData : ObstacleData
{
    public string block_types = "";
    public int floor;
    public ECharacterType currType;
    public int currTypeIndex;

    /// <summary>RANDOM stands for any.</summary>
    public List<ECharacterType> typeList = [];

    public override void BindCustomData()
    {
        hp = Math.Max(1, floor);
        typeList = [.. StageText.ValidInts(block_types).Select(static colour => (ECharacterType)colour)];
        if (typeList.Count > 0)
            return;
        KzmDebug.LogWarning("A rainbow dice without colours is left out");
        type = (int)EObstacleType.NONE;
    }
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
    public int hitCount;
    public bool isHitAtThisTurn;

    public FireworkType Shape => (FireworkType)block_type;
}
