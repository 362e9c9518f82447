using ServerStatics;

namespace Zemvora2.ClientDatas;

/// <summary>The level that a player's stars make. The table says at how many stars each level ends.</summary>
public static class StarLevelHelper
{
    /// <summary>By level; the row of level 0 ends at no stars.</summary>
    static readonly List<StarLevel> _starLevels = [];

    /// <summary>The last stage raised the player's level; whoever shows it clears this.</summary>
    public static bool IsLevelUp { get; set; }

    static StarLevelHelper() =>
        App.Resetting += static () =>
        {
            IsLevelUp = false;
            Release();
        };

    public static void Init()
    {
        Release();
        _starLevels.Add(new());
        _starLevels.AddRange(Statics.Instance.star_level.Values);
        _starLevels.Sort(CompareStarLevel);
        if (_starLevels.Count != _starLevels[^1].level + 1)
            Log.Error("[StarLevelHelper.Init] Invalid static datas.");
    }

    public static void Release() => _starLevels.Clear();

    public static int CompareStarLevel(StarLevel one, StarLevel other) => one.level.CompareTo(other.level);

    /// <summary>Counts from 1; past the table's end it is one more than the last. Before <see cref="Init"/> the level stays what it was.</summary>
    public static int GetLevel(int starCount, int previousLevel = 0)
    {
        if (_starLevels.Count == 0)
        {
            Log.Error("[StarLevelHelper.GetLevel] StarLevelHelper is not initialize yet.");
            return previousLevel;
        }
        var level = _starLevels.FindIndex(row => row.exp > starCount);
        return level < 0 ? _starLevels.Count : level;
    }

    /// <summary>Stars gathered within the present level.</summary>
    public static int GetCurrentExp(int level, int starCount) => starCount - EndOf(GetLevel(starCount, level) - 1);

    /// <summary>Stars that the present level spans; past the table's end as many as the last.</summary>
    public static int GetDestExp(int level, int starCount)
    {
        var present = Math.Min(GetLevel(starCount, level), _starLevels.Count - 1);
        return EndOf(present) - EndOf(present - 1);
    }

    static int EndOf(int level) => _starLevels.ElementAtOrDefault(level)?.exp ?? 0;
}
