/*
 * Checks what happens when special blocks are swapped, matched, hit or changed by an item. A test
 * writes a small board as text, makes one move or uses one item, lets the engine run up to a
 * chosen step of its flow, and compares the board as text again. In that text an underscore is an
 * empty cell, and h, v and o after a digit mark the two stripes and the circle. Stopping at
 * FLOW_SLIDING_EXIST_BLOCK shows the holes before blocks fall into them. Score, goals and turns
 * are static in GameInfo, so tests that check points set the score to zero first.
 */
namespace Zemvora2.Tests;

public sealed class CombinationTests
{
    const string Row = ". . . . . . . .";

    /// <summary>
    /// The blast is centred on the cell that the first block is dragged to, column 4 of row 3. A
    /// stripe with a stripe clears that row and column; with a circle it clears three of each, rows
    /// 2 to 4 and columns 3 to 5. A circle with * acts from each block of its colour: the three
    /// corners with a 1 lose a circle, the corner with the 2 stays.
    /// </summary>
    [Theory] // two blocks that are swapped, and the board before it falls
    [InlineData("1h 2v", "1..._..1 / ...._... / ...._... / ________ / ...._... / ...._... / ...._... / 1..._..2")]
    [InlineData("1h 2o", "1..___.1 / ...___.. / ________ / ________ / ________ / ...___.. / ...___.. / 1..___.2")]
    [InlineData("1o 2o", "1._____1 / ._______ / ________ / ________ / ________ / ._______ / .._____. / 1..___.2")]
    [InlineData("* 1", "_......_ / ........ / ........ / ...__... / ........ / ........ / ........ / _......2")]
    [InlineData("1o *", "___..___ / ___..___ / __....__ / ...__... / ........ / __...... / ___..... / ___....2")]
    [InlineData("* *", "________ / ________ / ________ / ________ / ________ / ________ / ________ / ________")]
    public void Two_specials_clear_more_than_each_alone(string pair, string left)
    {
        using var test = new TestBoard(
            $"1 . . . . . . 1 / {Row} / {Row} / . . . {pair} . . . / {Row} / {Row} / {Row} / 1 . . . . . . 2"
        );
        // Spaces are dropped so that the expected boards can be written compactly; the slashes
        // then get theirs back.
        Assert.Equal(
            left,
            test.Swap("3,3>4,3", EGameFlow.FLOW_SLIDING_EXIST_BLOCK).Replace(" ", "").Replace("/", " / ")
        );
    }

    [Theory] // two blocks that are swapped, what they count for, their points, and the sounds before anything falls
    [InlineData("1h 2v", "STRIPE_STRIPE:1 STRIPE_SINGLE:2", 2000, "explosion_stripe explosion_stripe")]
    [InlineData(
        "1h 2o",
        "STRIPE_CIRCLE:1 CIRCLE_SINGLE:1",
        4750,
        "cross_sprite_circle explosion_stripe explosion_circle"
    )]
    [InlineData(
        "1o 2o",
        "CIRCLE_CIRCLE:1 CIRCLE_SINGLE:2",
        7500,
        "cross_circle_circle explosion_circle explosion_circle"
    )]
    [InlineData("1h *", "STRIPE_RANDOM:1 RANDOM_SINGLE:1", 21300, "cross_sprite_random explosion_sprite")]
    [InlineData("1o *", "CIRCLE_RANDOM:1 RANDOM_SINGLE:1", 28200, "cross_circle_random explosion_circle")]
    [InlineData("* *", "RANDOM_RANDOM:1 RANDOM_SINGLE:2", 400, "cross_random_random")]
    [InlineData("1 *", "RANDOM_SINGLE:1 TIRPO:2", 5200, "explosion_random")]
    public void Combined_specials_pay_and_count(string pair, string counted, int points, string sounds)
    {
        // Each goal asks for more than a row can reach, so the count is 9 minus what remains: 7
        // left means 2 were counted.
        const int asked = 9;
        // Splitting at blanks and colons gives names and numbers in turn; words that start with a
        // digit are dropped and the goal names remain.
        var goals = counted.Split(' ', ':').Where(static word => !char.IsDigit(word[0])).ToList();
        // The 1 in the upper right corner is out of reach of the swap and gives * a further block
        // of that colour to take.
        using var test = new TestBoard(
            $". . . . . . . 1 / {Row} / . . . {pair} . . . / {Row}",
            changes:
            [
                (
                    "goal",
                    TestStage.Goal(
                        (int)EMainGoalType.GOAL_BLOCK,
                        0,
                        [.. goals.Select(static goal => (Enum.Parse<ESubGoalType>($"SUB_GOAL_{goal}"), asked))]
                    )
                ),
            ]
        );
        GameInfo.INDEX_SCORE = 0;

        test.Swap("3,2>4,2", EGameFlow.FLOW_SLIDING_EXIST_BLOCK);
        // Except also removes repeated sounds, which is why the expected ones go through Distinct.
        // Which sounds are heard, and in what order they first appear, is checked, but not how
        // often.
        var heard = test.Sounds.Split(' ').Except(["block_switch", "combo_1", "arrive_block"]);
        Assert.Equal(sounds.Split(' ').Distinct(), heard);
        // The sounds were read before anything fell; goals and points are read only after the
        // blocks have come to rest.
        test.PlayUntil(EGameFlow.FLOW_CHECK_SHUFFLE);

        // There are two counters here, so a row has to name exactly two goals, in this order. Zip
        // would silently drop a third.
        int[] left = [GameInfo.SUB_MISSION_REMAIN_COUNT_1, GameInfo.SUB_MISSION_REMAIN_COUNT_2];
        Assert.Equal(counted, string.Join(' ', goals.Zip(left, static (goal, left) => $"{goal}:{asked - left}")));
        Assert.Equal(points, GameInfo.INDEX_SCORE);
    }

