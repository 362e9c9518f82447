/*
 * Opens stages on a board of 4 × 4 from hand-written JSON and checks what the reader, the engine
 * and single handlers make of them. Open lays a test's members over a plain record, selects the
 * stage and sets up an engine without starting play. Act then runs one handler to its end, and On
 * puts the chosen cells into a short text to compare. Other tests play whole turns, or export,
 * save and read a stage again. Cells are numbered row by row, so cell 5 is the second of the
 * second row.
 */
using Zemvora2.InGame;
using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EObstacleType;

namespace Zemvora2.Tests;

/// <summary>Records as other tools write them, not our content builder: values as texts, single entries, lists given whole, a board of 4 × 4.</summary>
public sealed class WrittenStageTests : GameTest
{
    /// <summary>No line of three; the random block in the corner gives it a move.</summary>
    const string Plain = """
        { "worldType": "1", "index": "7", "boardSize": "4", "blockKind": "6", "limit": "30",
          "goal": { "type": "1", "goalCount": "0", "score1": "999999" },
          "layer_block":         "1,2,3,4,5,6,1,2,3,4,5,6,1,2,3,8",
          "layer_block_special": "0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,",
          "layer_block_item":    "0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0",
          "layer_board":         "1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1",
          "layer_obstacle":      "" }
        """;

    /// <summary>
    /// Open sets this, and On and the cell helpers read it, so they can be called only after Open
    /// or after a test has set it itself.
    /// </summary>
    GameEngine _engine = null!;

    /// <summary>
    /// Takes the inside of a JSON object without its braces; an empty text gives the plain record.
    /// Each key replaces the plain value whole, so a goal given here loses the scores of the plain
    /// one.
    /// </summary>
    static string TextWith(string members)
    {
        var record = JsonNode.Parse(Plain);
        foreach (var (key, value) in JsonNode.Parse($"{{{members}}}").Members)
            record[key] = value;
        return TestStage.Text(record);
    }

    void Open(string members)
    {
        // The seed comes before the stage is read and set up, so that whatever chance decides from
        // there on is the same in each run.
        Rand.Game.Seed(1);
        TestStage.Select(TextWith(members), EWorldType.ISLAND);
        _engine = new SceneObject("GameEngine").Add<GameEngine>();
        // The engine is set up but StartGame isn't run, so nothing moves until a test runs a
        // handler or a turn itself.
        _engine.SetGame(new() { PreSceneType = ESceneType.WorldMapScene, WorldType = EWorldType.ISLAND });
    }

    /// <summary>Lets one handler take its turn; nothing falls afterwards.</summary>
    static void Act(Handler handler)
    {
        // The callback sets this when the handler is done, perhaps several frames later, so the
        // loop below has to keep the game stepping.
        var isDone = false;
        handler.StartFlow(_ => isDone = true, false);
        Assert.True(App.RunUntil(() => isDone, 10), $"{handler.GetType().Name} does not end");
        // The reset comes after each turn, so that the same handler can be started again for the
        // next one.
        handler.Reset();
    }

    /// <summary>What stands on these cells: blocks by their colour or kind, obstacles with their strength.</summary>
    string On(params int[] cells) => string.Join(' ', cells.Select(Describe));

    /// <summary>
    /// The block comes first and the obstacles follow without a space, each with its strength: a
    /// block of colour 5 under ICE_1 of strength 1 reads 5ICE_11, and two obstacles read
    /// STONE1+GLASS_BOX2.
    /// </summary>
    string Describe(int cell)
    {
        var obstacles = _engine.GetObstacle(cell).Select(static obstacle => $"{obstacle.Type}{obstacle.HpValue}");
        var block = _engine.GetBlock(cell) switch
        {
            null => "",
            { Type: EBlockType.NORMAL } plain => $"{(int)plain.CharacterType}",
            var other => $"{other.Type}",
        };
        // The sum is made before the test of its length, so the underscore stands only for a cell
        // with neither block nor obstacle.
        return block + string.Join('+', obstacles) is { Length: > 0 } text ? text : "_";
    }

