using Zemvora2.InGame.Handlers.Boards;

namespace Zemvora2.InGame;

// Floor that changes with what explodes over it.
partial class BlockBoard
{
    /// <summary>None on stages without water or ground.</summary>
    public WaterTileHandler? Water => _engine.boardLayer.GetHandler<WaterTileHandler>();
    RainbowTileHandler? Rainbow => _engine.boardLayer.GetHandler<RainbowTileHandler>();

    /// <summary>A special block that goes off on water, or by a match on water, carries it as far as it reaches.</summary>
    void SpreadWater(int index, List<int> targets, EBlockType type)
    {
        if (Water is not { } water)
            return;
        var isOnWater = _engine.boardLayer.CheckWaterOrGroundTile(index, EBoardType.WATER_TILE);
        var isCarried = water.CheckSpecial(index) || water.isRandomOnTheWater;
        if (!isOnWater && !isCarried && type != EBlockType.PASSIVE_FIRE_CRACKER)
            return;
        water.AddSpecialIndex(index, targets, type);
        water.ChangeWaterTileImmediately();
    }

    /// <summary>A random block is combined with another one. True when that happens on water: then everything that follows spreads it.</summary>
    bool JoinOnWater(List<int> swapped) =>
        Water is { } water && water.AddMatchedIndex(swapped) && (water.isRandomOnTheWater = true);
}
