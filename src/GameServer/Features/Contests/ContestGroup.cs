namespace GameServer;

/// <summary>Those who are ranked against each other for a season. Invented rivals hold the seats that no player has taken.</summary>
sealed class ContestGroup
{
    public int Size { get; set; }

    /// <summary>With the clock, all that the rivals' names and scores follow from.</summary>
    public int Seed { get; set; }
    public long RivalsStart { get; set; }

    /// <summary>In the order of their seats.</summary>
    public List<ContestMember> Players { get; set; } = [];
}

sealed class ContestMember
{
    public long PlayerId { get; set; }
    public long Score { get; set; }

    /// <summary>When the score was reached; of equal scores the earlier ranks higher.</summary>
    public long Reached { get; set; }
}

/// <summary>The group of a season that takes the next player.</summary>
sealed class ContestDoor
{
    public int Group { get; set; }
}
