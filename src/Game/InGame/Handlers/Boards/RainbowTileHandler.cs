namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Coloured layers under the blocks. A layer goes with a block of its colour; to the blast of a special block colours don't matter.</summary>
public sealed class RainbowTileHandler : BoardHandler
{
    /// <summary>Cells where a block of another colour goes. A blast that reaches it on its way out still takes a layer.</summary>
    readonly HashSet<int> _matchedInVain = [];

    public override bool IsExist() => true;

    public override void ResetAfterSliding() => _matchedInVain.Clear();

    /// <summary>These cells are removed now.</summary>
    public void AddMatchIndex(List<int> cells)
    {
        foreach (var cell in cells)
            if (
                TileOf(cell) is { } tile
                && GameEngine.GetBlock(cell) is { } block
                && ColourOf(tile) != block.CharacterType
            )
                _matchedInVain.Add(cell);
    }

    /// <summary>A blast reaches a cell whose block is already going.</summary>
    public void SetRainbowTileBySpecial(int cell)
    {
        if (_matchedInVain.Remove(cell) && TileOf(cell) is { } tile && !GameEngine.obstacleLayer.IsExist(cell))
            TakeLayers(tile, 1);
    }

    public override void Hit(BoardData record, ERemoveBlockInfo kind)
    {
        if (TileOf(record.index) is not { } tile || GameEngine.GetBlock(record.index) is not { } block)
            return;
        var isAnyColour = InGameTypeHelper.IsRandomBliv(block) || InGameTypeHelper.CheckTypeCanRemoveRainbowTile(kind);
        if (isAnyColour || ColourOf(tile) == block.CharacterType)
            TakeLayers(tile, ObstacleHandler.GetDamageByRbi(kind));
    }

    Board? TileOf(int cell) => boards.Find(tile => tile.Index == cell);

    static ECharacterType ColourOf(Board tile) =>
        (ECharacterType)(
            (tile.Type - EBoardType.RAINBOW_TIRPO) / (EBoardType.RAINBOW_VANU - EBoardType.RAINBOW_TIRPO) + 1
        );

    void TakeLayers(Board tile, int count)
    {
        GameEngine.gameEffector.DisplaySpriteAnimation("sa_explode_rainbow", tile.Index);
        tile.Data!.hp -= count;
        if (tile.HpValue > 0)
            tile.DrawItem();
        else
            GameEngine.boardLayer.RemoveBoard(tile);
    }
}
