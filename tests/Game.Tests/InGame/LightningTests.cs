/*
 * Tests the booster that turns one colour of blocks into lightning: what its matches convert, what
 * its bolts strike and how all that counts for goals. Tests that use Play run a whole PlayedStage
 * and look in at a named step of its flow through SwapAndLook or a listener. Others build a
 * LightningHandler of their own, give it priorities and ask GetTargetsAsRequired for cells, where
 * -1 means that no target was left. The table of priorities lives in the shared Statics, so each
 * test that needs it parses its own before it makes the stage or the handler. Cells are numbered
 * by rows of eight, also on boards written with fewer columns.
 */
namespace Zemvora2.Tests;

public sealed class LightningTests
{
    /// <summary>First crates, then plain blocks.</summary>
    const string Priorities =
        """{"lightning_priority": {"version": 1, "data": [{"id": 1, "priority": 1, "type": 1, "subType": 1}, {"id": 2, "priority": 2, "type": 2, "subType": 1}]}}""";

    /// <summary>Swapping 26 into 18 makes a row of four lightning blocks; two more stand in that column.</summary>
    const string RowOfFour =
        "1 2 4 5 6 1 2 3 / 2 3 6 1 1 2 3 5 / 4 4 1 4 2 3 5 6 / 5 6 4 2 3 5 6 1 / 6 1 2 3 5 6 1 2 / 1 2 3 5 6 1 2 3 / 2 3 4 6 1 2 3 5 / 3 5 1 1 2 3 5 6";

    const string Undealt =
        "0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0";

    /// <summary>
    /// The table is parsed before the stage is built. Neither row of figures passed after the board
    /// contains a 4, the number of the colour that becomes lightning in these boards.
    /// </summary>
    static PlayedStage Play(string board, params (string, JsonNode)[] changes)
    {
        Statics.Instance.Parse(JsonNode.Parse(Priorities));
        return new(
            [EItemSubType.LIGHTNING_BLIV],
            board,
            "123561 235612 356123 561235 612356 123561 235612 356123",
            changes
        );
    }

    [Fact]
    public void Blocks_of_one_colour_are_lightning_and_strike_what_is_in_the_way()
    {
        using var stage = Play(
            "1 2 3 5 6 1 2 3 / 2 3 4 6 1 2 3 5 / 4 4 6 1 2 3 5 6 / 5 6 1 2 3 5 6 1 / 6 1 2 3 5 6 1 2 / 1 2 3 5 6 1 2 3 / 2 3 5 6 1 2 3 5 / 3 5 6 1 2 3 5 6",
            ("layer_obstacle", TestStage.Layer(0, (61, 1), (62, 1), (63, 2))),
            ("goal", TestStage.Goal((int)EMainGoalType.GOAL_WOOD, 0))
        );
        // The 4s at cells 10, 16 and 17 are lightning from the start, and the swap of 10 and 18
        // completes the row from 16 to 18.
        Assert.IsType<BlockLightning>(stage.Engine.GetBlock(16));

        Assert.Contains("LIGHTNING_ATTACK", stage.Swap(10, 18));

        // Three bolts reach three crates, of which the strongest holds.
        Assert.Equal(1, GameInfo.MAIN_MISSION_REMAIN_COUNT);
    }

