namespace GameServer;

partial class Player
{
    public CandyFactoryState CandyFactory { get; set; } = new();
}

/// <summary>Lasts for a season. Candies are ids in the table "candy_factory_candy".</summary>
sealed class CandyFactoryState
{
    /// <summary>The batch that waits to be kept, before its bonus.</summary>
    public int[] Batch { get; set; } = [];
    public int[] Box { get; set; } = [];

    /// <summary>Of this batch and of this box. The one try by advert counts <see cref="CandyFactory.AdvertMark"/>.</summary>
    public int Changes { get; set; }
    public int Repacks { get; set; }

    public long CleanEnd { get; set; }

    /// <summary>Makes that were paid with rubies on the day of the last one.</summary>
    public int RubyMakes { get; set; }
    public long LastRubyMake { get; set; }

    /// <summary>By grade, which is also the type of its mission.</summary>
    public Dictionary<int, int> Collected { get; set; } = [];
    public Dictionary<int, int> RewardedSteps { get; set; } = [];
}
