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
        Tap(PlaceOf(cells[0])); // nobody trades with themselves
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
        Assert.Equal($"{had - 1}", Manager.inGameBottomUI!.TXT_txtItemCount1.Text);
    }

    [Fact]
    public void Only_a_touch_on_the_board_gives_the_stripe_its_direction_and_the_back_key_puts_an_item_back()
    {
        StartOnMap();
        Open(EWorldType.ISLAND, 3);
        var (items, had) = (Stage.ActiveItemController!, Model.GetItemCount(ACTIVE_STRIPE_BLIV));
        const int Cell = 35;
        var bubble = PlaceOf(Cell - EConfig.Screen.HORIZONTAL - 1);
        Stage.ChangeBlockType(Cell, EBlockType.NORMAL);

        Take(3);
        Input.Press(Key.Escape);
        Pass(0.5);
        Take(3);
        Tap(PlaceOf(Cell));
        Pass(1);
        Input.Press(Key.Escape);
        Pass(0.5);
        Assert.Equal((UNKNOWN, null, false), (InHand, TopPopup, Stage.IS_RUNNING));

        Take(3);
        Tap(PlaceOf(Cell));
        Pass(1);
        SimplePopup.Alert<SystemPopupManager>("", "");
        Opened<SimplePopup>(SystemPopupManager.Instance);
        Tap(bubble);
        SystemPopupManager.Instance.topPopup!.Exit();
        Pass(0.5);
        Assert.Equal((had, EBlockType.NORMAL), (items.GetItemCount(ACTIVE_STRIPE_BLIV), Stage.GetBlock(Cell)!.Type));

        Tap(bubble);
        Pass(0.5);
        Assert.Equal(
            (had - 1, EBlockType.SPECIAL_BLIV_STRIPE_H),
            (items.GetItemCount(ACTIVE_STRIPE_BLIV), Stage.GetBlock(Cell)!.Type)
        );

        Take(3); // a stripe can only be turned
        Tap(PlaceOf(Cell));
        Pass(1);
        Tap(PlaceOf(Cell - EConfig.Screen.HORIZONTAL));
        Pass(0.5);
        Assert.Equal(EBlockType.SPECIAL_BLIV_STRIPE_V, Stage.GetBlock(Cell)!.Type);
    }
}
