namespace Zemvora2;

/// <summary>A move that the player can make.</summary>
public sealed class HintPatternInfo
{
    /// <summary>Its number within one search, from 0.</summary>
    public int id;

    /// <summary>The cell whose block moves; -1 for a fire cracker, which is touched.</summary>
    public int dstIndex = -1;

    /// <summary>Where it moves to.</summary>
    public int targetIndex;

    /// <summary>The other cells that would take part; empty for specials.</summary>
    public List<int> indexs = [];

    public void Clear() => indexs = [];
}
