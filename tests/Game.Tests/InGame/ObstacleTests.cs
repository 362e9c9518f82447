/*
 * Checks obstacles on small boards written as text, and the tables that describe each kind. Put
 * lays an obstacle on a cell of a TestBoard; a test then swaps two cells, and reads the hit points
 * left and whether the layer still holds something there. Other tests go through ObstacleTraits
 * and Kinds by way of AllKinds, so a new member of the enumeration comes under them without a
 * change here. A thing to be held by a box must be put before the box.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.Tests;

public sealed class ObstacleTests
{
    /// <summary>
    /// Rows are parted by slashes and a move names column and row: swapping 2,0 with 2,1 lifts the
    /// 1 into the top row, which then reads 1 1 1.
    /// </summary>
    const string Match = "1 1 2 . / . . 1 . / . . . .",
        SwapOfMatch = "2,0>2,1";
    /// <summary>
    /// Cells 2,2 and 3,2 stand side by side, so the swap joins the two circles; wood of 3 hit
    /// points at 1,1 is left with 1.
    /// </summary>
    const string Circles = ". . . . . . / . . . . . . / . . 1o 2o . . / . . . . . . / . . . . . .",
        SwapOfCircles = "2,2>3,2";

    static readonly Type[] _families = [typeof(Obstacle), typeof(ObstacleHandler), typeof(ObstacleData)];

    static Obstacle Put(TestBoard test, EObstacleType kind, int column, int row, int hp)
    {
        // Index counts eight cells to a row however small the board is, so column 1 in row 1 is
        // cell 9. The three values are set before BindCustomData and CreateObstacleHasData get to
        // work on the record.
        var record = Kinds.NewData(ObstacleLayer.ChangeTypeException(kind));
        (record.index, record.type, record.hp) = (column + row * 8, (int)kind, hp);
        if (record is GlassBoxData)
            record.BindCustomData();
        var obstacle = test.Engine.obstacleLayer.CreateObstacleHasData(record, isAddList: true)!;
        (record as LockableObstacleData)?.SetLockedObj(test.Board.blocksData, test.Engine.obstacleLayer);
        return obstacle;
    }

    /// <summary>The marks of the enumeration are no kinds.</summary>
    public static IEnumerable<EObstacleType> AllKinds =>
        Enum.GetValues<EObstacleType>()
            .Except([EObstacleType.NONE, EObstacleType.MINION_START, EObstacleType.MINION_END, EObstacleType.TOTAL]);

    [Fact]
    public void Every_kind_has_its_row()
    {
        var rows = ObstacleTraits.Rows;
        Assert.All(AllKinds, kind => Assert.Contains(ObstacleTraits.FirstLevelOf(kind), rows));
    }

    /// <summary>Before a stage starts its moves are looked for by the one, and in play by the other.</summary>
    [Fact]
    public void What_keeps_a_block_from_matching_locks_it()
    {
        // Keeps the kinds that hold a block and lack CanMatchBlock; a kind with both flags, or
        // with neither, is not asked about.
        var keeping = ObstacleTraits.Rows.Keys.Where(static kind =>
            ObstacleTraits.Of(kind).Attributes is var attributes
            && attributes.HasFlag(EObstacleAttributeType.IncludeBlock)
            && !attributes.HasFlag(EObstacleAttributeType.CanMatchBlock)
        );
        Assert.All(keeping, static kind => Assert.True(kind.Has(EObstacleTrait.LocksBlock), $"{kind}"));
    }

    /// <summary>Classes are found by the name of their kind, so a misspelt one would be neither shown nor hit.</summary>
    [Fact]
    public void Every_kind_has_its_classes_and_every_class_its_kind()
    {
        // Unmade kinds need no class at all. Still ones need a view, but may do without a handler,
        // which is why nulls are dropped from found below.
        var made = AllKinds.Where(static kind => !kind.Has(EObstacleTrait.Unmade)).ToList();
        var acting = made.Where(static kind => !kind.Has(EObstacleTrait.Still));
        Assert.DoesNotContain(made, static kind => Kinds.ViewOf(kind) is null);
        Assert.DoesNotContain(acting, static kind => Kinds.HandlerOf(kind) is null);

        var found = made.SelectMany(static kind =>
            new[] { Kinds.ViewOf(kind), Kinds.HandlerOf(kind), Kinds.NewData(kind).GetType() }
        );
        // Goes the other way round: a sealed class of the three families that no made kind leads
        // to stays in the difference and fails the test.
        var classes = typeof(Obstacle)
            .Assembly.GetTypes()
            .Where(static type => type.IsSealed && _families.Any(type.IsSubclassOf));
        Assert.Empty(classes.Except(found.OfType<Type>()));
    }

    [Fact]
    public void A_block_is_free_in_the_frame_in_which_its_capsule_goes()
    {
        using var test = new TestBoard(Match);
        var capsule = Put(test, EObstacleType.KIDNAP_CAPSULE, 3, 0, 1);
        var block = test.Board.GetBlock(3)!;
        block.SetBlockState(EBlockState.NORMAL);
        Assert.Equal(EBlockState.CATCH, block.State);

        // No frame runs between Destroy and the next SetBlockState, so the capsule must let go of
        // its block at once.
        capsule.Object.Destroy();
        block.SetBlockState(EBlockState.NORMAL);

        Assert.Equal(EBlockState.NORMAL, block.State);
    }

    [Theory] // what stands where, and what it still bears
    [InlineData(EObstacleType.WOOD, 3, Match, SwapOfMatch, 1, 1, 2)] // beside a match
    [InlineData(EObstacleType.WOOD, 3, Match, SwapOfMatch, 3, 1, 3)] // only a corner touches it
    [InlineData(EObstacleType.WOOD, 1, Match, SwapOfMatch, 1, 1, 0)]
    [InlineData(EObstacleType.WOOD, 3, Circles, SwapOfCircles, 1, 1, 1)]
    [InlineData(EObstacleType.JAIL, 1, Match, SwapOfMatch, 1, 1, 1)] // what happens beside it does not matter
    [InlineData(EObstacleType.JAIL, 1, Match, SwapOfMatch, 1, 0, 0)] // its own block matches
    [InlineData(EObstacleType.STEEL_BOX, 1, Circles, SwapOfCircles, 1, 1, 1)]
    [InlineData(EObstacleType.GLASS_BOX_2, 2, Match, SwapOfMatch, 1, 1, 1)]
    [InlineData(EObstacleType.GIFT_BOX_3, 3, Circles, SwapOfCircles, 1, 1, 1)]
    [InlineData(EObstacleType.WOOD, 3, ". . . . / 1 1 2 1 / . . 1 .", "2,2>2,1", 2, 0, 2)] // above a new special
    [InlineData(EObstacleType.WOOD, 3, ". . . . / g1 g1 . g1 / . . . .", "2,1>3,1", 2, 0, 2)] // and above a stone that grows
    [InlineData(EObstacleType.WOOD, 3, "_ - . . / * * . . / . . . .", "0,1>1,1", 0, 0, 2)] // beside two random blocks
    public void Obstacles_bear_what_reaches_them(
        EObstacleType kind,
        int hp,
        string board,
        string move,
        int column,
        int row,
        int left
    )
    {
        using var test = new TestBoard(board);
        var obstacle = Put(test, kind, column, row, hp);

        test.Swap(move);

        // A row that leaves 0 also wants the cell empty in the layer, not just the points used up.
        Assert.Equal((left, left > 0), (obstacle.HpValue, test.Engine.obstacleLayer.IsExist(column + row * 8)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the special fires before the match goes, and the cage is hit but once
    public void A_caged_block_that_matches_hurts_only_its_cage(bool isBlasted)
    {
        // Swapping 2,1 with 2,2 brings a 1 up and completes cells 8, 9 and 10. The cage lies on 8
        // and goes from 3 to 2; the crate on 16 touches that cell, yet keeps its 3, and the m2
        // above stays as well.
        using var test = new TestBoard("m2 . . . / 1 1 2 3h / . . 1 . / . . . .");
        var cage = Put(test, EObstacleType.JAIL, 0, 1, 3);
        var crate = Put(test, EObstacleType.WOOD, 0, 2, 3);
        test.Engine.gameFlowController!.StepStarting += step =>
        {
            if (step == EGameFlow.FLOW_EXPLODE_BLOCK && isBlasted)
                test.Engine.SetAnimation(8 + 3, EAnimation.EXPLODE_SPECIAL);
        };
        Assert.StartsWith("m2 ", test.Swap("2,1>2,2", EGameFlow.FLOW_SLIDING_EXIST_BLOCK));
        Assert.Equal((2, 3), (cage.HpValue, crate.HpValue));
    }

    [Theory]
    [InlineData(EObstacleType.GIFT_BOX_1, false)]
    [InlineData(EObstacleType.GLASS_BOX, true)] // one sees what it holds
    public void What_a_box_sets_free_is_not_hit_by_the_same_blast(EObstacleType box, bool isSeen)
    {
        using var test = new TestBoard(Circles);
        var held = Put(test, EObstacleType.WOOD, 1, 1, 3);
        test.Board.RemoveBlock(9, isCheckMission: false);
        Put(test, box, 1, 1, 1);
        Assert.Equal((false, isSeen), (held.IsActive, held.Object.IsActive));

        test.Swap(SwapOfCircles);

        // The circles' blast takes 2 points from free wood at this cell, so 3 left proves that it
        // was spared.
        Assert.Equal((3, true, true), (held.HpValue, held.IsActive, held.Object.IsActive));
        Assert.Same(held, test.Engine.obstacleLayer.GetSingleObstacle(9));
    }

    [Fact]
    public void What_lies_over_what()
    {
        using var test = new TestBoard("_ _ _ _ _ _ . / _ _ _ _ _ _ .");
        var layer = test.Engine.obstacleLayer;
        EObstacleType[] kinds =
        [
            EObstacleType.WOOD,
            EObstacleType.GLASS_BOX,
            EObstacleType.WATERWAY_GATE,
            EObstacleType.CONVEYOR_GATE,
            EObstacleType.GEAR,
            EObstacleType.STEAM,
        ];
        EBoardType[] floor =
        [
            EBoardType.CARROT_1X2,
            EBoardType.GROUND_TILE,
            EBoardType.RAINBOW_VANU,
            EBoardType.ICE_TILE,
        ];
        var obstacles = kinds.Select((kind, column) => Put(test, kind, column, 0, 1)).ToList();
        List<List<float>> backToFront =
        [
            obstacles.ConvertAll(static obstacle => obstacle.Object.Depth),
            [.. floor.Select((kind, column) => test.Engine.boardLayer.CreateBoard(column, kind)!.Object.Depth)],
        ];
        // Each obstacle moves one row down, to cells 8 to 13, as the order must hold after a move
        // as well as at creation.
        obstacles.ForEach(obstacle => layer.MoveObstacle(obstacle, obstacle.Index + 8));
        backToFront.Add(obstacles.ConvertAll(static obstacle => obstacle.Object.Depth));
        // Equal depths fail as well: Distinct shortens the expected list, so each depth must be
        // strictly less than the one before.
        Assert.All(backToFront, static depths => Assert.Equal(depths.Distinct().OrderDescending(), depths));
    }

    [Fact]
    public void Destroyed_obstacles_count_for_the_goal()
    {
        using var test = new TestBoard(
            Match,
            changes:
            [
                ("layer_obstacle", TestStage.Layer(0, (9, 1), (30, 2))),
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_WOOD, 0)),
            ]
        );
        // The goal is given as 0, and the two obstacles on the layer make it 2. The one on cell 9
        // lies below the match and goes; the one on cell 30 is out of its reach, which leaves 1.
        Assert.Equal(2, GameInfo.MAIN_MISSION_REMAIN_COUNT);

        test.Swap(SwapOfMatch);

        Assert.Equal(1, GameInfo.MAIN_MISSION_REMAIN_COUNT);
    }

    [Fact]
    public void A_random_block_makes_no_special_of_what_is_shut_in()
    {
        using var test = new TestBoard("1 . . . . / . . . . . / . . 1h * . / . . . . . / . . . . 1");
        var ice = Put(test, EObstacleType.ICE_1, 0, 0, 1);
        // The first cell must still read a bare 1 under its ice, while the free 1 in the last
        // corner must be gone.
        Assert.Matches("^1 .* _$", test.Swap("2,2>3,2", EGameFlow.FLOW_SLIDING_EXIST_BLOCK));
        Assert.Equal(1, ice.HpValue);
    }
}
