/*
 * Plays turns on a small board and checks which steps they take, what they cost and how they end a
 * stage. Most tests make a PlayedStage from a board text and the blocks that come in later. They
 * then swap through its Swap or the engine's TrySwap, or send touches through Input, which need
 * App.Step or App.RunUntil before the engine's answer can be checked. Counters such as the moves
 * left are static in GameInfo, so they are read while the test's own stage is open.
 */
using static Zemvora2.GameResult;

namespace Zemvora2.Tests;

public sealed class TurnTests
{
    /// <summary>
    /// Rows are split by slashes, but cells are numbered eight to a row, so cell 9 lies right below
    /// cell 1. Swapping these two puts three blocks of colour 1 side by side in the top row.
    /// </summary>
    const string Board = "1 2 1 4 4 / 3 1 5 5 6 / 2 3 4 2 3";

    /// <summary>
    /// One round of removing and refilling. It comes once more for each match that the fallen
    /// blocks make.
    /// </summary>
    const string Cascade =
        "CHANGE_SPECIAL_BLOCK EXPLODE_BLOCK EXPLODE_DONE SLIDING_EXIST_BLOCK MAKE_NEW_BLOCK SLIDING_ALL_BLOCK SLIDING_ANIMATION";
    /// <summary>
    /// These steps follow once in a turn, after the last cascade, however many rounds there were.
    /// </summary>
    const string Objects = "OBSTACLE_START BOARD_START OTHER_START CHECK_BLOCK_AND_OTHERS_EXECUTE CHECK_MISSION";

    public TurnTests() => Statics.Instance.game_continue.Clear(); // a lost stage is over at once

