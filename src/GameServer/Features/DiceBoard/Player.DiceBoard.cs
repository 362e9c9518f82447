namespace GameServer;

partial class Player
{
    public DiceSeason DiceBoard { get; set; } = new();
}

/// <summary>The player's dice board in the season that was joined last.</summary>
sealed class DiceSeason
{
    public DiceRun Run { get; set; } = new();
    public int Throws { get; set; }
    public int Finishes { get; set; }

    /// <summary>For each group of missions the id of the last one claimed; 0 for none.</summary>
    public int[] Claimed { get; set; } = [0, 0];
}

/// <summary>One walk from the first tile to the finish.</summary>
sealed class DiceRun
{
    public int Layout { get; set; }

    /// <summary>Which of their points the score tiles give, from 1.</summary>
    public int Variant { get; set; }
    public int Tile { get; set; }
    public long Score { get; set; }

    /// <summary>A bit for each tile that has acted.</summary>
    public long UsedTiles { get; set; }

    /// <summary>What the last throw drew, if anything.</summary>
    public DiceCard? Card { get; set; }

    /// <summary>0 before the first spin, 1 after it, 11 after the free second one, and one more for each that was paid.</summary>
    public int Spins { get; set; }

    /// <summary>The row of the roulette that the last spin hit; 0 for none.</summary>
    public int Prize { get; set; }
}

sealed record DiceCard(DiceCardKind Kind, int Value);

/// <summary>The ids of the table "wonderland_card".</summary>
enum DiceCardKind
{
    Forward = 1,
    Back,
    Gain,
    Loss,
    DoubleDice,
    OneMore,
    Finish,
    DoublePoints,
    Multiply,
}
