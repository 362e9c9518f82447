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

    /// <summary>The best score of a player at the end of each hour in which it rose. Rivals chase it when they sit down later.</summary>
    public Dictionary<long, long> Leads { get; set; } = [];

    public long LeadBefore(long time) =>
        Leads.Where(lead => lead.Key < HourOf(time)).Select(lead => lead.Value).DefaultIfEmpty().Max();

    public void AddLead(long score, long time)
    {
        if (score > Leads.Values.DefaultIfEmpty().Max())
            Leads[HourOf(time)] = score;
    }

    static long HourOf(long time) => time / (long)TimeSpan.MillisecondsPerHour;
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
