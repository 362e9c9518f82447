/*
 * Carries the outcome of a stage as a loose bag of numbers and flags, filled through chained
 * setters and read with a fallback that the caller supplies. It also grades a clear against the
 * player's earlier best: an old score below 1 counts as a first clear whatever the stars say, and
 * otherwise only a higher star count is an improvement.
 */
namespace Zemvora2;

public enum EStageClearType
{
    Defeat = 0,
    Clear_SameStars = 1,
    Clear_PlusStars = 2,
    Clear_First = 3,

    /// <summary>Left before its end.</summary>
    Out = 4,
}

/// <summary>What came of a stage. Whoever holds it may read and add values.</summary>
public sealed class GameResult
{
    public enum EKey
    {
        StageId,
        Season,
        ClearType,
        IsFirstGameToday,
        IsExit,
        Score,
        StarCount,
        RandomBlivCount,
        StraightBlivCount,
        CircleBlivCount,
        SpaceShipCount,
        RemainingTurn,
    }

    /// <summary>
    /// Numbers and flags are stored apart, so a value set as a flag is not found when read as a
    /// number.
    /// </summary>
    readonly Dictionary<EKey, int> _numbers = [];
    readonly Dictionary<EKey, bool> _flags = [];

    public GameResult() { }

    public GameResult(int season, int stageId, int clearType, int score, int starCount) =>
        Set(EKey.Season, season)
            .Set(EKey.StageId, stageId)
            .Set(EKey.ClearType, clearType)
            .Set(EKey.Score, score)
            .Set(EKey.StarCount, starCount);

    /// <summary>How a clear counts for a player whose best before was this.</summary>
    public static EStageClearType CompareWithBest(int oldScore, int oldStars, int stars) =>
        oldScore < 1 ? EStageClearType.Clear_First
        : oldStars < stars ? EStageClearType.Clear_PlusStars
        : EStageClearType.Clear_SameStars;

    /// <summary>
    /// Overwrites an earlier value and returns this same object, so that calls can be chained.
    /// </summary>
    public GameResult Set(EKey key, int value)
    {
        _numbers[key] = value;
        return this;
    }

    public GameResult Set(EKey key, bool value)
    {
        _flags[key] = value;
        return this;
    }

    /// <summary>
    /// The fallback tells a value that was never set from a stored 0.
    /// </summary>
    public int Get(EKey key, int missing) => _numbers.GetValueOrDefault(key, missing);

    public bool Get(EKey key, bool missing) => _flags.GetValueOrDefault(key, missing);
}
