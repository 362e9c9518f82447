/*
 * Ties the shared ranking list to the current bakery machine and hands each line's data to its
 * cell; a line holds one baker, so only the line index matters.
 */
namespace Zemvora2;

/// <summary>The bakers of the player's group.</summary>
[Control("PopupBakeryEventMain_RankListView", With = "Scroll")]
public sealed class PopupBakeryEventMain_RankListView : RewardedRankListView<PopupBakeryEventMain_RankListItemView>
{
    protected override ContestGameEventMachineBase? Machine => GameEventMachine_BAKERY.Current;

    public override void ResetCell(
        int lineIndex,
        int cellIndexInLine,
        ref PopupBakeryEventMain_RankListItemView cell
    ) => cell.SetView(RankAt(lineIndex));
}
