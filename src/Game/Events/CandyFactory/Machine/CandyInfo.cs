using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>One candy: a colour, the grade with which it was drawn, and the grade to which its batch has raised it.</summary>
public sealed class CandyInfo
{
    public const int MAX_GRADE = 5;

    public enum EColor
    {
        NONE,
        RED,
        BLUE,
        YELLOW,
        GREEN,
        MAX,
    }

    public EColor color { get; private set; }
    public int originGrade { get; private set; }

    /// <summary>0 for a drawn candy until it is upgraded.</summary>
    public int upgradedGrade { get; private set; }

    /// <summary>It is of its batch's matched colour, and can't be changed.</summary>
    public bool isUpgraded { get; set; }

    /// <summary>The row that it shows now.</summary>
    public CandyFactoryCandy? staticData { get; private set; }

    static IEnumerable<CandyFactoryCandy> Rows => Statics.Instance.candy_factory_candy.Values;

    public static CandyInfo FromId(int id)
    {
        var candy = new CandyInfo();
        candy.SetData(id);
        return candy;
    }

    public static IEnumerable<CandyFactoryCandy> RowsOf(EColor color)
    {
        var name = color.ToString().ToLowerInvariant();
        return Rows.Where(row => row.color == name);
    }

    public static CandyFactoryCandy? GetStaticCandyByColorAndGrade(EColor color, int grade) =>
        RowsOf(color).FirstOrDefault(row => row.grade == grade);

    /// <summary>NONE draws among all colours.</summary>
    public static CandyFactoryCandy? GetRandomStaticCandyInfo(EColor color) =>
        GetRandomStaticCandyInfoByWeight([.. color == EColor.NONE ? Rows : RowsOf(color)]);

    public static CandyFactoryCandy? GetRandomStaticCandyInfoByWeight(List<CandyFactoryCandy>? rows) =>
        rows is null ? null : WeightedPick.From(rows, static row => row.chance);

    public static EColor GetColorFromString(string? text)
    {
        var name = text?.ToUpperInvariant();
        if (name is not null && Enum.IsDefined(typeof(EColor), name))
            return Enum.Parse<EColor>(name);
        Zemvora2Debug.LogError(
            $"[ GameEventMachine_CANDY_FACTORY ] [ GetColorFromString ] can not parse color [{text}]."
        );
        return EColor.NONE;
    }

    /// <summary>Draws a candy of that colour.</summary>
    public void SetData(EColor wanted)
    {
        if (GetRandomStaticCandyInfo(wanted) is not { } row)
        {
            Zemvora2Debug.LogError("[ CandyInfo ] [ SetData ] can not find static candy info.");
            return;
        }
        Take(row);
    }

    public void SetData(int id)
    {
        staticData = Statics.Instance.candy_factory_candy.GetValueOrDefault(id);
        if (staticData is null)
        {
            Zemvora2Debug.LogError("[ CandyInfo ] [ SetData ] can not find static candy id.");
            return;
        }
        Take(staticData);
        upgradedGrade = originGrade;
    }

    /// <summary>Draws another colour for the same grade. Where the table has none, the candy stays as it is.</summary>
    public CandyInfo ChangeCandy()
    {
        var others = Rows.Except(RowsOf(color)).Where(row => row.grade == originGrade);
        if (GetRandomStaticCandyInfoByWeight([.. others]) is { } drawn)
            Take(drawn);
        return this;
    }

    /// <summary>Counts from the origin grade, so a larger bonus replaces a smaller one.</summary>
    public void Upgrade(int value)
    {
        if (value <= 0)
            return;
        isUpgraded = true;
        upgradedGrade = Math.Min(originGrade + value, MAX_GRADE);
        SetStaticDataFromColorAndGrade();
    }

    public void SetStaticDataFromColorAndGrade()
    {
        if (GetStaticCandyByColorAndGrade(color, upgradedGrade) is { } row)
        {
            staticData = row;
            return;
        }
        upgradedGrade = 0;
        Zemvora2Debug.LogError(
            $"[ GameEventMachine_CANDY_FACTORY ] [ SetStaticData ] can not find static candy. color : {color}, grade : {upgradedGrade}"
        );
    }

    void Take(CandyFactoryCandy row)
    {
        staticData = row;
        color = GetColorFromString(row.color);
        originGrade = row.grade;
    }
}
