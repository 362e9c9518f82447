/*
 * Lists the running candy factory's ranking, one player a line. The machine is looked up at each
 * use, and ResetCell hands the line's rank data to the cell's SetView.
 */
namespace Zemvora2;

/// <summary>The candy makers of the player's group.</summary>
[Control("PopupCandyFactoryMain_RankListView", With = "Scroll")]
public sealed class PopupCandyFactoryMain_RankListView : RewardedRankListView<PopupCandyFactoryMain_RankListItemView>
{
    protected override ContestGameEventMachineBase? Machine => GameEventMachine_CANDY_FACTORY.Current;

    public override void ResetCell(
        int lineIndex,
        int cellIndexInLine,
        ref PopupCandyFactoryMain_RankListItemView cell
    ) => cell.SetView(RankAt(lineIndex));
}