    [Fact]
    public void They_count_for_their_colour()
    {
        using var stage = Play(
            "1 2 3 5 6 1 2 3 / 2 3 4 6 1 2 3 5 / 4 4 6 1 2 3 5 6 / 5 6 1 2 3 5 6 1",
            ("goal", TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_KETRAB, 3)))
        );

        // Three lightning blocks are matched and three KETRAB are asked for, so nothing remains:
        // lightning still counts as the colour it was made from.
        stage.Swap(10, 18);

        Assert.Equal(0, GameInfo.SUB_MISSION_REMAIN_COUNT_1);
    }

    [Fact]
    public void Four_in_a_row_convert_their_column_and_each_block_counts_for_what_it_was()
    {
        var goal = TestStage.Goal(
            (int)EMainGoalType.GOAL_BLOCK,
            0,
            (ESubGoalType.SUB_GOAL_KETRAB, 100),
            (ESubGoalType.SUB_GOAL_TIRPO, 100)
        );
        using var stage = Play(RowOfFour, ("goal", goal));
        var lightning = stage.Engine.blockBoard!.LightningHandler!;
        int[] bolts = [];
        var light = "";
        // Hooked in before the swap, because both values can be read only while the turn is
        // playing.
        stage.Engine.gameFlowController!.StepStarting += step =>
        {
            if (step == EGameFlow.FLOW_CREATE_SPECIAL_LIGHTNING)
                light = LightningHandler.GetAnimLabel(lightning.GetSpecialLightningDatas().Single());
            // A cascade may bring further attacks, so just the first one is kept.
            if (step == EGameFlow.FLOW_LIGHTNING_ATTACK && bolts.Length == 0)
                bolts = [.. lightning.ExplodedList.Order()];
        };

        var left = stage.SwapAndLook(
            26,
            18,
            EGameFlow.FLOW_EXPLODE_DONE,
            static () => (GameInfo.SUB_MISSION_REMAIN_COUNT_1, GameInfo.SUB_MISSION_REMAIN_COUNT_2)
        );

        Assert.Equal("vertical", light);
        // The matched row from 16 to 19 and the eight cells of its third column share cell 18: 4 +
        // 8 - 1 = 11 bolts.
        Assert.Equal([2, 10, 16, 17, 18, 19, 26, 34, 42, 50, 58], bolts);
        // The board holds six 4s, four in the row and two more in the column, and all of them
        // count as KETRAB. Of the converted blocks, those at 26 and 58 were 1s and count as TIRPO.
        Assert.Equal((100 - 6, 100 - 2), left); // what the bolts have struck is still on its way to the bar
    }

    [Fact]
    public void Five_in_a_row_convert_thirteen_more_wherever_they_are()
    {
        // Cell 20 becomes a fifth 4, so that the same swap completes the row from 16 to 20.
        using var stage = Play(RowOfFour.Replace("4 4 1 4 2", "4 4 1 4 4"));
        var bolts = stage.SwapAndLook(
            26,
            18,
            EGameFlow.FLOW_LIGHTNING_ATTACK,
            () => stage.Engine.blockBoard!.LightningHandler!.ExplodedList.Distinct().ToList()
        );
        Assert.Equal(5 + 13, bolts.Count);
        // Below 16 are the two top rows and from 48 on the two bottom ones, so the thirteen aren't
        // bound to the surroundings of the match.
        Assert.Contains(bolts, static cell => cell < 16);
        Assert.Contains(bolts, static cell => cell >= 48);
    }

    [Fact]
    public void A_large_match_hits_what_covers_its_blocks_and_what_stands_beside_them()
    {
        // One cage covers a block of the matched row, and the crate stands next to cell 42 of the
        // converted column.
        const int Cage = 16,
            Crate = 43,
            FarCage = 50; // in the column that is converted
        const int jail = (int)EObstacleType.JAIL;
        using var stage = Play(
            RowOfFour,
            ("layer_obstacle", TestStage.Layer(0, (Cage, jail), (Crate, 3), (FarCage, jail)))
        );
        var engine = stage.Engine;
        var (bolts, cages, crate) = stage.SwapAndLook(
            26,
            18,
            EGameFlow.FLOW_LIGHTNING_ATTACK,
            () =>
                (
                    engine.blockBoard!.LightningHandler!.ExplodedList.Order().ToList(),
                    $"{engine.GetObstacle(Cage).Count} {engine.GetObstacle(FarCage).Count}",
                    engine.GetObstacle(Crate).Sum(static obstacle => obstacle.HpValue)
                )
        );
        // The eleven cells of the uncovered case without 16 and 50, where the cages are.
        Assert.Equal([2, 10, 17, 18, 19, 26, 34, 42, 58], bolts); // none comes of what was covered
        // At the moment of the attack the cage in the row is open, the one in the column still
        // stands, and the crate has been hit once, 3 - 1 = 2.
        Assert.Equal(("0 1", 2), (cages, crate));
    }

    [Fact]
    public void A_random_block_swapped_for_the_large_match_goes_after_it_and_counts()
    {
        var goal = TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_RANDOM_SINGLE, 9));
        using var stage = Play(RowOfFour, ("goal", goal));
        // The swap brings the 4 from 26 into the row and puts the random block at 26, inside the
        // column that is converted.
        stage.Engine.ChangeBlockType(18, EBlockType.SPECIAL_BLIV_RANDOM);
        var board = stage.Engine.blockBoard!;
        int Randoms() => board.GetBlockCount(EBlockType.SPECIAL_BLIV_RANDOM);
        var held = 0;
        // Adding up shows that one random block was still there when the column was converted; it
        // is gone before blocks slide, and the goal falls from 9 to 8.
        stage.Engine.gameFlowController!.AddListener(EGameFlow.FLOW_CREATE_SPECIAL_LIGHTNING, () => held += Randoms());

        Assert.Equal(0, stage.SwapAndLook(26, 18, EGameFlow.FLOW_SLIDING_EXIST_BLOCK, Randoms));
        Assert.Equal((1, 8), (held, GameInfo.SUB_MISSION_REMAIN_COUNT_1));
    }

    [Fact]
    public void Two_random_blocks_take_lightning_with_all_the_rest()
    {
        using var stage = Play(RowOfFour);
        foreach (var cell in (int[])[18, 26])
            stage.Engine.ChangeBlockType(cell, EBlockType.SPECIAL_BLIV_RANDOM);
        var blocks = stage.Engine.blockBoard!.blocksData;
        // The array is copied at that step, since the board goes on filling its own data
        // afterwards. Every cell must be empty before anything slides.
        Assert.All(stage.SwapAndLook(26, 18, EGameFlow.FLOW_SLIDING_EXIST_BLOCK, () => blocks.ToArray()), Assert.Null);
    }

    [Fact]
    public void A_large_match_in_a_cascade_only_strikes()
    {
        using var stage = Play(RowOfFour);
        var board = stage.Engine.blockBoard!;
        // Swapping the data alone skips the flow of a player's move, and -1 for both cells tells
        // the checks that no swap lies behind the match.
        board.SwapBlockData(26, 18);
        board.CheckMatchedBlock(-1, -1, InGame.BlockBoard.EMatchCheckType.NORMAL);

        board.CheckChangeToSpecialBlock(-1, -1);

        Assert.Empty(board.LightningHandler!.GetSpecialLightningDatas());
        // The four blocks remain a single match to be removed, without a column to convert.
        Assert.Equal(4, Assert.Single(board.GetRemoveBlocksInfo()).indexs.Count);
    }

    [Theory] // the stage's own order, the first two targets
    [InlineData("1", 63, 62)]
    [InlineData("r,1", 61, 62)]
    [InlineData("r,1,x", 61, 62)]
    public void Crates_are_struck_by_their_strength(string order, int first, int second)
    {
        const int cage = (int)EObstacleType.JAIL; // which nobody asks for
        using var stage = Play(
            RowOfFour,
            ("layer_obstacle", TestStage.Layer(0, (60, cage), (61, 1), (62, 2), (63, 3)))
        );
        // A new handler holds no priorities from the stage, so that the order under test and the
        // call after it decide alone.
        var lightning = new LightningHandler(stage.Engine.blockBoard!);

        lightning.SetStaticPriority(order);
        lightning.SetPriority(LightningHandler.LIGHTNING_TARGET_TYPE_BLOCK, (int)EBlockType.NORMAL);
        // One more than there are crates: the cage at 60 is no target, so the fourth place shows
        // whether plain blocks were let in. With "1" the crates come as 63, 62, 61, and r turns
        // that round.
        var targets = lightning.GetTargetsAsRequired(4, stage.Engine);

        Assert.Equal([first, second], targets[..2]);
        // Only a faulty order lets the table add plain blocks.
        Assert.Equal(order.EndsWith('x'), targets[3] >= 0);
    }

    [Theory] // the stage's own order, or that of the table, and the cells that are struck
    [InlineData("", new[] { 3, 2, 4, 1, 0, -1 })]
    [InlineData("r,1,2", new[] { 4, 2, 3, 1, 0, -1 })]
    [InlineData("2,r,1", new[] { 1, 0, 4, 2, 3, -1 })]
    public void Thick_ice_and_strong_meteorites_are_struck_first_unless_the_stage_wants_it_otherwise(
        string order,
        int[] cells
    )
    {
        const int ice = (int)EBoardType.ICE_TILE,
            meteorite = (int)EBlockType.METEOLITE;
        // The ice comes first in this table and the meteorites second, and the numbers in an order
        // such as "2,r,1" refer to these rows.
        Statics.Instance.Parse(
            JsonNode.Parse(
                $$"""
                {"lightning_priority": {"version": 1, "data": [
                    {"id": 1, "priority": 1, "type": 3, "subType": {{ice}}}, {"id": 2, "priority": 2, "type": 2, "subType": {{meteorite}} } ] } }
                """
            )
        );
        // Meteorites of strength 1 and 3 are at cells 0 and 1, and ice is at 2, 3 and 4, thickest
        // at 3 and thinnest at 4.
        using var test = new TestBoard(
            "m1 m3 . . . .",
            changes: ("layer_board", TestStage.Layer(1, (2, ice + 1), (3, ice + 4), (4, ice)))
        );
        var lightning = new LightningHandler(test.Board);
        if (order != "")
            lightning.SetStaticPriority(order);
        // Set in the opposite order to the table's, yet without an order of the stage the ice
        // still comes first: the table decides, not the sequence of these calls.
        lightning.SetPriority(LightningHandler.LIGHTNING_TARGET_TYPE_BLOCK, meteorite);
        lightning.SetPriority(LightningHandler.LIGHTNING_TARGET_TYPE_BOARD, ice);
        // Five targets for six places, hence the -1. An r reverses just the number that follows
        // it: "r,1,2" gives the ice as 4, 2, 3 but still the stronger meteorite first.
        Assert.Equal(cells, lightning.GetTargetsAsRequired(6, test.Engine));
    }

    [Theory] // what makes them, and the cell that is struck on a board with the first of them
    [InlineData(EObstacleType.GERM, EBlockType.BORTEKI, "B . . / . . .", 0)]
    [InlineData(EObstacleType.SNOW_MAN, EBlockType.TRIGGER_SNOW_BALL, "_ . . / . . .", 8)] // it clears the way of the ball
    public void Lightning_also_strikes_for_what_an_obstacle_will_make(
        EObstacleType maker,
        EBlockType made,
        string board,
        int cell
    )
    {
        Statics.Instance.Parse(
            JsonNode.Parse(
                $$"""
                {"lightning_priority": {"version": 1, "data": [
                    {"id": 1, "priority": 1, "type": 1, "subType": {{(int)maker}}}, {"id": 2, "priority": 2, "type": 2, "subType": {{(int)made}} } ] } }
                """
            )
        );
        using var test = new TestBoard(board);
        var lightning = new LightningHandler(test.Board);
        // Just the maker is named, and the handler has to derive from it that the blocks it makes
        // are wanted too.
        lightning.SetPriority(LightningHandler.LIGHTNING_TARGET_TYPE_OBSTACLE, (int)maker);
        // The board with "_" leaves cell 0 without a block, so the ball is put there by hand. What
        // is struck is cell 8, right below it.
        if (test.Board.GetBlock(0) is null)
            test.Board.CreateBlock(0, made, ECharacterType.NONE, 3);
        Assert.Equal([cell, -1], lightning.GetTargetsAsRequired(2, test.Engine));
    }

    [Fact]
    public void Lightning_also_strikes_for_gem_stones_that_only_come_during_play()
    {
        const int gem = (int)EBlockType.MATCHABLE_GEMSTONE;
        Statics.Instance.Parse(
            JsonNode.Parse(
                $$"""{"lightning_priority": {"version": 1, "data": [{"id": 1, "priority": 1, "type": 2, "subType": {{gem}} } ] } }"""
            )
        );
        using var test = new TestBoard(
            ". . . / . . .",
            changes:
            [
                ("blockCreation", TestStage.Object(("creationGemstoneTerm", 2))),
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_GEMSTONE, 5))),
            ]
        );
        var lightning = new LightningHandler(test.Board);
        // No gem is on the board yet, so the wish for one can come only from the rules for
        // creating blocks. The gem made at cell 1 afterwards must then be found.
        lightning.SetPriorityByCreationInfo();
        test.Board.CreateBlock(1, EBlockType.MATCHABLE_GEMSTONE, ECharacterType.NONE);
        Assert.Equal([1, -1], lightning.GetTargetsAsRequired(2, test.Engine));
    }

    [Fact]
    public void Of_equal_blocks_chance_picks_those_that_are_struck()
    {
        using var stage = Play(RowOfFour);
        var lightning = new LightningHandler(stage.Engine.blockBoard!);
        lightning.SetPriority(LightningHandler.LIGHTNING_TARGET_TYPE_BLOCK, (int)EBlockType.NORMAL);
        // One target is asked for twenty times. A fixed choice would give a single cell; at least
        // ten different ones are expected.
        var struck = Enumerable.Range(0, 20).Select(_ => lightning.GetTargetsAsRequired(1, stage.Engine)[0]);
        Assert.InRange(struck.Distinct().Count(), 10, 20);
    }

    [Theory] // a board, a kind of block and its strength, and the cells where lightning may strike for it
    [InlineData("1 2h f # M", EBlockType.NORMAL, 0, "0 1 2")]
    [InlineData("m1 m2 m2 .", EBlockType.METEOLITE, 2, "1 2")]
    [InlineData("m1 m2 m2 .", EBlockType.METEOLITE, 0, "0 1 2")]
    [InlineData("g1 g2 . .", EBlockType.MATCHABLE_GEMSTONE, 0, "0")] // the second grows only by a match
    [InlineData("e . . . / 1 . . .", EBlockType.TRIGGER_ENERGY, 0, "8")] // the way of what is to leave is cleared
    [InlineData("e . . . / # . . .", EBlockType.TRIGGER_ENERGY, 0, "")]
    [InlineData("e . . . / _ . . .", EBlockType.TRIGGER_ENERGY, 0, "8", 8, EObstacleType.WOOD)]
    [InlineData("e . . . / _ . . .", EBlockType.TRIGGER_ENERGY, 0, "", 8, EObstacleType.STEEL_BOX)]
    [InlineData("e . . . / 1 . . .", EBlockType.TRIGGER_ENERGY, 0, "", 0, EObstacleType.JAIL)]
    public void Lightning_strikes_what_can_be_hit(
        string board,
        EBlockType kind,
        int strength,
        string cells,
        int cell = 0,
        EObstacleType obstacle = EObstacleType.NONE
    )
    {
        // Cases without an obstacle of their own put NONE at cell 0, so that one way of building
        // the board serves them all.
        using var test = new TestBoard(board, changes: ("layer_obstacle", TestStage.Layer(0, (cell, (int)obstacle))));
        // Strength 0 accepts any strength, while 2 leaves out the meteorite of strength 1. An
        // empty text means that there is nothing to strike.
        Assert.Equal(cells, string.Join(' ', test.Board.GetBlockIndiceForLightning(kind, strength)));
    }

    [Theory] // a kind of obstacle and its strength, and the cells where lightning may strike for it
    [InlineData(EObstacleType.GERM, 0, "0")] // the other one is bursting already
    [InlineData(EObstacleType.WOOD, 0, "2 3")]
    [InlineData(EObstacleType.WOOD, 2, "3")]
    [InlineData(EObstacleType.GLASS_BOX, 0, "5")]
    [InlineData(EObstacleType.GIFT_BOX_1, 0, "6")]
    [InlineData(EObstacleType.JAIL, 0, "7")] // the other one is below steam
    [InlineData(EObstacleType.STEEL_BOX, 0, "")]
    public void Lightning_strikes_obstacles_that_can_be_hit(EObstacleType kind, int strength, string cells)
    {
        // Cells 7 and 8 have blocks because the two jails are put on them; the other obstacles get
        // cells without one.
        using var test = new TestBoard("_ _ _ _ _ _ _ . / . _ . . . . . .");
        (EObstacleType, int Strength, bool IsShut)[] standing =
        [
            (EObstacleType.GERM, 1, false),
            (EObstacleType.GERM, 0, false),
            (EObstacleType.WOOD, 1, false),
            (EObstacleType.WOOD, 2, false),
            (EObstacleType.WOOD, 2, true),
            (EObstacleType.GLASS_BOX, 1, false),
            (EObstacleType.GIFT_BOX_2, 2, false),
            (EObstacleType.JAIL, 1, false),
            (EObstacleType.JAIL, 1, true),
            (EObstacleType.STEEL_BOX, 1, false),
        ];
        // The position in the list is the cell: the crates are at 2, 3 and 4, and as 4 is shut,
        // strength 0 finds 2 and 3, strength 2 just 3. GIFT_BOX_1 also finds the box of the second
        // kind at 6.
        foreach (var (cell, (type, hp, isShut)) in standing.Index())
        {
            // The type may be mapped to another one to find the right class of record; the real
            // type is written into the record right after.
            var record = Kinds.NewData(ObstacleLayer.ChangeTypeException(type));
            (record.index, record.type, record.hp) = (cell, (int)type, hp);
            // A glass box needs this extra step after its fields are set and before the obstacle
            // is made from the record.
            if (record is InGame.Data.Obstacles.GlassBoxData)
                record.BindCustomData();
            test.Engine.obstacleLayer.CreateObstacleHasData(record, isAddList: true)!.SetLock(isShut);
        }
        Assert.Equal(cells, string.Join(' ', test.Engine.obstacleLayer.GetObstacleIndiceByType(kind, strength)));
    }

    [Theory]
    [InlineData(EBlockType.STEEL_BLOCK_NORMAL)]
    [InlineData(EBlockType.BILLIARD_BALL)]
    [InlineData(EBlockType.ADD_TURN)]
    public void Blocks_that_a_stage_needs_never_get_the_colour_of_lightning(EBlockType type)
    {
        using var stage = Play(RowOfFour);
        // Thirty random requests make it unlikely that a forbidden colour slips through by luck,
        // and the last one asks for KETRAB outright and must get something else.
        foreach (var asked in Enumerable.Repeat(ECharacterType.RANDOM, 30).Append(ECharacterType.KETRAB))
            Assert.True(
                stage.Engine.blockBoard!.DecideCharacterType(new(0, type, asked))
                    is not (ECharacterType.KETRAB or ECharacterType.LIGHTNING)
            );
    }

    [Fact]
    public void A_shuffle_moves_them_and_makes_no_more()
    {
        using var stage = Play(RowOfFour);
        var board = stage.Engine.blockBoard!;
        // Computed anew at each call, so the list taken before the shuffle keeps the old cells for
        // the comparison.
        List<int> Places() => [.. board.blocksData.OfType<BlockLightning>().Select(static block => block.Index)];
        var before = Places();

        Assert.True(board.ShuffleBlock(IndexChecker.DefaultIndices));

        Assert.Equal(before.Count, Places().Count);
        Assert.NotEqual(before, Places());
        // A plain block of that colour would mean that the shuffle had undone a lightning block or
        // dealt a new one.
        Assert.DoesNotContain(board.blocksData, static block => block!.CharacterType == ECharacterType.KETRAB);
    }

    [Fact]
    public void Turns_end()
    {
        using var stage = Play(
            Undealt,
            ("blockKind", 4),
            ("limit", 1000),
            ("blockCreation", JsonNode.Object()),
            ("goal", TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_TIRPO, 1000)))
        );
        // A limit and a goal of 1000 each keep the stage open for the forty turns, and a result
        // ends the loop early. There is nothing to compare: the test passes when every swap comes
        // back.
        for (var turn = 0; turn < 40 && stage.Result is null; turn++)
            if (Rand.Game.Pick(stage.Engine.blockBoard!.Hints) is { dstIndex: >= 0 } hint)
                stage.Swap(hint.dstIndex, hint.targetIndex);
    }
}
