/*
 * Plays the item bar of a running stage by pressing its buttons and tapping cells, and compares
 * the item in hand, its count, the moves left and what the bar shows. Take puts an item in hand
 * and clears away its first explanation, and InHand reads the choice back from the bar, with
 * UNKNOWN for none. Counts and moves are noted before a use, because the checks are about the
 * difference. The last test does without the bar and hands the hammer straight to the item
 * controller of a small TestBoard.
 */
using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EItemSubType;

namespace Zemvora2.Tests;

public sealed class ItemBarTests : WatchedStageTest
{
    static EItemSubType InHand => Manager.inGameBottomUI!.GetSelectedActiveItem();

    /// <summary>Presses an item's button, and closes what explains the item the first time.</summary>
    static void Take(int item)
    {
        Press($"BTN_btnItem{item}");
        // The explanation needs a moment to open; looked for at once, it would be missed and would
        // then cover the board for the next tap.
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
        // Noted before any use: a spent item must lower the count by one and leave the moves as
        // they are.
        var (had, moves) = (Model.GetItemCount(ACTIVE_CIRCLE_BLIV), GameInfo.INDEX_REMAIN_TURN);
        var cells = Stage.PickPlainCells(2);

        Take(4);
        Tap(PlaceOf(cells[0]));
        Tap(PlaceOf(cells[0])); // nobody trades with themselves
        Assert.True(items.IsWaitingForSecondChangeBliv);
        // Taking another item also drops the half-finished exchange, so the next tap isn't taken
        // for its second block.
        Take(1);
        Assert.Equal((ACTIVE_CIRCLE_BLIV, false), (InHand, items.IsWaitingForSecondChangeBliv));
        Take(1);
        Assert.Equal(UNKNOWN, InHand);

        Network.IsAway = static call => call == "item/use"; // it counts as gone before the server says so
        Take(1);
        Tap(PlaceOf(cells[1]));
        Press("BTN_btnItem2"); // too late for this one, and too early for the next
        Until(static () => !Stage.IS_RUNNING);
        Assert.Equal((UNKNOWN, EBlockType.SPECIAL_BLIV_CIRCLE), (InHand, Stage.GetBlock(cells[1])!.Type));
        // The controller's count already lacks the item while the call to the server is still
        // away, and the bar shows the same number.
        Assert.Equal((had - 1, moves), (items.GetItemCount(ACTIVE_CIRCLE_BLIV), GameInfo.INDEX_REMAIN_TURN));
        Assert.Equal($"{had - 1}", Manager.inGameBottomUI!.TXT_txtItemCount1.Text);

        Take(1);
        // The item is taken first and the stage is won afterwards, so the tap arrives with an item
        // in hand and must neither start anything nor spend it.
        Stage.gameFlowController!.isMissionComplete = true; // too late for any item
        Tap(PlaceOf(cells[0]));
        Assert.Equal((false, had - 1), (Stage.IS_RUNNING, items.GetItemCount(ACTIVE_CIRCLE_BLIV)));
    }

