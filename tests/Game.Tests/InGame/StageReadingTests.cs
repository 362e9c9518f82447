/*
 * Binds JSON stage records into stage data and compares the outcome with values worked out by
 * hand. Read puts a TestStage record with some keys changed into a fresh LocalStageData, so its
 * callers need no loaded stage. The tests of failed loading and of copying use TestStage.Load
 * instead, which works on StageDataManager.it and GameInfo, state that outlives a single load.
 * Cells are numbered eight to a row, 64 to a board.
 */
using Zemvora2.InGame.Data.Triggers;

namespace Zemvora2.Tests;

public sealed class StageReadingTests
{
    static LocalStageData Read(params (string Key, JsonNode Value)[] changes)
    {
        var stage = new LocalStageData();
        stage.BindZemvora2LecacyData(TestStage.Record(changes));
        return stage;
    }

    /// <summary>
    /// The first load must survive the second: the manager keeps the same instance, not an equal
    /// one, and the turn count stays at 20. A reader that stored values before it had checked them
    /// all would fail here.
    /// </summary>
    [Theory]
    [InlineData("boardSize", "0", "boardSize")]
    [InlineData("layer_block_special", "", "layer_block_special")]
    [InlineData("layer_block_item", "0,0", "layer_block_item has 2 cells")]
    public void A_broken_stage_is_named_and_leaves_the_loaded_one_alone(string key, string value, string complaint)
    {
        TestStage.Load();
        var loaded = StageDataManager.it.GetStage();

        var error = Assert.Throws<FormatException>(() => TestStage.Load((key, value)));

        Assert.Contains(complaint, error.Message);
        Assert.Same(loaded, StageDataManager.it.GetStage());
        Assert.Equal(20, GameInfo.INDEX_REMAIN_TURN);
    }

    /// <summary>
    /// A special code can override the block code: 7 alone is NORMAL, but 7 with special 9 is
    /// ADD_TURN. The condition is not always the one passed in: code 31 turns 0 into 1, and code 53
    /// carries its own number on.
    /// </summary>
    [Theory] // block code, special code, condition → type, character, condition
    [InlineData(3, 1, 0, EBlockType.SPECIAL_BLIV_STRIPE_H, 3, 0)]
    [InlineData(3, 4, 0, EBlockType.SPECIAL_BLIV_RANDOM, -1, 0)]
    [InlineData(2, 9, 3, EBlockType.ADD_TURN, 2, 3)]
    [InlineData(31, 0, 0, EBlockType.MATCHABLE_GEMSTONE, -1, 1)]
    [InlineData(53, 0, 0, EBlockType.METEOLITE, -1, 53)]
    [InlineData(7, 0, 0, EBlockType.NORMAL, 0, 0)]
    [InlineData(7, 9, 0, EBlockType.ADD_TURN, 0, 0)]
    [InlineData(0, 12, 0, EBlockType.NORMAL, 80000, 0)]
    public void Codes_become_blocks(int block, int special, int condition, EBlockType type, int character, int value)
    {
        var read = LegacyConvertHelper.GetBlockDataByLegacyData(5, block, special, condition);

        Assert.Equal(
            (5, type, (ECharacterType)character, value),
            (read.index, read.Kind, read.character_type, read.condition_value)
        );
    }

    /// <summary>
    /// One kind can have several codes that differ in strength: 4 is WOOD with 4 hit points, 59 is
    /// WOOD with 3.
    /// </summary>
    [Theory] // code → kind, hit points
    [InlineData(4, EObstacleType.WOOD, 4)]
    [InlineData(24, EObstacleType.SPIDER_WEB_1, 2)]
    [InlineData(12, EObstacleType.STONE, 1)]
    [InlineData(59, EObstacleType.WOOD, 3)]
    public void Obstacle_codes_carry_their_strength(int code, EObstacleType kind, int hp)
    {
        var there = Read(("layer_obstacle", TestStage.Layer(0, (9, code)))).obstacle_Dic[9];

        var obstacle = Assert.Single(there);
        Assert.Equal((9, kind, hp), (obstacle.index, obstacle.Kind, obstacle.hp));
    }

    [Fact]
    public void Floor_codes_carry_their_layers()
    {
        // Layer fills the board with its first argument and then sets the listed cells. The type
        // keeps the raw code while hit points are derived from it: 3 gives 2, 18 gives 3, and the
        // filler 1 gives 0.
        var floor = Read(("layer_board", TestStage.Layer(1, (0, 0), (1, 3), (2, 18)))).boardList;

        Assert.Equal(
            [(0, 0, 0), (1, 3, 2), (2, 18, 3), (3, 1, 0)],
            floor.Take(4).Select(tile => (tile.index, tile.type, tile.hp))
        );
    }