    /// <summary>
    /// A hatch in cell 5 that acts in every second turn. Its list holds wood of strength 2 and then
    /// a round special block. The single board entry stands as an object, without a list around it.
    /// </summary>
    const string Hatch = """
        "layer_board": "1,1,1,1,1,8,1,1,1,1,1,1,1,1,1,1",
        "boards": { "board": { "index": "5", "type": "8", "activity_turn": "2", "create_data_list": [
            { "object_type": 1, "data": { "type": "1", "hp": "2" } },
            { "object_type": 0, "data": { "type": "1003", "character_type": "2", "condition_value": "0" } } ] } }
        """;

    /// <summary>
    /// The hatch acts in turns 1, 3 and 5 and rests in between. Its list has two things, so turn 5
    /// starts it over with wood.
    /// </summary>
    [Fact]
    public void A_hatch_makes_the_list_that_it_is_given_in_its_rhythm()
    {
        Open(Hatch);
        List<string> seen = [];
        for (var turn = 0; turn < 5; turn++)
        {
            Act(_engine.boardLayer.GetHandler(EBoardType.OBJECT_CREATOR)!);
            seen.Add(On(5));
        }
        Assert.Equal(["WOOD2", "WOOD2", "SPECIAL_BLIV_CIRCLE", "SPECIAL_BLIV_CIRCLE", "WOOD2"], seen);

        // The next change would be due in turn 7, the second of the three turns below, so they are
        // enough to show that the ice stops it.
        _engine.obstacleLayer.CreateObstacleHasData(ObstacleData.CreateObstacleData(ICE_1, 5, 1), isAddList: true);
        for (var turn = 0; turn < 3; turn++)
            Act(_engine.boardLayer.GetHandler(EBoardType.OBJECT_CREATOR)!);
        Assert.Equal("WOOD2+ICE_11", On(5)); // what is locked in keeps it shut
    }

    /// <summary>
    /// The germ in cell 5 gives way to the wood in the hatch's first turn, and the goal falls from
    /// 2 to 1.
    /// </summary>
    [Fact]
    public void A_small_germ_that_a_hatch_takes_away_counts()
    {
        // With two dollar signs only doubled braces insert a value; the single ones belong to the
        // JSON.
        Open($$"""{{Hatch}}, "goal": { "type": "{{(int)EMainGoalType.GOAL_BORTEKI}}", "goalCount": "2" }""");
        // The plain block goes without a check of the goal, so that only the germ can change the
        // count.
        _engine.RemoveBlock(5, checkMission: false);
        _engine.blockBoard!.CreateBlock(5, EBlockType.BORTEKI, ECharacterType.NONE);
        Act(_engine.boardLayer.GetHandler(EBoardType.OBJECT_CREATOR)!);
        Assert.Equal(("WOOD2", 1), (On(5), GameInfo.MAIN_MISSION_REMAIN_COUNT));
    }

    /// <summary>
    /// Wood comes in turn 1 and is taken away for the special block in turn 3, yet the goal stays
    /// at 2. Two turns would not do, as the second is a rest.
    /// </summary>
    [Fact]
    public void An_obstacle_that_a_hatch_takes_away_does_not_count()
    {
        Open($$"""{{Hatch}}, "goal": { "type": "{{(int)EMainGoalType.GOAL_WOOD}}", "goalCount": "2" }""");
        for (var turn = 0; turn < 3; turn++)
            Act(_engine.boardLayer.GetHandler(EBoardType.OBJECT_CREATOR)!);
        Assert.Equal(("SPECIAL_BLIV_CIRCLE", 2), (On(5), GameInfo.MAIN_MISSION_REMAIN_COUNT));
    }

    /// <summary>
    /// The board code makes a hatch in cell 5, but no entry says what it brings. Act fails if the
    /// handler doesn't end, and the cell must stay empty.
    /// </summary>
    [Fact]
    public void A_hatch_without_an_entry_leaves_the_turn_running()
    {
        Open(""" "layer_board": "1,1,1,1,1,8,1,1,1,1,1,1,1,1,1,1" """);
        Act(_engine.boardLayer.GetHandler(EBoardType.OBJECT_CREATOR)!);
        Assert.Equal("1 _", On(0, 5));
    }

