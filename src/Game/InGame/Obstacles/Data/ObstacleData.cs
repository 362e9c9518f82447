namespace Zemvora2;

/// <summary>What an obstacle is and how much it still bears.</summary>
public class ObstacleData : BaseData
{
    public int hp;

    public EObstacleType Kind => (EObstacleType)type;

    public static ObstacleData CreateObstacleData(EObstacleType type, int index, int hp) =>
        CreateObstacleData<ObstacleData>(type, index, hp);

    public static T CreateObstacleData<T>(EObstacleType type, int index, int hp)
        where T : ObstacleData, new() =>
        new()
        {
            type = (int)type,
            index = index,
            hp = hp,
        };

    public void Hit(int damage) => hp = Math.Max(0, hp - damage);

    /// <summary>
    /// Takes what the stage file says of an obstacle that something on the board makes: two numbers, whose meaning is the kind's own.
    /// </summary>
    public virtual void SetCreationValues(int value1, int value2, bool isBlackHole) => SetByCode(type);

    /// <summary>False when the stage keeps it in another form. Some kinds also bring floor with them.</summary>
    public virtual bool IsStoredIn(LocalStageData stage) => true;

    /// <summary>Some kinds keep their strength in the code that names them.</summary>
    public void SetByCode(int code)
    {
        switch ((EObstacleType)code)
        {
            case >= EObstacleType.WOOD and <= EObstacleType.WOOD_MAX:
                (type, hp) = ((int)EObstacleType.WOOD, code);
                break;
            case EObstacleType.SPIDER_WEB_1 or EObstacleType.SPIDER_WEB_2:
                (type, hp) = ((int)EObstacleType.SPIDER_WEB_1, code - (int)EObstacleType.SPIDER_WEB_1 + 1);
                break;
            case EObstacleType.ICE_1 or EObstacleType.ICE_2:
                (type, hp) = ((int)EObstacleType.ICE_1, code - (int)EObstacleType.ICE_1 + 1);
                break;
            default:
                (type, hp) = (code, Math.Max(1, hp));
                break;
        }
    }
}

/// <summary>An obstacle that covers several cells.</summary>
public abstract class MultiIndexObstacleData(MultiIndexObstacleData.ESize size) : ObstacleData
{
    public enum ESize
    {
        NONE = 0,
        TWO_BY_TWO = 1,
    }

    public ESize size = size;
    public List<int> indexList = [];

    /// <summary>Places it with its first cell; width is that of the board, the played one if not given.</summary>
    public void SetIndexList(int cell, int? boardWidth = null)
    {
        index = cell;
        var width = boardWidth ?? EConfig.Screen.HORIZONTAL;
        indexList = size == ESize.TWO_BY_TWO ? [cell, cell + 1, cell + width, cell + width + 1] : [];
    }

    public bool HasIndex(int cell) => indexList.Contains(cell);
}

/// <summary>Something else that stands in the cell of a lockable obstacle.</summary>
public sealed class OtherObstacleInfo : BindableData
{
    /// <summary>Under which key of the obstacle's entry it stands.</summary>
    public string nodeName = "";
    public int index;
    public int type;
    public int emptyBlock;
    public int emptyObstacle;

    public void Parse() =>
        type =
            emptyBlock != 0 ? emptyBlock
            : emptyObstacle != 0 ? emptyObstacle
            : type;
}

/// <summary>An obstacle that holds something else under lock.</summary>
public abstract class LockableObstacleData : ObstacleData
{
    public List<OtherObstacleInfo>? otherObstacleInfos;
    protected TileObject? lockedObj;
    public List<Obstacle>? lockableObstacles;

    public void SetLockedObj(TileObject locked)
    {
        lockedObj = locked;
        locked.SetLock(true);
    }

    /// <summary>Finds what it locks, once the whole board stands.</summary>
    public virtual void SetLockedObj(Block?[] blocks, ObstacleLayer obstacles) { }
}
