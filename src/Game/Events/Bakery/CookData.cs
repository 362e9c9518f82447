namespace Zemvora2;

/// <summary>A recipe in the list from which an oven is filled.</summary>
public sealed class CookData
{
    public int Index { get; set; } = -1;
    public int CookId { get; init; } = -1;
    public bool CanCooking { get; init; }
    public bool Selected { get; set; }
    public ItemIdsData[] Materials { get; init; } = [];

    /// <summary>For each material, whether the player has enough of it.</summary>
    public bool[] IsInEnoughs { get; init; } = [];

    /// <summary>If it goes into the oven now, it is done before the contest ends.</summary>
    public bool IsReadyInTime { get; init; }

    /// <summary>Seconds.</summary>
    public int CookTime { get; init; }
    public int Score { get; init; }
}