    [Theory]
    [InlineData("* e")]
    [InlineData("* g1")]
    [InlineData("* b1")]
    public void A_random_block_takes_nothing_without_a_colour_nor_a_ball(string pair)
    {
        using var test = new TestBoard($"{pair} . . . / . . . . .");
        var before = test.ToString();
        // TrySwap is true although the swap fails: it tells that the swap has begun. The refusal
        // shows later, in the unchanged board and the mismatch sound.
        Assert.True(test.Engine.TrySwap(0, 1));
        Assert.True(App.RunUntil(() => !test.Engine.IS_RUNNING, 5));
        Assert.Equal((before, "block_switch block_mismatch"), (test.ToString(), test.Sounds));
    }

    [Fact]
    public void A_random_block_spares_the_special_that_its_own_swap_makes()
    {
        using var test = new TestBoard("1 1 * 1 . / . . 1 . 1 / . . . . .");
        GameInfo.INDEX_SCORE = 0;
        // The 1 that moves up completes four in the top row and becomes 1v in its place. The
        // random block, now below it, takes the remaining 1 at the end of the second row but not
        // the new stripe.
        Assert.Equal(
            "_ _ 1v _ . / . . _ . _ / . . . . .",
            test.Swap("2,1>2,0", until: EGameFlow.FLOW_SLIDING_EXIST_BLOCK)
        );
        test.PlayUntil(EGameFlow.FLOW_CHECK_SHUFFLE);
        Assert.Equal(300 + 5100, GameInfo.INDEX_SCORE); // the blocks of the match are not paid twice
    }

