namespace Zemvora2;

/// <summary>A move that the player can make.</summary>
public sealed class HintPatternInfo
{
    public int id;
    /// <summary>The cell whose block moves; -1 for a fire cracker, which is touched.</summary>
    public int dstIndex = -1;
    /// <summary>Where it moves to.</summary>
    public int targetIndex;
    /// <summary>The other cells of the match; empty for specials.</summary>
    public List<int> indexs = [];
}

/// <summary>Looks for the moves that a board offers.</summary>
public sealed class HintFinder(GameEngine engine, HintFinder.EFindMode mode)
{
    public GameEngine GameEngine { get; } = engine;

    public enum EFindMode { NONE, FASTEST, ALL }

    public EFindMode FindMode { get; set; } = mode;
    /// <summary>The moves of the last search.</summary>
    public IReadOnlyList<HintPatternInfo> Hints => throw new NotImplementedException();

    /// <summary>Whether there is a move. Before the stage's obstacles exist, isForInit reads them from the stage's data.</summary>
    public bool Find(bool isForInit) => throw new NotImplementedException();
    /// <summary>The move to show: the one that removes most.</summary>
    public HintPatternInfo? GetHint() => throw new NotImplementedException();
}
