using Zemvora2.InGame.Data.Board;

namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Coloured layers under the blocks. A layer goes with a block of its colour; to the blast of a special block colours don't matter.</summary>
public sealed class RainbowTileHandler : BoardHandler
{
    /// <summary>Cells where a block of another colour goes. A blast that reaches it on its way out still takes a layer.</summary>
    readonly HashSet<int> _matchedInVain = [];

    public override bool IsExist() => true;

    public override bool CheckFlowToStart() => true;

    public override void ResetAfterSliding() => _matchedInVain.Clear();

    /// <summary>The cell's first rainbow tile of that colour, or of any.</summary>
    BoardData? TileOf(int cell, ECharacterType? colour = null) =>
        StageData!.GetBoardDatas(cell)?.Find(tile => IsRainbow(tile) && (colour is null || colour == ColourOf(tile)));

    static bool IsRainbow(BoardData tile) => Board.GetBoardType(tile.Kind) == EBoardType.RAINBOW_TILE;

    static ECharacterType ColourOf(BoardData tile) =>
        ECharacterType.TIRPO + (tile.Kind - EBoardType.RAINBOW_TIRPO) / RainbowTileBoardData.Levels;

    /// <summary>These cells are removed now.</summary>
    public void AddMatchIndex(List<int> cells)
    {
        foreach (var cell in cells.Where(cell => TileOf(cell) is not null))
        {
            var colour = GameEngine.GetCharacterType(cell);
            if (colour is >= ECharacterType.TIRPO and <= ECharacterType.WIXA && TileOf(cell, colour) is null)
                _matchedInVain.Add(cell);
        }
    }

    /// <summary>A blast reaches a cell whose block is already going.</summary>
    public void SetRainbowTileBySpecial(int cell)
    {
        if (_matchedInVain.Remove(cell))
            HitRainbowTileImmediately(cell, isSpecial: true, ERemoveBlockInfo.NONE);
    }

    /// <summary>A random block was made on the cell, of blocks of that colour.</summary>
    public void HitRainbowTileAtIndex(int cell, ECharacterType colour)
    {
        if (TileOf(cell, colour) is { } tile)
            TakeLayers(tile, 1);
    }

    /// <summary>The block of the cell explodes. isSpecial: its colour doesn't matter.</summary>
    public void HitRainbowTileImmediately(int cell, bool isSpecial, ERemoveBlockInfo kind)
    {
        if (LayerObstacle!.IsExist(cell) || GameEngine.GetBlock(cell) is not { } block)
            return;
        var isAnyColour = isSpecial || InGameTypeHelper.IsRandomBliv(block);
        if (TileOf(cell, isAnyColour ? null : block.CharacterType) is { } tile)
            TakeLayers(tile, ObstacleHandler.GetDamageByRbi(kind));
    }

    void TakeLayers(BoardData record, int count)
    {
        record.hp = Math.Max(0, record.hp - count);
        if (Layer.GetBoardObject(record.index, record.Kind) is { } tile)
        {
            if (record.hp > 0)
                tile.DrawItem();
            else
                Layer.RemoveBoard(tile);
        }
        GameEngine.gameEffector.DisplaySpriteAnimation(EInGameEffect.SA_EXPLODE_RAINBOW, record.index);
    }

    /// <summary>Hits all tiles under the pending removals at once. No step of the turn starts it: in play each explosion hits its own cell.</summary>
    protected override void RunFlow()
    {
        var removed = LayerBlock!
            .GetRemoveBlocksInfo()
            .SelectMany(static record => record.indexs.Concat(record.changeSpIndex))
            .Distinct()
            .ToList();
        var blasted = CellsBlastedBy(removed);
        foreach (var cell in removed.Except(blasted))
            HitRainbowTileImmediately(cell, isSpecial: false, ERemoveBlockInfo.NONE);
        foreach (var cell in blasted)
            HitRainbowTileImmediately(cell, isSpecial: true, ERemoveBlockInfo.NONE);
        CheckFlowComplete(false);
    }

    /// <summary>What the special blocks on these cells reach, and those that they set off.</summary>
    HashSet<int> CellsBlastedBy(List<int> cells)
    {
        HashSet<int> blasted = [];
        var open = new Queue<int>(cells);
        while (open.TryDequeue(out var cell))
        {
            if (!InGameTypeHelper.IsSpecialBliv(GameEngine.GetBlock(cell)))
                continue;
            foreach (var reached in LayerBlock!.GetListBySpecialBlockExplode(cell, isMarking: false))
                if (blasted.Add(reached))
                    open.Enqueue(reached);
        }
        return blasted;
    }
}
