namespace Zemvora2;

/// <summary>How one block falls: from where, through which cells, and whether it leaves the board at the end.</summary>
public sealed class FallPath(Block block, int start)
{
    /// <summary>A cell that the block enters; a jump comes out of a warp.</summary>
    public readonly record struct Entry(int Cell, bool IsJump);

    public Block Block { get; } = block;

    /// <summary>Where it stood; CREATED_BLOCK_FLAG for a new block, which enters its first cell from above.</summary>
    public int Start { get; } = start;
    public List<Entry> Entries { get; } = [];

    /// <summary>A trigger block that goes out through its goal below the last cell.</summary>
    public bool LeavesAtGoal { get; set; }

    public bool IsNew => Start == EConfig.InGameSetting.CREATED_BLOCK_FLAG;

    /// <summary>Where it comes to rest; TRIGGER_BLOCK_ARRIVED_FLAG when it leaves the board.</summary>
    public int End =>
        LeavesAtGoal ? EConfig.InGameSetting.TRIGGER_BLOCK_ARRIVED_FLAG
        : Entries.Count > 0 ? Entries[^1].Cell
        : Start;

    /// <summary>It moves, beyond entering the board.</summary>
    public bool Falls => Entries.Count > (IsNew ? 1 : 0);

    public bool Enters(int cell) => Entries.Exists(entry => entry.Cell == cell);
}