    /// <summary>
    /// Two gates at the ends of the top row, in cells that hold no block. The first carries the
    /// path over cells 0 to 3 and a list of two things; the second only marks the far end. The
    /// obstacle layer stops after four codes, and the other cells get none.
    /// </summary>
    const string Gates = """
        "layer_block": "-1,2,3,-1,5,6,1,2,3,4,5,6,1,2,3,8",
        "layer_obstacle": "18,0,0,18",
        "obstacles": { "obstacle": [
            { "index": "0", "type": "18", "position_type": "1", "activity_type": "1", "path0": "0,1,2,3",
              "create_count": "2", "create_block_type": "103,7", "create_block_sptype": "0,1",
              "create_minion_hp": "0,0", "create_turn_block": "0,0" },
            { "index": "3", "type": "18", "position_type": "2", "activity_type": "1" } ] }
        """;

    /// <summary>
    /// The first turn puts wood in cell 1 and pushes the block of colour 2 on to cell 2. The second
    /// pushes the wood on in its turn and brings the striped block.
    /// </summary>
    [Fact]
    public void What_a_gate_brings_out_joins_the_board_and_moves_on()
    {
        Open(Gates);
        var gates = _engine.obstacleLayer.GetHandler(WATERWAY_GATE)!;
        Act(gates);
        Assert.Equal("WOOD3 2", On(1, 2));
        Act(gates);
        Assert.Equal("SPECIAL_BLIV_STRIPE_H WOOD3", On(1, 2));
        // The list gives no colour for the striped block, so one is drawn; the test asks only that
        // it is one of the six.
        Assert.InRange((int)_engine.GetCharacterType(1), 1, 6);
    }

    /// <summary>
    /// Cell 4 is a gap in the first column. Things are made at 16 and 18, one row below the board
    /// in columns 0 and 2, but only 16 has a list: wood of strength 2, then a block of colour 6.
    /// </summary>
    const string BlackHole = """
        "layer_board": "1,1,1,1,0,1,1,1,1,1,1,1,1,1,1,1",
        "triggers": { "trigger": [{ "type": "104", "index": "10" }, { "type": "104", "index": "25" }] },
        "blackHoleInfo": { "isBlackHoleWorking": "1", "blockMakingPosition": "16,18",
            "pos16_num": "1,0", "pos16_type": "102,6", "pos16_state": "0,0", "pos16_count": "0,0" }
        """;

    /// <summary>
    /// Column 0 starts as 1, gap, 3, 1. One turn lifts the 3 over the gap to the top and feeds wood
    /// in below. Column 1 moves up as well but gets nothing, so its last cell is empty, and column
    /// 2 stays as it was.
    /// </summary>
    [Fact]
    public void A_black_hole_pulls_its_columns_up_past_gaps_and_whole_protectors_and_feeds_only_those_with_a_list()
    {
        Open(BlackHole);
        var hole = _engine.OthersLayer.GetHandler<InGame.Handlers.Others.BlackHoleHandler>()!;
        Act(hole);
        Assert.Equal("3 _ 1 WOOD2", On(0, 4, 8, 12));
        Assert.Equal("6 4 2 _", On(1, 5, 9, 13));
        Assert.Equal("3 1 5 3", On(2, 6, 10, 14));
        Act(hole);
        // The second turn takes the next thing in the list, the block of colour 6.
        Assert.Equal("1 _ WOOD2 6", On(0, 4, 8, 12));
        Act(hole);
        Act(hole);
        // The list starts over in turn 3, so wood has been made twice by now.
        Assert.Equal(1, _engine.obstacleLayer.GetCount(WOOD)); // the first has been swallowed
    }