    /// <summary>
    /// In the second case the column of 1v meets 3h in the row below, which then clears that row.
    /// The magnet is cleared itself, but the two cells behind it stay. In the last case f is hit by
    /// the column and takes the three by three cells round it.
    /// </summary>
    [Theory] // a special in a match fires, and so does every special that its blast meets
    [InlineData("1 1h 2 1 . / . . . . 3v / . . . . .", "2,0>3,0", "_____ / ....3v / .....")]
    [InlineData("1 1v 2 1 . / . 3h . . . / . . . . .", "2,0>3,0", "___2. / _____ / ._...")]
    [InlineData(
        "1 1o 2 1 . . / . . . . . . / . 3o . . . 2 / . . . . . . / . . . . . .",
        "2,0>3,0",
        "____.. / ____.. / ____.2 / ____.. / ___..."
    )]
    [InlineData("1 1h 2 1 . M . . / . . . . . . . .", "2,0>3,0", "______.. / ........")] // a magnet ends the blast
    [InlineData("1h 1h 2 1 . M . . / . . . . . . . .", "2,0>3,0", "________ / ........")] // but not the next one
    [InlineData(
        ". . . . . . . / . . . . M . . / . . 1h 2o . . . / . . . . . . .",
        "2,2>3,2",
        "..___.. / _____.. / _______ / _______"
    )]
    [InlineData(". . 1 . . / . #1v 2 1 . / . . . . .", "2,0>2,1", "._2.. / .#__. / ._...")] // steel fires and stays
    [InlineData(". . 1 . . / . #1h 2 1 . / . . . . .", "2,0>2,1", "..2.. / _#___ / .....")]
    [InlineData(". . 1 . . / . #1o 2 1 . / . . . . .", "2,0>2,1", "____. / _#__. / ____.")]
    [InlineData(
        "1 1v 2 1 . / . . . . . / . f . . . / . . . . . / . . . . .",
        "2,0>3,0",
        "___2. / ___.. / ___.. / ___.. / ._..."
    )]
    public void Blasts_chain(string board, string move, string left)
    {
        using var test = new TestBoard(board);
        Assert.Equal(left, test.Swap(move, EGameFlow.FLOW_SLIDING_EXIST_BLOCK).Replace(" ", "").Replace("/", " / "));
    }

    /// <summary>
    /// Cells are counted 8 to a row even on a smaller board, so 9 is the middle of the second row.
    /// A plain block goes, a stripe fires along its row, and m3 only drops to m2.
    /// </summary>
    [Theory] // the cell that the player's hammer hits, and the board before it falls
    [InlineData("1 . . / . 2h . / . . .", 0, "_ . . / . 2h . / . . .")]
    [InlineData("1 . . / . 2h . / . . .", 9, "1 . . / _ _ _ / . . .")]
    [InlineData("m3 . . / . . . / . . .", 0, "m2 . . / . . . / . . .")]
    public void A_hammer_hits_one_cell(string board, int cell, string left)
    {
        using var test = new TestBoard(board);
        test.Engine.ActiveItemController!.UseItem(cell, EItemSubType.ACTIVE_CLICK_BLIV);
        Assert.Equal(left, test.PlayUntil(EGameFlow.FLOW_SLIDING_EXIST_BLOCK));
    }

    [Theory] // the block of the first cell, and what an item makes of it
    [InlineData("1", EItemSubType.ACTIVE_CIRCLE_BLIV, "1o")]
    [InlineData("1h", EItemSubType.ACTIVE_CIRCLE_BLIV, "1o")]
    [InlineData("*", EItemSubType.ACTIVE_CIRCLE_BLIV, "*")]
    [InlineData("q", EItemSubType.ACTIVE_CIRCLE_BLIV, "q")]
    [InlineData("#", EItemSubType.ACTIVE_CIRCLE_BLIV, "#")]
    [InlineData("*", EItemSubType.ACTIVE_STRIPE_BLIV, "*")]
    [InlineData("q", EItemSubType.ACTIVE_STRIPE_BLIV, "q")]
    [InlineData("e", EItemSubType.ACTIVE_CLICK_BLIV, "e")]
    [InlineData("f", EItemSubType.ACTIVE_CLICK_BLIV, "f")]
    public void An_item_takes_only_what_it_is_for(string block, EItemSubType item, string after)
    {
        using var test = new TestBoard($"{block} . . / . . . / . . .");
        test.Engine.ActiveItemController!.UseItem(0, item);
        // The condition is never true, so this just lets time pass. An item that is refused must
        // still have changed nothing by then.
        App.RunUntil(static () => false, 3);
        Assert.Equal($"{after} . . / . . . / . . .", test.ToString());
    }