    [Fact]
    public void Only_a_touch_on_the_board_gives_the_stripe_its_direction_and_the_back_key_puts_an_item_back()
    {
        StartOnMap();
        Open(EWorldType.ISLAND, 3);
        var (items, had) = (Stage.ActiveItemController!, Model.GetItemCount(ACTIVE_STRIPE_BLIV));
        const int Cell = 35;
        // One row up and one cell to the left: with eight cells in a row that is 35 - 8 - 1 = 26,
        // the cell that also gives the direction in the theory below.
        var bubble = PlaceOf(Cell - EConfig.Screen.HORIZONTAL - 1);
        // A plain block to begin with, so that a later change of type can come only from the item.
        Stage.ChangeBlockType(Cell, EBlockType.NORMAL);

        Take(3);
        Input.Press(Key.Escape);
        Pass(0.5);
        var darkness = Stage.gameEffector.GetDimmed().Object;
        Take(3);
        Tap(PlaceOf(Cell));
        Pass(1);
        Assert.True(darkness.ActiveSelf);
        // This time the target is already chosen and the board is dark. The key must put the item
        // back and lift the darkness without opening a popup.
        Input.Press(Key.Escape);
        Pass(0.5);
        Assert.Equal((UNKNOWN, null, false), (InHand, TopPopup, Stage.IS_RUNNING));
        Assert.False(darkness.ActiveSelf);

        Take(3);
        Tap(PlaceOf(Cell));
        Pass(1);
        // A popup now lies over the board while the stripe waits for its direction. The tap on the
        // bubble's place must not get through to it, so neither count nor block changes.
        SimplePopup.Alert<SystemPopupManager>("", "");
        Opened<SimplePopup>(SystemPopupManager.Instance);
        Tap(bubble);
        SystemPopupManager.Instance.topPopup!.Exit();
        Pass(0.5);
        Assert.Equal((had, EBlockType.NORMAL), (items.GetItemCount(ACTIVE_STRIPE_BLIV), Stage.GetBlock(Cell)!.Type));

        // The same tap counts once the popup is gone, which shows that the item kept waiting
        // underneath.
        Tap(bubble);
        Pass(0.5);
        Assert.Equal(
            (had - 1, EBlockType.SPECIAL_BLIV_STRIPE_H),
            (items.GetItemCount(ACTIVE_STRIPE_BLIV), Stage.GetBlock(Cell)!.Type)
        );

        Take(3); // a stripe can only be turned
        Tap(PlaceOf(Cell));
        Pass(1);
        // The cell straight above, 35 - 8 = 27, asks for the other direction, so the horizontal
        // stripe becomes a vertical one.
        Tap(PlaceOf(Cell - EConfig.Screen.HORIZONTAL));
        Pass(0.5);
        Assert.Equal(EBlockType.SPECIAL_BLIV_STRIPE_V, Stage.GetBlock(Cell)!.Type);
        // A guide may stay among the children as long as it is inactive.
        Assert.DoesNotContain(
            Stage.gameEffector.Object.Children,
            static shown => shown is { Name: EInGameEffect.DB_GUIDE_STRIPE_BLIV, IsActive: true }
        );
    }

    [Theory] // the button, and the cells that are touched: a stripe also wants a direction, the exchange a second block
    [InlineData(1, 35)]
    [InlineData(2, 35)]
    [InlineData(3, 35, 26)]
    [InlineData(4, 35, 37)]
    public void An_item_stays_in_hand_and_is_explained_until_it_is_spent(int button, params int[] touches)
    {
        StartOnMap();
        Open(EWorldType.ISLAND, 3);
        var bar = Manager.inGameBottomUI!;
        Take(button);
        var (item, moves) = (InHand, GameInfo.INDEX_REMAIN_TURN);
        var had = Model.GetItemCount(item);
        // The lock chain makes cell 0 a place where a tap has no effect, to show that a missed tap
        // neither spends the item nor hides its explanation.
        Stage.obstacleLayer.CreateObstacleHasData(
            ObstacleData.CreateObstacleData(EObstacleType.LOCK_CHAIN, 0, hp: 1),
            isAddList: true
        );
        Tap(PlaceOf(0)); // which no item reaches
        Pass(0.5);
        Assert.Equal((item, true, had), (InHand, bar.OBJ_ActiveItemInfo.IsActive, Model.GetItemCount(item)));

        foreach (var cell in touches)
        {
            Tap(PlaceOf(cell));
            Pass(1);
        }
        Until(static () => !Stage.IS_RUNNING);
        Assert.Equal((UNKNOWN, false, had - 1), (InHand, bar.OBJ_ActiveItemInfo.IsActive, Model.GetItemCount(item)));
        Assert.Equal(moves, GameInfo.INDEX_REMAIN_TURN);
    }