    [Fact]
    public void On_its_way_to_the_black_hole_fades_only_what_is_lost_and_what_rises_comes_out_of_nothing()
    {
        // A shield within the first column is broken, too.
        Open(BlackHole.Replace("[{ ", """[{ "type": "104", "index": "40", "protector_type": "1" }, { """));
        var hole = _engine.OthersLayer.GetHandler<InGame.Handlers.Others.BlackHoleHandler>()!;
        // The first turn feeds in wood, which is an obstacle. The second brings a block, and only
        // blocks are looked at below.
        Act(hole);
        hole.StartFlow(null, inForceStart: false);
        // Two frames are enough for everything to have set out and too few for it to arrive, so
        // places and colours are seen on their way.
        for (var frame = 0; frame < 2; frame++)
            App.Step();

        var blocks = _engine.blockLayer.AllInChildren<Block>().Where(static block => block.Object.IsActive).ToList();
        string Which(Func<Block, bool> isOne) =>
            string.Join(' ', blocks.Where(isOne).Select(static block => block.Index).Order());
        // Index 16 is the new block, still counted one row below the board. The blocks of columns
        // 1 and 3 all move, while column 2 is at rest.
        Assert.Equal("1 3 5 7 8 9 11 16", Which(static on => on.Object.Position2 != Coordinate.ToPosition(on.Index)));
        // Blocks 1 and 3 leave at the top of their columns, and 8 is lost within the first. They
        // have just begun to fade, while the new block is still nearly clear; so 0.5 parts the two
        // groups.
        Assert.Equal("1 3 8", Which(static going => going.Color.A is > 0.5f and < 1));
        Assert.Equal("16", Which(static coming => coming.Color.A < 0.5f));
    }

    /// <summary>
    /// Ice lies on cells 0 and 4 from the start, cell 8 has another floor, and cell 9 is a gap. The
    /// path names the first two columns.
    /// </summary>
    const string IceCreator = """
        "goal": { "type": "2", "goalCount": "20" },
        "layer_board": "2,1,1,1,2,1,1,1,11,0,1,1,1,1,1,1",
        "iceCreatorInfo": { "path_count": "1", "path0": "0,1" }
        """;

    [Fact]
    public void An_ice_creator_ices_cells_again_that_began_with_ice()
    {
        Open(IceCreator);
        var floor = _engine.boardLayer;
        var creators = _engine.OthersLayer.GetHandler<InGame.Handlers.Others.IceCreatorHandler>()!;
        // With the ice of the layer still there the creator has no reason to start. Act calls
        // StartFlow directly, so this answer doesn't hold up the turns below.
        Assert.False(creators.CheckFlowToStart());
        foreach (
            var expected in (int[][])
                [
                    [0, 4, 12], // the third cell has a floor of its own
                    [1, 5],
                    [1, 5],
                ]
        )
        {
            // The floor is cleared of ice before each turn, so the list afterwards holds only what
            // that turn has iced. In column 0 the ice passes over cell 8 and reaches 12; in column
            // 1 it ends before the gap at 9.
            floor.GetBoardListByType(EBoardType.ICE_TILE).ForEach(floor.RemoveBoard);
            Act(creators);
            Assert.Equal(expected, floor.GetUseAbleIceTile());
        }

        // Without ice the creator wants to start again, but no longer once nothing is left of the
        // goal.
        floor.GetBoardListByType(EBoardType.ICE_TILE).ForEach(floor.RemoveBoard);
        Assert.True(creators.CheckFlowToStart());
        GameInfo.MAIN_MISSION_REMAIN_COUNT = 0;
        Assert.False(creators.CheckFlowToStart());
    }

