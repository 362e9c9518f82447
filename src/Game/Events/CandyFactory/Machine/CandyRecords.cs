namespace KZMGameEventMachine;

/// <summary>A batch: five candies in the order in which they are shown.</summary>
public sealed class CandyMadeInfo
{
    public const int CandyCount = 5;

    public List<CandyInfo> candyInfoList { get; init; } = [];
    public CandyUpgradedInfo upgradedInfo { get; set; } = new();
}

/// <summary>The colour that a batch has three times or more, and the positions of its candies.</summary>
public sealed class CandyUpgradedInfo
{
    public CandyInfo.EColor upgradedColor { get; init; }
    public List<int> upgradedIndexList { get; init; } = [];
}

/// <summary>Three places of one colour in a line of the box, the middle one first.</summary>
public sealed class CandyMatchedInfo
{
    public CandyInfo.EColor matchedColor { get; init; }
    public List<int> matchedIndexList { get; init; } = [];
}

/// <summary>The weight with which a batch gets so many candies of one colour.</summary>
public sealed record CandyMatchProb(int matchCount, int prob);

/// <summary>The size of the box.</summary>
public static class CandyBoard
{
    public const int ROW_COUNT = 5,
        COL_COUNT = 5,
        TOTAL_COUNT = ROW_COUNT * COL_COUNT;
}