    [Theory] // what lies on a block
    [InlineData(EObstacleType.JAIL, EItemSubType.ACTIVE_CLICK_BLIV, true)]
    [InlineData(EObstacleType.JAIL, EItemSubType.ACTIVE_CIRCLE_BLIV, false)]
    [InlineData(EObstacleType.JAIL, EItemSubType.ACTIVE_STRIPE_BLIV, false)]
    [InlineData(EObstacleType.JAIL, EItemSubType.ACTIVE_CHANGE_BLIV, false)]
    [InlineData(EObstacleType.LOCK_CHAIN, EItemSubType.ACTIVE_CLICK_BLIV, false)]
    [InlineData(EObstacleType.STEAM, EItemSubType.ACTIVE_CLICK_BLIV, false)]
    public void Only_the_hammer_reaches_what_an_obstacle_covers(EObstacleType kind, EItemSubType item, bool isTaken)
    {
        using var test = new TestBoard("1 . . / . . . / . . .");
        test.Engine.obstacleLayer.CreateObstacleHasData(ObstacleData.CreateObstacleData(kind, 0, hp: 1), true);
        var items = test.Engine.ActiveItemController!;
        items.UseItem(0, item);
        // An accepted hammer sets the engine running, while an accepted exchange would first wait
        // for its second block. Either one counts as taken.
        Assert.Equal(isTaken, test.Engine.IS_RUNNING || items.IsWaitingForSecondChangeBliv);
    }

    /// <summary>
    /// The last two rows are refusals: the second cell holds steel or nothing, and the board stays
    /// as it was.
    /// </summary>
    [Theory] // two blocks that are far from each other, and which are there after the exchange
    [InlineData("1", "2", "2", "1")] // no match is needed
    [InlineData("1h", "e", "e", "1h")]
    [InlineData("1o", "*", "*", "1o")] // they trade places and don't combine
    [InlineData("1", "#", "1", "#")]
    [InlineData("1", "_", "1", "_")]
    public void The_exchange_trades_two_blocks_anywhere_and_costs_no_move(
        string first,
        string second,
        string firstAfter,
        string secondAfter
    )
    {
        using var test = new TestBoard($"{first} . . . / . 2h 2h . / . . . {second}");
        var items = test.Engine.ActiveItemController!;
        items.UseItem(0, EItemSubType.ACTIVE_CHANGE_BLIV);
        App.Step();
        // The first choice only marks a block. The engine must stay at rest until the second one
        // is named.
        Assert.Equal((true, false), (items.IsWaitingForSecondChangeBliv, test.Engine.IS_RUNNING));
        var isItemsTurn = false;
        // The flag is collected over all steps, because by the end of the exchange it may have
        // been cleared again.
        test.Engine.gameFlowController!.StepStarting += _ => isItemsTurn |= items.IsItemUsed;
        // Row 2, column 3: the last cell of the text above.
        items.SetSecondChangeBlivIndex(2 * test.Side + 3);
        App.RunUntil(static () => false, 3);
        Assert.Equal($"{firstAfter} . . . / . 2h 2h . / . . . {secondAfter}", test.ToString());
        Assert.Equal((1000, false), (GameInfo.INDEX_REMAIN_TURN, test.Engine.IS_RUNNING));
        Assert.Equal(first != firstAfter, isItemsTurn); // in which obstacles and boosters rest
        // Neither block may keep a state from having been chosen, also when the exchange was
        // refused.
        Assert.All(
            test.Board.blocksData.OfType<Block>(),
            static block => Assert.Equal(EBlockState.NORMAL, block.State)
        );
        var view = test.Board.GetBlock(0)!.Object;
        Assert.Equal((Coordinate.ToPosition(0), 0), (view.Position2, view.Rotation)); // it flew head first
        Assert.DoesNotContain(
            test.Engine.gameEffector.Object.Children,
            static mark => mark is { Name: EInGameEffect.DB_WAIT_CHANGE_BLIV, IsActive: true }
        );
    }

