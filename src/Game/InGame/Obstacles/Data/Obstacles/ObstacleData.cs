namespace Zemvora2;

/// <summary>What an obstacle is and how much it still bears.</summary>
public class ObstacleData : BaseData
{
    public int hp;

    public ObstacleData() { }

    public ObstacleData(ObstacleData source) => TakeFieldsOf(source);

    public EObstacleType Kind => (EObstacleType)type;

    /// <summary>Its kind has no record class of its own.</summary>
    public bool IsPlain => GetType() == typeof(ObstacleData);

    /// <summary>Why it can't stand on a board; none when it can.</summary>
    public virtual string? Defect => null;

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

    /// <summary>Whether the code alone tells how much the obstacle bears.</summary>
    public static bool IsStrengthInCode(int code) => ((EObstacleType)code).Has(EObstacleTrait.StrengthInCode);

    /// <summary>Sets kind and strength of a plain record. Whatever stands on the board bears one hit at least.</summary>
    public void SetByCode(int code)
    {
        var kind = (EObstacleType)code;
        var first = ObstacleTraits.FirstLevelOf(kind);
        (type, hp) = kind switch
        {
            _ when IsStrengthInCode(code) => ((int)first, kind - first + 1),
            EObstacleType.ICE_2 => ((int)EObstacleType.ICE_1, 1),
            _ => (code, 1),
        };
    }

    /// <summary>Adds the keys of its entry in a stage file.</summary>
    public virtual void Export(JsonNode json)
    {
        json["id"] = "";
        json.SetText("index", index);
        json.SetText("type", LegacyConvertHelper.GetLegacyObstacleType(this));
    }
}
