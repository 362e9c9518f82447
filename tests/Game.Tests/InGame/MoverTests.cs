/*
 * Plays single turns of whatever shifts things about the board, then compares the board's text,
 * cells, looks and goal counts with the expected ones. Obstacles and Floor build the stage entries
 * that a TestBoard is made from; a test then typically starts the flow of one kind, through Act or
 * straight on a layer or handler, and lets the game run until the move is done. Cells are numbered
 * eight to a row however narrow the board is, so 9 is the second cell of the second row. In the
 * board texts a slash parts the rows, "_" is a cell without a block and "-" is a hole. Tests that
 * give gates or turtles several turns call ResetHandler between them.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Handlers.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.Tests;

/// <summary>Things that move or change places with others, each for one turn on a small board.</summary>
public sealed class MoverTests
{
    /// <summary>
    /// Both entries come from the one path: its cells get the board type, and the text itself
    /// becomes path0, which holds the order of travel. With "0,1,9,8" things go clockwise round the
    /// four cells at the top left, and from 8 back to 0.
    /// </summary>
    static (string, JsonNode)[] Floor(EBoardType type, string path) =>
        [
            ("layer_board", TestStage.Layer(1, [.. StageText.Ints(path).Select(cell => (cell, (int)type))])),
            ("waterWayInfo", TestStage.Object(("path0", path))),
        ];

    /// <summary>Obstacles as stage files have them, each with its cell and fields written "name=value".</summary>
    internal static (string, JsonNode)[] Obstacles(params (int Cell, EObstacleType Type, string Fields)[] obstacles) =>
        [
            ("layer_board", TestStage.Layer(1)),
            (
                "layer_obstacle",
                TestStage.Layer(0, [.. obstacles.Select(static obstacle => (obstacle.Cell, (int)obstacle.Type))])
            ),
            (
                "obstacles",
                TestStage.Object(
                    (
                        "obstacle",
                        JsonNode.Array(
                            obstacles.Select(static obstacle =>
                                TestStage.Object([
                                    ("index", obstacle.Cell),
                                    ("type", (int)obstacle.Type),
                                    .. obstacle
                                        .Fields.Split(' ')
                                        .Select(static field => (field.Split('=')[0], (JsonNode)field.Split('=')[1])),
                                ])
                            )
                        )
                    )
                )
            ),
        ];

    /// <summary>Lets a kind take its turn; the board as it is then.</summary>
    static string Act(TestBoard test, EObstacleType kind)
    {
        // The flow is started for this one kind without playing a move first. The game then runs
        // as far as the match check, so the text returned is of the board right after the move.
        test.Engine.obstacleLayer.StartFlow(kind, inForceStart: false);
        return test.PlayUntil(EGameFlow.FLOW_CHECK_MATCH);
    }

    /// <summary>
    /// On the ring 0, 1, 9, 8 the empty cell travels like a block: 1 goes from 0 to 1, 2 from 1 to
    /// 9, the gap from 9 to 8, and 3 from 8 to 0. With a water tank on 9 that cell drops out of the
    /// ring, so 2 goes from 1 straight to 8.
    /// </summary>
    [Theory]
    [InlineData(EBoardType.WATERWAY, EObstacleType.NONE, "3 1 . / _ 2 . / . . .")]
    [InlineData(EBoardType.CONVEYOR_BELT_CIRCULAR, EObstacleType.NONE, "3 1 . / _ 2 . / . . .")]
    [InlineData(EBoardType.WATERWAY, EObstacleType.STEAM, "1 2 . / 3 _ . / . . .")] // it stops the whole ring
    [InlineData(EBoardType.CONVEYOR_BELT_CIRCULAR, EObstacleType.STEAM, "1 2 . / 3 _ . / . . .")]
    [InlineData(EBoardType.WATERWAY, EObstacleType.WATER_TANK, "3 1 . / 2 _ . / . . .")] // the others pass it by
    public void Rings_carry_everything_one_cell_on(EBoardType kind, EObstacleType onThirdCell, string after)
    {
        // Obstacles brings a plain layer_board of its own, so Floor, whose layer_board holds the
        // ring, has to come after it in the list.
        using var test = new TestBoard(
            "1 2 . / 3 _ . / . . .",
            changes: [.. Obstacles((9, onThirdCell, "hp=1")), .. Floor(kind, "0,1,9,8")]
        );
        // The ring's order is not kept in the tiles: the flow gets it from the path lists that the
        // stage has read out of waterWayInfo.
        test.Engine.boardLayer.StartFlow(kind, false, test.Engine.StageData.GetWaterwayPathLists());
        Assert.Equal(after, test.PlayUntil(EGameFlow.FLOW_CHECK_MATCH));
    }

    /// <summary>
    /// In both cases block 1 moves from cell 1 to cell 2 and block 2 goes into the gate at 3.
    /// Paired gates bring 2 out again on cell 1; with pair=-1 it is gone, and the gate at 0 puts a
    /// new block of type 3 there.
    /// </summary>
    [Theory]
    [InlineData("pair=3 activity_type=2", "_ 2 1 _")] // what goes in at the end comes out at the start
    [InlineData("pair=-1 activity_type=1 create_count=1 create_block_type=3 create_block_sptype=0", "_ 3 1 _")]
    public void Gates_move_what_lies_between_them(string start, string after)
    {
        // The gates stand on the two ends of the path, on cells without blocks. The first gate
        // (position_type=1) carries the path and the rules for what it makes; the last one needs
        // no more than its position and its pair.
        using var test = new TestBoard(
            "_ 1 2 _",
            changes: Obstacles(
                (0, EObstacleType.WATERWAY_GATE, $"position_type=1 path=0,1,2,3 {start}"),
                (3, EObstacleType.WATERWAY_GATE, "position_type=2 pair=0")
            )
        );
        Assert.Equal(after, Act(test, EObstacleType.WATERWAY_GATE));
    }

    /// <summary>
    /// The path jumps from 3 to 8, where the two warp gates are joined. Block 1 just moves from 1
    /// to 2, 2 goes in at 3 and comes out of 8 onto 9, and 3 leaves at 10 and comes back from 0
    /// onto 1.
    /// </summary>
    [Fact]
    public void A_warp_leads_over_a_gap_and_the_copies_go_when_all_has_moved()
    {
        using var test = new TestBoard(
            "_ 1 2 _ / _ 3 _ .",
            changes: Obstacles(
                (0, EObstacleType.CONVEYOR_GATE, "position_type=1 pair=10 path=0,1,2,3,8,9,10"),
                (3, EObstacleType.WARP_CONVEYOR_GATE, "position_type=2 pair=8"),
                (8, EObstacleType.WARP_CONVEYOR_GATE, "position_type=1 pair=3"),
                (10, EObstacleType.CONVEYOR_GATE, "position_type=2 pair=0")
            )
        );
        var gates = test.Engine.obstacleLayer.GetHandler<ConveyorGateHandler>()!;
        // IsDirectionObject tells the copies that gates make for the time of a move from the real
        // blocks. Each call counts afresh, so the same function serves before and after the move.
        int Copies() => test.Engine.blockLayer.AllInChildren<Block>().Count(gates.IsDirectionObject);

        // Act would play the move to its end, so the flow is started here alone, and the copies
        // are counted while they are still there. Two are due: one for block 2, which passes the
        // warp, and one for block 3, which passes the outer gates. Block 1 passes no gate.
        test.Engine.obstacleLayer.StartFlow(EObstacleType.CONVEYOR_GATE, inForceStart: false);

        Assert.Equal(2, Copies());
        Assert.Equal("_ 3 1 _ / _ 2 _ .", test.PlayUntil(EGameFlow.FLOW_CHECK_MATCH));
        Assert.Equal(0, Copies());
    }

    /// <summary>
    /// The ways share cell 9, so the order shows in the result. If the row goes first, 1 and 2
    /// change places and 2 stands on 9; the column then exchanges it with 3, which leaves 3 on 9
    /// and 2 on 17. If the column goes first, 3 comes to 9 and 1 to 17, and the row then exchanges
    /// 3 and 2.
    /// </summary>
    [Theory] // of a way along the second row, and of one down the second column
    [InlineData(1, 2, "_ _ _ _ / _ 3 1 _ / _ 2 _ _ / _ _ _ _")]
    [InlineData(2, 1, "_ _ _ _ / _ 2 3 _ / _ 1 _ _ / _ _ _ _")]
    public void Of_two_ways_that_cross_the_one_with_the_lower_priority_moves_first(int across, int down, string after)
    {
        // Both gates of a way carry the same priority, and the way down is listed last, so the
        // case in which it moves first cannot be met by going through the list in order.
        using var test = new TestBoard(
            "_ _ _ _ / _ 1 2 _ / _ 3 _ _ / _ _ _ _",
            changes: Obstacles(
                (8, EObstacleType.WATERWAY_GATE, $"position_type=1 path=8,9,10,11 pair=11 priority={across}"),
                (11, EObstacleType.WATERWAY_GATE, $"position_type=2 pair=8 priority={across}"),
                (1, EObstacleType.WATERWAY_GATE, $"position_type=1 path=1,9,17,25 pair=25 priority={down}"),
                (25, EObstacleType.WATERWAY_GATE, $"position_type=2 pair=1 priority={down}")
            )
        );
        Assert.Equal(after, Act(test, EObstacleType.WATERWAY_GATE));
    }

    /// <summary>
    /// A thing that goes round through paired gates is seen twice during the move: it comes out at
    /// the start while a copy slides into the end gate. The copy has to match it in every trait
    /// that can be seen, so the cases cover a caught block, one with a ConditionValue and an
    /// obstacle that is turned.
    /// </summary>
    [Theory] // the block and the obstacle that are about to leave, and the obstacle's properties
    [InlineData("2v", EObstacleType.JAIL, "hp=1")]
    [InlineData("g2", EObstacleType.NONE, "")]
    [InlineData("_", EObstacleType.STEAM_MACHINE, "direction=4")]
    public void What_slides_into_a_gate_looks_like_what_comes_out(string block, EObstacleType kind, string fields)
    {
        (int, EObstacleType, string)[] passenger = kind == EObstacleType.NONE ? [] : [(2, kind, fields)];
        using var test = new TestBoard(
            $"_ 1 {block} _",
            changes: Obstacles([
                (0, EObstacleType.WATERWAY_GATE, "position_type=1 path=0,1,2,3 pair=3"),
                (3, EObstacleType.WATERWAY_GATE, "position_type=2 pair=0"),
                .. passenger,
            ])
        );
        var gates = test.Engine.obstacleLayer.GetHandler<WaterwayGateHandler>()!;
        // Takes what has index 2, the last cell before the end gate, and splits it into real
        // things and copies. "Block or Obstacle" is one pattern, so the tests for index and for
        // copies hold for both kinds. The result is a list of its own, which stays as it is when
        // the things move on.
        List<TileObject> Moving(bool isCopy) =>
            [
                .. test
                    .Engine.Object.AllInChildren<TileObject>()
                    .Where(thing =>
                        thing.Index == 2 && thing is Block or Obstacle && gates.IsDirectionObject(thing) == isCopy
                    ),
            ];
        // Blocks are compared by type, colour, ConditionValue and state, and obstacles by type and
        // rotation, since that is where the direction of a steam machine shows.
        static string Look(TileObject thing) =>
            thing is Block block
                ? $"{block.Type} {block.CharacterType} {block.ConditionValue} {block.State}"
                : $"{thing.Type} {thing.Object.Rotation}";

        // The jail is laid on through the stage data, and the state of the block in it is set by
        // hand. A copy that began in the normal state would then differ from its block.
        if (kind == EObstacleType.JAIL)
            test.Board.GetBlock(2)!.SetBlockState(EBlockState.CATCH);
        // ToList is needed here: without it the looks would be read only at the comparison, when
        // the move has already begun.
        var leaving = Moving(isCopy: false).Select(Look).Order().ToList();
        test.Engine.obstacleLayer.StartFlow(EObstacleType.WATERWAY_GATE, inForceStart: false);
        var copies = Moving(isCopy: true);

        Assert.Equal(leaving, copies.Select(Look).Order());
        // The copies were gathered at index 2, but what they have to reach is the place of the
        // gate on cell 3. That is why positions are compared here and not indexes.
        Assert.True(
            App.RunUntil(() => copies.TrueForAll(static copy => copy.Object.Position2 == Coordinate.ToPosition(3)), 1)
        );
    }

    /// <summary>
    /// The gate makes one thing a turn, in the order of its list: first 191, which comes out as a
    /// GLASS_BOX, then blocks 3 and 2. In the fourth turn the list starts again, so there is a box
    /// on cell 1 once more. The first box goes from 1 to 2 and has left by the third turn.
    /// </summary>
    [Fact]
    public void What_a_gate_makes_travels_on_and_leaves_at_the_other_end()
    {
        const string boxThenBlocks = "create_count=3 create_block_type=191,3,2 create_block_sptype=0,0,0";
        using var test = new TestBoard(
            "_ 1 2 _",
            changes: Obstacles(
                (0, EObstacleType.WATERWAY_GATE, $"position_type=1 path=0,1,2,3 pair=-1 {boxThenBlocks}"),
                (3, EObstacleType.WATERWAY_GATE, "position_type=2 pair=-1")
            )
        );
        // Each entry holds the board's text and the cell of the box after one turn. The text shows
        // the box's cell as "_", as it holds no block, so the box has to be looked up on its own;
        // null means that there is none.
        var layer = test.Engine.obstacleLayer;
        (string Blocks, int? Box)[] turns = [("_ _ 1 _", 1), ("_ 3 _ _", 2), ("_ 2 3 _", null), ("_ _ 2 _", 1)];
        foreach (var turn in turns)
        {
            var hasMoved = false;
            // The handler is started directly, with a callback that tells when the move is over.
            // So four turns can be played in a row without the steps that would otherwise follow
            // each of them.
            layer.GetHandler<WaterwayGateHandler>()!.StartFlow(_ => hasMoved = true, inForceStart: false);
            Assert.True(App.RunUntil(() => hasMoved, 1));
            Assert.Equal(
                turn,
                (test.ToString(), layer.GetObstacleListByType(EObstacleType.GLASS_BOX).SingleOrDefault()?.Index)
            );
            // Ends the turn for the handlers before the next one starts. The place in the gate's
            // list has to outlast this, or the gate would make a box every time.
            layer.ResetHandler();
        }
    }

    /// <summary>
    /// The m2 on cell 2 is pushed into the end gate and not brought back, since pair is -1. That
    /// alone has to take the goal from 3 to 2, though nothing has hit the meteorite.
    /// </summary>
    [Fact]
    public void A_meteorite_that_makes_room_for_what_a_gate_brings_counts()
    {
        using var test = new TestBoard(
            "_ 1 m2 _",
            changes:
            [
                .. Obstacles(
                    (0, EObstacleType.WATERWAY_GATE, "position_type=1 path=0,1,2,3 pair=-1"),
                    (3, EObstacleType.WATERWAY_GATE, "position_type=2 pair=-1")
                ),
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_METEO, 3)),
            ]
        );
        Act(test, EObstacleType.WATERWAY_GATE);
        Assert.Equal(2, GameInfo.MAIN_MISSION_REMAIN_COUNT);
    }

    /// <summary>
    /// The list is put into the gate's data after the stage has loaded, so the gate has to read it
    /// when it makes the block. An entry of kind 1006 must come out on cell 1 as
    /// STEEL_BLOCK_STRIPE_H.
    /// </summary>
    [Fact]
    public void A_gate_makes_steel_of_the_kinds_that_its_list_names_after_the_specials()
    {
        using var test = new TestBoard(
            "_ 1 2 _",
            changes: Obstacles(
                (0, EObstacleType.WATERWAY_GATE, "position_type=1 path=0,1,2,3 pair=-1"),
                (3, EObstacleType.WATERWAY_GATE, "position_type=2 pair=-1")
            )
        );
        var gate = (WaterwayGateData)test.Engine.obstacleLayer.GetSingleObstacle(0)!.Data!;
        gate.create_data_list = [new(new BlockData(-1, (EBlockType)1006, ECharacterType.VANU, 0))];

        Act(test, EObstacleType.WATERWAY_GATE);

        Assert.Equal(EBlockType.STEEL_BLOCK_STRIPE_H, test.Board.GetBlock(1)!.Type);
    }

    /// <summary>
    /// The goal starts at 5, and the thing on cell 2 goes into an end gate without a pair. Four
    /// left means that being taken away was enough; five means that this kind counts in some other
    /// way and the gate must leave the goal alone.
    /// </summary>
    [Theory]
    [InlineData("m2", EMainGoalType.GOAL_METEO, EObstacleType.NONE, 4)]
    [InlineData("b1", EMainGoalType.GOAL_BILLIARD_BALL, EObstacleType.NONE, 4)]
    [InlineData("B", EMainGoalType.GOAL_BORTEKI, EObstacleType.NONE, 4)]
    [InlineData("e", EMainGoalType.GOAL_ENERGY, EObstacleType.NONE, 5)] // energy has to reach its goal
    [InlineData("2", EMainGoalType.GOAL_KIDNAP, EObstacleType.KIDNAP_CAPSULE, 4)]
    [InlineData("2", EMainGoalType.GOAL_WOOD, EObstacleType.WOOD, 5)] // wood has to be broken
    public void What_the_goal_asks_for_counts_when_a_gate_takes_it_away(
        string block,
        EMainGoalType goal,
        EObstacleType over,
        int left
    )
    {
        using var test = new TestBoard(
            $"_ 1 {block} _",
            changes:
            [
                .. Obstacles(
                    (
                        0,
                        EObstacleType.WATERWAY_GATE,
                        "position_type=1 path=0,1,2,3 pair=-1 activity_type=1 create_count=1 create_block_type=3 create_block_sptype=0"
                    ),
                    (3, EObstacleType.WATERWAY_GATE, "position_type=2 pair=-1")
                ),
                ("goal", TestStage.Goal((int)goal, 5)),
            ]
        );
        // The capsule or the wood is laid over the block on cell 2 once the board stands, so the
        // gate has to take block and obstacle away together.
        if (over != EObstacleType.NONE)
            test.Engine.obstacleLayer.CreateObstacleHasData(ObstacleData.CreateObstacleData(over, 2, hp: 1), true);
        Assert.Equal("_ 3 1 _", Act(test, EObstacleType.WATERWAY_GATE));
        Assert.Equal(left, GameInfo.MAIN_MISSION_REMAIN_COUNT);
    }

    /// <summary>
    /// The gate takes the key from cell 2 in the first turn. The lock on 17 starts at a chargeCount
    /// of 2 and has to come down to 1.
    /// </summary>
    [Fact]
    public void A_key_that_a_gate_takes_away_still_flies_to_its_lock()
    {
        using var test = new TestBoard(
            "_ 1 2 _ / . . . . / . . . .",
            changes: Obstacles(
                (0, EObstacleType.WATERWAY_GATE, "position_type=1 path=0,1,2,3 pair=-1"),
                (3, EObstacleType.WATERWAY_GATE, "position_type=2 pair=-1"),
                (17, EObstacleType.LOCK, "lockType=8 chargeCount=2")
            )
        );
        test.Board.ChangeBlockType(2, EBlockType.ENERGY_LOCK_KEY);
        Act(test, EObstacleType.WATERWAY_GATE);
        var padlock = (LockData)test.Engine.obstacleLayer.GetSingleObstacle(17)!.Data!;
        // The key is still under way when the board has moved, so the count is waited for and not
        // read at once.
        Assert.True(App.RunUntil(() => padlock.chargeCount == 1, 5));
    }

    /// <summary>
    /// Clockwise from the top left the ring around cell 9 reads 1 2 3 2 2 3 3 1. Direction 1 moves
    /// it on by one cell, to 1 1 2 3 2 2 3 3; direction 0 moves it back by one, to 2 3 2 2 3 3 1 1.
    /// </summary>
    [Theory]
    [InlineData(1, "1 1 2 / 3 _ 3 / 3 2 2")]
    [InlineData(0, "2 3 2 / 1 _ 2 / 1 3 3")]
    public void Gears_turn_the_cells_around_them(int direction, string after)
    {
        using var test = new TestBoard(
            "1 2 3 / 1 _ 2 / 3 3 2",
            changes: Obstacles((9, EObstacleType.GEAR, $"rotateDirection={direction}"))
        );
        Assert.Equal(after, Act(test, EObstacleType.GEAR));
    }

    /// <summary>
    /// The gears share cells 2, 10 and 18. The one on 11 turns first and leaves 1, 3 and 2 there;
    /// the one on 9 then carries those on, which gives 2, 1 and 3. No rotateDirection is set, and
    /// both turn clockwise.
    /// </summary>
    [Fact]
    public void Of_two_gears_that_share_cells_the_one_with_the_lower_priority_turns_first()
    {
        using var test = new TestBoard(
            "1 2 3 1 2 / 3 _ 1 _ 2 / 2 1 3 2 1",
            changes: Obstacles((9, EObstacleType.GEAR, "priority=2"), (11, EObstacleType.GEAR, "priority=1"))
        );
        Assert.Equal("3 1 2 3 1 / 2 _ 1 _ 2 / 1 2 3 1 2", Act(test, EObstacleType.GEAR));
    }

    /// <summary>
    /// A touch changes the direction but moves no block. With no turn before it, the next turn goes
    /// counterclockwise from the starting board; after one clockwise turn, the next one undoes it
    /// and the starting board is back. The number in the label is one of eight places, so place 2
    /// counted clockwise is place 8 the other way round.
    /// </summary>
    [Theory] // turns before the touch, the gear after it, and the board after one more turn
    [InlineData(0, "1_idle_ccw", "2 3 2 / 1 _ 2 / 1 3 3")]
    [InlineData(1, "8_idle_ccw", "1 2 3 / 1 _ 2 / 3 3 2")] // the second place, counted the other way
    public void A_gear_that_is_touched_turns_the_other_way(int turns, string look, string after)
    {
        using var test = new TestBoard(
            "1 2 3 / 1 _ 2 / 3 3 2",
            changes: Obstacles((9, EObstacleType.GEAR, "rotateDirection=1"))
        );
        for (var turn = 0; turn < turns; turn++)
            test.Act(EObstacleType.GEAR);
        // After two steps the touch has set the engine running. It has to come to rest and take
        // touches again before the label is read, as the gear is still changing over until then.
        Input.Click(Coordinate.ToPosition(9));
        App.Step();
        App.Step();
        Assert.True(test.Engine.IS_RUNNING);
        Assert.True(App.RunUntil(() => !test.Engine.IS_RUNNING, 5));
        Assert.True(test.Engine.IS_TOUCHABLE);
        var gear = test.Engine.obstacleLayer.GetSingleObstacle(9)!;
        Assert.Equal(look, gear.dragon_bone_object!.GetPlayingLabel());

        test.Act(EObstacleType.GEAR);

        Assert.Equal(after, test.ToString());
    }

    /// <summary>
    /// Each teleporter covers two by two cells: 0, 1, 8, 9 and 3, 4, 11, 12. Cells in the same
    /// place change with each other, so 0 goes with 3, 1 with 4 and 8 with 11, while 9 stays
    /// because 12 is a hole. A tank on 8 holds back 8 and 11 alone; steam on 0 or 3 stops the whole
    /// exchange. Cell 63 lies far from both and stands for a free way.
    /// </summary>
    [Theory] // what else lies on a cell, and whether the lazer goes through
    [InlineData(63, EObstacleType.STEAM, "3 _ . 1 2 / 2 1 . 3 - / . . . . .")]
    [InlineData(0, EObstacleType.STEAM, "1 2 . 3 _ / 3 1 . 2 - / . . . . .")] // one gate below steam shuts both
    [InlineData(3, EObstacleType.STEAM, "1 2 . 3 _ / 3 1 . 2 - / . . . . .")]
    [InlineData(8, EObstacleType.WATER_TANK, "3 _ . 1 2 / 3 1 . 2 - / . . . . .")] // what is large stays, and its partner
    public void Teleporters_exchange_what_stands_on_them(int cell, EObstacleType kind, string after)
    {
        using var test = new TestBoard(
            "1 2 . 3 _ / 3 1 . 2 - / . . . . .", // the hole keeps its partner in place
            changes:
            [
                .. Obstacles((4, EObstacleType.LAZER, "direction=2"), (cell, kind, "hp=1")),
                (
                    "layer_board",
                    TestStage.Layer(
                        1,
                        (0, (int)EBoardType.TELEPORTER_BLUE),
                        (3, (int)EBoardType.TELEPORTER_RED),
                        (12, 0)
                    )
                ),
            ]
        );
        var layer = test.Engine.obstacleLayer;
        var lazer = layer.GetSingleObstacle(4)!;

        // The flow is started for TELEPORTER as such, not for the blue or red kind that the cells
        // carry, so one start serves the pair.
        test.Engine.boardLayer.StartFlow(EBoardType.TELEPORTER, false);

        Assert.Equal(after, test.PlayUntil(EGameFlow.FLOW_CHECK_MATCH));
        var isThrough = after[0] == '3';
        // The first letter tells whether the exchange took place, and with it where the lazer must
        // be: on 1, the partner of 4, or still on 4. Either way its rotation and its full size
        // have to be as before.
        Assert.Equal((isThrough ? 1 : 4, 90, 1), (lazer.Index, lazer.Object.Rotation, lazer.Object.Scale.X));
    }

    /// <summary>
    /// The turtle goes from 0 to 1 to 2, where its goal is. A hit lets it take one step in the
    /// turn, and the block on the cell ahead changes places with it.
    /// </summary>
    [Fact]
    public void A_turtle_walks_one_cell_however_often_it_is_hit()
    {
        using var test = new TestBoard(
            "_ 1 _",
            changes: Obstacles((0, EObstacleType.TURTLE, "path=0,1,2"), (2, EObstacleType.TURTLE_GOAL, "hp=1"))
        );
        var (layer, turtle) = (
            test.Engine.obstacleLayer,
            test.Engine.obstacleLayer.GetObstacle(EObstacleType.TURTLE, 0)!
        );
        // Here the turtle's cell 0 is in the list beside the match on cell 1; the later hits name
        // the turtle's own cell and pass no list. The second hit must not add another step.
        for (var i = 0; i < 2; i++)
            layer.HitObstacle(1, [0], ERemoveBlockInfo.MATCH_SINGLE_THREE, ECharacterType.NONE);

        Assert.Equal("1 _ _", Act(test, EObstacleType.TURTLE));

        Assert.Equal(1, turtle.Index);
        // A new turn has to begin before the turtle can be hit again.
        layer.ResetHandler();
        turtle.SetLock(true); // what is locked in stays
        layer.HitObstacle(1, null, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, ECharacterType.NONE);
        Assert.Equal(ObstacleTurtle.StateType.Idle, ((ObstacleTurtle)turtle).State);
        turtle.SetLock(false);
        layer.HitObstacle(1, null, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, ECharacterType.NONE);
        Act(test, EObstacleType.TURTLE);
        Assert.Equal(2, turtle.Index);
        layer.ResetHandler();
        layer.HitObstacle(2, null, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, ECharacterType.NONE);
        Assert.Equal(ObstacleTurtle.StateType.Finish, ((ObstacleTurtle)turtle).State); // it is at home
    }

    /// <summary>
    /// The way runs right from 2, down to 19, left to 16, up to 0 and right to 1, so each direction
    /// and all four corners occur. Tiles and turtle use the same angles: -270 is right, 0 is down,
    /// -90 is left and -180 is up.
    /// </summary>
    [Fact]
    public void A_turtle_looks_where_it_walks_along_a_way_that_is_drawn_in_one_line()
    {
        using var test = new TestBoard(
            ". . _ . / . . . . / . . . .",
            changes: Obstacles(
                (2, EObstacleType.TURTLE, "path=2,3,11,19,18,17,16,8,0,1"),
                (1, EObstacleType.TURTLE_GOAL, "hp=1")
            )
        );
        // Tiles still of type EXIST are not part of the way. Both ends come as TURTLE_START, each
        // turned to its neighbour: 2 looks right to 3, and 1 looks left to 0. Middle tiles have
        // -90 where the way is upright and 0 where it is level.
        var way =
            from tile in test.Engine.boardLayer.BoardTiles
            where tile.Type != EBoardType.EXIST
            orderby tile.Index
            select (tile.Index, tile.Type, tile.Object.Rotation);
        Assert.Equal(
            [
                (0, EBoardType.TURTLE_CORNER, -270),
                (1, EBoardType.TURTLE_START, -90),
                (2, EBoardType.TURTLE_START, -270),
                (3, EBoardType.TURTLE_CORNER, 0),
                (8, EBoardType.TURTLE_MID, -90),
                (11, EBoardType.TURTLE_MID, -90),
                (16, EBoardType.TURTLE_CORNER, -180),
                (17, EBoardType.TURTLE_MID, 0),
                (18, EBoardType.TURTLE_MID, 0),
                (19, EBoardType.TURTLE_CORNER, -90),
            ],
            way
        );

        var (layer, turtle) = (test.Engine.obstacleLayer, test.Engine.obstacleLayer.GetSingleObstacle(2)!);
        List<float> looks = [];
        while (turtle.Index != 1)
        {
            // Each round hits the turtle where it stands now, since without a hit it would not
            // walk. Its rotation is read right after the start, while it is on its way, because it
            // is back at 0 when it arrives.
            var hasWalked = false;
            layer.HitObstacle(turtle.Index, null, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, ECharacterType.NONE);
            layer.GetHandler<TurtleHandler>()!.StartFlow(_ => hasWalked = true, inForceStart: false);
            looks.Add(turtle.Object.Rotation);
            Assert.True(App.RunUntil(() => hasWalked, 2));
            Assert.Equal(0, turtle.Object.Rotation); // it rests as it began
            layer.ResetHandler();
        }
        Assert.Equal([-270, 0, 0, -90, -90, -90, -180, -180, -270], looks);
    }

    /// <summary>
    /// In the first turn the turtle on 17 alone is hit and goes to 9. Then both are hit, and both
    /// have 1 as their next cell: the one from 0 gets it, and the other stays on 9.
    /// </summary>
    [Fact]
    public void Of_two_turtles_before_the_same_cell_the_second_waits()
    {
        using var test = new TestBoard(
            "_ 1 _ / 2 3 _ / 2 _ 2",
            changes: Obstacles(
                (0, EObstacleType.TURTLE, "path=0,1,2"),
                (17, EObstacleType.TURTLE, "path=17,9,1,2"),
                (2, EObstacleType.TURTLE_GOAL, "hp=1")
            )
        );
        var layer = test.Engine.obstacleLayer;
        string Turtles() => string.Join(' ', layer.GetObstacleListByType(EObstacleType.TURTLE).Select(t => t.Index));
        List<string> turns = [];
        for (var turn = 0; turn < 2; turn++)
        {
            layer.ResetHandler();
            // ToArray keeps the loop on a list of its own, whatever the hits do to the layer's.
            foreach (var turtle in layer.GetObstacleListByType(EObstacleType.TURTLE).ToArray())
                if (turn == 0 && turtle.Index == 17 || turn == 1)
                    layer.HitObstacle(turtle.Index, null, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, ECharacterType.NONE);
            Act(test, EObstacleType.TURTLE);
            turns.Add(Turtles());
        }
        Assert.Equal(["0 9", "1 9"], turns);
    }

    /// <summary>
    /// The capsules on 1 and 3 are already in the top row, so they leave with their blocks, and the
    /// moves fall from 25 to 5. The one on 8 climbs to 0 and takes its block 3 along, while the 1
    /// that was above comes down to 8.
    /// </summary>
    [Fact]
    public void Capsules_climb_and_take_moves_with_them_at_the_top()
    {
        using var test = new TestBoard(
            "1 2 3 1 / 3 1 2 3",
            changes:
            [
                .. Obstacles(
                    (1, EObstacleType.KIDNAP_CAPSULE, "hp=1"),
                    (3, EObstacleType.KIDNAP_CAPSULE, "hp=1"),
                    (8, EObstacleType.KIDNAP_CAPSULE, "hp=1")
                ),
                ("limit", 25),
            ]
        );

        Assert.Equal("3 _ 3 _ / 1 1 2 3", Act(test, EObstacleType.KIDNAP_CAPSULE));

        Assert.Equal(5, GameInfo.INDEX_REMAIN_TURN); // ten for each
        Assert.Equal(0, Assert.Single(test.Engine.obstacleLayer.Obstacles).Index);
        // The blocks that give moves back come in later steps, so the game runs on to the mission
        // check. Two capsules bring six blocks of three moves, 18 of the 20 that were lost.
        test.PlayUntil(EGameFlow.FLOW_CHECK_MISSION);
        var left = test.Board.blocksData.OfType<BlockTurn>().Select(static block => block.ConditionValue);
        Assert.Equal([3, 3, 3, 3, 3, 3], left); // three blocks for each, with three moves
    }

    /// <summary>
    /// The swap puts three 1s on 8, 9 and 10. When they are gone, the 2 falls from 0 to 8 inside
    /// its capsule.
    /// </summary>
    [Fact]
    public void A_block_that_fell_in_its_capsule_is_free_for_good_when_the_capsule_breaks()
    {
        using var test = new TestBoard("2 . . . / 1 1 2 1 / . . . . / . . . .");
        var (layer, block) = (test.Engine.obstacleLayer, test.Board.GetBlock(0)!);
        layer.CreateObstacleHasData(ObstacleData.CreateObstacleData(EObstacleType.KIDNAP_CAPSULE, 0, hp: 1), true);
        // The capsule has to break after the fall but before it can climb back, so it is hit as
        // the capsule step begins.
        test.Engine.gameFlowController!.StepStarting += step =>
        {
            if (step == EGameFlow.FLOW_KIDNAP_CAPSULE)
                layer.HitObstacle(8, null, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, ECharacterType.NONE);
        };
        test.Swap("2,1>3,1");
        Assert.True(App.RunUntil(() => !test.Engine.IS_RUNNING, 30));
        Assert.Equal((8, EBlockState.NORMAL), (block.Index, block.State));

        // Being NORMAL at rest is not enough: the block also has to fall like any other. So the
        // cell below it is emptied and the sliding step asked for, and the run with a condition
        // that is never met just lets time pass.
        test.Board.RemoveBlock(16, isCheckMission: false);
        test.Engine.gameFlowController!.AddFlow(EGameFlow.FLOW_SLIDING_EXIST_BLOCK);
        App.RunUntil(static () => false, 1);

        Assert.Equal((16, EBlockState.NORMAL), (block.Index, block.State));
    }

    /// <summary>
    /// Ice covers the whole second row and the capsule covers 1, so 0, 2 and 3 are the free cells,
    /// just enough for three blocks.
    /// </summary>
    [Fact]
    public void The_ship_leaves_its_moves_on_blocks_that_are_free()
    {
        using var test = new TestBoard(
            "1 2 3 1 / 3 1 2 3",
            changes: Obstacles((1, EObstacleType.KIDNAP_CAPSULE, "hp=1"))
        );
        var ship = test.Engine.OthersLayer.GetHandler<InGame.Handlers.Others.KidnapperHandler>()!;
        // The ice is laid after the attack is asked for, so the ship has to judge which cells are
        // free when it makes the blocks.
        ship.RequestAttack(kidnapped: 1, static () => { });
        foreach (var cell in (int[])[8, 9, 10, 11])
            test.Engine.obstacleLayer.CreateObstacleHasData(
                ObstacleData.CreateObstacleData(EObstacleType.ICE_1, cell, hp: 1),
                isAddList: true
            );

        ship.CreateTurnBlock();

        Assert.True(App.RunUntil(() => test.Board.GetBlockCount(EBlockType.ADD_TURN) == 3, 5));
        Assert.Equal([0, 2, 3], test.Board.blocksData.OfType<BlockTurn>().Select(static block => block.Index));
    }

    /// <summary>
    /// Cell 1 above the capsule is a hole, so there is nowhere to climb to. Still, the capsule is
    /// not at the top in the sense that costs moves: board and count both stay as they were.
    /// </summary>
    [Fact]
    public void A_capsule_below_a_hole_only_waits()
    {
        using var test = new TestBoard(
            "- - - / 3 1 2",
            changes:
            [
                .. Obstacles((9, EObstacleType.KIDNAP_CAPSULE, "hp=1")),
                ("layer_board", TestStage.Layer(1, (0, 0), (1, 0), (2, 0))),
                ("limit", 25),
            ]
        );

        Assert.Equal("- - - / 3 1 2", Act(test, EObstacleType.KIDNAP_CAPSULE));
        Assert.Equal(25, GameInfo.INDEX_REMAIN_TURN);
    }

    /// <summary>
    /// From 8 the stripe meets the obstacle on 10. A pipe that joins left and top sends it up to 2;
    /// one that is shut on the left lets it run on over 10 and 11; a hole sends it out of 17, still
    /// going right, over 18 and 19. The test cell % 8 &lt; 4 drops cells to the right of the four
    /// columns.
    /// </summary>
    [Theory] // a stripe from the left end of the second row
    [InlineData(EObstacleType.PIPE, "direction=0", new[] { 8, 9, 2 })] // left and top are joined
    [InlineData(EObstacleType.PIPE, "direction=1", new[] { 8, 9, 10, 11 })] // from the left nothing gets in
    [InlineData(EObstacleType.WORM_HOLE, "hp=1", new[] { 8, 9, 18, 19 })]
    public void Some_obstacles_lead_stripes_elsewhere(EObstacleType kind, string fields, int[] reached)
    {
        using var test = new TestBoard(
            ". . . . / . . _ . / . _ . . / . . . .",
            changes: Obstacles((10, kind, fields), (17, EObstacleType.WORM_HOLE, "hp=1"))
        );
        Assert.Equal(reached, test.Board.GetHorizontalBlockIndexs(8).Where(cell => cell % 8 < 4));
    }

    /// <summary>
    /// The stripe goes in at 2 and comes out of 17 and of 19. From 17 it runs over 18, 19 and 20
    /// without going into the hole on 19; from 19 it runs over 20 again, which is why 20 is there
    /// twice.
    /// </summary>
    [Fact]
    public void A_stripe_comes_out_of_every_other_hole_and_goes_into_no_more()
    {
        using var test = new TestBoard(
            ". . _ . . / . . . . . / . _ . _ .",
            changes: Obstacles(
                (2, EObstacleType.WORM_HOLE, "hp=1"),
                (17, EObstacleType.WORM_HOLE, "hp=1"),
                (19, EObstacleType.WORM_HOLE, "hp=1")
            )
        );
        Assert.Equal([0, 1, 18, 19, 20, 20], test.Board.GetHorizontalBlockIndexs(0).Where(cell => cell % 8 < 5));
    }

    /// <summary>
    /// The stripe from 8 turns up in the pipe on 10, enters the hole on 2 and comes out of 27,
    /// still going up, over 19, 11 and 3.
    /// </summary>
    [Fact]
    public void Pipes_and_holes_answer_the_bullets_of_a_stripe_that_was_led_through_them()
    {
        using var test = new TestBoard(
            ". . _ . / . . _ . / . . . . / . . . _",
            changes: Obstacles(
                (10, EObstacleType.PIPE, "direction=0"),
                (2, EObstacleType.WORM_HOLE, "hp=1"),
                (27, EObstacleType.WORM_HOLE, "hp=1")
            )
        );
        var layer = test.Engine.obstacleLayer;
        var (pipes, holes) = (layer.GetHandler<PipeHandler>()!, layer.GetHandler<WormHoleHandler>()!);
        string? LabelAt(int cell) => layer.GetSingleObstacle(cell)!.dragon_bone_object!.GetPlayingLabel();
        Assert.Equal([3, 11, 19], holes.GetExplodeList(2, EDir.UP).Order());

        // Asking for the cells of a stripe is not a mere question: it also makes pipes and holes
        // remember that a stripe was led through them, and from which side. ResetHandler clears
        // that, so a bullet that comes afterwards gets no answer.
        test.Board.GetHorizontalBlockIndexs(8);
        layer.ResetHandler();
        pipes.Action(10, EDir.RIGHT); // that stripe was of an earlier turn
        Assert.Equal("normal_LT", LabelAt(10));

        // The stripe is led again after the reset, so the bullets below belong to this turn. Both
        // holes are open from this moment, before any bullet has reached them.
        Assert.Contains(19, test.Board.GetHorizontalBlockIndexs(8));
        Assert.Equal(("open", "open"), (LabelAt(2), LabelAt(27)));

        pipes.Action(10, EDir.DOWN); // no stripe was led that way
        Assert.Equal("normal_LT", LabelAt(10));
        pipes.Action(10, EDir.RIGHT);
        Assert.Equal("play", LabelAt(10));
        // The pipe turned the bullet from right to up, so that is how it reaches the hole. One
        // action moves both ends: the hole it enters and the one it leaves by.
        holes.Action(2, EDir.UP);
        Assert.Equal(("quake_in", "quake_out"), (LabelAt(2), LabelAt(27)));

        layer.ResetHandler();
        Assert.Equal("close", LabelAt(27));
    }
}