    /// <summary>
    /// In the first case the swap makes a row of three, and its middle block clears the column
    /// across it. In the last case cage 9 is that middle block, row 1 and column 1: it stays, and
    /// no column is cleared.
    /// </summary>
    [Theory] // on a qep stage matched qep blocks fire across their match, and over three rows and columns where two lines meet
    [InlineData(". . . . . / q q 2 q . / . . . . .", "2,1>3,1", "._... / ___2. / ._...", "qep_match")]
    [InlineData(". . . . . / q q 2 q . / . . q . .", "2,2>2,1", ".__.. / ____. / .__..", "qep_special_match")]
    [InlineData(
        ". . q . . . / . . q . . . / q q 2 q . . / . . . . . . / . . . . . .",
        "2,2>3,2",
        "______ / ______ / ______ / ______ / .___..",
        "qep_special_match"
    )]
    [InlineData("* * q . / . . . .", "0,0>1,0", "____ / ____", "cross_random_random")]
    [InlineData(". . . . . / q q 2 q . / . . . . .", "2,1>3,1", "..... / _q_2. / .....", "combo_1", 9)] // the one in the middle is caged
    public void Qep_blocks_fire(string board, string move, string left, string sound, int cage = 63)
    {
        // The default cage 63 is the last cell of the 8 by 8 grid, outside these small boards, so
        // it covers none of their blocks.
        using var test = new TestBoard(
            board,
            changes: ("layer_obstacle", TestStage.Layer(0, (cage, (int)EObstacleType.JAIL)))
        );
        GameInfo.QEP_BLOCK_TYPE = ECharacterType.WIXA;
        Assert.Equal(left, test.Swap(move, EGameFlow.FLOW_SLIDING_EXIST_BLOCK).Replace(" ", "").Replace("/", " / "));
        Assert.Contains(sound, test.Sounds.Split(' '));
    }

    [Fact]
    public void A_blast_that_still_plays_does_not_end_the_step_before_the_match_has_gone()
    {
        using var test = new TestBoard("1 1 2 . / . . 1 . / . . . *");
        // As soon as the explosions start, an animation is set on cell 19, the * in the last row,
        // which is not part of the match. The step may not take this for its own end: the three
        // matched cells must be empty before the blocks slide.
        test.Engine.gameFlowController!.StepStarting += step =>
        {
            if (step == EGameFlow.FLOW_EXPLODE_BLOCK)
                test.Engine.SetAnimation(2 * 8 + 3, EAnimation.EXPLODE_SPECIAL);
        };
        Assert.StartsWith("_ _ _", test.Swap("2,1>2,0", EGameFlow.FLOW_SLIDING_EXIST_BLOCK));
    }

    [Fact]
    public void A_blast_that_excepts_blocks_hits_only_what_takes_hits()
    {
        using var test = new TestBoard("1h 2 m2 3v .");
        test.Board.ChainExplodeBlockAt(0, isExceptBlock: true);
        // The stripe's row reaches all the cells, yet 2 and 3v are spared and only m2 loses one,
        // to m1.
        Assert.Equal("_ 2 m1 3v .", test.PlayUntil(EGameFlow.FLOW_EXPLODE_DONE));
    }

    [Fact]
    public void A_gem_stone_that_flies_to_its_match_is_not_hit_again_on_the_way()
    {
        using var test = new TestBoard("g1 g1 . . / m3 . . .");
        // The same blast is started twice on a stone that is already on its way to cell 1. Counted
        // once, the two g1 make one g2 and the m3 below loses one; a second count would show in
        // either.
        for (var blast = 0; blast < 2; blast++)
        {
            test.Board.SetWillExplode(0, EExplodeDamage.DAMAGE_NORMAL);
            test.Board.OnBlockExplodeStart(0, 1, ERemoveBlockInfo.MATCH_SINGLE_THREE);
        }
        Assert.Equal("_ g2 . . / m2 . . .", test.PlayUntil(EGameFlow.FLOW_SLIDING_EXIST_BLOCK));
    }

    [Fact]
    public void Every_turn_a_magnet_may_end_a_blast_where_another_did_before()
    {
        using var test = new TestBoard(". . . . . M . . / 1 1h 2 1 . M . .");
        Assert.Equal(". . . . . M . . / _ _ _ _ _ _ . .", test.Swap("2,1>3,1", EGameFlow.FLOW_SLIDING_EXIST_BLOCK));
        // The turn has to be finished first. By then the upper magnet has fallen into the place of
        // the cleared one, cell 8 + 5 = 13, and a new row from cell 8 must end there again.
        test.PlayUntil(EGameFlow.FLOW_COMPLETE);
        Assert.Equal(13, test.Board.GetHorizontalBlockIndexs(8)[^1]);
    }

