/*
 * Plays falls on small boards written as text, with rows parted by " / " and a move given as
 * "column,row>column,row". Most tests build a TestBoard, let Swap or the game flow remove blocks,
 * and then compare the board's text or follow the blocks frame by frame. Cells are numbered row by
 * row, eight to a row even when the text names fewer, so row 3 starts at cell 24. The board's data
 * already holds a block in its new cell while the block's Object is still on the way there, so the
 * tests of motion read Object and the others read the cells.
 */
using Engine;

namespace Zemvora2.Tests;

public sealed class FallTests
{
    /// <summary>
    /// In the first case the swap puts 1 in rows 2 to 4 of the first column; they go, and the 2 and
    /// 3 above drop three rows. With a hole in row 1 the 2 stays on top, and the second column
    /// feeds the gap from its own row 1: first the filler there, which ends in row 4, then the 3,
    /// which ends in row 3.
    /// </summary>
    [Theory] // board, move, where the blocks are before new ones come
    [InlineData("2 . . / 3 . . / 1 . . / 2 1 . / 1 . .", "0,3>1,3", "_ . . / _ . . / _ . . / 2 2 . / 3 . .")]
    // steel holds up what is above it, a hole lets nothing through: the blocks beside them turn in
    [InlineData("2 . . / # . . / 1 . . / 2 1 . / 1 . .", "0,3>1,3", "2 _ . / # _ . / _ . . / . 2 . / . . .")]
    [InlineData("2 3 . / - . . / 1 . . / 2 1 . / 1 . .", "0,3>1,3", "2 _ . / - _ . / _ . . / 3 2 . / . . .")]
    public void Blocks_fall_round_what_stays(string board, string move, string left)
    {
        using var test = new TestBoard(board);
        Assert.Equal(left, test.Swap(move));
    }

    /// <summary>
    /// A block that can fall, such as the 1, leaves the column open below it, while steel, a hole
    /// or a crate closes it. Naming cell 0 as a place of creation opens row 1 again.
    /// </summary>
    [Theory] // what stands in the first column from the top, and the cells of it that new blocks enter
    [InlineData("_ _ _", "0 1 2")]
    [InlineData("1 _ _", "1 2")]
    [InlineData("- _ .", "")]
    [InlineData("# # _", "")]
    [InlineData("# 1 _", "")]
    [InlineData("W _ _", "")] // below a crate
    [InlineData("- _ .", "1", 0)] // but where the stage brings blocks
    [InlineData("W _ _", "1", 0)]
    public void New_blocks_come_from_above_and_not_through_what_stays(string column, string entered, int creation = -1)
    {
        // Each character becomes a row of its own, with a filler beside it that keeps the second
        // column full. W is only understood at the top: it is written as an empty cell, and the
        // crate comes from the obstacle layer at cell 0.
        using var test = new TestBoard(
            string.Join(" / ", column.Replace('W', '_').Split(' ').Select(static cell => $"{cell} .")),
            changes:
            [
                ("layer_obstacle", TestStage.Layer(0, (0, column[0] == 'W' ? (int)EObstacleType.WOOD : 0))),
                ("blockCreation", TestStage.Object(("creationBlockPosition", $"{creation}"))),
            ]
        );
        // The cells are compared in the order in which they come, so the order counts too.
        // Dividing by the side turns a cell into its row: cell 16 gives 2.
        var cells = test.Board.GetEmptyBlockIndexs(needAscendingSort: false);
        Assert.Equal(entered, string.Join(' ', cells.Select(cell => cell / test.Side)));
    }

    [Fact]
    public void A_column_falls_as_one()
    {
        using var test = new TestBoard("2 . . / 3 . . / 1 . . / 2 1 . / 1 . .");
        test.Swap("0,3>1,3");
        // Swap returns before the blocks have come to rest, so these frames watch the fall itself.
        for (var frame = 0; frame < 20; frame++)
        {
            App.Step();
            // Rows 3 and 4 are where the 2 and the 3 end up; their data is there from the start,
            // and only the heights of their objects change.
            var heights = Enumerable
                .Range(3, 2)
                .Select(row => test.Board.blocksData[row * 8]!.Object.Position2.Y)
                .ToList();
            // Y grows upwards, so the upper block minus the lower one gives exactly one cell. A
            // block that started a frame late would break this distance.
            Assert.Equal(EConfig.TileObject.HEIGHT, heights[0] - heights[1], 0.01f);
        }
    }