    /// <summary>
    /// Codes and entries disagree here on purpose: cell 2 has the code for wood of strength 3 and
    /// an entry with 1. Cell 4 has a code and no entry.
    /// </summary>
    const string Entries = """
        "layer_block": "-1,-1,-1,-1,5,-1,-1,-1,-1,4,5,6,1,2,3,8",
        "layer_obstacle": "106,106,3,109,28,92,59,39,25",
        "obstacles": { "obstacle": [
            { "index": "0", "type": "106", "num": "1", "blockType": "3" },
            { "index": "1", "type": "106", "num": "2", "blockType": "3" },
            { "index": "2", "type": "3", "hp": "1" },
            { "index": "3", "type": "109", "hp": "4" },
            { "index": "5", "type": "92", "lockedObject": { "index": "5", "emptyObstacle": "12" } },
            { "index": "6", "type": "59", "healthPoint": "12" },
            { "index": "7", "type": "39", "hp": "2" },
            { "index": "8", "type": "25", "lockType": "8", "chargeCount": "3" } ] }
        """;

    /// <summary>
    /// Where a code already gives the strength, the entry doesn't change it, so cell 2 reads WOOD3.
    /// The entry does add what the code leaves open, such as the 12 of the minion, the stone in the
    /// glass box, or the colour of the ball in cell 0, which is a block while its neighbour is an
    /// obstacle.
    /// </summary>
    [Fact]
    public void Entries_say_only_what_codes_do_not()
    {
        Open(Entries);
        Assert.Equal("BILLIARD_BALL BILLIARD_BALL0 WOOD3 BONFIRE0 5ICE_11", On(0, 1, 2, 3, 4));
        Assert.Equal("STONE1+GLASS_BOX2 CARPENTER_MINION12+WOOD3 SPACE_CAPSULE2 LOCK0", On(5, 6, 7, 8));
        Assert.Equal(ECharacterType.SOLPA, _engine.GetCharacterType(0));
        // The lock in cell 8 has the plain code 25; the lockType in its entry is what makes it an
        // energy lock.
        Assert.IsType<EnergyLockHandler>(_engine.obstacleLayer.GetHandler(ENERGY_LOCK));
    }

    [Fact]
    public void Things_that_are_made_get_their_values()
    {
        // The five lists belong together by position: the fourth thing is made from 7, 9, 0 and 5,
        // which gives a block that adds 5 turns.
        var hatch = new InGame.Data.Board.ObjectCreatorBoardData();
        hatch.BindByJsonNode(
            JsonNode.Parse(
                """
                { "create_count": "11", "create_block_type": "122,140,144,7,7,0,168,168,129,122,167", "create_block_sptype": "0,0,0,9,2,12,0,0,0,0,0",
                  "create_minion_hp": "0,2,4,0,0,0,12,0,2,1,9", "create_turn_block": "0,0,0,5,0,0,0,0,0,0,1" }
                """
            )
        );
        var made = hatch.create_data_list!.ConvertAll(static thing => thing.TargetData);
        Assert.Equal([5, 1], made.OfType<HammerData>().Select(static hammer => hammer.damage)); // the usual, or a number
        var brought = new ObjectCreationData(0, HAMMER, 3, 7, isBlackHole: true);
        Assert.Equal(7, Assert.IsType<HammerData>(brought.TargetData).damage); // black holes give it in the other number
        // The direction is one more than the number in the list: 2 gives 3. The pipe below takes
        // its number as it is.
        Assert.Equal(3, Assert.IsType<LazerData>(made[1]).direction);
        Assert.Equal(4, Assert.IsType<GermData>(made[2]).create_count);
        // A minion with the number 0 gets 30; 12 and 9 are kept.
        Assert.Equal([12, 30, 9], made.OfType<MinionData>().Select(static minion => minion.healthPoint));
        Assert.Equal(1, Assert.IsType<WaterMinionData>(made[10]).attackDirection);
        Assert.Equal(2, Assert.IsType<PipeData>(made[8]).direction);
        Assert.Equal(
            ["ADD_TURN RANDOM 5", "SPECIAL_BLIV_STRIPE_V RANDOM 0", "NORMAL RANDOM 0"],
            made.OfType<BlockData>()
                .Select(static block => $"{block.Kind} {block.character_type} {block.condition_value}")
        );
    }

