/*
 * Plays short scenes with one kind of minion on an 8 by 8 board and checks what it builds, takes,
 * steals or suffers. Play sets up the stage with the minion on Place; Put and PutKing add to it,
 * and Hit reports removals as the board would. A test then either lets one kind act through
 * test.Act or plays a whole move with FarMatch, and compares the text from Obstacles, a strength
 * or a goal count. Hits that a minion survives are put off until CheckActionInExplodeDoneStep or
 * the end of a move, so strengths are read after one of these. GameInfo holds moves and goals in
 * static state, which tests set only after their board is built.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Handlers.Obstacles;
using static Zemvora2.EObstacleType;

namespace Zemvora2.Tests;

public sealed partial class MinionTests
{
    const int Place = 43; // the fourth cell of the sixth row
    /// <summary>
    /// Seven rows that begin with a separator, so that a test only needs to write the first row in
    /// front of them to get all 64 cells.
    /// </summary>
    const string Rows =
        " / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . .";

    /// <summary>A match in the first row, far from the minion.</summary>
    internal const string Board = "1 1 2 1 . . . ." + Rows;
    /// <summary>
    /// Swaps the third and fourth block of the first row: 1 1 2 1 becomes 1 1 1 2. The move thus
    /// makes a match without touching the minion's surroundings.
    /// </summary>
    const string FarMatch = "2,0>3,0";

    /// <summary>
    /// Builds the board with one minion of strength 30 on Place. The fields are pairs such as
    /// "attackType=2 attackListRange=44,45", parted by blanks, so a value may hold commas but no
    /// blank. The caller owns the board and has to dispose of it.
    /// </summary>
    internal static TestBoard Play(
        EObstacleType kind,
        string fields,
        string board = Board,
        params (string, JsonNode)[] changes
    )
    {
        var entry = TestStage.Object(("index", Place), ("type", (int)kind), ("healthPoint", 30));
        // RemoveEmptyEntries lets an empty text stand for no fields at all; without it the loop
        // would see one empty pair and fail on its missing second half.
        foreach (var field in fields.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            entry[field.Split('=')[0]] = field.Split('=')[1];
        // The caller's changes come last, so that a test can give its own layer_obstacle or
        // obstacles in place of these, as those with a king or two carpenters do.
        var test = new TestBoard(
            board,
            changes:
            [
                ("layer_obstacle", TestStage.Layer(0, (Place, (int)kind))),
                ("obstacles", TestStage.Object(("obstacle", JsonNode.Array([entry])))),
                .. changes,
            ]
        );
        // The minion stands on a cell without a block. The block has to go before
        // ActionBeforeGameStart, so that the minion prepares on the board as the test will see it,
        // and it must not count for a goal.
        test.Board.RemoveBlock(Place, isCheckMission: false);
        test.Engine.obstacleLayer.ActionBeforeGameStart();
        return test;
    }

    /// <summary>
    /// Writes the obstacles as "cell:kind" in the order of their cells. The sort is stable, so two
    /// on one cell, such as a carpenter and its wood, stay in the order of the layer's list;
    /// expected texts depend on that.
    /// </summary>
    static string Obstacles(TestBoard test) =>
        string.Join(
            ' ',
            test.Engine.obstacleLayer.Obstacles.OrderBy(static obstacle => obstacle.Index)
                .Select(static obstacle => $"{obstacle.Index}:{obstacle.Type}")
        );

    /// <summary>
    /// Directions can be read from the results: a bull with 4 first in its list runs right from 43
    /// to the edge at 47, and a carpenter with 1002 takes one step right to 44 and leaves wood
    /// behind. An octopus lays one arm in a turn, though its path names two cells.
    /// </summary>
    [Theory] // the board after a turn in which nothing was hit
    [InlineData(STONE_MINION, "", "35:STONE 43:STONE_MINION")]
    [InlineData(VINE_MINION, "", "40:VINE 41:VINE 42:VINE 43:VINE_MINION 44:VINE 45:VINE 46:VINE 47:VINE")]
    [InlineData(
        WATER_MINION,
        "attackDirection=1",
        "40:WATER 41:WATER 42:WATER 43:WATER_MINION 44:WATER 45:WATER 46:WATER 47:WATER"
    )]
    [InlineData(
        ICE_MINION,
        "",
        "34:ICE_1 35:ICE_1 36:ICE_1 42:ICE_1 43:ICE_MINION 44:ICE_1 50:ICE_1 51:ICE_1 52:ICE_1"
    )]
    [InlineData(GREEDY_MINION, "", "43:GREEDY_MINION")]
    [InlineData(BULL_MINION, "attackListRange=4,2", "47:BULL_MINION")]
    [InlineData(CARPENTER_MINION, "movingType=1 positions=1002", "43:WOOD 44:CARPENTER_MINION")]
    [InlineData(OCTOPUS_MINION, "attackType=2 attackListRange=44,45", "43:OCTOPUS_MINION 44:OCTOPUS_ARM")]
    [InlineData(ALIEN_MINION, "attackType=2 attackListRange=44", "43:ALIEN_MINION 44:ALIEN_JAIL")]
    public void Minions_attack_when_none_was_hit(EObstacleType kind, string fields, string after)
    {
        using var test = Play(kind, fields);
        // Plays a whole move, so the minion acts in its place in the game's own flow and not
        // because the test calls it.
        test.Swap(FarMatch, until: EGameFlow.FLOW_CHECK_MISSION);
        Assert.Equal(after, Obstacles(test));
    }

    /// <summary>
    /// Steel on 45 shuts off 46 and 47 as well. Energy and the random block do not stop the vines,
    /// which leave 41 and 42 bare but still reach 40; water covers both.
    /// </summary>
    [Theory] // what grows in its row, with energy on 41, a random block on 42 and steel on 45
    [InlineData(VINE_MINION, "", "40:VINE 43:VINE_MINION 44:VINE")]
    [InlineData(WATER_MINION, "attackDirection=1", "40:WATER 41:WATER 42:WATER 43:WATER_MINION 44:WATER")]
    public void Steel_ends_a_row_and_vines_spare_some_blocks(EObstacleType kind, string fields, string after)
    {
        using var test = Play(kind, fields);
        test.Board.ChangeBlockType(41, EBlockType.TRIGGER_ENERGY);
        test.Board.ChangeBlockType(42, EBlockType.SPECIAL_BLIV_RANDOM);
        test.Board.ChangeBlockType(45, EBlockType.STEEL_BLOCK_NORMAL);
        test.Act(kind);
        Assert.Equal(after, Obstacles(test));
    }

    /// <summary>
    /// Ice on 44 keeps the carpenter on 43, but it still builds there. Wood on 44 lets it pass,
    /// since that is no higher than the bare cell's wood may bear.
    /// </summary>
    [Theory] // what lies on the next cell of its way
    [InlineData(ICE_1, "43:CARPENTER_MINION 43:WOOD 44:ICE_1")]
    [InlineData(WOOD, "43:WOOD 44:CARPENTER_MINION 44:WOOD")]
    public void A_carpenter_walks_over_wood_and_builds_below_itself_where_the_way_is_shut(
        EObstacleType next,
        string after
    )
    {
        using var test = Play(CARPENTER_MINION, "movingType=1 positions=1002");
        Put(test, next, 44);
        test.Act(CARPENTER_MINION);
        Assert.Equal(after, Obstacles(test));
    }

    /// <summary>
    /// The second carpenter leaves 44 for 52 in the same act, and still the first stays on 43 and
    /// only builds below itself.
    /// </summary>
    [Fact]
    public void A_carpenter_does_not_climb_onto_another_that_stands_on_wood()
    {
        using var test = Play(CARPENTER_MINION, "movingType=1 positions=1002");
        Put(test, WOOD, 44);
        var second = ObstacleData.CreateObstacleData<CarpenterMinionData>(CARPENTER_MINION, 44, hp: 30);
        (second.movingType, second.positions) = (1, "1004");
        test.Engine.obstacleLayer.CreateObstacleHasData(second, isAddList: true);
        test.Act(CARPENTER_MINION);
        Assert.Equal("43:CARPENTER_MINION 43:WOOD 44:WOOD 52:CARPENTER_MINION", Obstacles(test));
    }

    [Theory] // what lies to its left and right, and the cell where it is afterwards; "w2" is wood of that thickness
    [InlineData("e", "_", 44)]
    [InlineData("1o", "e", 44)]
    [InlineData("*", "g1", 44)]
    [InlineData("1h", "w1", 42)]
    [InlineData("w2", "w1", Place)] // thicker than what it stands on
    [InlineData(".", "w4", Place)]
    [InlineData(".", "#", 42)]
    public void A_carpenter_goes_where_it_finds_most_but_not_onto_thicker_wood(string left, string right, int after)
    {
        // The marks on 35 and 51 shut the ways up and down, so only the cells to the left and
        // right, 42 and 44, are left to choose from.
        using var test = Play(
            CARPENTER_MINION,
            "",
            $". . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . # . . . . / . . {Cell(left)} _ {Cell(right)} . . . / . . . # . . . ."
        );
        // Wood is an obstacle and has no mark in the board's text. Cell therefore leaves its cell
        // empty, and here it is laid afterwards; the digit gives its thickness, so "w4" becomes
        // '4' - '0' = 4.
        foreach (var (cell, thing) in ((int, string)[])[(42, left), (44, right)])
            if (thing is ['w', var thickness])
                test.Engine.obstacleLayer.CreateObstacleHasData(
                    ObstacleData.CreateObstacleData(WOOD, cell, hp: thickness - '0'),
                    isAddList: true
                );

        test.Act(CARPENTER_MINION);

        // With "." on the left and "w4" on the right it stays on 43: it likes wood better than a
        // plain block, finds this wood too thick, and does not turn to its second choice.
        Assert.Equal(after, The(test, CARPENTER_MINION).Index);

        static string Cell(string thing) => thing[0] == 'w' ? "_" : thing;
    }

    /// <summary>
    /// The steps 1002, 1004, 1006 and 1000 lead right, down, left and up, from 43 over 44, 52 and
    /// 51 back to 43. In 24 turns it goes round six times and builds on each of the four cells six
    /// times, so the strength of 5 can only come from the limit.
    /// </summary>
    [Fact]
    public void A_carpenter_goes_through_its_list_again_and_again_and_builds_no_higher_than_five()
    {
        using var test = Play(CARPENTER_MINION, "movingType=1 positions=1002,1004,1006,1000"); // a round over four cells
        List<int> walked = [];
        for (var turn = 0; turn < 24; turn++)
        {
            test.Act(CARPENTER_MINION);
            walked.Add(The(test, CARPENTER_MINION).Index);
        }
        Assert.Equal(Enumerable.Repeat((int[])[44, 52, 51, 43], 6).SelectMany(static round => round), walked);
        Assert.All(test.Engine.obstacleLayer.GetObstacleListByType(WOOD), static wood => Assert.Equal(5, wood.HpValue));
    }

    [Theory] // many cells at once take no longer than one
    [InlineData(ICE_MINION, ICE_1)]
    [InlineData(VINE_MINION, VINE)]
    public void Minions_work_on_all_their_cells_at_once(EObstacleType kind, EObstacleType made)
    {
        (int Made, int Frames) Attack(params IEnumerable<int> empty)
        {
            // Each attack gets a new board, and the frame is noted only after the cells are
            // emptied, so that the setting up is not measured.
            using var test = Play(kind, "");
            foreach (var cell in empty)
                test.Board.RemoveBlock(cell, isCheckMission: false);
            var start = Time.Frame;
            test.Act(kind);
            return (test.Engine.obstacleLayer.GetCount(made), Time.Frame - start);
        }
        // The first attack has all its cells, the second only 44, because the blocks of the other
        // cells are removed. Equal numbers of frames show that the work isn't done cell by cell.
        // Vines make 7 in their row and ice 8 around the minion.
        var (many, one) = (Attack(), Attack(Enumerable.Range(0, 64).Except([Place + 1])));
        Assert.Equal((1, one.Frames), (one.Made, many.Frames));
        Assert.InRange(many.Made, 7, 8);
    }

    [Fact]
    public void A_ninja_comes_up_anew_together_with_its_double()
    {
        using var test = Play(NINJA_MINION, "attackType=2 attackListRange=44");
        test.Swap(FarMatch, until: EGameFlow.FLOW_CHECK_MISSION);
        // The query runs only when Assert.Equal reads it, and covers both the ninja and its
        // double, so two equal labels are expected.
        var looks = test.Engine.obstacleLayer.Obstacles.Select(static ninja =>
            ninja.dragon_bone_object!.GetPlayingLabel()
        );
        Assert.Equal(["create_fake_high", "create_fake_high"], looks);
    }

    /// <summary>
    /// The moves stay at the 1000 that the board starts with. This shows that the item costs none
    /// and, for LUPIN_MINION, that the thief took none.
    /// </summary>
    [Theory]
    [InlineData(STONE_MINION)]
    [InlineData(WEED_MINION)]
    [InlineData(LUPIN_MINION)]
    public void Minions_and_weeds_rest_while_an_item_is_used(EObstacleType kind)
    {
        using var test = Play(kind, "");
        Put(test, WEED, 63);
        test.UseItem(0, EItemSubType.ACTIVE_CLICK_BLIV);
        Assert.Equal(($"43:{kind} 63:WEED", 1000), (Obstacles(test), GameInfo.INDEX_REMAIN_TURN));
    }

    /// <summary>In the upper left corner, with a strength of 90.</summary>
    static KingMinionData PutKing(TestBoard test)
    {
        // A king covers four cells, here 0, 1, 8 and 9. The data returned is the object that the
        // layer works on, so a test can read king.hp from it after the hits.
        var king = new KingMinionData { type = (int)KING_MINION, king_hp = 90 };
        king.SetIndexList(0);
        king.BindCustomData();
        test.Engine.obstacleLayer.CreateObstacleHasData(king, isAddList: true);
        return king;
    }

    /// <summary>
    /// A hammer with strength 0 strikes with 5, any other here with its own number, and two of 8
    /// take 16 together. A plain match sets off no stroke.
    /// </summary>
    [Theory] // what strikes the hammers, how strong each is, and what each minion loses
    [InlineData(ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, new[] { 0 }, 5)]
    [InlineData(ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, new[] { 8 }, 8)]
    [InlineData(ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, new[] { 8, 8 }, 16)]
    [InlineData(ERemoveBlockInfo.MATCH_SINGLE_THREE, new[] { 0 }, 0)]
    public void A_blast_lets_each_hammer_strike_all_minions_once(ERemoveBlockInfo kind, int[] strengths, int loss)
    {
        using var test = Play(STONE_MINION, "");
        // Hammers stand on 63 and, if there are two, on 62. They must be there before any is hit,
        // since their strokes are added up.
        foreach (var (i, strength) in strengths.Index())
        {
            var hammer = ObstacleData.CreateObstacleData<HammerData>(HAMMER, 63 - i, hp: 1);
            hammer.damage = strength;
            test.Engine.obstacleLayer.CreateObstacleHasData(hammer, isAddList: true);
        }
        var king = PutKing(test);
        // Each hammer is hit twice, yet the loss stays at one stroke for each.
        foreach (var (i, _) in strengths.Index())
            Hit(test, kind, 63 - i, 63 - i);
        // The strokes fly through the animation queue. It has to be empty before the gathered
        // losses are taken, or the strengths would be read too early.
        Assert.True(App.RunUntil(test.Engine.animController.CheckEmptyQueue, 5));
        test.Engine.obstacleLayer.CheckActionInExplodeDoneStep();
        Assert.Equal((30 - loss, 90 - loss), (The(test, STONE_MINION).HpValue, king.hp));
    }

    /// <summary>
    /// The minion and the king weigh the same blast differently: ACTION_SPECIAL_BLOCK costs 3 and
    /// 10, EXPLODE_LIGHTNING 5 and 10. From EXPLODE_SINGLE_STRIPE on, both lose the same.
    /// </summary>
    [Theory] // what one removal takes from a minion, and from the king
    [InlineData(ERemoveBlockInfo.MATCH_SINGLE_THREE, 3, 3)]
    [InlineData(ERemoveBlockInfo.ACTION_SPECIAL_BLOCK, 3, 10)]
    [InlineData(ERemoveBlockInfo.EXPLODE_LIGHTNING, 5, 10)]
    [InlineData(ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, 10, 10)]
    [InlineData(ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE, 20, 20)]
    public void Minions_lose_more_by_a_stronger_blast(ERemoveBlockInfo kind, int loss, int kingsLoss)
    {
        using var test = Play(STONE_MINION, "");
        var king = PutKing(test);
        Hit(test, kind, Place, 9); // his last cell
        test.Engine.obstacleLayer.CheckActionInExplodeDoneStep();
        Assert.Equal((30 - loss, 90 - kingsLoss), (The(test, STONE_MINION).HpValue, king.hp));
    }

    /// <summary>One removal of the kind on each cell, as the board reports it.</summary>
    static void Hit(TestBoard test, ERemoveBlockInfo kind, params int[] cells)
    {
        foreach (var cell in cells)
            test.Engine.obstacleLayer.HitObstacle(cell, null, kind, ECharacterType.NONE);
    }

    /// <summary>
    /// Single fails when there is none or more than one of the kind, so a call also checks that
    /// there is exactly one.
    /// </summary>
    static Obstacle The(TestBoard test, EObstacleType kind) =>
        test.Engine.obstacleLayer.Obstacles.Single(obstacle => obstacle.Type == kind);

    [Fact]
    public void Hits_of_one_chain_are_taken_together_and_keep_all_minions_and_weeds_quiet()
    {
        using var test = Play(WEED_MINION, "");
        Put(test, WEED, 63);
        // A match costs 3 and a stripe 10. Both are put off, so the strength still reads 30 here;
        // the move then takes 13 at once and leaves 17.
        Hit(test, ERemoveBlockInfo.MATCH_SINGLE_THREE, Place);
        Hit(test, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, Place);
        Assert.Equal(30, The(test, WEED_MINION).HpValue);

        test.Swap(FarMatch, until: EGameFlow.FLOW_CHECK_MISSION);
        Assert.Equal((17, "43:WEED_MINION 63:WEED"), (The(test, WEED_MINION).HpValue, Obstacles(test)));

        // 20 is more than the 17 left, so the minion goes at once, without
        // CheckActionInExplodeDoneStep.
        Hit(test, ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE, Place); // more than it bears is not put off
        Assert.Equal("63:WEED", Obstacles(test));
    }

    [Fact]
    public void A_cut_chain_of_arms_hurts_the_octopus_once()
    {
        using var test = Play(OCTOPUS_MINION, "");
        var layer = test.Engine.obstacleLayer;
        var octopus = The(test, OCTOPUS_MINION);
        // Lays the arms by hand, in the order from the octopus outwards. Each needs its parent,
        // and has to be entered with AddOctopusArm, so that a cut knows which arms hang behind it.
        foreach (var cell in (int[])[44, 45, 46, 47])
        {
            var arm = ObstacleData.CreateObstacleData<OctopusArmData>(OCTOPUS_ARM, cell, hp: 1);
            arm.parent = octopus;
            layer.GetHandler<OctopusMinionHandler>()!.AddOctopusArm(octopus, layer.CreateObstacleHasData(arm, true)!);
        }

        // The cut at 45 also takes 46 and 47, and only 44 is left. Though two cells were hit, the
        // octopus loses 3 once.
        Hit(test, ERemoveBlockInfo.MATCH_SINGLE_THREE, 46, 45);
        layer.CheckActionInExplodeDoneStep();

        Assert.Equal((27, "43:OCTOPUS_MINION 44:OCTOPUS_ARM"), (The(test, OCTOPUS_MINION).HpValue, Obstacles(test)));
        // Opens a new count, so that the next cut hurts again: 27 becomes 24.
        layer.ResetHandlerAfterSliding();
        Hit(test, ERemoveBlockInfo.MATCH_SINGLE_THREE, 44);
        layer.CheckActionInExplodeDoneStep();
        Assert.Equal((24, "43:OCTOPUS_MINION"), (The(test, OCTOPUS_MINION).HpValue, Obstacles(test)));
        Hit(test, ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE, Place, Place);
        Assert.Equal("", Obstacles(test));
    }

    /// <summary>
    /// The stroke of 30 is just the minion's strength. The lock needs two and is still there when
    /// the minion is gone; its count falls to 1 only after a while, so the test waits for it.
    /// </summary>
    [Fact]
    public void A_dead_minion_opens_the_locks_of_minions_by_one()
    {
        using var test = Play(STONE_MINION, "");
        var padlock = ObstacleData.CreateObstacleData<LockData>(LOCK, 63, hp: 1);
        (padlock.lockType, padlock.chargeCount) = (ObstacleLock.TYPE_MINION_LOCK, 2);
        test.Engine.obstacleLayer.CreateObstacleHasData(padlock, isAddList: true);

        test.Engine.obstacleLayer.AttackAllMinionByHammer(30);

        Assert.Equal("63:LOCK", Obstacles(test));
        Assert.True(App.RunUntil(() => ((LockData)The(test, LOCK).Data!).chargeCount == 1, 5));
    }

    /// <summary>
    /// The third thief is the one that Play puts on 43. The board is handed on without being
    /// disposed of, which is left to the caller.
    /// </summary>
    static TestBoard PlayWithThreeThieves()
    {
        var test = Play(LUPIN_MINION, "");
        foreach (var cell in (int[])[45, 47])
            test.Engine.obstacleLayer.CreateObstacleHasData(
                ObstacleData.CreateObstacleData<LupinMinionData>(LUPIN_MINION, cell, hp: 30),
                isAddList: true
            );
        return test;
    }

    /// <summary>
    /// Three thieves find two moves. The sum of what they hold has to match what is missing, so
    /// none is lost or counted twice.
    /// </summary>
    [Fact]
    public void Thieves_take_no_more_moves_than_are_left()
    {
        using var test = PlayWithThreeThieves();
        GameInfo.INDEX_REMAIN_TURN = 2;
        test.Act(LUPIN_MINION);
        var stolen = test.Engine.obstacleLayer.Obstacles.Sum(static thief => ((LupinMinionData)thief.Data!).stolenTurn);
        Assert.Equal((0, 2), (GameInfo.INDEX_REMAIN_TURN, stolen));
    }

    /// <summary>
    /// The move costs 1 and each of three thieves takes 1, which leaves 996. Beating the first two
    /// gives 998, and the third 999.
    /// </summary>
    [Fact]
    public void Stolen_moves_come_back_once_with_each_thief()
    {
        using var test = PlayWithThreeThieves();
        test.Swap(FarMatch, until: EGameFlow.FLOW_CHECK_MISSION);
        var left = GameInfo.INDEX_REMAIN_TURN;
        Assert.Equal(1000 - 1 - 3, left); // one for the move

        int[][] thieves =
        [
            [Place, 45],
            [47],
        ];
        foreach (var beaten in thieves)
        {
            // Each cell is listed twice, so each thief takes 40 and dies in this call. The moves
            // come back by a count on the screen, and the test waits until that has ended.
            Hit(test, ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE, [.. beaten, .. beaten]);
            Assert.True(App.RunUntil(() => !test.Engine.gameEffector.IsCounting, 5));
            left += beaten.Length;
            Assert.Equal(left, GameInfo.INDEX_REMAIN_TURN);
        }
    }

    /// <summary>
    /// The last bonus has to begin before the thief is hit, because only then are its 9 moves kept
    /// back.
    /// </summary>
    [Fact]
    public void A_thief_that_dies_in_the_last_bonus_keeps_its_moves()
    {
        using var stage = new PlayedStage("1 2 1 4 4 / 3 1 5 5 6 / 2 3 4 2 3", "6 5 1");
        var layer = stage.Engine.obstacleLayer;
        var thief = ObstacleData.CreateObstacleData<LupinMinionData>(LUPIN_MINION, 18, hp: 30);
        thief.stolenTurn = 9;
        layer.CreateObstacleHasData(thief, isAddList: true);
        GameInfo.INDEX_REMAIN_TURN = 2;
        stage.Engine.gameManager!.inGameLastBliv!.StartLastBlivStep1();
        for (var hit = 0; hit < 2; hit++)
            layer.HitObstacle(18, null, ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE, ECharacterType.NONE);
        Assert.False(layer.IsExist(18));
        // The wait is expected to run out: the moves must not rise above 2 at any time in it, not
        // merely at its end.
        Assert.False(App.RunUntil(static () => GameInfo.INDEX_REMAIN_TURN > 2, 3));
    }

    [Theory] // what only counts when the player removes it
    [InlineData(GREEDY_MINION, "", 1)]
    [InlineData(CARPENTER_MINION, "movingType=1 positions=1002", 1)]
    [InlineData(NINJA_MINION, "attackType=2 attackListRange=44", 1)]
    [InlineData(BULL_MINION, "attackListRange=4", 1)]
    [InlineData(ALIEN_MINION, "attackType=2 attackListRange=44", 3)] // a cage, which closes and is carried off
    public void Blocks_that_a_minion_takes_are_no_gain_for_the_player(EObstacleType kind, string fields, int turns)
    {
        // Only blocks of TIRPO count for this goal, nine of them. The block on 44 is made one, and
        // 44 is a cell that each of these minions takes.
        var goal = TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_TIRPO, 9));
        using var test = Play(kind, fields, changes: ("goal", goal));
        var block = test.Board.GetBlock(44)!;
        block.CharacterType = ECharacterType.TIRPO;
        for (var turn = 0; turn < turns; turn++)
            test.Act(kind);
        // Shows first that the block was really taken, as an untouched board would also leave the
        // goal at 9. A running count must end before the number is read.
        Assert.NotSame(block, test.Board.GetBlock(44));
        Assert.True(App.RunUntil(() => !test.Engine.IsMissionCounting, 5));
        Assert.Equal(9, GameInfo.SUB_MISSION_REMAIN_COUNT_1);
    }

    /// <summary>
    /// Way 1 is up, so its picture needs no turn; 4 is right and needs 270. Each way crosses just
    /// one of the four germs around 43, on 35, 51, 42 or 44, so the goal falls from 9 to 8.
    /// </summary>
    [Theory] // the way in its list, and by how much it turns to have its horns ahead
    [InlineData(1, 0)]
    [InlineData(2, 180)]
    [InlineData(3, 90)]
    [InlineData(4, 270)]
    public void A_bull_runs_with_its_horns_ahead_and_smashes_small_germs_for_the_player(int way, int degrees)
    {
        var goal = TestStage.Goal((int)EMainGoalType.GOAL_BORTEKI, 9);
        using var test = Play(BULL_MINION, $"attackListRange={way}", changes: ("goal", goal));
        foreach (var cell in (int[])[35, 42, 44, 51])
            test.Board.ChangeBlockType(cell, EBlockType.BORTEKI);
        var bull = The(test, BULL_MINION);
        HashSet<float> running = [];
        // The callback looks at the bull while the act goes on, and notes its angle only in the
        // run itself. Since a set is used, Single also proves that the angle did not change on the
        // way; afterwards it is back at 0.
        test.Act(
            BULL_MINION,
            () =>
            {
                if (bull.dragon_bone_object!.GetPlayingLabel() == "run_high")
                    running.Add(bull.Object.Rotation);
            }
        );
        Assert.Equal((degrees, 0, 8), (running.Single(), bull.Object.Rotation, GameInfo.MAIN_MISSION_REMAIN_COUNT));
    }

    /// <summary>
    /// The first bull runs right from 43. If the second runs up from 45, it ends on 5 and leaves 47
    /// to the first; if both run right, one has to stop on 46.
    /// </summary>
    [Theory] // the way of a second bull in the first one's row, and where both end
    [InlineData("1", new[] { 5, 47 })]
    [InlineData("4", new[] { 46, 47 })]
    public void Bulls_run_past_each_other_and_end_on_cells_of_their_own(string way, int[] ends)
    {
        using var test = Play(BULL_MINION, "attackListRange=4");
        var second = ObstacleData.CreateObstacleData<BullMinionData>(BULL_MINION, 45, hp: 30);
        second.attackListRange = way;
        test.Engine.obstacleLayer.CreateObstacleHasData(second, isAddList: true);
        test.Act(BULL_MINION);
        Assert.Equal(ends, test.Engine.obstacleLayer.Obstacles.Select(static bull => bull.Index).Order());
    }

    /// <summary>
    /// What is left on 43 is one more than before, but at most 5, whether it goes or stays. The
    /// height before building decides: with 0 against 1 it stays, though its own wood is 1 high
    /// afterwards.
    /// </summary>
    [Theory] // how high it stands, how high the wood beside it is, where it goes, and what it leaves
    [InlineData(0, 1, Place, 1)]
    [InlineData(1, 2, Place, 2)]
    [InlineData(2, 2, 44, 3)]
    [InlineData(3, 1, 44, 4)]
    [InlineData(4, 4, 44, 5)]
    [InlineData(5, 4, 44, 5)]
    public void A_carpenter_leaves_its_wood_for_any_that_is_not_higher(int own, int next, int place, int left)
    {
        using var test = Play(CARPENTER_MINION, "");
        // A height of 0 means no wood at all, so none is created for it.
        foreach (var (cell, height) in ((int, int)[])[(Place, own), (44, next)])
            if (height > 0)
                test.Engine.obstacleLayer.CreateObstacleHasData(
                    ObstacleData.CreateObstacleData(WOOD, cell, height),
                    isAddList: true
                );
        test.Act(CARPENTER_MINION);
        Assert.Equal(
            (place, left),
            (The(test, CARPENTER_MINION).Index, test.Engine.obstacleLayer.GetObstacle(WOOD, Place)!.HpValue)
        );
    }

    [Fact]
    public void A_carpenter_goes_where_it_likes_best()
    {
        // Ordered from the best to the worst, with null for a cell without a block. Keep the order
        // when adding a kind, because only neighbours in this list are compared.
        EBlockType?[] liked =
        [
            null,
            EBlockType.TRIGGER_ENERGY,
            EBlockType.TRIGGER_WATER,
            EBlockType.TRIGGER_SNOW_BALL,
            EBlockType.MATCHABLE_GEMSTONE,
            EBlockType.SPECIAL_BLIV_RANDOM,
            EBlockType.SPECIAL_BLIV_CIRCLE,
            EBlockType.SPECIAL_BLIV_STRIPE_V,
            EBlockType.SPECIAL_BLIV_STRIPE_H,
            EBlockType.NORMAL,
        ];
        // Ten entries give nine pairs, from (null, TRIGGER_ENERGY) to (SPECIAL_BLIV_STRIPE_H,
        // NORMAL). Each pair gets a board of its own.
        foreach (var (better, worse) in liked.Zip(liked.Skip(1)))
        {
            using var test = Play(CARPENTER_MINION, "");
            // The better one lies only on 44 and the worse on the other three sides, so a
            // carpenter that chose by place would be found out. For null the cell just stays
            // empty.
            foreach (var (cell, kind) in ((int, EBlockType?)[])[(35, worse), (42, worse), (44, better), (51, worse)])
            {
                test.Board.RemoveBlock(cell, isCheckMission: false);
                if (kind is { } made)
                    test.Board.CreateBlock(cell, made, ECharacterType.VANU);
            }
            test.Act(CARPENTER_MINION);
            // The better kind stands on both sides of the comparison only to be named in the
            // message when a pair fails.
            Assert.Equal((better, 44), (better, The(test, CARPENTER_MINION).Index));
        }
    }

    [Fact]
    public void Whom_the_king_sends_away_counts_but_opens_no_lock_and_whom_he_calls_rests_for_a_turn()
    {
        using var test = Play(
            STONE_MINION,
            "",
            changes:
            [
                ("layer_obstacle", TestStage.Layer(0, (16, (int)KING_MINION), (Place, (int)STONE_MINION))),
                (
                    "kingBlivInfo",
                    TestStage.Object(("king_hp", 90), ("step1_pos", "38"), ("step1_hp", "12"), ("step1_type", "51"))
                ),
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_MINION, 9)),
            ]
        );
        var layer = test.Engine.obstacleLayer;
        var padlock = ObstacleData.CreateObstacleData<LockData>(LOCK, 61, hp: 1);
        (padlock.lockType, padlock.chargeCount) = (ObstacleLock.TYPE_MINION_LOCK, 3);
        layer.CreateObstacleHasData(padlock, isAddList: true);
        layer.CreateObstacleHasData(ObstacleData.CreateObstacleData<IceMinionData>(ICE_MINION, 63, hp: 30), true);
        Put(test, WOOD, 38); // in whose place the new one comes
        // Both cells belong to the king, so he loses 20 twice and falls from 90 to 50, past the
        // first third at 60.
        Hit(test, ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE, 16, 25);
        layer.CheckActionInExplodeDoneStep();
        layer.ResetHandler(); // he was hit too late for his step of that turn

        test.Swap(FarMatch, until: EGameFlow.FLOW_CHECK_MISSION);

        // The minions on 43 and 63 are gone, which takes the goal from 9 to 7, but the lock still
        // needs its 3. The wood on 38 has made way for the new minion.
        Assert.Equal("16:KING_MINION 38:STONE_MINION 61:LOCK", Obstacles(test));
        Assert.Equal((7, 3), (GameInfo.MAIN_MISSION_REMAIN_COUNT, padlock.chargeCount));
        // The first move has to come to rest before the new minion is asked to act. It then makes
        // its first STONE, after having made none in the turn it came.
        Assert.True(App.RunUntil(() => !test.Engine.IS_RUNNING, 30));
        test.Act(STONE_MINION);
        Assert.Equal(1, layer.GetCount(STONE));
    }

    /// <summary>
    /// Each plain block gives 1: eight make 28, and with steel left over seven make 27. A special
    /// in the same place ends at 15, which is 12 less than those seven alone.
    /// </summary>
    [Theory]
    [InlineData(EBlockType.NORMAL, 28)] // eight plain blocks
    [InlineData(EBlockType.SPECIAL_BLIV_CIRCLE, 15)] // a special among them
    [InlineData(EBlockType.PASSIVE_FIRE_CRACKER, 15)]
    [InlineData(EBlockType.MATCHABLE_GEMSTONE, 28)]
    [InlineData(EBlockType.STEEL_BLOCK_NORMAL, 27)] // which it leaves
    public void What_a_greedy_one_eats_tells_on_its_strength(EBlockType beside, int strength)
    {
        using var test = Play(GREEDY_MINION, "");
        test.Board.ChangeBlockType(Place + 1, beside);
        var greedy = The(test, GREEDY_MINION);
        // Starts at 20, well below the full 30, so that neither the limit nor death can hide what
        // a meal gives or costs.
        greedy.Data!.hp = 20;
        test.Swap(FarMatch, until: EGameFlow.FLOW_GREEDY_MINION);
        Assert.True(App.RunUntil(() => greedy.HpValue != 20, 5));
        Assert.Equal(strength, greedy.HpValue);
    }

    /// <summary>
    /// Eight blocks would bring 27 to 35, so 30 shows the limit.
    /// </summary>
    [Fact]
    public void A_greedy_one_heals_no_further_than_to_its_full_strength()
    {
        using var test = Play(GREEDY_MINION, "");
        The(test, GREEDY_MINION).Data!.hp = 27;
        test.Act(GREEDY_MINION);
        Assert.Equal(30, The(test, GREEDY_MINION).HpValue);
    }

    [Fact]
    public void Wood_shields_a_carpenter_from_plain_matches()
    {
        using var test = Play(CARPENTER_MINION, "");
        test.Engine.obstacleLayer.CreateObstacleHasData(
            ObstacleData.CreateObstacleData(WOOD, Place, hp: 5),
            isAddList: true
        );
        // The match costs only the wood 1; the stripe costs the wood 1 and the carpenter its full
        // 10. Had the match come through, the carpenter would have 17 and not 20.
        Hit(test, ERemoveBlockInfo.MATCH_SINGLE_THREE, Place);
        Hit(test, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, Place);
        test.Engine.obstacleLayer.CheckActionInExplodeDoneStep();
        Assert.Equal((20, 3), (The(test, CARPENTER_MINION).HpValue, The(test, WOOD).HpValue));
    }

    /// <summary>
    /// The second act matters most: 44 was taken in the first, so only a key and steel are left
    /// around the minion, and they still have to stay.
    /// </summary>
    [Theory] // beside each is one plain block, that it can have
    [InlineData(GREEDY_MINION, "")]
    [InlineData(CARPENTER_MINION, "")]
    [InlineData(NINJA_MINION, "attackType=2 attackListRange=35,42,44,51")]
    public void Keys_and_steel_outlast_minions(EObstacleType kind, string fields)
    {
        using var test = Play(kind, fields);
        test.Board.ChangeBlockType(35, EBlockType.ENERGY_LOCK_KEY);
        test.Board.ChangeBlockType(42, EBlockType.STEEL_BLOCK_NORMAL);
        test.Board.ChangeBlockType(51, EBlockType.STEEL_BLOCK_STRIPE_H);
        test.Act(kind);
        test.Act(kind);
        Assert.Equal(
            [EBlockType.ENERGY_LOCK_KEY, EBlockType.STEEL_BLOCK_NORMAL, null, EBlockType.STEEL_BLOCK_STRIPE_H],
            new[] { 35, 42, 44, 51 }.Select(cell => test.Board.GetBlock(cell)?.Type)
        );
    }

    /// <summary>
    /// Puts obstacles of strength 1 without data of their own kind. What needs more, such as a
    /// minion or thicker wood, is created in the test itself.
    /// </summary>
    static void Put(TestBoard test, EObstacleType kind, params int[] cells)
    {
        foreach (var cell in cells)
            test.Engine.obstacleLayer.CreateObstacleHasData(ObstacleData.CreateObstacleData(kind, cell, hp: 1), true);
    }

    /// <summary>
    /// All eight cells around 43 get the same kind, so that the minion has no way to avoid it. If
    /// it takes one, what it makes is the second obstacle; if not, it stands alone.
    /// </summary>
    [Theory] // whether it takes such a block when it has no other beside it
    [InlineData(STONE_MINION, EBlockType.PASSIVE_FIRE_CRACKER, true)]
    [InlineData(STONE_MINION, EBlockType.ADD_TURN, true)]
    [InlineData(STONE_MINION, EBlockType.TRIGGER_ENERGY, false)]
    [InlineData(WEED_MINION, EBlockType.PASSIVE_FIRE_CRACKER, true)]
    [InlineData(WEED_MINION, EBlockType.ADD_TURN, false)]
    [InlineData(ALIEN_MINION, EBlockType.ADD_TURN, true)]
    [InlineData(ALIEN_MINION, EBlockType.PASSIVE_FIRE_CRACKER, false)]
    [InlineData(NINJA_MINION, EBlockType.PASSIVE_FIRE_CRACKER, true)]
    [InlineData(NINJA_MINION, EBlockType.BORTEKI, false)]
    public void Each_minion_takes_blocks_of_some_kinds(EObstacleType kind, EBlockType beside, bool isTaken)
    {
        int[] around = [34, 35, 36, 42, 44, 50, 51, 52];
        using var test = Play(kind, $"attackType=2 attackListRange={string.Join(',', around)}");
        foreach (var cell in around)
            test.Board.ChangeBlockType(cell, beside);
        // Play has already done this once, but before the blocks were changed. It is repeated so
        // that minions that choose their cells beforehand see the new ones.
        test.Engine.obstacleLayer.ActionBeforeGameStart();
        test.Act(kind);
        Assert.Equal(isTaken ? 2 : 1, test.Engine.obstacleLayer.Obstacles.Count());
    }

    /// <summary>
    /// The weed on 63 has room to spread, so its staying alone shows that locked minions do not let
    /// weeds grow either.
    /// </summary>
    [Theory]
    [InlineData(STONE_MINION)]
    [InlineData(WEED_MINION)]
    [InlineData(ALIEN_MINION)]
    public void Minions_under_lock_neither_act_nor_let_weeds_grow(EObstacleType kind)
    {
        using var test = Play(kind, "");
        Put(test, WEED, 63);
        The(test, kind).SetLock(true);
        test.Swap(FarMatch, until: EGameFlow.FLOW_CHECK_MISSION);
        Assert.Equal($"43:{kind} 63:WEED", Obstacles(test));
    }

    /// <summary>
    /// Of the four cells that share an edge with 54, 46 is a hole, 53 steel and 55 a key. Only 62
    /// is left, which makes the outcome certain.
    /// </summary>
    [Fact]
    public void Weeds_spare_holes_steel_and_keys()
    {
        using var test = Play(WEED_MINION, "", Board, ("layer_board", TestStage.Layer(1, (46, 0))));
        test.Board.ChangeBlockType(53, EBlockType.STEEL_BLOCK_NORMAL);
        test.Board.ChangeBlockType(55, EBlockType.ENERGY_LOCK_KEY);
        Put(test, WEED, 54);
        test.Act(WEED);
        Assert.Equal("43:WEED_MINION 54:WEED 62:WEED", Obstacles(test));
    }

    /// <summary>
    /// The path names eight cells and the octopus acts eight times, so neither room nor turns
    /// explain why it stops at seven.
    /// </summary>
    [Fact]
    public void An_octopus_has_seven_arms()
    {
        using var test = Play(OCTOPUS_MINION, "attackType=2 attackListRange=44,45,46,47,55,54,53,52");
        for (var turn = 0; turn < 8; turn++)
            test.Act(OCTOPUS_MINION);
        Assert.Equal(7, test.Engine.obstacleLayer.GetCount(OCTOPUS_ARM));
    }

    /// <summary>
    /// A cell that is refused gives a count of 0: the octopus waits for the cell of its path and
    /// does not reach for another beside it.
    /// </summary>
    [Theory] // what stands on the next cell of its way, and whether it lays an arm there
    [InlineData(EBlockType.NORMAL, true)] // a ghost
    [InlineData(EBlockType.SPECIAL_BLIV_RANDOM, true)]
    [InlineData(EBlockType.PASSIVE_FIRE_CRACKER, true)]
    [InlineData(EBlockType.ADD_TURN, true)]
    [InlineData(EBlockType.LAZER_BULLET, true)]
    [InlineData(EBlockType.ENERGY_LOCK_KEY, true)]
    [InlineData(EBlockType.STEEL_BLOCK_NORMAL, false)]
    [InlineData(EBlockType.MATCHABLE_GEMSTONE, false)]
    [InlineData(EBlockType.BILLIARD_BALL, false)]
    [InlineData(EBlockType.METEOLITE, false)]
    [InlineData(EBlockType.TRIGGER_ENERGY, false)]
    public void An_octopus_reaches_for_common_blocks(EBlockType next, bool isTaken)
    {
        using var test = Play(OCTOPUS_MINION, "attackType=2 attackListRange=44");
        GameInfo.QEP_BLOCK_TYPE = ECharacterType.WIXA;
        var block = test.Board.ChangeBlockType(44, next)!;
        // The kind alone does not make a ghost; it also needs the character QEP, while
        // QEP_BLOCK_TYPE is set to another one.
        if (next == EBlockType.NORMAL)
            block.CharacterType = ECharacterType.QEP;
        test.Act(OCTOPUS_MINION);
        Assert.Equal(isTaken ? 1 : 0, test.Engine.obstacleLayer.GetCount(OCTOPUS_ARM));
    }

    /// <summary>
    /// One thief gets the only move and the other none. The second act begins at 0, and the number
    /// must not fall below it.
    /// </summary>
    [Fact]
    public void Thieves_find_no_more_moves_than_there_are()
    {
        using var test = Play(LUPIN_MINION, "");
        var second = ObstacleData.CreateObstacleData<LupinMinionData>(LUPIN_MINION, 63, hp: 30);
        test.Engine.obstacleLayer.CreateObstacleHasData(second, isAddList: true);
        GameInfo.INDEX_REMAIN_TURN = 1;
        for (var turn = 0; turn < 2; turn++)
        {
            test.Act(LUPIN_MINION);
            Assert.Equal(0, GameInfo.INDEX_REMAIN_TURN);
        }
    }

    /// <summary>
    /// With one special a meal costs more than the plain blocks give back, and two of them are too
    /// much for a strength of 10.
    /// </summary>
    [Fact]
    public void A_greedy_one_can_die_of_all_the_specials_that_it_eats()
    {
        using var test = Play(GREEDY_MINION, "");
        test.Board.ChangeBlockType(Place - 1, EBlockType.SPECIAL_BLIV_CIRCLE);
        test.Board.ChangeBlockType(Place + 1, EBlockType.SPECIAL_BLIV_CIRCLE);
        The(test, GREEDY_MINION).Data!.hp = 10;
        test.Act(GREEDY_MINION);
        Assert.Equal("", Obstacles(test));
    }

    /// <summary>
    /// The ice comes only after Play has let the alien prepare for 44, so the cell has to be looked
    /// at again when the cage is built.
    /// </summary>
    [Fact]
    public void An_alien_builds_no_cage_where_something_else_stands_by_now()
    {
        using var test = Play(ALIEN_MINION, "attackType=2 attackListRange=44");
        Put(test, ICE_1, 44);
        test.Act(ALIEN_MINION);
        Assert.Equal("43:ALIEN_MINION 44:ICE_1", Obstacles(test));
    }

    /// <summary>
    /// The first act cages 44, the only cell in the list, so later the alien has nothing to aim at.
    /// The cage still goes on: 2 are left after the second act, and the third carries it off with
    /// its block.
    /// </summary>
    [Fact]
    public void Cages_go_on_when_their_alien_has_no_target()
    {
        using var test = Play(ALIEN_MINION, "attackType=2 attackListRange=44");
        test.Act(ALIEN_MINION);
        test.Act(ALIEN_MINION);
        Assert.Equal(2, The(test, ALIEN_JAIL).HpValue);

        test.Act(ALIEN_MINION);
        Assert.Equal("43:ALIEN_MINION", Obstacles(test));
        Assert.Null(test.Engine.GetBlock(44));
    }

    /// <summary>
    /// The list is taken step by step: 4 leads right as far as 45, before the hole on 46, and 1
    /// then up the column to 5. The cells it ran over are empty, but 47 behind the hole keeps its
    /// block.
    /// </summary>
    [Fact]
    public void A_bull_stops_before_a_hole_and_leaves_no_block_behind()
    {
        using var test = Play(BULL_MINION, "attackListRange=4,1", Board, ("layer_board", TestStage.Layer(1, (46, 0))));
        test.Act(BULL_MINION);
        Assert.Equal("45:BULL_MINION", Obstacles(test));
        test.Act(BULL_MINION);
        Assert.Equal("5:BULL_MINION", Obstacles(test));
        Assert.All([44, 45, 37, 29, 21, 13, 5], cell => Assert.Null(test.Engine.GetBlock(cell)));
        Assert.NotNull(test.Engine.GetBlock(47));
    }

    [Fact]
    public void Of_two_carpenters_that_like_the_same_cell_one_goes_elsewhere()
    {
        int[] places = [Place, 45];
        var entries = places.Select(static cell => TestStage.Object(("index", cell), ("type", (int)CARPENTER_MINION)));
        using var test = Play(
            CARPENTER_MINION,
            "",
            Board,
            ("layer_obstacle", TestStage.Layer(0, [.. places.Select(static cell => (cell, (int)CARPENTER_MINION))])),
            ("obstacles", TestStage.Object(("obstacle", JsonNode.Array(entries))))
        );
        // Play clears only the cell of the minion on 43, so the one under the second carpenter is
        // cleared here.
        test.Board.RemoveBlock(45, isCheckMission: false);
        test.Board.ChangeBlockType(44, EBlockType.SPECIAL_BLIV_CIRCLE); // which both like best
        test.Act(CARPENTER_MINION);
        var after = test.Engine.obstacleLayer.GetObstacleListByType(CARPENTER_MINION).Select(static one => one.Index);
        // Just one may be on 44, and neither may still be where it began, so the other has to take
        // a cell of lower choice and not wait.
        Assert.Single(after, 44);
        Assert.Empty(after.Intersect(places));
    }

    /// <summary>
    /// It doesn't build below itself either, as no wood is expected. That differs from a carpenter
    /// with a list, which does build when its way is shut.
    /// </summary>
    [Fact]
    public void A_carpenter_whose_best_cell_is_frozen_does_nothing()
    {
        using var test = Play(CARPENTER_MINION, "");
        test.Board.ChangeBlockType(44, EBlockType.SPECIAL_BLIV_CIRCLE);
        Put(test, ICE_1, 44);
        test.Act(CARPENTER_MINION);
        Assert.Equal("43:CARPENTER_MINION 44:ICE_1", Obstacles(test));
    }

    /// <summary>
    /// The third act finds ice on 46 and adds nothing, not even beside the path. Removing 44 also
    /// takes 45, which hung on it, so the next act starts again from the octopus with 44.
    /// </summary>
    [Fact]
    public void An_octopus_waits_for_the_next_cell_of_its_path_and_grows_again_from_a_cut()
    {
        using var test = Play(OCTOPUS_MINION, "attackType=2 attackListRange=44,45,46");
        Put(test, ICE_1, 46);
        for (var turn = 0; turn < 3; turn++)
            test.Act(OCTOPUS_MINION);
        Assert.Equal("43:OCTOPUS_MINION 44:OCTOPUS_ARM 45:OCTOPUS_ARM 46:ICE_1", Obstacles(test));

        test.Engine.obstacleLayer.RemoveObstacleInIndex(44, isDestroyView: true, isCheckMission: false);
        test.Act(OCTOPUS_MINION);
        Assert.Equal("43:OCTOPUS_MINION 44:OCTOPUS_ARM 46:ICE_1", Obstacles(test));
    }

    [Fact]
    public void A_frog_drinks_up_to_the_next_obstacle_and_leaves_a_pool_when_it_is_beaten()
    {
        const int water = (int)EBoardType.WATER_TILE,
            ground = (int)EBoardType.GROUND_TILE;
        // The frog on 43 has water in line with it on 3, 40 and 44. That on 47 lies behind the ice
        // on 46, and 63 is in no line with it, so these two must stay.
        var floor = TestStage.Layer(ground, (3, water), (40, water), (44, water), (47, water), (63, water));
        var goal = TestStage.Goal((int)EMainGoalType.GOAL_PADDY_FIELD, 0);
        using var test = Play(FROG_MINION, "", Board, ("layer_board", floor), ("goal", goal));
        Put(test, ICE_1, 46, 52);
        IEnumerable<int> Wet() =>
            Enumerable.Range(0, 64).Where(cell => test.Engine.boardLayer.Exist(cell, EBoardType.WATER_TILE));

        test.Act(FROG_MINION);
        Assert.Equal([47, 63], Wet());
        // The goal is given as 0, but what remains is the number of cells that are not wet: 64 - 2
        // = 62, and 54 after the pool has been added.
        Assert.Equal(64 - 2, GameInfo.MAIN_MISSION_REMAIN_COUNT);

        Hit(test, ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE, Place, Place);
        // The pool covers 43 and the cells around it, except 52, where ice lies. These eight and
        // the two that were left make ten.
        Assert.Equal([34, 35, 36, 42, 43, 44, 47, 50, 51, 63], Wet());
        Assert.Equal(64 - 10, GameInfo.MAIN_MISSION_REMAIN_COUNT);
    }

    /// <summary>
    /// Two weeds could each spread, but only one more comes. When the minion is dead, the same act
    /// adds none, and the count stays at 3.
    /// </summary>
    [Fact]
    public void One_weed_spreads_in_a_turn_while_its_minion_lives()
    {
        using var test = Play(WEED_MINION, "");
        Put(test, WEED, 56, 63);
        int Weeds() => test.Engine.obstacleLayer.GetObstacleListByType(WEED).Count;

        test.Act(WEED);
        Assert.Equal(3, Weeds());

        Hit(test, ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE, Place, Place);
        test.Act(WEED);
        Assert.Equal(3, Weeds());
    }

    [Fact]
    public void A_false_ninja_shows_the_strength_of_the_true_one_and_falls_to_the_hammer()
    {
        using var test = Play(NINJA_MINION, "");
        // 17 of 30 has to be set before the act, since the double takes its strength and its look
        // from the ninja when it is made.
        The(test, NINJA_MINION).Data!.hp = 17;
        test.Act(NINJA_MINION);
        var fake = (FakeNinjaData)The(test, FAKE_NINJA).Data!;
        Assert.Equal((FakeNinjaData.EStatus.MEDIUM, 17, 30), (fake.status, fake.fakeHp, fake.maxHp));

        // A stroke of 7 is less than the 17 that the double shows, yet it is gone afterwards. The
        // true ninja has 17 - 7 = 10.
        test.Engine.obstacleLayer.AttackAllMinionByHammer(7);
        test.Engine.obstacleLayer.CheckActionInExplodeDoneStep();
        Assert.Equal(10, Assert.Single(test.Engine.obstacleLayer.GetAllMinion()).HpValue);
    }

    [Fact]
    public void A_touch_shows_the_gauge_of_a_ninja_whether_it_is_true_or_false()
    {
        using var test = Play(NINJA_MINION, "attackType=2 attackListRange=44");
        test.Act(NINJA_MINION);
        foreach (var cell in (int[])[43, 44])
        {
            Input.Click(Coordinate.ToPosition(cell));
            App.Step();
            App.Step();
            // Only one gauge may be visible, so the touch on 44 must also have put away the one on
            // 43. Its owner's position is turned back into a cell to see whose it is.
            var shown = test.Engine.Object.AllInChildren<MinionGauge>().Where(static gauge => gauge.Object.IsActive);
            var owner = Assert.Single(shown).Object.Parent!.Position2;
            Assert.Equal(cell, Coordinate.ToIndex(owner.X, owner.Y));
        }
    }

    /// <summary>
    /// The alien is removed without a hit, as when it is sent away. Had its aim at 44 been kept, a
    /// cage would stand there after the move.
    /// </summary>
    [Fact]
    public void Aliens_that_are_sent_away_forget_their_cells()
    {
        using var test = Play(ALIEN_MINION, "attackType=2 attackListRange=44");
        test.Engine.obstacleLayer.RemoveObstacle(The(test, ALIEN_MINION), isDestroyView: true, isCheckMission: false);
        test.Swap(FarMatch, until: EGameFlow.FLOW_CHECK_MISSION);
        Assert.Equal("", Obstacles(test));
    }

    /// <summary>
    /// Each match takes 3, so nine leave 63 and ten just 60, which is the first third. Twenty leave
    /// 30 and pass both thirds in one turn; then only the second company comes. The gauge has
    /// fifteen parts and halves count upwards: 63 of 90 gives 10.5 and shows hp_11, while 87 gives
    /// 14.5, still a full fifteen, and shows nothing.
    /// </summary>
    [Theory] // plain matches that reach the king, what he still bears of 90, his gauge, and who is there at the end of the turn
    [InlineData(1, 87, "", "34:KING_MINION 63:LUPIN_MINION")] // it shows what is left of fifteen parts
    [InlineData(9, 63, "hp_11", "34:KING_MINION 63:LUPIN_MINION")]
    [InlineData(10, 60, "hp_10", "34:KING_MINION 38:STONE_MINION 46:ICE_MINION")]
    [InlineData(19, 33, "hp_06", "34:KING_MINION 38:STONE_MINION 46:ICE_MINION")]
    [InlineData(20, 30, "hp_05", "34:KING_MINION 54:WEED_MINION")]
    [InlineData(30, 0, "hp_00", "63:LUPIN_MINION")]
    public void At_each_third_of_his_strength_the_king_changes_his_company(
        int matches,
        int strength,
        string gauge,
        string after
    )
    {
        // The king takes 34, 35, 42 and 43 in place of the minion that Play would put on 43, so
        // hits on Place reach him.
        using var test = Play(
            STONE_MINION,
            "",
            changes:
            [
                (
                    "layer_obstacle",
                    TestStage.Layer(
                        0,
                        [.. ((int[])[34, 35, 42, Place]).Select(static cell => (cell, (int)KING_MINION))]
                    )
                ),
                (
                    "kingBlivInfo",
                    TestStage.Object(
                        ("king_hp", 90),
                        ("step1_pos", "38,46,99"),
                        ("step1_hp", "12,15"),
                        ("step1_type", "51,64,52"), // the third is half said, and doesn't come
                        ("step2_pos", "54,35"), // nobody comes onto the king himself
                        ("step2_hp", "9,9"),
                        ("step2_type", "65,51")
                    )
                ),
            ]
        );
        // This thief belongs to neither company. It stays as long as the king calls nobody, also
        // when he dies, and is sent away when others come.
        test.Engine.obstacleLayer.CreateObstacleHasData(
            ObstacleData.CreateObstacleData<LupinMinionData>(LUPIN_MINION, 63, hp: 30),
            isAddList: true
        );
        // Kept from before the hits, because at strength 0 he is no longer in the layer and could
        // not be looked up.
        var king = The(test, KING_MINION);
        var shown = king.Object.Find("KingMinionGauge")!;
        Assert.False(shown.IsActive); // he is unhurt
        Hit(test, ERemoveBlockInfo.MATCH_SINGLE_THREE, [.. Enumerable.Repeat(Place, matches)]);

        test.Swap(FarMatch, until: EGameFlow.FLOW_CHECK_MISSION);

        Assert.Equal((strength, after), (king.HpValue, Obstacles(test))); // the new ones rest
        Assert.Equal((strength > 0 && gauge != "", gauge), (shown.IsActive, shown.Get<Figure>()!.LastAnimation));
        Assert.Equal(strength == 0, test.Sounds.Contains("explosion_king_bliv"));
    }
}
