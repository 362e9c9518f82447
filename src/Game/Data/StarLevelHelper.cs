namespace Zemvora2.ClientDatas;

/// <summary>The level that a player's stars make. The table says at how many stars each level ends.</summary>
public static class StarLevelHelper
{
    /// <summary>The last stage raised the player's level; whoever shows it clears this.</summary>
    public static bool IsLevelUp { get; set; }

    static StarLevelHelper() => App.Resetting += static () => IsLevelUp = false;

    static int[] Ends => [0, .. Statics.Instance.star_level.Values.Select(row => row.exp).Order()];

    /// <summary>Counts from 1; past the table's end it is one more than the last.</summary>
    public static int GetLevel(int starCount) => Ends.Count(end => end <= starCount);

    /// <summary>Stars gathered within the present level.</summary>
    public static int GetCurrentExp(int starCount) => starCount - Ends[GetLevel(starCount) - 1];

    /// <summary>Stars that the present level spans; past the table's end as many as the last.</summary>
    public static int GetDestExp(int starCount)
    {
        var ends = Ends;
        var level = Math.Min(GetLevel(starCount), ends.Length - 1);
        return level < 1 ? 0 : ends[level] - ends[level - 1];
    }
}
