namespace GameServer;

partial class Player
{
    /// <summary>By plan, 1 or 2.</summary>
    public Dictionary<int, CheckIns> CheckIns { get; set; } = [];
}

/// <summary>So many check-ins in the week of the last one, whose day counts from 1970.</summary>
sealed record CheckIns(long LastDay, int Times);