    /// <summary>
    /// The second board mirrors the first, so the same slide has to lean by the same angle with the
    /// opposite sign.
    /// </summary>
    [Theory] // a block turns in below steel, from the right or from the left; how it leans meanwhile
    [InlineData("2 . . / # . . / 1 . . / 2 1 . / 1 . .", "0,3>1,3", 35)]
    [InlineData(". . 2 / . . # / . . 1 / . 1 2 / . . 1", "2,3>1,3", -35)]
    public void What_slides_askew_leans_back_and_stands_upright_in_its_cell(string board, string move, int degrees)
    {
        using var test = new TestBoard(board);
        // Stopping as the animation starts keeps the whole lean inside the frames recorded below.
        test.Swap(move, until: EGameFlow.FLOW_SLIDING_ANIMATION);
        // The set keeps each angle once and in rising order, however many frames show it.
        SortedSet<float> seen = [];
        Assert.True(
            App.RunUntil(
                () =>
                {
                    seen.UnionWith(Blocks().Select(static block => block.Object.Rotation));
                    return !test.Engine.IS_RUNNING;
                },
                10
            )
        );
        // Rising order puts -35 before 0 but 0 before 35, hence Min and Max. An angle in between
        // would be a third entry and fail, so a block has to tilt and right itself in one step.
        Assert.Equal([Math.Min(0, degrees), Math.Max(0, degrees)], seen);
        Assert.All(Blocks(), static block => Assert.Equal(0, block.Object.Rotation));

        // Reads the board anew at each call, so blocks that are created during the slide are seen
        // too; OfType drops the empty cells.
        IEnumerable<Block> Blocks() => test.Board.blocksData.OfType<Block>();
    }

    [Fact]
    public void A_new_block_fades_in_falls_faster_and_faster_up_to_a_limit_and_bounces_a_little()
    {
        const int lowest = 6 * 8;
        using var test = new TestBoard("_ . . / _ . . / _ . . / _ . . / _ . . / _ . . / _ . .");
        // No swap starts this turn, so the engine is set running and the sliding step is queued by
        // hand.
        test.Engine.IS_RUNNING = true;
        test.Engine.gameFlowController!.AddFlow(EGameFlow.FLOW_SLIDING_EXIST_BLOCK);
        test.PlayUntil(EGameFlow.FLOW_SLIDING_ANIMATION);
        // The new block already belongs to the lowest cell when the animation starts, which is why
        // it can be fetched there before it has fallen.
        var block = test.Board.GetBlock(lowest)!;
        List<(float Height, float Alpha)> way = [];
        Assert.True(
            App.RunUntil(
                () =>
                {
                    // Heights are measured from the place of rest: positive while falling, zero on
                    // arrival.
                    way.Add((block.Object.Position2.Y - Coordinate.ToPosition(lowest).Y, block.Color.A));
                    // At least six samples are needed before the NORMAL state may end the run, so
                    // that state in the very first frames can't cut the record short.
                    return way.Count > 5 && block.State == EBlockState.NORMAL;
                },
                10
            )
        );
        // Stops at the first sample that is not above the cell; what follows belongs to the
        // bounce.
        var falling = way.TakeWhile(static at => at.Height > 0).ToList();
        // Each step is the way covered between two neighbouring frames, that is the speed. 44
        // samples give 43 steps.
        var steps = falling.Zip(falling.Skip(1), static (from, to) => from.Height - to.Height).ToList();
        // Steps that equal their own sorted order never shrink, so the block doesn't slow down
        // before it lands.
        Assert.Equal(steps.Order(), steps);
        Assert.Equal(18, steps.Max(), 0.01f);
        Assert.Equal(44, falling.Count); // frames
        // At a height of 490 the block is unseen, at 455 half visible, and from 420 downwards Min
        // holds it at 1.
        Assert.All(falling, static at => Assert.Equal(Math.Min(1, (490 - at.Height) / 70), at.Alpha, 0.01f)); // in its first cell
        // The bounce is the highest point after the first touch, about 2 above the cell.
        Assert.Equal(2, way.Skip(falling.Count).Max(static at => at.Height), 0.5f);
        // The last sample has to be exact, without a tolerance: a rest that is slightly off would
        // add up in later falls.
        Assert.Equal((0, 1), way[^1]);
    }