    /// <summary>
    /// Puts many kinds of entry into one record, so that the tests of export and saving notice a
    /// kind that gets lost. The obstacle layer is five codes short, and single entries stand
    /// without a list.
    /// </summary>
    const string Mixed = """
        "layer_board": "1,4,7,18,1,1,1,1,1,1,1,1,1,1,1,0",
        "boards": { "board": { "index": "2", "type": "7", "shape": "5", "effect_OnOff_Option": "true" } },
        "layer_obstacle": "0,0,0,0,13,13,3,14,13,13,24",
        "obstacles": { "obstacle": { "index": "7", "type": "14", "rotateDirection": "0", "priority": "2" } },
        "kingBlivInfo": { "king_hp": "30", "step1_pos": "0", "step1_hp": "9", "step1_type": "51" },
        "triggers": { "trigger": { "type": "102", "index": "60" } },
        "blockCreation": { "creationBlockPosition": "-2", "blockIndexByPos": "102",
            "pos102_num": "0,1", "pos102_type": "9,3", "pos102_state": "0,0", "pos102_count": "0,0" },
        "warpGroupInfo": { "need_group": "1", "group_count": "1", "group0_st": "0,1", "group0_ed": "12,13" }
        """;

    /// <summary>
    /// Splitting these texts gives a seventeenth, empty part, which must not count as a cell.
    /// </summary>
    const string CommasAtTheEnds = """
        "layer_block": "1,2,3,4,5,6,1,2,3,4,5,6,1,2,3,8,",
        "layer_board": "1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,"
        """;

    /// <summary>
    /// The handlers of each stage run here as parts of full turns. After each turn the list of
    /// blocks, the index in each block and what is drawn must still agree.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData(CommasAtTheEnds)]
    [InlineData(Hatch)]
    [InlineData(Gates)]
    [InlineData(BlackHole)]
    [InlineData(IceCreator)]
    [InlineData(Entries)]
    public void Whole_turns_leave_every_block_on_its_own_cell(string members)
    {
        Open(members);
        // Set by hand, since Open doesn't run StartGame.
        _engine.IS_TOUCHABLE = true;
        // So small a board runs out of moves; a random block before each turn's end keeps one ready.
        _engine.gameFlowController!.StepStarting += step =>
        {
            // The event comes before the step does its work, so the random block is already there
            // when the board is searched for a move.
            if (step == EGameFlow.FLOW_CHECK_SHUFFLE)
                _engine.ChangeBlockType(CellWithMove(), EBlockType.SPECIAL_BLIV_RANDOM);
        };
        _engine.ChangeBlockType(CellWithMove(), EBlockType.SPECIAL_BLIV_RANDOM);

        for (var turn = 1; turn <= 4; turn++)
        {
            // An earlier random block may be locked in or have no plain neighbour by now, so the
            // search takes only one that can be swapped.
            var random = Array.Find(_engine.blockBoard!.blocksData, CanSwapAsRandom)!.Index;
            Assert.True(_engine.TrySwap(random, NeighbourOf(random)));
            Assert.True(App.RunUntil(() => !_engine.IS_RUNNING, 60), $"Turn {turn} does not end");

            Assert.Equal(turn, GameInfo.INDEX_MOVED);
            var blocks = _engine.blockBoard.blocksData;
            // Each block must know the cell it is kept under and be drawn exactly there, with no
            // fall left unfinished.
            foreach (var (cell, block) in blocks.Index().Where(static there => there.Item is not null))
                Assert.Equal((cell, Coordinate.ToPosition(cell)), (block!.Index, block.Object.Position2));
            // Equal counts show that no removed block is still visible and that no block of the
            // board is hidden.
            Assert.Equal(
                blocks.OfType<Block>().Count(),
                _engine.blockLayer.Children.Count(static shown => shown.IsActive)
            );
        }

        // All three conditions are needed: TrySwap would refuse a locked block, and NeighbourOf
        // gives -1 where there is nothing to swap with.
        bool CanSwapAsRandom(Block? block) =>
            block is { Type: EBlockType.SPECIAL_BLIV_RANDOM }
            && _engine.GetObstacle(block.Index).Count == 0
            && NeighbourOf(block.Index) >= 0;
    }