    [Fact]
    public void The_bar_explains_an_item_once_and_sells_what_is_used_up()
    {
        StartOnMap();
        Open(EWorldType.ISLAND, 3);
        var bar = Manager.inGameBottomUI!;
        // Pressed directly and not through Take, which would close the very popup that is looked
        // at here.
        Press("BTN_btnItem3");
        var help = Opened<PopupActiveItemTutorial>();
        Assert.Contains("ACTIVE_STRIPE_BLIV_DESC".Locale(), TextOf(help));
        help.Exit();
        Until(static () => TopPopup is null);
        Assert.Contains($"ACTIVE_ITEM_DESC_{(int)ACTIVE_STRIPE_BLIV}".Locale(), TextOf(bar));
        Press("BTN_btnItemHelp");
        Opened<PopupActiveItemTutorial>().Exit();
        Press("BTN_btnCancel");
        Assert.Equal((UNKNOWN, false), (InHand, bar.OBJ_ActiveItemInfo.IsActive));
        Assert.False(bar.DB_effect3.IsActiveAndEnabled);

        Press("BTN_btnItem3");
        // Time enough for a popup to open, so that its absence means that the item isn't explained
        // a second time.
        Pass(0.2);
        Assert.Equal((ACTIVE_STRIPE_BLIV, null), (InHand, TopPopup));
        Assert.True(bar.DB_effect3.IsActiveAndEnabled);
        Press("BTN_btnExtra");
        Opened<PopupItemBuySpace>().Exit();
        Until(static () => TopPopup is null);
        Assert.Equal(UNKNOWN, InHand);

        Assert.Equal((true, false), (bar.TXT_txtItemCount3.Object.IsActive, bar.BTN_btnBuyItem3.Object.IsActive));
        // The model is changed behind the bar's back, so the bar has to be told to read the count
        // again before its buttons are compared.
        Model.GetItem(ACTIVE_STRIPE_BLIV)!.count = 0;
        bar.RefreshItemCount();
        Assert.Equal((false, true), (bar.TXT_txtItemCount3.Object.IsActive, bar.BTN_btnBuyItem3.Object.IsActive));
        foreach (var button in (string[])["BTN_btnItem3", "BTN_btnBuyItem3"])
        {
            Press(button);
            Opened<PopupItemBuySpace>().Exit();
            Until(static () => TopPopup is null);
        }
    }

    [Fact]
    public void Without_a_shuffle_its_button_says_for_two_seconds_what_it_would_do()
    {
        StartOnMap();
        Open(EWorldType.ISLAND, 3);
        Model.GetItem(ACTIVE_SHUFFLE)!.count = 0;
        var view = Manager.inGameExtraItemUI!;
        bool IsExplained() => TextOf(view).Contains($"ACTIVE_ITEM_DESC_{(int)ACTIVE_SHUFFLE}".Locale());

        Press("BTN_item5");
        // 1.9 seconds and then 0.2 more look at the button just before and just after the two
        // seconds, during which it can't be pressed.
        Pass(1.9);
        Assert.Equal((true, false, null), (IsExplained(), view.BTN_item5.IsInteractable, TopPopup));
        Pass(0.2);
        Assert.Equal((false, true), (IsExplained(), view.BTN_item5.IsInteractable));
    }

    [Theory] // what the hammer strikes, and the points and moves that it brings
    [InlineData("1", 100, 0)]
    [InlineData("#1", 100, 0)]
    [InlineData("t1", 100, 3)]
    [InlineData("1v", 1700, 0)]
    public void The_hammer_brings_what_is_in_a_block_and_floods_the_ground_below(string block, int score, int moves)
    {
        const int Ground = (int)EBoardType.GROUND_TILE;
        // The hammer's target stands alone at cell 0 of an otherwise empty board of eight by
        // eight, with ground below cells 0 and 1.
        using var test = new TestBoard(
            string.Join(" / ", [$"{block} . . . . . . .", .. Enumerable.Repeat(". . . . . . . .", 7)]),
            changes:
            [
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_PADDY_FIELD, 0)),
                ("layer_board", TestStage.Layer(1, (0, Ground), (1, Ground))),
            ]
        );
        (GameInfo.INDEX_SCORE, GameInfo.INDEX_REMAIN_TURN) = (0, 10);
        test.Engine.ActiveItemController!.UseItem(0, ACTIVE_CLICK_BLIV);
        Assert.True(App.RunUntil(() => test.Engine.boardLayer.Exist(0, EBoardType.WATER_TILE), 3));
        // Two ground tiles are laid and the hammer floods the one at cell 0, which leaves 2 - 1 =
        // 1.
        Assert.Equal(1, GameInfo.MAIN_MISSION_REMAIN_COUNT); // the goal knows at once
        // The score is read as soon as blocks start to slide, so that it holds what the blow
        // itself has brought; the moves are compared once the board is at rest.
        test.PlayUntil(EGameFlow.FLOW_SLIDING_EXIST_BLOCK);
        Assert.Equal(score, GameInfo.INDEX_SCORE);
        Assert.True(App.RunUntil(() => !test.Engine.IS_RUNNING, 30));
        Assert.Equal(10 + moves, GameInfo.INDEX_REMAIN_TURN);
    }
}
