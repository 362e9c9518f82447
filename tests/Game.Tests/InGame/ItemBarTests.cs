using static Zemvora2.EItemSubType;

namespace Zemvora2.Tests;

public sealed class ItemBarTests : WatchedStageTest
{
    static EItemSubType InHand => Manager.inGameBottomUI!.GetSelectedActiveItem();

    /// <summary>Presses an item's button, and closes what explains the item the first time.</summary>
    static void Take(int item)
    {
        Press($"BTN_btnItem{item}");
        Pass(0.2);
        if (TopPopup is PopupActiveItemTutorial)
            SkipTo<PopupActiveItemTutorial>().Exit();
        Until(static () => TopPopup is null);
    }

    [Fact]
    public void Another_item_or_the_same_again_lets_go_of_the_one_in_hand()
    {
        StartOnMap();
        Open(EWorldType.ISLAND, 3);
        var items = Stage.ActiveItemController!;
        var (had, moves) = (Model.GetItemCount(ACTIVE_CIRCLE_BLIV), GameInfo.INDEX_REMAIN_TURN);
        var cells = Stage.PickPlainCells(2);

        Take(4);
        Tap(PlaceOf(cells[0]));
        Assert.True(items.IsWaitingForSecondChangeBliv);
        Take(1);
        Assert.Equal((ACTIVE_CIRCLE_BLIV, false), (InHand, items.IsWaitingForSecondChangeBliv));
        Take(1);
        Assert.Equal(UNKNOWN, InHand);

        Take(1);
        Tap(PlaceOf(cells[1]));
        Press("BTN_btnItem2"); // too late for this one, and too early for the next
        Until(static () => !Stage.IS_RUNNING);
        Assert.Equal((UNKNOWN, EBlockType.SPECIAL_BLIV_CIRCLE), (InHand, Stage.GetBlock(cells[1])!.Type));
        Assert.Equal((had - 1, moves), (items.GetItemCount(ACTIVE_CIRCLE_BLIV), GameInfo.INDEX_REMAIN_TURN));
    }
}
