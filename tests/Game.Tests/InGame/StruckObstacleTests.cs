/*
 * Checks how board obstacles answer to matches, blasts, items and the passing of turns. Most tests
 * have Play build an 8 by 8 board with one obstacle on it, then make a swap, use an item or call
 * the obstacle layer directly, and compare the outcome as the text that Describe writes. Tests
 * that call HitObstacle themselves stay within one turn until they call a reset method, so the
 * order of those calls is part of what they check. The remaining goal is read from the static
 * GameInfo, which belongs to the board built last.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Handlers.Obstacles;
using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.EObstacleType;

namespace Zemvora2.Tests;

/// <summary>Obstacles that act when they are hit, or when enough has happened around them.</summary>
public sealed class StruckObstacleTests
{
    const int Place = 50; // the third cell of the last row but one
    /// <summary>
    /// Seven rows of eight cells, ending in a slash so that a last row can be added straight on.
    /// Cells count from the top left, so the last row is 56 to 63.
    /// </summary>
    const string Above =
        ". . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / ";
    /// <summary>
    /// Swapping columns 2 and 3 of Match lines up three of colour 1 on 56 to 58, and 58 lies right
    /// below the obstacle on 50. FarMatch does the same on 60 to 62 and touches nothing beside it.
    /// Blast brings the marked piece to 58, in the obstacle's own column.
    /// </summary>
    const string Match = "1 1 2 1 . . . .",
        FarMatch = ". . . . 1 1 2 1",
        Blast = "1 1 . 1v . . . .";

    /// <summary>
    /// Turns the board into one comparable string, such as "50:CLOUD 1, 1 TRIGGER_WATER". The
    /// number after an obstacle's type depends on its data: the charge for those that fill or
    /// empty, the hits for a firework, the floors and the shown colour for a dice, otherwise hp. A
    /// new obstacle with a counter of its own needs an arm here, or its hp is shown.
    /// </summary>
    static string Describe(TestBoard test)
    {
        // Sorted by cell, so the text does not depend on the order in which obstacles were added.
        var obstacles = test
            .Engine.obstacleLayer.Obstacles.OrderBy(static obstacle => obstacle.Index)
            .Select(static obstacle =>
                $"{obstacle.Index}:{obstacle.Type} {obstacle.Data switch
        {
            LockData padlock => padlock.chargeCount,
            SlotBoxData box => box.currChargeCount,
            WaterTankData tank => tank.chargeCount,
            FireworkData => ((ObstacleFirework)obstacle).HitCount,
            RainbowDiceData dice => $"{dice.hp} {dice.currType}",
            var data => data!.hp,
        }}"
            );
        // Only block types above SPECIAL_BLIV_MAX are listed, so ordinary blocks that fall in by
        // chance stay out of the expected text. Empty cells drop out too, because a comparison
        // with null is false.
        var blocks = test
            .Board.blocksData.Where(static block => block?.Type > EBlockType.SPECIAL_BLIV_MAX)
            .GroupBy(static block => block!.Type)
            .Select(static group => $"{group.Count()} {group.Key}");
        return string.Join(", ", obstacles.Concat(blocks));
    }

    /// <summary>
    /// Builds a board with one obstacle described by fields, which are key=value pairs parted by
    /// spaces; a value may hold commas but no space. Further stage entries go in changes. The
    /// caller owns the board and must dispose of it.
    /// </summary>
    internal static TestBoard Play(
        EObstacleType kind,
        string fields,
        string lastRow,
        params (string Key, JsonNode Value)[] changes
    )
    {
        // The tank goes one row higher, to 42. It covers more than its own cell, so a match on 58
        // still touches it from below.
        var place = kind == WATER_TANK ? Place - 8 : Place;
        // The obstacle is written twice, as a type in the layer and as an entry with its details,
        // and both must name the same cell.
        var entry = TestStage.Object(("index", place), ("type", (int)kind));
        foreach (var field in fields.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            entry[field.Split('=')[0]] = field.Split('=')[1];
        var test = new TestBoard(
            Above + lastRow,
            changes:
            [
                ("layer_obstacle", TestStage.Layer(0, (place, (int)kind))),
                ("obstacles", TestStage.Object(("obstacle", JsonNode.Array([entry])))),
                .. changes,
            ]
        );
        // The board text puts a block on every cell, so the blocks under the obstacle are taken
        // away here, without counting for the goal. Obstacles with IsRestrictDisableMatch keep
        // theirs, which the tests of webs and the hammer rely on.
        foreach (var obstacle in test.Engine.obstacleLayer.Obstacles)
        foreach (var cell in IndexChecker.DefaultIndices)
            if (obstacle.Covers(cell) && !obstacle.IsRestrictDisableMatch)
                test.Board.RemoveBlock(cell, isCheckMission: false);
        return test;
    }

    /// <summary>
    /// Makes the one swap that the row was laid out for, then waits until the engine rests. A row
    /// other than FarMatch must have its move at columns 2 and 3; "6 6 1 6 . . . ." fits that too.
    /// </summary>
    static void PlayTurn(TestBoard test, string lastRow)
    {
        test.Swap(lastRow == FarMatch ? "6,7>7,7" : "2,7>3,7", until: EGameFlow.FLOW_CHECK_MISSION);
        Assert.True(App.RunUntil(() => !test.Engine.IS_RUNNING, 30));
    }

    /// <summary>
    /// Pairs of rows show what counts. Three blocks of colour 1 take a lock of 9 to 6, leave one of
    /// colour 2 at 9, and remove one of 3, which gives an empty text. A dice showing colour 2
    /// ignores the match of colour 1 and keeps 3 floors, but loses one to the blast; in both cases
    /// it then turns to its next colour.
    /// </summary>
    [Theory] // the row below the obstacle, and what has become of it when the turn is over
    [InlineData(LOCK, "lockType=1 chargeCount=9", FarMatch, "50:LOCK 6")]
    [InlineData(LOCK, "lockType=2 chargeCount=9", FarMatch, "50:LOCK 9")]
    [InlineData(LOCK, "lockType=1 chargeCount=3", FarMatch, "")]
    [InlineData(LOCK, "lockType=6 chargeCount=9", "6 6 1 6 . . . .", "50:LOCK 6")] // the last colour
    [InlineData(BONFIRE, "hp=3", Match, "50:BONFIRE 4")]
    [InlineData(BONFIRE, "hp=3", FarMatch, "50:BONFIRE -1")]
    [InlineData(GERM, "create_count=3", Match, "3 BORTEKI")]
    [InlineData(GERM, "create_count=3", FarMatch, "50:GERM 1")]
    [InlineData(
        SPACE_PLANT,
        "",
        Match,
        "41:SPACE_PLANT_JAIL 1, 42:SPACE_PLANT_JAIL 1, 43:SPACE_PLANT_JAIL 1, 49:SPACE_PLANT_JAIL 1, 51:SPACE_PLANT_JAIL 1, 57:SPACE_PLANT_JAIL 1, 58:SPACE_PLANT_JAIL 1, 59:SPACE_PLANT_JAIL 1"
    )]
    [InlineData(SPACE_CAPSULE, "hp=2", Match, "50:SPACE_CAPSULE 2")]
    [InlineData(SPACE_CAPSULE, "hp=2", Blast, "50:SPACE_CAPSULE 1")]
    [InlineData(BILLIARD_BALL, "num=2 blockType=2", FarMatch, "1 BILLIARD_BALL")]
    [InlineData(CLOUD, "", Match, "50:CLOUD 1")]
    [InlineData(CLOUD, "", Blast, "50:CLOUD 1, 1 TRIGGER_WATER")]
    [InlineData(SNOW_MAN, "block_type=1 turn_count=4", Match, "50:SNOW_MAN 0, 1 TRIGGER_SNOW_BALL")]
    [InlineData(SNOW_MAN, "block_type=2 turn_count=4", Match, "50:SNOW_MAN 0")]
    [InlineData(RAINBOW_DICE, "block_types=1,2 floor=3", Match, "50:RAINBOW_DICE 2 VANU")]
    [InlineData(RAINBOW_DICE, "block_types=2,1 floor=3", Match, "50:RAINBOW_DICE 3 TIRPO")]
    [InlineData(RAINBOW_DICE, "block_types=2,1 floor=3", Blast, "50:RAINBOW_DICE 2 TIRPO")]
    [InlineData(FIREWORK, "block_type=1", Match, "50:FIREWORK 1")]
    [InlineData(WATER_TANK, "", Match, "42:WATER_TANK 1")]
    [InlineData(WATER_TANK, "", Blast, "42:WATER_TANK 3")]
    [InlineData(SLOT_BOX, "matchType=1 chargeCount=9 createType=3 createDir=3", FarMatch, "50:SLOT_BOX 6")]
    public void A_turn_makes_of_them(EObstacleType kind, string fields, string lastRow, string after)
    {
        using var test = Play(kind, fields, lastRow);

        PlayTurn(test, lastRow);

        Assert.Equal(after, Describe(test));
    }

    /// <summary>
    /// The same obstacle is played twice, once with a far move and once with an item on cell 0. The
    /// move costs the fire one hp, takes the firework's hit back and turns the dice; the item does
    /// none of this.
    /// </summary>
    [Theory] // how strong it begins, and what is left after a turn in which nothing reached it, and after one that an item took
    [InlineData(BONFIRE, "", 4, "50:BONFIRE 3", "50:BONFIRE 4")]
    [InlineData(FIREWORK, "block_type=1", 1, "50:FIREWORK 0", "50:FIREWORK 1")]
    [InlineData(RAINBOW_DICE, "block_types=1,2", 1, "50:RAINBOW_DICE 1 VANU", "50:RAINBOW_DICE 1 TIRPO")]
    public void They_rest_while_an_item_is_used(
        EObstacleType kind,
        string fields,
        int strength,
        string afterMove,
        string afterItem
    )
    {
        // A fresh board for each pass, since the first one has already changed its obstacle.
        foreach (var isItem in (bool[])[false, true])
        {
            using var test = Play(kind, fields, FarMatch);
            var obstacle = test.Engine.obstacleLayer.Obstacles[0];
            // The strength is set on the live obstacle, because a firework keeps its hits in the
            // obstacle itself and not in its data.
            if (obstacle is ObstacleFirework firework)
                firework.HitCount = strength;
            else
                obstacle.Data!.hp = strength;

            if (isItem)
                test.UseItem(0, EItemSubType.ACTIVE_CLICK_BLIV);
            else
                test.Swap("6,7>7,7", until: EGameFlow.FLOW_COMPLETE);
            Assert.True(App.RunUntil(() => !test.Engine.IS_RUNNING, 30));

            Assert.Equal(isItem ? afterItem : afterMove, Describe(test));
        }
    }

    /// <summary>
    /// Calls ResetHandler six times in place of six turns. The remaining goal goes from 0 to 1 as
    /// the fire reaches 0, and the two later calls neither raise it again nor make a sound.
    /// </summary>
    [Fact]
    public void A_fire_that_nobody_tends_burns_down_turn_by_turn_and_is_asked_for_when_it_is_out()
    {
        var goal = TestStage.Goal((int)EMainGoalType.GOAL_BONFIRE, 0);
        using var test = Play(BONFIRE, "", FarMatch, ("goal", goal));
        var (layer, fire) = (test.Engine.obstacleLayer, test.Engine.obstacleLayer.Obstacles[0]);
        fire.Data!.hp = BonfireData.MAX_HP;
        List<string> turns = [];
        for (var turn = 0; turn < 6; turn++)
        {
            // Sounds is one growing text, so its length before the call marks where the new part
            // begins.
            var heard = test.Sounds.Length;
            layer.ResetHandler();
            turns.Add(Now() + test.Sounds[heard..]);
        }
        // From the second turn on, the new part of Sounds starts with the space that parts it from
        // the sound before. Only the very first sound has none, which is why "4to3
        // 0bonfire_burnout" is written apart.
        string[] burningDown = ["3to2 0", "2to1 0", "1to0 1"];
        Assert.Equal(
            [
                "4to3 0bonfire_burnout",
                .. burningDown.Select(static turn => $"{turn} bonfire_burnout"),
                "0to-1 1",
                "0to-1 1",
            ],
            turns
        );

        // One match lights the burnt-out fire again, and the goal it had added is taken back to 0.
        layer.HitObstacle(Place, null, ERemoveBlockInfo.MATCH_SINGLE_THREE, ECharacterType.NONE);
        layer.ResetHandler();
        Assert.Equal("ignite 0", Now());

        // Joins the animation that is playing and the remaining goal, such as "2to1 0".
        string Now() => $"{fire.dragon_bone_object!.GetPlayingLabel()} {GameInfo.MAIN_MISSION_REMAIN_COUNT}";
    }

    /// <summary>
    /// A plant on 50 has eight neighbours, and all of them are caged in the plain case. Ice on 41
    /// leaves seven cages and seven caught blocks, and the ice must stay the only obstacle on its
    /// cell.
    /// </summary>
    [Fact]
    public void A_plant_cages_no_block_that_another_obstacle_holds()
    {
        const int held = 41;
        using var test = Play(SPACE_PLANT, "", Match);
        var layer = test.Engine.obstacleLayer;
        layer.CreateObstacleHasData(ObstacleData.CreateObstacleData(ICE_1, held, 1), isAddList: true);
        test.Swap("2,7>3,7", until: EGameFlow.FLOW_CHECK_MISSION);
        Assert.Equal(7, layer.GetCount(SPACE_PLANT_JAIL));
        Assert.Equal(7, test.Board.blocksData.Count(static block => block?.State == EBlockState.CATCH)); // those below the cages
        Assert.Equal(ICE_1, Assert.Single(layer.GetObstacle(held)).Type);
    }

    /// <summary>
    /// Three cells are left out for different reasons: 0 lies under ice, 1 holds steel, and 50 has
    /// lost its block to the germ. The rest must come in ascending order, since the sequences are
    /// compared item by item.
    /// </summary>
    [Fact]
    public void Small_germs_take_the_place_of_free_blocks_and_leave_steel_alone()
    {
        using var test = Play(GERM, "create_count=3", FarMatch);
        var layer = test.Engine.obstacleLayer;
        layer.CreateObstacleHasData(ObstacleData.CreateObstacleData(ICE_1, 0, 1), isAddList: true);
        test.Board.ChangeBlockType(1, EBlockType.STEEL_BLOCK_NORMAL);
        Assert.Equal(
            IndexChecker.DefaultIndices.Except([0, 1, Place]),
            layer.GetHandler<GermHandler>()!.FindBortekiPossibleIndex()
        );
    }

    /// <summary>
    /// FarMatch is only there to give the board a possible move; it is not played. The results
    /// equal those of a hit in a normal turn, so the item must count as a hit on the obstacle's own
    /// cell.
    /// </summary>
    [Theory] // what the player's hammer makes of them
    [InlineData(GERM, "create_count=3", "3 BORTEKI")]
    [InlineData(SNOW_MAN, "block_type=1 turn_count=4", "50:SNOW_MAN 0, 1 TRIGGER_SNOW_BALL")]
    [InlineData(FIREWORK, "block_type=1", "50:FIREWORK 1")]
    [InlineData(SPACE_CAPSULE, "hp=2", "50:SPACE_CAPSULE 1")]
    [InlineData(CLOUD, "", "50:CLOUD 1, 1 TRIGGER_WATER")]
    public void An_item_reaches_them(EObstacleType kind, string fields, string after)
    {
        using var test = Play(kind, fields, FarMatch);
        test.UseItem(Place, EItemSubType.ACTIVE_CLICK_BLIV);
        Assert.Equal(after, Describe(test));
    }

    /// <summary>
    /// One hit is set beforehand, so the direct hit is the one that sets the firework off. Its
    /// count returns to 0 even for shape 5, which blasts nothing.
    /// </summary>
    [Theory]
    [InlineData(1, 7)]
    [InlineData(18, 14)]
    [InlineData(5, 0)] // no shape, no blast
    public void Two_random_blocks_set_a_ready_firework_off_at_once(int shape, int blasted)
    {
        using var test = Play(FIREWORK, $"block_type={shape}", FarMatch);
        var firework = (ObstacleFirework)test.Engine.obstacleLayer.Obstacles[0];
        firework.HitCount = 1;

        test.Engine.obstacleLayer.HitObstacle(Place, null, ERemoveBlockInfo.COMBINE_RANDOM_RANDOM, ECharacterType.NONE);

        Assert.Equal(0, firework.HitCount);
        // Read right after the hit, before the engine takes a step, so the blocks must already be
        // marked as exploding.
        Assert.Equal(blasted, IndexChecker.DefaultIndices.Count(test.Board.IsBlockExploding));
    }

    /// <summary>
    /// No reset comes between the four hits, so they all belong to one turn. That is what makes the
    /// third one count for nothing.
    /// </summary>
    [Fact]
    public void A_firework_takes_one_hit_a_turn_and_the_blow_of_the_player_besides()
    {
        using var test = Play(FIREWORK, "block_type=1", FarMatch);
        var (layer, firework) = (test.Engine.obstacleLayer, (ObstacleFirework)test.Engine.obstacleLayer.Obstacles[0]);
        const int beside = Place + 1;
        List<int> hits = [];
        // A hit from beside names the neighbour cell and lists the obstacle's cell as touched; a
        // direct one names the obstacle's cell and lists none. The count is noted after each hit.
        void Hit(ERemoveBlockInfo kind, bool isBeside = true)
        {
            layer.HitObstacle(isBeside ? beside : Place, isBeside ? [Place] : null, kind, ECharacterType.NONE);
            hits.Add(firework.HitCount);
        }

        // The block on the neighbour cell decides whether the hit counts, so it must be changed
        // before the call. While it is a random special the count stays 0; as a normal block the
        // same kind of hit makes it 1.
        test.Board.ChangeBlockType(beside, EBlockType.SPECIAL_BLIV_RANDOM);
        Hit(ERemoveBlockInfo.COMBINE_RANDOM_RANDOM); // one of the two that were swapped
        test.Board.ChangeBlockType(beside, EBlockType.NORMAL);
        Hit(ERemoveBlockInfo.COMBINE_RANDOM_RANDOM); // a block that goes with them
        Hit(ERemoveBlockInfo.MATCH_SINGLE_THREE);
        Hit(ERemoveBlockInfo.ACTIVE_CLICK_BLIV, isBeside: false);

        Assert.Equal([0, 1, 1, 0], hits); // the last sets it off
    }

    /// <summary>
    /// With the ball from Play the numbers are 12, 13, 3, 3 and 1. They come as 1, then both 3s
    /// together, then 12; missing numbers are passed over and 13 never comes.
    /// </summary>
    [Fact]
    public void Balls_come_into_play_number_by_number_up_to_the_twelfth()
    {
        using var test = Play(BILLIARD_BALL, "num=12 blockType=2", FarMatch);
        var layer = test.Engine.obstacleLayer;
        foreach (var (cell, number) in ((int, int)[])[(0, 13), (1, 3), (2, 3), (3, 1)])
        {
            var ball = ObstacleData.CreateObstacleData<BilliardBallData>(BILLIARD_BALL, cell, hp: 1);
            (ball.num, ball.blockType) = (number, 1);
            layer.CreateObstacleHasData(ball, isAddList: true);
        }
        List<string> played = [];
        for (var step = 0; step < 4; step++)
        {
            test.Act(BILLIARD_BALL);
            // The second call must add nothing, or the list of that step would hold the next
            // number as well.
            test.Act(BILLIARD_BALL); // waits for those that are in play
            // Copied to a list first, because the blocks are removed from the board while it is
            // walked through.
            var balls = test.Board.blocksData.OfType<BlockBilliardBall>().ToList();
            played.Add(
                string.Join(' ', balls.Select(static ball => $"{ball.Index}:{ball.ConditionValue}{ball.CharacterType}"))
            );
            // Taking the balls off the board is what lets the next number come.
            balls.ForEach(ball => test.Board.RemoveBlock(ball, isCheckMission: false));
        }
        Assert.Equal(["3:1TIRPO", "1:3TIRPO 2:3TIRPO", "50:12VANU", ""], played);
    }

    /// <summary>
    /// Two locks of colour 1 stand at 7 and 43, and chains at 41, 42, 44 and 46. One match of three
    /// takes 7 from 9 to 6 and opens 43, whose chains go with it. The lock on 50 keeps its charge
    /// of 2, since it does not count colours.
    /// </summary>
    [Fact]
    public void A_padlock_holds_its_own_chains_up_to_a_gap_and_what_it_frees_above_an_exit_is_home()
    {
        const int home = 42,
            foreign = 46;
        using var test = Play(
            LOCK,
            "lockType=8 chargeCount=2", // one for keys came first
            FarMatch,
            ("triggers", TestStage.Object(("trigger", TestStage.Object(("type", 102), ("index", home * 5))))),
            ("goal", TestStage.Goal((int)EMainGoalType.GOAL_ENERGY, 3))
        );
        var layer = test.Engine.obstacleLayer;
        // The cell is emptied first so that the energy block can take the place of the ordinary
        // one.
        test.Board.RemoveBlock(home, isCheckMission: false);
        test.Board.CreateBlock(home, EBlockType.TRIGGER_ENERGY, ECharacterType.NONE);
        foreach (var cell in (int[])[41, home, 44, foreign])
            layer.CreateObstacleHasData(ObstacleData.CreateObstacleData(LOCK_CHAIN, cell, hp: 1), isAddList: true);
        foreach (var (cell, charge) in ((int, int)[])[(7, 9), (43, 3)]) // two of one colour
        {
            var padlock = ObstacleData.CreateObstacleData<LockData>(LOCK, cell, hp: 1);
            (padlock.lockType, padlock.chargeCount) = (1, charge);
            test.Board.RemoveBlock(cell, isCheckMission: false);
            layer.CreateObstacleHasData(padlock, isAddList: true);
            // Links the lock to its chains, so it has to come after the chains were placed.
            padlock.SetLockedObj(test.Board.blocksData, layer);
        }
        // The chains at 41, 42 and 44 touch the lock at 43 directly or through each other. The one
        // at 46 is cut off by the gap at 45, so its block stays active.
        Assert.Equal(
            [41, home, 44],
            IndexChecker.DefaultIndices.Where(cell => test.Board.GetBlock(cell) is { IsActive: false })
        );

        // Stays null until a step starts with one chain left, and ??= keeps that first answer.
        // Later steps could empty the cell by falling and make the check pass for the wrong
        // reason.
        bool? isHome = null;
        test.Engine.gameFlowController!.StepStarting += _ =>
        {
            if (layer.GetCount(LOCK_CHAIN) == 1)
                isHome ??= test.Board.GetBlock(home) is null; // before anything falls
        };
        test.Swap("6,7>7,7", until: EGameFlow.FLOW_CHECK_MISSION);

        Assert.Equal(("7:LOCK 6, 46:LOCK_CHAIN 1, 50:LOCK 2", true), (Describe(test), isHome));
        // One energy block got home, so the goal of 3 drops to 2. The count may follow after the
        // turn, hence the wait.
        Assert.True(App.RunUntil(static () => GameInfo.MAIN_MISSION_REMAIN_COUNT == 2, 5));
    }

    /// <summary>
    /// FarMatch has a single move, between cells 62 and 63. Steam on those two leaves none, so the
    /// engine must start and change the board; steam on 0 and 1 leaves the move open and the board
    /// as it was. Either way a move exists at the end.
    /// </summary>
    [Theory] // where the steam comes, and whether the board is mixed for it
    [InlineData("62,63", true)] // over the only move
    [InlineData("0,1", false)]
    public void Steam_that_shuts_the_last_move_has_the_board_mixed(string steam, bool isMixed)
    {
        using var test = Play(STEAM_MACHINE, $"direction=1 steam_index={steam}", FarMatch);
        var before = test.ToString();
        test.Engine.obstacleLayer.ActionBeforeGameStart();
        Assert.Equal(isMixed, App.RunUntil(() => test.Engine.IS_RUNNING, 5));
        Assert.True(App.RunUntil(() => !test.Engine.IS_RUNNING, 10));
        Assert.Equal(isMixed, test.ToString() != before);
        Assert.True(test.Board.FindHintBlocks(isForInit: false));
    }

    [Fact]
    public void A_dice_without_colours_is_left_out()
    {
        // Must be announced before Play, since the error is logged while the stage is loaded.
        LoggedErrors.Expect("it has no colours");
        using var test = Play(RAINBOW_DICE, "floor=2", FarMatch);
        Assert.Empty(test.Engine.obstacleLayer.Obstacles);
    }

    /// <summary>
    /// Both charges go to the open lock on 50, which needs two. The second lock is shut by SetLock
    /// and keeps its 2.
    /// </summary>
    [Fact]
    public void An_energy_lock_waits_for_every_key_and_the_blocks_for_its_burst()
    {
        using var test = Play(LOCK, "lockType=8 chargeCount=2", FarMatch);
        var layer = test.Engine.obstacleLayer;
        var (padlock, locks) = (layer.Obstacles[0], layer.GetHandler<EnergyLockHandler>()!);
        var boxed = ObstacleData.CreateObstacleData<LockData>(LOCK, 7, hp: 1);
        (boxed.lockType, boxed.chargeCount) = (ObstacleLock.TYPE_ENERGY_LOCK, 2);
        layer.CreateObstacleHasData(boxed, isAddList: true)!.SetLock(true);
        locks.SendCharge(0);
        App.Step();
        locks.SendCharge(7);

        // The layer must report pending work here, and the lock must be gone by the time the
        // blocks start to slide.
        Assert.True(layer.IsNeedExecute());
        test.PlayUntil(EGameFlow.FLOW_SLIDING_EXIST_BLOCK);

        Assert.Equal((false, 2), (padlock.Exists(), boxed.chargeCount)); // in a box no key reaches it
    }

    /// <summary>
    /// Three hits arrive with no fall between them. Lightning frees a balloon for each, so 10
    /// becomes 7; the other kinds free one in all, so 10 becomes 9.
    /// </summary>
    [Theory] // hits between two falls, and the balloons that they let go
    [InlineData(ERemoveBlockInfo.EXPLODE_LIGHTNING, 3)]
    [InlineData(ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, 1)]
    [InlineData(ERemoveBlockInfo.MATCH_SINGLE_RANDOM, 1)]
    public void A_box_lets_one_balloon_go_but_one_for_each_bolt_of_lightning(ERemoveBlockInfo kind, int balloons)
    {
        using var test = Play(
            BALLOON_BOX,
            "hp=1",
            FarMatch,
            ("goal", TestStage.Goal((int)EMainGoalType.GOAL_BALLOON, 10))
        );
        for (var hit = 0; hit < 3; hit++)
            test.Engine.obstacleLayer.HitObstacle(Place, null, kind, ECharacterType.NONE);
        Assert.Equal(10 - balloons, GameInfo.MAIN_MISSION_REMAIN_COUNT);
    }

    /// <summary>
    /// The list holds the ball's value after the first item, after the second, and after each of
    /// two turns: 2, 2, 1, 0.
    /// </summary>
    [Fact]
    public void A_snow_ball_keeps_for_its_first_turn_and_while_an_item_is_used_and_melts_once_in_any_other()
    {
        using var test = Play(SNOW_MAN, "block_type=1 turn_count=4", FarMatch);
        var ball = test.Board.CreateBlock<BlockSnowBall>(0, EBlockType.TRIGGER_SNOW_BALL, ECharacterType.NONE, 2)!;
        ball.IsMadeAtThisStep = true;
        test.UseItem(7, EItemSubType.ACTIVE_CLICK_BLIV);
        var snowMen = test.Engine.obstacleLayer.GetHandler<SnowManHandler>()!;
        List<int> left = [ball.ConditionValue];
        test.UseItem(7, EItemSubType.ACTIVE_CLICK_BLIV);
        while (left.Count < 4)
        {
            // A melted ball is no longer the block on cell 0, so its absence is noted as 0.
            left.Add(test.Board.GetBlock(0) == ball ? ball.ConditionValue : 0);
            // Called twice on purpose: within one turn the second call must melt nothing. Reset
            // then opens the next turn.
            snowMen.CheckSnowBall();
            snowMen.CheckSnowBall();
            snowMen.Reset();
        }
        Assert.Equal([2, 2, 1, 0], left);
    }

    /// <summary>
    /// A billiard ball below is refused here, though a struck snow man does replace one in
    /// A_snow_man_drops_his_ball_on_what_may_go. Being able to drop is therefore not enough to be
    /// chosen as a target.
    /// </summary>
    [Theory] // the block below him
    [InlineData(EBlockType.NORMAL, true)]
    [InlineData(EBlockType.TRIGGER_SNOW_BALL, false)]
    [InlineData(EBlockType.BILLIARD_BALL, false)]
    [InlineData(EBlockType.STEEL_BLOCK_NORMAL, false)]
    public void Lightning_strikes_a_snow_man_for_a_ball_that_he_can_drop_and_that_is_a_gain(
        EBlockType below,
        bool isStruck
    )
    {
        using var test = Play(SNOW_MAN, "block_type=1 turn_count=4", FarMatch);
        test.Board.RemoveBlock(Place + 8, isCheckMission: false);
        test.Board.CreateBlock(Place + 8, below, ECharacterType.VANU);
        Assert.Equal(isStruck, test.Engine.obstacleLayer.GetObstacleIndiceByType(SNOW_MAN, hp: 0).Count == 1);
    }

    /// <summary>
    /// Each fall sends the same match and blast twice, but only the first pair counts: 1 for the
    /// match and 2 for the blast, so the tank goes 3, 6, 9.
    /// </summary>
    [Fact]
    public void Between_two_falls_a_tank_takes_one_match_and_one_blast_and_a_full_one_waters_nine_dry_cells()
    {
        const int ground = (int)EBoardType.GROUND_TILE;
        using var test = Play(WATER_TANK, "", FarMatch, ("layer_board", TestStage.Layer(ground)));
        var layer = test.Engine.obstacleLayer;
        List<string> filled = [];
        for (var fall = 0; fall < 3; fall++)
        {
            for (var i = 0; i < 2; i++)
            {
                layer.HitObstacle(34, [42], ERemoveBlockInfo.MATCH_SINGLE_THREE, ECharacterType.NONE);
                layer.HitObstacle(42, null, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, ECharacterType.NONE);
            }
            // Opens the tank for the next match and blast; without it the charge would stay at 3.
            layer.ResetHandlerAfterSliding();
            filled.Add(Describe(test));
        }
        Assert.Equal(["42:WATER_TANK 3", "42:WATER_TANK 6", "42:WATER_TANK 9"], filled);

        // Cells 0 to 39 get blocks that take hits, which leaves 24 cells from 40 on for the nine
        // that are to be watered.
        foreach (var cell in Enumerable.Range(0, 40))
            test.Board.ChangeBlockType(cell, EBlockType.MAGNETIC_FIELD, condition: 1);

        test.Act(WATER_TANK);

        var wet = IndexChecker.DefaultIndices.Where(cell => test.Engine.boardLayer.Exist(cell, EBoardType.WATER_TILE));
        Assert.Equal(9, wet.Count());
        Assert.All(wet, static cell => Assert.InRange(cell, 40, 63)); // none below what takes hits
        Assert.Equal(0, ((WaterTankData)test.Engine.obstacleLayer.Obstacles[0].Data!).chargeCount);
    }

    /// <summary>
    /// The expected cells run outward from the lazer to the edge of the board, and their order is
    /// checked too. The late lazer on 7 points up from the top row, so it adds just its own cell.
    /// </summary>
    [Theory] // where it points, and the cells that it clears
    [InlineData(1, new[] { 50, 42, 34, 26, 18, 10, 2 })]
    [InlineData(2, new[] { 50, 51, 52, 53, 54, 55 })]
    [InlineData(3, new[] { 50, 58 })]
    [InlineData(4, new[] { 50, 49, 48 })]
    public void The_third_charge_fires_a_lazer_the_way_it_points_and_one_that_came_later_too(int direction, int[] cells)
    {
        using var test = Play(LAZER, $"direction={direction}", FarMatch);
        var lazers = test.Engine.obstacleLayer.GetHandler<LazerHandler>()!;
        for (var charge = 0; charge < 3; charge++)
        {
            Assert.False(lazers.CheckFlowToStart());
            if (charge == 2)
            {
                // Added after two charges and present for one, the late lazer still fires with the
                // first.
                var late = ObstacleData.CreateObstacleData<LazerData>(LAZER, 7, hp: 1);
                late.direction = 1;
                test.Engine.obstacleLayer.CreateObstacleHasData(late, isAddList: true);
            }
            lazers.Charge();
        }
        Assert.True(lazers.CheckFlowToStart());
        Assert.Equal([.. cells, 7], lazers.Explode());
        Assert.All(test.Engine.obstacleLayer.Obstacles, static lazer => Assert.Equal(0, ((ObstacleLazer)lazer).step));

        // Nothing waits for a charge that finds none: in a box they can't be loaded.
        Assert.All(test.Engine.obstacleLayer.Obstacles, static lazer => lazer.SetLock(true));
        Assert.Equal((false, false), (lazers.SendCharge(0), lazers.CheckFlowToStart()));
    }

    /// <summary>
    /// How many specials come is drawn at random, so the test takes as many cells from the front of
    /// the list as were made. The lists give the order of filling: to both sides by turns, down and
    /// then up, or round the box from the cell above it.
    /// </summary>
    [Theory] // what it makes, and where: the first cells of these
    [InlineData("createType=1 createDir=1", EBlockType.SPECIAL_BLIV_STRIPE_H, new[] { 51, 49, 52, 48, 53, 54, 55 })]
    [InlineData("createType=2 createDir=2", EBlockType.SPECIAL_BLIV_STRIPE_V, new[] { 58, 42, 34, 26, 18, 10, 2 })]
    [InlineData("createType=3 createDir=3", EBlockType.SPECIAL_BLIV_CIRCLE, new[] { 42, 43, 51, 59, 58, 57, 49, 41 })]
    public void A_full_slot_box_makes_specials_near_it_and_begins_anew(string fields, EBlockType made, int[] cells)
    {
        using var test = Play(SLOT_BOX, $"matchType=1 chargeCount=3 {fields}", FarMatch);
        test.Swap("6,7>7,7", until: EGameFlow.FLOW_CHECK_MISSION);
        var specials = test.Board.blocksData.Where(InGameTypeHelper.IsSpecialBliv).ToList();
        Assert.NotEmpty(specials);
        Assert.All(specials, special => Assert.Equal(made, special!.Type));
        // The board yields its blocks by rising cell, so the expected cells are sorted to match.
        Assert.Equal(cells.Take(specials.Count).Order(), specials.Select(static special => special!.Index));
        // Filled by one match of three, the box is back at its full count of 3.
        Assert.Equal("50:SLOT_BOX 3", Describe(test));
    }

    /// <summary>
    /// Of 10,000 draws, a count divided by 100 is a percentage. One, two and three come in the
    /// proportion 3 to 2 to 1, which rounds to 50, 33 and 17.
    /// </summary>
    [Fact]
    public void A_slot_box_seldom_makes_many()
    {
        var chances = new SlotBoxHandler.SlotBoxGachaList();
        var drawn = Enumerable.Range(0, 10_000).CountBy(_ => chances.GetSelectedNum(3).selectNum).ToDictionary();
        Assert.Equal([50, 33, 17], from count in (int[])[1, 2, 3] select (int)Math.Round(drawn[count] / 100.0));
    }

    /// <summary>
    /// Every neighbour of 50 but 58 is made unfit: a random special on 42, steel on 49 and a
    /// BORTEKI on 51. The web can grow only to 58, and with 57 and 59 taken as well there is
    /// nowhere left to go from there.
    /// </summary>
    [Fact]
    public void Webs_grow_by_one_where_they_can_and_thicken_when_they_can_not()
    {
        using var test = Play(SPIDER_WEB_1, "hp=1", FarMatch);
        test.Board.ChangeBlockType(42, EBlockType.SPECIAL_BLIV_RANDOM);
        test.Board.ChangeBlockType(49, EBlockType.STEEL_BLOCK_NORMAL);
        test.Board.CreateBlock(51, EBlockType.BORTEKI, ECharacterType.NONE);
        foreach (var cell in (int[])[57, 59])
            test.Board.ChangeBlockType(cell, EBlockType.SPECIAL_BLIV_RANDOM);
        string Webs() =>
            string.Join(' ', test.Engine.obstacleLayer.Obstacles.Select(static web => $"{web.Index}:{web.HpValue}"));

        // A turn in which an item was used must not let the web grow.
        test.UseItem(0, EItemSubType.ACTIVE_CLICK_BLIV);
        Assert.Equal("50:1", Webs());
        test.Act(SPIDER_WEB_1);
        Assert.Equal("50:1 58:1", Webs());
        // Three more turns bring both webs to 2 and no higher.
        for (var turn = 0; turn < 3; turn++)
            test.Act(SPIDER_WEB_1);
        Assert.Equal("50:2 58:2", Webs());
    }

    [Theory]
    [InlineData(KIDNAP_CAPSULE)]
    [InlineData(SPIDER_WEB_1)]
    public void The_hammer_strikes_an_obstacle_that_hangs_on_its_block(EObstacleType kind)
    {
        using var test = Play(kind, "hp=1", FarMatch);
        test.UseItem(Place, EItemSubType.ACTIVE_CLICK_BLIV);
        var blow = test.Engine.gameEffector.Object.Find(EInGameEffect.SA_EXPLODE_CLICK_BLIV);
        Assert.Equal(Coordinate.ToPosition(Place), blow!.Position2);
    }

    /// <summary>
    /// A dice on 50 lies below 42, where each round makes a match of five. The match has to count
    /// in its own colour, although a random block is left beside the dice.
    /// </summary>
    [Fact]
    public void A_dice_takes_the_colour_of_the_match_that_made_a_random_block_beside_it()
    {
        using var test = Play(RAINBOW_DICE, "block_types=1,2 floor=3", FarMatch);
        List<string> turns = [];
        foreach (var colour in (ECharacterType[])[ECharacterType.TIRPO, ECharacterType.VANU])
        {
            // Cells 40 to 44 form a row with SOLPA in the middle, and 34 above it holds the
            // missing piece. Swapping 34 with 42 completes the five.
            foreach (var cell in (int[])[34, 40, 41, 42, 43, 44])
            {
                test.Board.RemoveBlock(cell, isCheckMission: false);
                test.Board.CreateBlock(cell, EBlockType.NORMAL, cell == 42 ? ECharacterType.SOLPA : colour);
            }
            test.Swap("2,4>2,5", until: EGameFlow.FLOW_CHECK_MISSION);
            App.RunUntil(() => !test.Engine.IS_RUNNING, 30);
            turns.Add(Describe(test));
        }
        Assert.Equal(["50:RAINBOW_DICE 2 VANU", "50:RAINBOW_DICE 1 TIRPO"], turns);
    }

    /// <summary>
    /// Both colours of the dice are the same, so its turning at the end of the turn can't hide what
    /// was counted. The stripe on 51 is of the first colour: the dice showing it loses a floor, the
    /// other keeps 3.
    /// </summary>
    [Theory] // what the dice shows, and the floors left when a random block sweeps up the stripes of the first colour
    [InlineData("block_types=1,1 floor=3", "50:RAINBOW_DICE 2 TIRPO")]
    [InlineData("block_types=2,2 floor=3", "50:RAINBOW_DICE 3 VANU")]
    public void A_special_that_goes_off_beside_a_dice_counts_by_its_colour(string fields, string after)
    {
        using var test = Play(RAINBOW_DICE, fields, ". . . . . . * 1");
        test.Board.RemoveBlock(Place + 1, isCheckMission: false);
        test.Board.CreateBlock(Place + 1, EBlockType.SPECIAL_BLIV_STRIPE_V, ECharacterType.TIRPO);
        test.Swap("6,7>7,7", until: EGameFlow.FLOW_CHECK_MISSION);
        Assert.Equal(after, Describe(test));
    }

    /// <summary>
    /// The same hit is made twice, with steam on the matched cell and without it. Only the second
    /// takes a floor, 3 to 2, and the colour stays because no turn has ended.
    /// </summary>
    [Fact]
    public void What_goes_below_steam_reaches_no_dice_beside_it()
    {
        using var test = Play(RAINBOW_DICE, "block_types=1,2 floor=3", FarMatch);
        var layer = test.Engine.obstacleLayer;
        // This local function hides the constant Match within the method.
        void Match() => layer.HitObstacle(42, [Place], ERemoveBlockInfo.MATCH_SINGLE_THREE, ECharacterType.TIRPO);
        var steam = layer.CreateObstacleHasData(ObstacleData.CreateObstacleData(STEAM, 42, 1), isAddList: true)!;
        Match();
        Assert.Equal("42:STEAM 1, 50:RAINBOW_DICE 3 TIRPO", Describe(test));
        layer.RemoveObstacle(steam, isDestroyView: true, isCheckMission: false);
        Match();
        Assert.Equal("50:RAINBOW_DICE 2 TIRPO", Describe(test));
    }

    /// <summary>
    /// The three capsules all lie beside 42. Their state is read right after the hit, and the
    /// locked one on 43 must still be idle.
    /// </summary>
    [Fact]
    public void Every_capsule_beside_a_match_shakes_its_head_but_one_under_lock()
    {
        using var test = Play(SPACE_CAPSULE, "hp=2", FarMatch);
        var layer = test.Engine.obstacleLayer;
        layer.CreateObstacleHasData(ObstacleData.CreateObstacleData(SPACE_CAPSULE, 41, 2), isAddList: true);
        layer
            .CreateObstacleHasData(ObstacleData.CreateObstacleData(SPACE_CAPSULE, 43, 2), isAddList: true)!
            .SetLock(true);
        layer.HitObstacle(42, [41, 43, 50], ERemoveBlockInfo.MATCH_SINGLE_THREE, ECharacterType.NONE);
        Assert.Equal(
            ["41:Deny", "43:Idle", "50:Deny"],
            layer
                .Obstacles.Cast<ObstacleSpaceCapsule>()
                .Select(static capsule => $"{capsule.Index}:{capsule.State}")
                .Order()
        );
    }

    /// <summary>
    /// Repeats rows from A_turn_makes_of_them that do change something there, so an unchanged text
    /// shows that the steam kept the hit off. The dice has one colour twice, since turning would
    /// alter the text by itself.
    /// </summary>
    [Theory]
    [InlineData(GERM, "create_count=3", Match)]
    [InlineData(SPACE_PLANT, "", Match)]
    [InlineData(SPACE_CAPSULE, "hp=2", Blast)]
    [InlineData(CLOUD, "", Blast)]
    [InlineData(SNOW_MAN, "block_type=1 turn_count=4", Match)]
    [InlineData(RAINBOW_DICE, "block_types=1,1 floor=3", Match)]
    [InlineData(FIREWORK, "block_type=1", Match)]
    [InlineData(WATER_TANK, "", Match)]
    [InlineData(SLOT_BOX, "matchType=1 chargeCount=9 createType=3 createDir=3", FarMatch)]
    public void Below_steam_they_take_no_hits_and_count_nothing(EObstacleType kind, string fields, string lastRow)
    {
        using var test = Play(kind, fields, lastRow);
        var machine = ObstacleData.CreateObstacleData<SteamMachineData>(STEAM_MACHINE, 0, 3);
        var layer = test.Engine.obstacleLayer;
        layer.CreateObstacleHasData(machine, isAddList: true);
        layer.GetHandler<SteamMachineHandler>()!.MakeSteamAt(0, Place);
        // The obstacle from Play was loaded first and so is entry 0. The steam needs time to shut
        // it, and the text to compare with is taken only after that, steam and machine included.
        Assert.True(App.RunUntil(() => !layer.Obstacles[0].IsActive, 5));
        var before = Describe(test);

        PlayTurn(test, lastRow);

        Assert.Equal(before, Describe(test));
    }

    /// <summary>
    /// Sounds are listed in the order in which they were first heard, with a number in front when
    /// there was more than one. The swap and combo sounds are left out, as they belong to the move
    /// and not to the obstacle.
    /// </summary>
    [Theory] // what is heard of them in one turn, and how often
    [InlineData(GERM, "create_count=3", Match, "germ_hit, 3 borteki_appear, germ_remove")]
    [InlineData(
        SPACE_PLANT,
        "",
        Blast,
        "space_plant_attacked, explosion_sprite, 8 space_plant_jail_creation, space_plant_escape"
    )]
    [InlineData(SPACE_CAPSULE, "hp=2", Match, "space_capsule_matching_invalid")]
    [InlineData(
        SPACE_CAPSULE,
        "hp=1",
        Blast,
        "space_capsule_matching_invalid, explosion_sprite, space_capsule_matching_valid"
    )]
    [InlineData(SNOW_MAN, "block_type=1 turn_count=4", Match, "snow_appear")]
    [InlineData(RAINBOW_DICE, "block_types=1,2 floor=2", Match, "roll_rainbow_dice")]
    [InlineData(RAINBOW_DICE, "block_types=1,2 floor=1", Match, "explosion_rainbow_dice")]
    [InlineData(FIREWORK, "block_type=1", Match, "firework_hit")]
    [InlineData(
        SLOT_BOX,
        "matchType=1 chargeCount=3 createType=3 createDir=3",
        FarMatch,
        "5 slot_box_charge, slot_box_open, slot_box_rolling, slot_box_shooting, 2 slot_box_block_create"
    )]
    public void They_are_heard(EObstacleType kind, string fields, string lastRow, string sounds)
    {
        using var test = Play(kind, fields, lastRow);
        PlayTurn(test, lastRow);
        var heard =
            from sound in test.Sounds.Split(' ').CountBy(static sound => sound)
            where sound.Key != "block_switch" && !sound.Key.StartsWith("combo", StringComparison.Ordinal)
            select sound.Value == 1 ? sound.Key : $"{sound.Value} {sound.Key}";
        Assert.Equal(sounds, string.Join(", ", heard));
    }

    /// <summary>
    /// The snow man on 50 drops onto 58. Normal blocks and billiard balls give way to the snow
    /// ball; the other three kinds stay as they were.
    /// </summary>
    [Theory] // the block below him, and the one that is there when he has been struck
    [InlineData(EBlockType.NORMAL, EBlockType.TRIGGER_SNOW_BALL)]
    [InlineData(EBlockType.BORTEKI, EBlockType.BORTEKI)]
    [InlineData(EBlockType.MAGNETIC_FIELD, EBlockType.MAGNETIC_FIELD)]
    [InlineData(EBlockType.STEEL_BLOCK_NORMAL, EBlockType.STEEL_BLOCK_NORMAL)]
    [InlineData(EBlockType.BILLIARD_BALL, EBlockType.TRIGGER_SNOW_BALL)]
    public void A_snow_man_drops_his_ball_on_what_may_go(EBlockType below, EBlockType after)
    {
        using var test = Play(SNOW_MAN, "block_type=1 turn_count=4", FarMatch);
        test.Board.RemoveBlock(Place + 8, isCheckMission: false);
        test.Board.CreateBlock(Place + 8, below, ECharacterType.VANU, 2);
        test.UseItem(Place, EItemSubType.ACTIVE_CLICK_BLIV);
        Assert.Equal(after, test.Board.GetBlock(Place + 8)!.Type);
    }
}
