using Zemvora2.InGame;
using static Zemvora2.EBlockType;
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2;

/// <summary>Keeps the books of the lightning booster: which blocks have yet to strike, what they strike, and which cells a large match converts.</summary>
public sealed partial class LightningHandler(BlockBoard blockBoard)
{
    /// <summary>The most cells that a match of five converts.</summary>
    public const int MATCH_RANDOM_COUNT = 13;

    readonly List<SpecialLightningData> _specialLightningDatas = [];

    /// <summary>A special lightning is being made; the explosions of the step wait for it.</summary>
    public bool delayedExplosion { get; private set; }

    /// <summary>The cell of a random block that was swapped for the special lightning and goes after it; -1 for none.</summary>
    public int randomIndex { get; set; } = -1;

    // --- blocks that have yet to strike ------------------------------------------

    /// <summary>Where lightning blocks have gone, one bolt for each.</summary>
    public List<int> ExplodedList { get; } = [];

    public bool CheckExplodeLightning() => ExplodedList.Count > 0;

    public void ClearExplodeIndice() => ExplodedList.Clear();

    public void AddExplodedLightningIndex(int index) => ExplodedList.Add(index);

    /// <summary>True when the cell's block is lightning that will now strike; each does so once.</summary>
    public bool CheckAndAddExplodedLightningIndex(int index)
    {
        if (delayedExplosion || blockBoard.GetBlock(index) is not BlockLightning { isUsed: false } lightning)
            return false;
        lightning.isUsed = true;
        ExplodedList.Add(index);
        return true;
    }

    // --- large matches -----------------------------------------------------------

    public IReadOnlyList<SpecialLightningData> GetSpecialLightningDatas() => _specialLightningDatas;

    public void AddSpecialLightningData(RemoveBlocksInfo match)
    {
        var index = match.changeSpIndex[0];
        _specialLightningDatas.Add(new(index, match.specialMatchType, BlockBoard.StripeOf(match)));
        delayedExplosion = true;
        ExplodedList.AddRange(match.indexs);
        // The other shapes begin with this cell, so it joins the list when they are converted.
        if (match.specialMatchType == MATCH_SINGLE_RANDOM)
            ExplodedList.Add(index);
    }

    public void ResetSpecialLightningDatas()
    {
        _specialLightningDatas.Clear();
        delayedExplosion = false;
    }

    public static string GetAnimLabel(SpecialLightningData data) =>
        data.matchType switch
        {
            MATCH_SINGLE_STRIPE => data.specialType == SPECIAL_BLIV_STRIPE_H ? "horizontal" : "vertical",
            MATCH_SINGLE_CIRCLE or MATCH_SINGLE_RANDOM => "circle",
            _ => "",
        };

    /// <summary>For each special lightning the cells that its special block would have hit.</summary>
    public List<List<int>> GetWillChangedIndice() => [.. _specialLightningDatas.Select(CellsOf).OfType<List<int>>()];

    List<int>? CellsOf(SpecialLightningData data) =>
        (data.matchType, data.specialType) switch
        {
            (MATCH_SINGLE_RANDOM, _) => PickPlainCells(),
            (MATCH_SINGLE_CIRCLE, _) => IndexChecker.GetCircleIndexs(data.index),
            (MATCH_SINGLE_STRIPE, SPECIAL_BLIV_STRIPE_V) => IndexChecker.GetVerticalBlockIndexs(
                data.index,
                isAllArea: false
            ),
            (MATCH_SINGLE_STRIPE, _) => IndexChecker.GetHorizontalBlockIndexs(data.index, isAllArea: false),
            _ => null,
        };

    List<int> PickPlainCells()
    {
        var cells = IndexChecker.DefaultIndices.Where(cell => blockBoard.blocksData[cell] is { Type: NORMAL }).ToList();
        Rand.Game.Shuffle(cells);
        return [.. cells.Take(MATCH_RANDOM_COUNT)];
    }
}