    /// <summary>
    /// After the swap of 1 and 9 the three blocks of colour 1 go. With 6, 5 and 1 falling in, the
    /// top row reads 6 5 1 4 4 and the turn is over. With 6, 5 and 4 it reads 6 5 4 4 4, so a
    /// second cascade runs, and 1, 1 and 2 fill its gaps. On the last move, three removed blocks
    /// meet a goal of 3 but not one of 4.
    /// </summary>
    [Theory] // new blocks by column, moves left, blocks of colour 1 to remove
    [InlineData("6 5 1", 20, 9, $"{Cascade} {Objects} CHECK_SHUFFLE COMPLETE")]
    [InlineData("6 5 41 1 2", 20, 9, $"{Cascade} {Cascade} {Objects} CHECK_SHUFFLE COMPLETE")]
    [InlineData("5 6 5", 20, 9, $"{Cascade} {Objects} CHECK_SHUFFLE SHUFFLE COMPLETE")] // no move left
    [InlineData("6 5 1", 1, 3, $"{Cascade} {Objects} LAST_BLIV_STEP1 END")]
    [InlineData("6 5 1", 1, 4, $"{Cascade} {Objects} END")]
    public void A_turn_takes_its_steps_in_order(string newBlocks, int moves, int goal, string steps)
    {
        using var stage = new PlayedStage(
            Board,
            newBlocks,
            ("limit", moves),
            ("goal", TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_TIRPO, goal)))
        );

        Assert.Equal(steps, stage.Swap(1, 9));

        // Only the rows with a single move end the stage; the others end with COMPLETE, and their
        // result isn't looked at.
        if (steps.EndsWith("END"))
        {
            var clearType = (EStageClearType)stage.Result!.Get(EKey.ClearType, -1);
            Assert.Equal(goal == 3 ? EStageClearType.Clear_First : EStageClearType.Defeat, clearType);
        }
    }

    /// <summary>
    /// Swapping cells 0 and 1 makes the top row 2 1 1 4 4, which has no line of three, so no step
    /// of a turn is recorded.
    /// </summary>
    [Fact]
    public void A_swap_without_a_match_goes_back_and_costs_nothing()
    {
        using var stage = new PlayedStage(Board, "6 5 1");
        var first = stage.Engine.GetBlock(0);

        Assert.Equal("", stage.Swap(0, 1));

        Assert.Same(first, stage.Engine.GetBlock(0));
        // The same block must also be drawn at its old place, as the index alone would not show a
        // block that stopped halfway.
        Assert.Equal(Coordinate.ToPosition(0), first!.Object.Position2);
        Assert.Equal(20, GameInfo.INDEX_REMAIN_TURN);
    }

    /// <summary>
    /// The pointer may skip the move or pass over cell 10, diagonal to cell 1; in all three cases
    /// the swap is with cell 9, where it comes up.
    /// </summary>
    [Theory] // where the pointer goes down, moves to, and comes up
    [InlineData(1, 9, 9)]
    [InlineData(1, 1, 9)]
    [InlineData(1, 10, 9)] // by way of a diagonal cell
    public void A_drag_swaps_with_the_neighbour(int down, int move, int up)
    {
        using var stage = new PlayedStage(Board, "6 5 1");
        Input.Down(Coordinate.ToPosition(down));
        App.Step();
        Input.Move(Coordinate.ToPosition(move));
        Input.Up(Coordinate.ToPosition(up));
        App.Step();
        App.Step();

        Assert.True(stage.Engine.IS_SWAPING);
        var (first, second) = (stage.Engine.GetBlock(1)!, stage.Engine.GetBlock(9)!);
        Assert.True(first.Object.Depth < second.Object.Depth, "The dragged block passes behind the other");
        // The swap must run to its end first, as the move is checked only once the engine has come
        // to rest.
        Assert.True(App.RunUntil(() => !stage.Engine.IS_RUNNING, 10));
        Assert.Equal(1, GameInfo.INDEX_MOVED);
    }

    /// <summary>
    /// Cell 17 is two rows below cell 1, and cell 10 is diagonal to it. Coming up there counts as
    /// no swap, though a drag may pass over such a cell.
    /// </summary>
    [Theory]
    [InlineData(1, 17)]
    [InlineData(1, 10)]
    public void A_drag_to_a_cell_that_is_no_neighbour_does_nothing(int down, int up)
    {
        using var stage = new PlayedStage(Board, "6 5 1");
        Input.Down(Coordinate.ToPosition(down));
        Input.Up(Coordinate.ToPosition(up));

        // RunUntil gives false when its time runs out, so this watches for a late swap as well.
        Assert.False(App.RunUntil(() => stage.Engine.IS_SWAPING, 1));
    }

    [Fact]
    public void A_drag_beside_a_popup_does_nothing()
    {
        using var stage = new PlayedStage(Board, "6 5 1");
        SimplePopup.Alert<SystemPopupManager>("", "");
        // The popup has to be showing before the pointer goes down, or the drag could begin on a
        // free board.
        Assert.True(App.RunUntil(SystemPopupManager.Instance.IsShowing, 5));
        Input.Down(Coordinate.ToPosition(1));
        App.Step();
        Input.Up(Coordinate.ToPosition(9));
        Assert.False(App.RunUntil(() => stage.Engine.IS_SWAPING, 1));
    }

    [Fact]
    public void A_swap_that_went_back_has_no_say_in_where_the_next_special_is_made()
    {
        // The two runs differ only in the swap that went back, so the same cell in both shows that
        // it left no trace.
        Assert.Equal(CellOfSpecial(isAfterSwap: false), CellOfSpecial(isAfterSwap: true));

        static int CellOfSpecial(bool isAfterSwap)
        {
            using var stage = new PlayedStage("1 1 2 1 4 / 3 4 5 5 6 / 2 3 4 2 3", "6 5 1");
            var (engine, board) = (stage.Engine, stage.Engine.blockBoard!);
            if (isAfterSwap)
                stage.Swap(0, 8);
            // Colour 1 in cell 2 turns the top row into 1 1 1 1 4. Four in a line make a special
            // block, and as no swap stands behind this match, the game has to choose the cell
            // itself.
            engine.RemoveBlock(2, checkMission: false);
            engine.SetBlock(2, board.CreateSingleBlock(new BlockData(2, EBlockType.NORMAL, ECharacterType.TIRPO)));
            engine.gameFlowController!.AddFlow(EGameFlow.FLOW_CHECK_MATCH);

            Block? Special() => Array.Find(board.blocksData, static block => block?.Type > EBlockType.NORMAL);
            Assert.True(App.RunUntil(() => Special() is not null, 5));
            return Special()!.Index;
        }
    }

    [Fact]
    public void A_drag_while_the_board_is_busy_is_ignored()
    {
        using var stage = new PlayedStage(Board, "6 5 1");
        // TrySwap gives true as soon as the swap starts, match or not, so the drag below comes
        // while the blocks are still on their way.
        Assert.True(stage.Engine.TrySwap(0, 1)); // which goes back
        Input.Down(Coordinate.ToPosition(1));
        Input.Up(Coordinate.ToPosition(9));

        // The swap that goes back doesn't count as a move, so a count of 1 could come only from
        // the drag.
        Assert.False(App.RunUntil(() => GameInfo.INDEX_MOVED == 1, 2));
    }

    [Fact]
    public void A_fire_cracker_is_lit_by_a_touch_and_costs_a_move_once_in_a_turn()
    {
        using var stage = new PlayedStage(Board, "6 5 1");
        foreach (var cell in (int[])[0, 18])
            stage.Engine.ChangeBlockType(cell, EBlockType.PASSIVE_FIRE_CRACKER);
        Touch(0);
        // This touch comes while the first cracker's turn is running. Together the two cost one
        // move, 20 to 19, and one cracker must still be there afterwards.
        Touch(18);
        Assert.True(stage.Engine.IS_RUNNING);
        Assert.True(App.RunUntil(() => !stage.Engine.IS_RUNNING, 30));
        Assert.Equal(19, GameInfo.INDEX_REMAIN_TURN);
        // Single throws unless exactly one cracker is left. Its index is read anew, since it may
        // have fallen to another cell.
        var other = stage.Engine.blockBoard!.blocksData.Single(static block =>
            block?.Type == EBlockType.PASSIVE_FIRE_CRACKER
        );

        Touch(other!.Index);
        // In a new turn the touch costs a move again, 19 to 18.
        Assert.Equal((true, 18), (stage.Engine.IS_RUNNING, GameInfo.INDEX_REMAIN_TURN));

        static void Touch(int cell)
        {
            Input.Click(Coordinate.ToPosition(cell));
            App.Step();
            App.Step();
        }
    }

    [Theory] // what can't trade places with the plain block beside it, though that would make a match
    [InlineData(EBlockType.STEEL_BLOCK_NORMAL, EObstacleType.NONE)]
    [InlineData(EBlockType.NORMAL, EObstacleType.JAIL)]
    public void Steel_and_what_is_locked_stay_where_they_are(EBlockType block, EObstacleType over)
    {
        using var stage = new PlayedStage(Board, "6 5 1");
        stage.Engine.ChangeBlockType(1, block);
        if (over != EObstacleType.NONE)
            stage.Engine.obstacleLayer.CreateObstacleHasData(ObstacleData.CreateObstacleData(over, 1, 1), true);
        Assert.False(stage.Engine.TrySwap(9, 1));
        Assert.False(stage.Engine.TrySwap(1, 9));
        // Cells 8 and 17 touch only at a corner, so this is refused whatever lies there.
        Assert.False(stage.Engine.TrySwap(8, 17));
        // Two free neighbours may start a swap even if it makes no match, which shows that the
        // refusals above come from the cells and not from a busy engine.
        Assert.True(stage.Engine.TrySwap(8, 16));
        Assert.False(stage.Engine.TrySwap(3, 4)); // one at a time
    }

    [Fact]
    public void A_click_presses_a_block_until_the_next_one()
    {
        using var stage = new PlayedStage(Board, "6 5 1");
        // A block that is caught goes back to CATCH when the next one is clicked, where a free
        // block goes back to NORMAL.
        stage.Engine.GetBlock(1)!.isCatchInSlidingObstacle = true;
        foreach (var cell in (int[])[0, 1, 2])
        {
            Input.Click(Coordinate.ToPosition(cell));
            App.Step();
            App.Step();
        }
        Assert.Equal(
            [EBlockState.NORMAL, EBlockState.CATCH, EBlockState.CLICK],
            new[] { 0, 1, 2 }.Select(cell => stage.Engine.GetBlock(cell)!.State)
        );
        Assert.False(stage.Engine.IS_RUNNING);
    }

    /// <summary>
    /// An old score of 0 means a first clear, whatever the stars. After that only the stars count:
    /// 2 against 1 is more, 2 against 2 the same.
    /// </summary>
    [Theory] // score and stars before, stars now
    [InlineData(0, 0, 1, EStageClearType.Clear_First)]
    [InlineData(1500, 1, 2, EStageClearType.Clear_PlusStars)]
    [InlineData(2500, 2, 2, EStageClearType.Clear_SameStars)]
    public void A_clear_is_measured_by_the_best_before(
        int oldScore,
        int oldStars,
        int stars,
        EStageClearType clearType
    ) => Assert.Equal(clearType, GameResult.CompareWithBest(oldScore, oldStars, stars));

    [Fact]
    public void A_stage_is_lost_when_no_shuffle_gives_a_move()
    {
        using var stage = new PlayedStage(Board, "6 5 1");
        // Cells 0 to 18 are emptied, so only 19 and 20 keep a block, and two blocks can't make a
        // line of three in any order.
        for (var cell = 0; cell < 19; cell++) // two are left
            stage.Engine.RemoveBlock(cell, checkMission: false);

        // The step is added by hand, without a swap, so the defeat can't come from moves that were
        // used up.
        stage.Engine.gameFlowController!.AddFlow(EGameFlow.FLOW_CHECK_SHUFFLE);

        Assert.True(App.RunUntil(() => stage.Result is not null, 10));
        Assert.Equal((int)EStageClearType.Defeat, stage.Result!.Get(EKey.ClearType, -1));
    }

    [Fact]
    public void A_failed_turn_ends_the_stage()
    {
        LoggedErrors.Expect("A step of the turn failed");
        using var stage = new PlayedStage(Board, "6 5 1");
        // The handler throws in the middle of the turn, once blocks have been removed and before
        // new ones come. The stage must then end as Out instead of waiting for a step that never
        // finishes.
        stage.Engine.gameFlowController!.StepStarting += static step =>
        {
            if (step == EGameFlow.FLOW_MAKE_NEW_BLOCK)
                throw new InvalidOperationException("broken");
        };

        stage.Swap(1, 9);

        Assert.Equal((int)EStageClearType.Out, stage.Result!.Get(EKey.ClearType, -1));
        App.RunUntil(SystemPopupManager.Instance.IsShowing, 5); // the alert, which would take the touches of the next test
    }
}