    /// <summary>A free plain block next to the cell; -1 without one.</summary>
    int NeighbourOf(int cell) =>
        _engine
            .GetCompletelyNormalBlockIndexList(isInit: false)
            .FirstOrDefault(other => Math.Abs(other % 4 - cell % 4) + Math.Abs(other / 4 - cell / 4) == 1, -1);

    /// <summary>The first free plain block that has such a neighbour.</summary>
    int CellWithMove() =>
        _engine.GetCompletelyNormalBlockIndexList(isInit: false).First(cell => NeighbourOf(cell) >= 0);

    /// <summary>
    /// The test selects no stage and clears none, so it needs to begin with none selected.
    /// </summary>
    [Fact]
    public void Without_a_selected_stage_play_does_not_open()
    {
        LoggedErrors.Expect("No stage is selected");
        _engine = new SceneObject("GameEngine").Add<GameEngine>();
        _engine.SetGame(new());
        _engine.Run(_engine.StartGame());

        // The full two seconds have to pass without the board taking touches, as StartGame runs
        // over several frames.
        Assert.False(App.RunUntil(() => _engine.IS_TOUCHABLE, 2));
        _engine.Clear();
    }

    /// <summary>
    /// The stage is exported, read from its compressed form and exported again. Equal texts alone
    /// would also hide a value lost in both passes, so three values are first compared with what
    /// was written.
    /// </summary>
    [Fact]
    public void An_exported_stage_reads_back_as_itself()
    {
        var stages = StageDataManager.it;
        TestStage.Select(TextWith(Mixed), EWorldType.ISLAND);
        var exported = stages.GetStage()!.Export();
        var record = exported["stages"]["stage"];
        Assert.Equal("1,4,7,18,1,1,1,1,1,1,1,1,1,1,1,0", record["layer_board"].Value);
        // The eleven codes come back as sixteen, filled up with 0 for the cells that had none.
        Assert.Equal("0,0,0,0,13,13,3,14,13,13,24,0,0,0,0,0", record["layer_obstacle"].Value);
        Assert.Equal("9,3", record["blockCreation"]["pos102_type"].Value);

        stages.SelectStage(
            stages.ParseZemvora2LegacyData(CompressedJson.Write(exported), isCompressed: true, EWorldType.ISLAND)
        );
        Assert.Equal(exported.ToString(), stages.GetStage()!.Export().ToString());
        Assert.True(stages.IsEndPoint(16));
    }

    /// <summary>
    /// Each case saves the stage and reads one of its two forms, plain or compressed. The 7 in the
    /// names is the index in the record.
    /// </summary>
    [Theory]
    [InlineData("StageData7.txt")]
    [InlineData("StageDataCompressed7.txt")]
    public void A_saved_converted_stage_keeps_its_cells(string file)
    {
        var stages = StageDataManager.it;
        TestStage.Select(TextWith(Mixed), EWorldType.ISLAND);
        stages.SaveZemvora2DataFile(stages.GetStage()!, EWorldType.ISLAND);
        // The selected stage is dropped first, so what is checked below can come only from the
        // file.
        stages.Clear();

        Assert.True(
            stages.LoadFilePathData(
                $"{Device.DataFolder}/Resources/Json/zemvora2Map/Converted/island/{file}",
                EWorldType.ISLAND
            )
        );
        stages.SelectStage(7);
        // The board entry for cell 2 adds shape 5 to its code, and the side of 4 gives 16 cells.
        Assert.Equal(
            (4, 16, 5),
            (EConfig.Screen.HORIZONTAL, stages.GetStage()!.block_Dic.Count, stages.GetBoardDatas(2)![0].shape)
        );
        // The strength comes from code 3 alone, as cell 6 has no entry.
        Assert.Equal(3, stages.GetObstacleData(6)![0].hp);
        // Single also checks that the file gives one gear, not one for each cell around it; its
        // rotateDirection of 0 reads as not clockwise.
        Assert.False(Assert.Single(stages.GetObstacleData<GearData>()).isCW);
    }
}
