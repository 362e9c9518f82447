/*
 * Changes the board's data in a single step: OnRunning reports its work done at once, so the next
 * activity of a chain follows within the same call. The constructor fixes whether an obstacle or a
 * block is meant, and the actor set later must fit. If it doesn't, nothing changes and the
 * activity still ends.
 */
namespace Zemvora2.InGame;

/// <summary>Puts the actor into its new cell; on screen nothing moves.</summary>
public sealed class ChangeDataActivity : BaseActivity
{
    public enum EChangeDataType
    {
        None = 0,
        Block_PrevSetNull = 1,
        Block_Swap = 2,
    }

    public enum EDataType
    {
        Obstacle = 0,
        Block = 1,
    }

    readonly ObstacleLayer? _obstacles;
    readonly BlockBoard? _blocks;
    readonly EDataType _dataType;
    readonly EChangeDataType _changeType;
    readonly int _to;
    readonly int _from = -1;

    /// <summary>
    /// Leaves _dataType at its default of 0, which is Obstacle.
    /// </summary>
    public ChangeDataActivity(ObstacleLayer obstacles, int to) => (_obstacles, _to) = (obstacles, to);

    public ChangeDataActivity(BlockBoard blocks, int to, EChangeDataType changeType) =>
        (_blocks, _to, _changeType, _dataType) = (blocks, to, changeType, EDataType.Block);

    /// <summary>Exchanges two cells; this one needs no actor.</summary>
    public ChangeDataActivity(BlockBoard blocks, int from, int to)
        : this(blocks, to, EChangeDataType.Block_Swap) => _from = from;

    protected override bool OnRunning()
    {
        switch (_dataType, actor)
        {
            case (EDataType.Obstacle, Obstacle obstacle):
                _obstacles!.MoveObstacle(obstacle, _to);
                break;
            case (EDataType.Block, Block block):
                Move(block, _blocks!);
                break;
            case (EDataType.Block, null):
                _blocks!.SwapBlockData(_from, _to);
                break;
        }
        return true;
    }

    void Move(Block block, BlockBoard blocks)
    {
        // Read first, as the steps below may change the block's Index.
        var previous = block.Index;
        KzmDebug.Log($"ChangeDataActivity-OnRunning() - Block = {previous}");
        // A negative target writes no new cell: the block just gets the number, and with
        // Block_PrevSetNull its old cell is emptied below.
        if (_to < 0)
            block.Index = _to;
        else if (_changeType == EChangeDataType.Block_Swap)
            blocks.SwapBlockData(previous, _to);
        else
            blocks.SetBlock(_to, block);

        // Empties the old cell without looking at who stands there now: when blocks on 0 and 1
        // move to 1 and 2, the one on 1 must go first.
        if (_changeType == EChangeDataType.Block_PrevSetNull && BlockBoard.IsVaildArea(previous))
            blocks.SetBlock(previous, null);
    }
}