    /// <summary>
    /// A value of 0 doesn't stop the blocks but leaves the limit at 18, the largest step that the
    /// test of a falling block measures.
    /// </summary>
    [Theory] // what the table says, and the speed limit of a stage
    [InlineData(25, 25)]
    [InlineData(0, 18)]
    public void The_table_of_speeds_may_let_blocks_fall_faster(int value, int limit)
    {
        // Has to be written before the stage is built, since nothing after that would carry the
        // value into the limit.
        Statics.Instance.ingame_animation["block_moving_max_speed"] = new() { value = value };
        using var stage = new PlayedStage("1 2 1 4 4 / 3 1 5 5 6 / 2 3 4 2 3", "6 5 1");
        Assert.Equal(limit, EConfig.InGameSetting.BLOCK_MOVING_MAX_SPEED);
    }

    /// <summary>Triggers stand on a grid five times finer than the cells.</summary>
    static JsonNode Trigger(int type, int cell, int pair = 0) =>
        TestStage.Object(("type", type), ("index", cell * 5), ("pair", pair * 5));

    [Fact]
    public void Energy_leaves_through_its_goal_and_counts_once()
    {
        // The goal stands at cell 24, the lowest of the first column. The swap lines up three 1s
        // under the energy, which then falls three rows right onto it.
        using var test = new TestBoard(
            "e . . / 1 . . / 2 1 . / 1 . .",
            changes:
            [
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_ENERGY, 2)),
                ("blockCreation", TestStage.Object(("creationEnergyTerm", 100))),
                ("triggers", TestStage.Object(("trigger", JsonNode.Array([Trigger(102, 3 * 8)])))),
            ]
        );

        // The energy is already missing from its cell when the swap returns, before the slide has
        // ended.
        Assert.Equal("_ . . / _ . . / _ 2 . / _ . .", test.Swap("0,2>1,2"));
        // Playing on to the end of the turn would show a second count: the two that are asked for
        // must become 1, not 0.
        test.PlayUntil(EGameFlow.FLOW_CHECK_SHUFFLE);
        Assert.Equal(1, GameInfo.MAIN_MISSION_REMAIN_COUNT);
    }

    [Theory] // what stands over it, what is still asked for
    [InlineData(EObstacleType.NONE, 1)]
    [InlineData(EObstacleType.ICE_1, 2)]
    public void Energy_that_a_gear_turns_above_its_goal_leaves_unless_it_is_held(EObstacleType over, int left)
    {
        // The gear's centre is cell 9, so the turn carries the energy from cell 1 to its neighbour
        // 2, where the goal stands. Ice on cell 1 keeps it on the board and the count at 2.
        const int from = 1,
            gear = 9;
        using var test = new TestBoard(
            "1 e 2 . / 3 _ 1 . / 2 1 3 .",
            changes:
            [
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_ENERGY, 2)),
                ("triggers", TestStage.Object(("trigger", JsonNode.Array([Trigger(102, from + 1)])))),
                ("layer_obstacle", TestStage.Layer(0, (from, (int)over), (gear, (int)EObstacleType.GEAR))),
                (
                    "obstacles",
                    TestStage.Object(
                        (
                            "obstacle",
                            TestStage.Object(("index", gear), ("type", (int)EObstacleType.GEAR), ("rotateDirection", 1))
                        )
                    )
                ),
            ]
        );

        test.Act(EObstacleType.GEAR);

        Assert.Equal(left == 2, test.ToString().Contains('e'));
        // The count may lag behind the board, so it is read only when the counting is over.
        Assert.True(App.RunUntil(() => !test.Engine.IsMissionCounting, 5));
        Assert.Equal(left, GameInfo.MAIN_MISSION_REMAIN_COUNT);
    }

    [Theory] // whichever of the two is touched first
    [InlineData(0, 9)]
    [InlineData(9, 0)]
    public void Energy_that_the_player_exchanges_with_a_block_above_its_goal_leaves(int first, int second)
    {
        using var test = new TestBoard(
            "e 1 . / 2 3 . / . . .",
            changes:
            [
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_ENERGY, 2)),
                ("triggers", TestStage.Object(("trigger", JsonNode.Array([Trigger(102, 9)])))),
            ]
        );
        // The item needs two touches: UseItem takes the first cell, and the second is handed over
        // a frame later.
        test.Engine.ActiveItemController!.UseItem(first, EItemSubType.ACTIVE_CHANGE_BLIV);
        App.Step();
        test.Engine.ActiveItemController.SetSecondChangeBlivIndex(second);
        // The 3 arrives in cell 0, while the energy reaches cell 9 and leaves it empty.
        Assert.Equal("3 1 . / 2 _ . / . . .", test.PlayUntil(EGameFlow.FLOW_CHECK_MATCH));
        test.PlayUntil(EGameFlow.FLOW_CHECK_SHUFFLE);
        Assert.Equal(1, GameInfo.MAIN_MISSION_REMAIN_COUNT);
    }

    /// <summary>
    /// The match empties row 2. A column that has both a start and an end closes the gap. With "0"
    /// and "24,25" the second column has only an end and hangs; starts in row 1 leave row 0 where
    /// it is, and ends in row 0 let nothing reach the gap.
    /// </summary>
    [Theory] // where the blocks of each group come in and go out, and the board after a match in its third row
    [InlineData("0 1,2", "24 25,26", "_ _ _ / . . . / . . . / . . 2")]
    [InlineData("0,1", "24", "_ . . / . . . / . _ _ / . . 2")] // what is in no group hangs
    [InlineData("0", "24,25", "_ . . / . . . / . _ _ / . . 2")]
    [InlineData("8,9,10", "24,25,26", ". . . / _ _ _ / . . . / . . 2")]
    [InlineData("0,1,2", "0,1,2", ". . . / . . . / _ _ _ / . . 2")]
    public void Groups_fall_apart_from_each_other(string starts, string ends, string left)
    {
        var groups = TestStage.Object(("need_group", 1), ("group_count", starts.Split(' ').Length));
        // The nth part of the starts belongs to the nth part of the ends, so both texts need
        // equally many parts.
        foreach (var (group, (start, end)) in starts.Split(' ').Zip(ends.Split(' ')).Index())
            (groups[$"group{group}_st"], groups[$"group{group}_ed"]) = (start, end);
        using var test = new TestBoard(". . . / . . . / 1 1 2 / . . 1", changes: ("warpGroupInfo", groups));
        Assert.Equal(left, test.Swap("2,3>2,2"));
    }

    /// <summary>
    /// The swap completes a row of 1s at the bottom. One filler of the third column turns in below
    /// the hole, which leaves room there for two blocks from the warp: the lower 2 first, then the
    /// 3. The last 2 stays at the entrance.
    /// </summary>
    [Fact]
    public void Blocks_go_through_a_warp()
    {
        // What falls out of the first column comes in at the top of the third.
        using var test = new TestBoard(
            "2 - . / 3 - . / 1 - . / 2 1 1",
            changes:
            [
                (
                    "triggers",
                    TestStage.Object(("trigger", JsonNode.Array([Trigger(100, 3 * 8, 2), Trigger(101, 2, 3 * 8)])))
                ),
            ]
        );

        Assert.Equal("_ - 3 / _ - 2 / _ - . / 2 . .", test.Swap("0,2>0,3"));

        var (lowestRow, hole) = (Coordinate.ToPosition(24).Y, Coordinate.ToPosition(1).X);
        for (var frame = 0; frame < 60; frame++)
        {
            App.Step();
            // Only blocks more than a cell above the bottom row are looked at, because lower down
            // one does cross into the middle column. Empty cells fail the comparison and drop out.
            var above = test.Board.blocksData.Where(block =>
                block?.Object.Position2.Y > lowestRow + EConfig.TileObject.HEIGHT
            );
            Assert.DoesNotContain(above, block => Math.Abs(block!.Object.Position2.X - hole) < 60); // nothing flies across
        }
    }

    /// <summary>
    /// The entrance is cell 32 and its 2 can't leave while cell 2 is taken, so the upper 2 stops on
    /// top of it in row 3.
    /// </summary>
    [Fact]
    public void What_would_come_out_of_a_warp_waits_while_its_exit_is_full()
    {
        using var test = new TestBoard(
            "2 - . / 1 - . / 1 - . / 3 1 . / 2 . .",
            changes:
            [
                (
                    "triggers",
                    TestStage.Object(("trigger", JsonNode.Array([Trigger(100, 4 * 8, 2), Trigger(101, 2, 4 * 8)])))
                ),
            ]
        );
        Assert.Equal("_ - . / _ - . / _ - . / 2 3 . / 2 . .", test.Swap("0,3>1,3"));
    }

    [Fact]
    public void A_ring_of_warps_whose_exits_are_holes_is_gone_round_once()
    {
        // Each upper corner leads into the hole below the other, which lets the block out one cell higher.
        var warps = JsonNode.Array([Trigger(100, 0, 10), Trigger(101, 10, 0), Trigger(100, 2, 8), Trigger(101, 8, 2)]);
        using var test = new TestBoard(
            "2 . 3 / - . - / 1 2 1 / 2 1 .",
            changes: [("triggers", TestStage.Object(("trigger", warps)))]
        );
        // Emptying the other corner gives the block somewhere to go; the two corners are then the
        // whole ring.
        test.Board.blocksData[2] = null;
        var path = new FallPath(test.Board.blocksData[0]!, 0);

        new BlockStable(test.Board, test.Engine).SetBlockStable(0, path);

        // The path goes from 0 to 2 and back to 0, where it must end: without a stop the search
        // would go round for ever.
        Assert.Equal([2, 0], path.Entries.Select(static entry => entry.Cell));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_slide_ends_with_every_block_in_place_when_it_is_staggered_or_can_not_start(bool isStaggered)
    {
        using var test = new TestBoard("2 3 2 . / 3 2 3 . / 1 1 2 1");
        // The handler has to be in place before the swap, as it changes the board just when the
        // slide starts.
        test.Engine.gameFlowController!.StepStarting += step =>
        {
            if (step != EGameFlow.FLOW_SLIDING_ANIMATION)
                return;
            if (isStaggered)
                InGame.BlockBoard.IS_SLIDING_STEP2 = true;
            else
            {
                // The error is announced before the path is cleared, since the slide logs it when
                // it meets a block without one.
                LoggedErrors.Expect("targetBlock is null");
                test.Board.blocksData.First(static block => block?.Fall is not null)!.ClearMovingPath();
            }
        };

        test.Swap("3,2>2,2", until: EGameFlow.FLOW_OBSTACLE_START);

        // Position and colour are compared together: a block that was cut off on its way or while
        // fading in would differ in one of them.
        Assert.All(
            test.Board.blocksData.OfType<Block>(),
            static block =>
                Assert.Equal((Coordinate.ToPosition(block.Index), Color.White), (block.Object.Position2, block.Color))
        );
    }

    [Fact]
    public void Collapsing_blocks_slide_where_new_ones_would_have_come()
    {
        using var test = new TestBoard(". 1 _ . / . 2 _ . / . 3 . .");

        // Nothing stands above the two gaps of the third column, so the vertical step finds no
        // path.
        test.Board.SlidingExistBlockData_Step1ByVertical();
        Assert.Equal(0, test.Board.GetMovingPathCount());

        // The second step lets neighbours turn in sideways, and the lower gap, cell 10, is filled.
        Assert.True(test.Board.SlidingExistBlockData_Step2() > 0);
        Assert.NotNull(test.Board.GetBlock(10));
    }
}