    [Fact]
    public void Triggers_lie_on_a_finer_grid_and_unknown_ones_are_passed_over()
    {
        // Five trigger steps make one cell along the top row, so index 20 becomes key 4 and pair
        // 35 becomes 7. The end point at 280 is keyed 64, not 280 / 5 = 56: eight further, a row
        // past the board. Type 105 shares index 20 with the warp, which must still come first
        // under key 4.
        var triggers = Read(
            (
                "triggers",
                TestStage.Object(
                    (
                        "trigger",
                        JsonNode.Array([
                            TestStage.Object(("type", 101), ("index", 20), ("pair", 35)),
                            TestStage.Object(("type", 102), ("index", 280)),
                            TestStage.Object(("type", 105), ("index", 20)),
                        ])
                    )
                )
            )
        ).trigger_Dic;

        Assert.Equal([4, 64], triggers.Keys);
        Assert.Equal(
            (ETriggerType.WARP_IN, 7),
            (triggers[4][0].Kind, Assert.IsType<WarpTriggerData>(triggers[4][0]).pair)
        );
        Assert.Equal(ETriggerType.END_POINT_ENERGY, triggers[64][0].Kind);
    }

    [Fact]
    public void Creation_points_hand_out_their_blocks_in_turn()
    {
        // Position -1 feeds cell 0 from list 101 and -2 feeds cell 1 from list 102.
        var rules = Read(
            (
                "blockCreation",
                TestStage.Object(
                    ("creationBlockPosition", "-1,-2"),
                    ("blockIndexByPos", "101,102"),
                    ("pos101_num", "0,1,2"),
                    ("pos101_type", "1,9,2"),
                    ("pos101_state", "0,0,0"),
                    ("pos101_count", "0,0,0"),
                    ("pos102_num", "0,1"),
                    ("pos102_type", "1,2"),
                    ("pos102_state", "0,12"),
                    ("pos102_count", "0,0")
                )
            )
        ).blockCreationInfo;

        string Next(int cell) =>
            rules.GetCreationDataByIndex(cell) is { } block ? $"{block.Kind} {(int)block.character_type}" : "none";

        // Every call moves the cell's list on, so the order of calls matters. List 101 starts over
        // after its third block, while the state 12 in list 102 keeps its last entry going.
        Assert.Equal(["NORMAL 1", "TRIGGER_ENERGY -1", "NORMAL 2", "NORMAL 1"], [Next(0), Next(0), Next(0), Next(0)]);
        Assert.Equal(["NORMAL 1", "NORMAL 0", "NORMAL 0"], [Next(1), Next(1), Next(1)]); // the last one goes on in random colours
        Assert.Equal("none", Next(2));
    }

    [Fact]
    public void A_black_hole_works_from_the_first_cell_of_each_open_column_and_brings_what_is_listed_in_turn()
    {
        const int protectedCell = 2,
            minion = ObjectCreationData.ObstacleCodes + (int)EObstacleType.STONE_MINION;
        // A lone trigger may stand as a plain object, without the array used for several.
        var protector = TestStage.Object(
            ("type", (int)ELegacyTriggerType.BLACK_HOLE_PROTECTOR),
            ("index", protectedCell * 5)
        );
        var hole = Read(
            ("layer_board", TestStage.Layer(1, (0, 0), (3, 0), (11, 0))),
            ("triggers", TestStage.Object(("trigger", protector))),
            (
                "blackHoleInfo",
                TestStage.Object(
                    ("isBlackHoleWorking", 1),
                    ("blockMakingPosition", "64,65"),
                    ("pos64_num", "0,1"),
                    ("pos64_type", $"3,{minion}"),
                    ("pos64_state", "0,0"),
                    ("pos64_count", "0,0")
                )
            )
        ).blackHoleInfo;
        // Columns 0 and 3 begin lower, at 8 and 19, because 0, 3 and 11 are closed. Column 2 is
        // missing altogether: its first cell is protected, and the search does not go on to cell
        // 10.
        Assert.Equal([8, 1, 19, 4, 5, 6, 7], hole.blackHoleWorkingIndexList);

        string Next() =>
            string.Join(
                ", ",
                hole.GetCreationData()
                    .Values.Select(static thing =>
                        thing.TargetData switch
                        {
                            BlockData block => $"{block.Kind} {(int)block.character_type}",
                            ObstacleData obstacle => $"{obstacle.Kind} {obstacle.hp}",
                            _ => "nothing",
                        }
                    )
            );
        // Position 64 alternates between its two entries; 65 has no list and gives a block of
        // character 0 each time.
        Assert.Equal(
            ["NORMAL 3, NORMAL 0", "STONE_MINION 30, NORMAL 0", "NORMAL 3, NORMAL 0"],
            [Next(), Next(), Next()]
        );
    }

    [Fact]
    public void Play_changes_only_copies()
    {
        TestStage.Load(("layer_board", TestStage.Layer(1, (1, 3))));
        var stage = StageDataManager.it.GetStage()!;

        // Cell 1 was loaded with floor code 3, which means 2 hit points, so a shared object would
        // show up as 0 in the stage.
        StageDataManager.it.GetBoardDatas(1)![0].hp = 0;
        StageDataManager.it.CreateData<BoardData>(5, EBoardType.ICE_TILE);

        Assert.Equal(2, stage.boardList[1].hp);
        Assert.Equal(64, stage.boardList.Count);
    }
}