    [Theory] // a block that a bolt strikes, what is left of the board, and the points
    [InlineData("2", "1 _ 3 . .", 100)]
    [InlineData("b2", "1 _ 3 . .", 100)]
    [InlineData("t2", "1 _ 3 . .", 0)]
    [InlineData("m3", "1 m2 3 . .", 0)]
    [InlineData("#", "1 # 3 . .", 0)]
    [InlineData("2h", "_ _ _ _ _", 1400)]
    public void A_bolt_strikes_its_target_and_without_one_nothing(string block, string left, int points)
    {
        using var test = new TestBoard($"1 {block} 3 . .");
        GameInfo.INDEX_SCORE = 0;
        // -1 stands for a bolt that found no target and is passed over; cell 1 is the block under
        // test.
        test.Board.ExplodeByLightning([-1, 1]);
        test.Board.CheckExplodeListDone(); // as the bolts do
        Assert.StartsWith("lightning_attack", test.Sounds);
        Assert.Equal(left, test.PlayUntil(EGameFlow.FLOW_EXPLODE_DONE));
        Assert.Equal(points, GameInfo.INDEX_SCORE);
    }

    /// <summary>
    /// Both stripes fire from the cell that is dragged to. In the first move that is in the top
    /// row, so the whole match is swept away. In the second it is one row lower, the top row loses
    /// only column 2 to the blast, and the match of four still makes its own 2v.
    /// </summary>
    [Theory] // stripes that are swapped so that one of them completes four in a line
    [InlineData("2,1>2,0", "_ _ _ _ _ / . . _ . . / . . _ . .")] // their blast takes the whole match
    [InlineData("2,0>2,1", "_ 2v _ _ . / _ _ _ _ _ / . . _ . .")] // or passes by, and the match leaves a stripe of its own
    public void Swapped_specials_take_a_match_with_them_where_their_blast_covers_it(string move, string left)
    {
        using var test = new TestBoard("2 2 1h 2 . / . . 2v . . / . . . . .");
        Assert.Equal(left, test.Swap(move, EGameFlow.FLOW_SLIDING_EXIST_BLOCK));
    }

    /// <summary>
    /// Two bubbles appear diagonally below the block, or above it from the lower rows: for cell 27
    /// they are 18 for the row and 20 for the column. At the side edges one of them moves straight
    /// above, below or beside it, as 8 and 1 do for cell 0. A stripe gets one bubble, directly
    /// above or below, which turns it the other way.
    /// </summary>
    [Theory] // a block that the stripe item is for, its cell, that of the bubble which the player touches, and what it makes
    [InlineData("1", 0, 8, "h")]
    [InlineData("1", 0, 1, "v")]
    [InlineData("1", 3, 10, "h")]
    [InlineData("1", 3, 12, "v")]
    [InlineData("1", 7, 6, "h")]
    [InlineData("1", 7, 15, "v")]
    [InlineData("1", 24, 16, "h")]
    [InlineData("1", 24, 32, "v")]
    [InlineData("1", 27, 18, "h")]
    [InlineData("1", 27, 20, "v")]
    [InlineData("1o", 27, 18, "h")]
    [InlineData("1h", 27, 19, "v")] // a stripe can only be turned
    [InlineData("1v", 27, 19, "h")]
    [InlineData("1h", 3, 11, "v")]
    [InlineData("1v", 3, 11, "h")]
    [InlineData("1v", 56, 48, "h")]
    public void The_stripe_item_offers_a_row_and_a_column_where_there_is_room(
        string block,
        int cell,
        int bubble,
        string stripe
    )
    {
        var blocks = Enumerable.Repeat(".", 64).ToArray();
        blocks[cell] = block;
        using var test = new TestBoard(string.Join('/', blocks.Chunk(8).Select(static row => string.Join(' ', row))));
        test.Engine.ActiveItemController!.UseItem(cell, EItemSubType.ACTIVE_STRIPE_BLIV);
        // The bubbles need time to appear before one can be clicked, and the change needs time
        // before the board is read.
        App.RunUntil(static () => false, 1);
        Input.Click(Coordinate.ToPosition(bubble));
        App.RunUntil(static () => false, 1);
        Assert.Contains($"1{stripe}", test.ToString());
    }
}
