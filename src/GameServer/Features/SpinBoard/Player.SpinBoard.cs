namespace GameServer;

partial class Player
{
    public SpinBoardState SpinBoard { get; set; } = new();

    /// <summary>That of the season before. A clock that was wrong for a while leads back to it.</summary>
    public SpinBoardState? OtherSpinBoard { get; set; }
}

/// <summary>Coins and spins last for a season, missions for a day.</summary>
sealed class SpinBoardState
{
    public int Season { get; set; }
    public int Day { get; set; }
    public int Coins { get; set; }
    public int Spins { get; set; }
    public SortedDictionary<int, SpinMission> Missions { get; set; } = [];

    /// <summary>The missions of the season's other days: a clock that goes back must not offer them twice.</summary>
    public Dictionary<int, SortedDictionary<int, SpinMission>> OtherDays { get; set; } = [];
}

/// <summary>The count is that of the step in progress.</summary>
sealed record SpinMission(int StepsDone, int Count, long Updated);
