/*
 * Plays swaps, blasts and direct handler calls on small boards and checks what they leave of
 * rainbow tiles, ice, water, carpets and carrots. A test gives TestBoard a text of blocks and
 * changes to the layers or the goal of the stage, acts on it, and then reads boardLayer,
 * obstacleLayer or the mission counter in GameInfo. Cells are numbered x + y * 8 however narrow
 * the board is, and a move names column and row from zero. Some swaps stop at a named flow, so
 * that the test can look or act at that point.
 */
using Zemvora2.InGame.Data.Board;
using Zemvora2.InGame.Handlers.Boards;

namespace Zemvora2.Tests;

/// <summary>Floor that changes with what happens on it.</summary>
public sealed class FloorTests
{
    /// <summary>
    /// Column 2 of row 1, 2 + 1 * 8, where the swap 2,0&gt;2,1 completes its match.
    /// </summary>
    const int Cell = 10; // c2

    /// <summary>
    /// For rainbow tiles and ice the code also holds the thickness: the base type has one layer,
    /// and base + 2 has three.
    /// </summary>
    static (string, JsonNode) Floor(params (int Cell, int Code)[] tiles) => ("layer_board", TestStage.Layer(1, tiles));

    /// <summary>
    /// Block 2 has the colour of VANU, so its match takes one of three layers there and none from
    /// TIRPO. Where a random block is made, VANU ends at 3 - 1 - 1 = 1 and TIRPO, which loses a
    /// layer just for the new block, at 3 - 1 = 2.
    /// </summary>
    [Theory] // a tile with three layers below the third cell of the second row, and what a swap leaves of them
    [InlineData(EBoardType.RAINBOW_VANU, ". . 2 . / 2 2 . . / . . . .", "2,0>2,1", 2)]
    [InlineData(EBoardType.RAINBOW_TIRPO, ". . 2 . / 2 2 . . / . . . .", "2,0>2,1", 3)] // another colour
    [InlineData(EBoardType.RAINBOW_TIRPO, ". . . . / 1o 2o . . / . . . .", "0,1>1,1", 1)] // two circles take two layers of any colour
    [InlineData(EBoardType.RAINBOW_TIRPO, ". . 2 . . / 2 2 . 2 2h / . . . . .", "2,0>2,1", 1)] // the stripe of the match sets the new random block off
    [InlineData(EBoardType.RAINBOW_VANU, ". . 2 . . / 2 2 . 2 2 / . . . . .", "2,0>2,1", 1)] // a random block is made there: a layer for the match, one for the block
    [InlineData(EBoardType.RAINBOW_TIRPO, ". . 2 . . / 2 2 . 2 2 / . . . . .", "2,0>2,1", 2)]
    [InlineData(EBoardType.RAINBOW_TIRPO, ". . 6 . / 6h 6 . 1 / . . . .", "2,0>2,1", 2)] // the stripe of the match reaches the block on its way out
    public void Rainbow_tiles_lose_layers_with_their_colour(EBoardType colour, string board, string move, int left)
    {
        using var test = new TestBoard(board, changes: [Floor((Cell, (int)colour + 2))]);

        test.Swap(move);

        // A missing tile counts as 0 layers, so the test fails with a number and not on null.
        Assert.Equal(left, test.Engine.boardLayer.GetBoardObject(Cell, colour)?.HpValue ?? 0);
    }

    [Fact]
    public void A_rainbow_tile_forgets_a_match_in_vain_when_the_blocks_have_fallen()
    {
        using var test = new TestBoard(
            "1 1 2 . . . . . / . . 1 . . . . .",
            changes: [Floor((0, (int)EBoardType.RAINBOW_SOLPA + 2))]
        );
        int LayersLeft() => test.Engine.boardLayer.GetBoardObject(0, EBoardType.RAINBOW_SOLPA)!.HpValue;
        test.Swap("2,0>2,1", until: EGameFlow.FLOW_CHECK_MISSION);
        // The match of 1s covers the tile but has another colour, so its three layers remain.
        Assert.Equal(3, LayersLeft());

        // Cells 6 and 7 lie in the row of the tile, so a horizontal stripe in either of them
        // sweeps cell 0.
        foreach (var cell in (int[])[6, 7])
            test.Board.ChangeBlockType(cell, EBlockType.SPECIAL_BLIV_STRIPE_H);
        test.Board.ChainExplodeBlockAt(7); // which sets the other one off: two blasts over the tile at once
        App.RunUntil(static () => false, 1);

        // Both blasts together take one layer, 3 to 2. The tile was hit although the match had
        // touched it before, and it was not hit twice.
        Assert.Equal(2, LayersLeft());
    }

    /// <summary>
    /// The numbers stand for cells 8, 10 and 11 in this order. In the first row the match covers 8,
    /// 9 and 10, so 11 keeps its five layers.
    /// </summary>
    [Theory] // the layers that a swap leaves of five below the first, third and fourth cell of the second row
    [InlineData(". . 1 . . / 1 1 . 2 . / . . . . .", "2,0>2,1", "4 4 5")]
    [InlineData(". . . . . / . . 1h 2v . / . . . . .", "2,1>3,1", "4 4 4")]
    [InlineData(". . . . . / . . 1o 2o . / . . . . .", "2,1>3,1", "3 3 3")] // two circles take two
    [InlineData(". . . . 1 / . . 1h * . / . . . . .", "2,1>3,1", "5 4 4")]
    [InlineData(". . . . 1 / . . * * . / . . . . .", "2,1>3,1", "4 4 4")]
    public void Ice_breaks_layer_by_layer(string board, string move, string left)
    {
        const int thickest = (int)EBoardType.ICE_MAX;
        using var test = new TestBoard(board, changes: [Floor((8, thickest), (10, thickest), (11, thickest))]);

        test.Swap(move);

        // The tiles were laid with the code ICE_MAX but are found as ICE_TILE: the thickness is
        // kept in HpValue, not in the type.
        var ice = test.Engine.boardLayer.GetBoardListByType(EBoardType.ICE_TILE);
        Assert.Equal(left, string.Join(' ', ice.Select(static tile => tile.HpValue)));
        Assert.Contains("explosion_ice", test.Sounds);
    }

    /// <summary>
    /// Both kinds of floor start with three layers, so the same numbers hold for either.
    /// </summary>
    [Theory]
    [InlineData(EBoardType.RAINBOW_VANU + 2)]
    [InlineData(EBoardType.ICE_TILE + 2)]
    public void Bars_around_a_block_take_the_hit_for_the_floor_below(EBoardType tile)
    {
        const int jailed = 9;
        using var test = new TestBoard(
            ". . 2 . / 2 2 . . / . . . .",
            changes:
            [
                Floor((8, (int)tile), (jailed, (int)tile)),
                ("layer_obstacle", TestStage.Layer(0, (jailed, (int)EObstacleType.JAIL))),
            ]
        );

        test.Swap("2,0>2,1");

        // The filter leaves just the two layered tiles. Cell 8 goes from 3 to 2, while cell 9
        // keeps 3 because its bars took the hit and are gone.
        var layers = test.Engine.boardLayer.BoardTiles.Where(static tile => !tile.IsExist);
        Assert.Equal([2, 3], layers.Select(static tile => tile.HpValue));
        Assert.False(test.Engine.obstacleLayer.IsExist(jailed));
    }

    [Fact]
    public void Ice_below_a_cage_keeps_while_the_cage_takes_the_hit()
    {
        const int ice = (int)EBoardType.ICE_TILE + 2;
        using var test = new TestBoard(
            "1 1 2 1 . / . . . . .",
            changes: [Floor((0, ice), (1, ice)), ("layer_obstacle", TestStage.Layer(0, (0, (int)EObstacleType.JAIL)))]
        );
        // The swap brings the third 1 to cell 2, so the match covers cells 0, 1 and 2 and reaches
        // both ice tiles.
        test.Swap("2,0>3,0");
        // Cell 0, below the cage, keeps its three layers; cell 1 loses one.
        Assert.Equal(
            [3, 2],
            test.Engine.boardLayer.GetBoardListByType(EBoardType.ICE_TILE).Select(tile => tile.HpValue)
        );
        Assert.Empty(test.Engine.obstacleLayer.Obstacles);
    }

    /// <summary>
    /// Water spreads along a match or blast that touches it. In the second row the match covers
    /// cells 8, 9 and 10 with water below 8, so 9 and 10 are flooded too; in the first row no water
    /// is touched and the floor stays dry.
    /// </summary>
    [Theory] // "~" water, "=" ground, "#" ground under a box, then the floor after a swap
    [InlineData(
        ". . 1 . . / 1 1 . . . / . . . . .",
        "= = = = = / = = = = = / = = = = =",
        "2,0>2,1",
        "= = = = = / = = = = = / = = = = ="
    )]
    [InlineData(
        ". . 1 . . / 1 1 . . . / . . . . .",
        "= = = = = / ~ = = = = / = = = = =",
        "2,0>2,1",
        "= = = = = / ~ ~ ~ = = / = = = = ="
    )]
    [InlineData(
        ". . 1 . . / 1 1h . . . / . . . . .",
        "= = = = = / ~ = = = = / = = = = =",
        "2,0>2,1",
        "= = = = = / ~ ~ ~ ~ ~ / = = = = ="
    )]
    [InlineData( // a magnet stops it
        ". . 1 . . . / 1 1h . . M . / . . . . . .",
        "= = = = = = / ~ = = = = = / = = = = = =",
        "2,0>2,1",
        "= = = = = = / ~ ~ ~ ~ = = / = = = = = ="
    )]
    [InlineData( // and so does an obstacle
        ". . 1 . . . / 1 1h . . _ . / . . . . . .",
        "= = = = = = / ~ = = = # = / = = = = = =",
        "2,0>2,1",
        "= = = = = = / ~ ~ ~ ~ = = / = = = = = ="
    )]
    [InlineData(
        ". . . . . / 1h 2v . . . / . . . . .",
        "= = = = = / ~ = = = = / = = = = =",
        "0,1>1,1",
        "= ~ = = = / ~ ~ ~ ~ ~ / = ~ = = ="
    )]
    [InlineData( // both stand on dry ground
        ". . . . . / 1h 2v . . . / . . . . .",
        "= = = = = / = = = = = / = = ~ = =",
        "0,1>1,1",
        "= = = = = / = = = = = / = = ~ = ="
    )]
    [InlineData( // three rows and three columns
        ". . . . . / . . . . . / . 1h 2o . . / . . . . . / . . . . .",
        "= = = = = / = = = = = / = = ~ = = / = = = = = / = = = = =",
        "1,2>2,2",
        "= ~ ~ ~ = / ~ ~ ~ ~ ~ / ~ ~ ~ ~ ~ / ~ ~ ~ ~ ~ / = ~ ~ ~ ="
    )]
    [InlineData( // a thick cross around the second cell
        "1o 2o . . . . . / . . . . . . . / . . . . . . . / . . . . . . . / . . . . . . . / . . . . . . .",
        "~ = = = = = = / = = = = = = = / = = = = = = = / = = = = = = = / = = = = = = = / = = = = = = =",
        "0,0>1,0",
        "~ ~ ~ ~ ~ ~ = / ~ ~ ~ ~ ~ ~ = / ~ ~ ~ ~ ~ = = / ~ ~ ~ ~ = = = / ~ ~ ~ = = = = / = = = = = = ="
    )]
    [InlineData( // every circle that a random block makes floods its own, if one of them stands on water
        "1o * . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . 1 . . / 1 . . . . . . . / . . . . . . . .",
        "= = = = = = = = / = = = = = = = = / = = = = = = = = / = = = = = = = = / = = = = = ~ = = / = = = = = = = = / = = = = = = = =",
        "0,0>1,0",
        "= = = = = = = = / = = = = = = = = / = = = = ~ ~ ~ = / ~ ~ = ~ ~ ~ ~ ~ / ~ ~ ~ ~ ~ ~ ~ ~ / ~ ~ ~ ~ ~ ~ ~ ~ / ~ ~ ~ = ~ ~ ~ ="
    )]
    [InlineData("* * . / . . . / . . .", "~ = = / = = = / = = =", "0,0>1,0", "~ ~ ~ / ~ ~ ~ / ~ ~ ~")]
    [InlineData( // a fire cracker on dry ground
        ". . 1 . . . / 1h 1 . . f . / . . . . . .",
        "= = = = = = / = = = = = = / ~ = = = = =",
        "2,0>2,1",
        "= = = = = = / = = = = = = / ~ = = = = ="
    )]
    [InlineData( // and one on water
        ". . 1 . . . / 1h 1 . . f . / . . . . . .",
        "= = = = = = / = = = = ~ = / = = = = = =",
        "2,0>2,1",
        "= = = ~ ~ ~ / = = = ~ ~ ~ / = = = ~ ~ ~"
    )]
    public void Water_spreads_with_what_touches_it(string board, string floor, string move, string flooded)
    {
        // The floor text becomes rows of signs, from which the floor layer, the boxes and the
        // later comparison are built. The column and row of a sign give its cell as x + y * 8.
        var rows = floor.Split(" / ").Select(static row => row.Split(' ')).ToArray();
        using var test = new TestBoard(
            board,
            changes:
            [
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_PADDY_FIELD, 0)),
                Floor([
                    .. rows.SelectMany(
                        static (row, y) =>
                            row.Select(
                                (sign, x) =>
                                    (x + y * 8, (int)(sign == "~" ? EBoardType.WATER_TILE : EBoardType.GROUND_TILE))
                            )
                    ),
                ]),
                (
                    "layer_obstacle",
                    TestStage.Layer(
                        0,
                        [
                            .. rows.SelectMany(static (row, y) => row.Select((sign, x) => (Cell: x + y * 8, sign)))
                                .Where(static tile => tile.sign == "#")
                                .Select(static tile => (tile.Cell, (int)EObstacleType.STEEL_BOX)),
                        ]
                    )
                ),
            ]
        );

        test.Swap(move);

        // The floor is written back in the notation of the rows above, so a failure shows the
        // whole map. A box is not drawn: its cell reads as "=" when dry.
        Assert.Equal(
            flooded,
            string.Join(
                " / ",
                rows.Select(
                    (row, y) =>
                        string.Join(
                            ' ',
                            row.Select(
                                (_, x) => test.Engine.boardLayer.Exist(x + y * 8, EBoardType.WATER_TILE) ? "~" : "="
                            )
                        )
                )
            )
        );
        // The goal asks for the ground that is still dry, without the ground below a box. In the
        // row with the box 14 cells stay dry and one of them had the box, so 13 are asked.
        var asked = flooded.Count(static sign => sign == '=') - floor.Count(static sign => sign == '#');
        // The counter may lag behind the floor while a count is still under way, so the test waits
        // for it to finish.
        Assert.True(App.RunUntil(() => !test.Engine.IsMissionCounting, 5));
        Assert.Equal(asked, GameInfo.MAIN_MISSION_REMAIN_COUNT);
    }

    [Fact]
    public void A_bolt_floods_the_ground_below_the_block_that_it_strikes_and_the_goal_knows_at_once()
    {
        const int ground = (int)EBoardType.GROUND_TILE;
        using var test = new TestBoard(
            "1 2 3 . / . . . .",
            changes: [("goal", TestStage.Goal((int)EMainGoalType.GOAL_PADDY_FIELD, 0)), Floor((0, ground), (1, ground))]
        );
        // Strikes cell 1 alone, so of the two ground tiles that the goal asked for, the one at
        // cell 0 must remain.
        test.Board.ExplodeByLightning([1]);
        // No frame is stepped between the strike and this check, so a count that came later would
        // fail here.
        Assert.Equal(
            (true, 1),
            (test.Engine.boardLayer.Exist(1, EBoardType.WATER_TILE), GameInfo.MAIN_MISSION_REMAIN_COUNT)
        );
    }

    [Theory]
    [InlineData("* *")]
    [InlineData("* 1h")]
    public void What_a_random_block_carried_on_water_is_forgotten_when_the_blocks_have_fallen(string pair)
    {
        // Column 3 of row 2, the cell marked # in the board below.
        const int dry = 19;
        using var test = new TestBoard(
            $"{pair} . . / . . . . / . . . # / 1 . . .",
            changes:
            [
                Floor([
                    .. IndexChecker.DefaultIndices.Select(static cell => (cell, (int)EBoardType.GROUND_TILE)),
                    (0, (int)EBoardType.WATER_TILE),
                ]),
            ]
        );
        var floor = test.Engine.boardLayer;
        // Stops at the mission check, when the blocks have fallen but the turn is not over, so
        // that the next blast comes within the same turn.
        test.Swap("0,0>1,0", until: EGameFlow.FLOW_CHECK_MISSION);
        // Cell 24 holds the lone 1 in the last row. Its flooding proves that the pair did carry
        // water, without which the last check would mean nothing.
        Assert.True(floor.Exist(24, EBoardType.WATER_TILE));
        Assert.False(floor.Exist(dry, EBoardType.WATER_TILE));

        // A new stripe on dry ground now goes off by itself; had the water been remembered, its
        // cell would be flooded.
        test.Board.ChangeBlockType(dry, EBlockType.SPECIAL_BLIV_STRIPE_H);
        test.Board.ChainExplodeBlockAt(dry);

        Assert.False(floor.Exist(dry, EBoardType.WATER_TILE));
    }

    /// <summary>
    /// Opens a board with a carpet roller at cell 8 and a carpet along the given cells, listed from
    /// the roller outwards. The roller appears in the layer and again among the obstacles, where
    /// its route is given, and both must name the same cell. The caller has to dispose the board.
    /// </summary>
    static TestBoard PlayCarpet(string route) =>
        new(
            ". . 1 . . / _ 1 . 1 . / . . . . .",
            changes:
            [
                ("layer_obstacle", TestStage.Layer(0, (8, (int)EObstacleType.CARPET_ROLLER))),
                (
                    "obstacles",
                    TestStage.Object(
                        (
                            "obstacle",
                            TestStage.Object(
                                ("index", 8),
                                ("type", (int)EObstacleType.CARPET_ROLLER),
                                ("carpetRoute", route)
                            )
                        )
                    )
                ),
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_CARPET, 0)),
            ]
        );

    /// <summary>
    /// Writes the carpet as cell:shape in the order of the board tiles, not of the route: the route
    /// 9,10,18,17 is listed with 17 before 18. Without carpet tiles the text is empty.
    /// </summary>
    static string Carpet(TestBoard test) =>
        string.Join(
            ' ',
            from tile in test.Engine.boardLayer.BoardTiles
            where tile.Type == EBoardType.CARPET_TILE
            let piece = (CarpetTileBoardData)tile.Data!
            select $"{tile.Index}:{(CarpetTileBoardData.CarpetType)piece.carpet_type}"
        );

    [Fact]
    public void A_carpet_is_rolled_up_by_as_many_tiles_as_were_hit()
    {
        using var test = PlayCarpet("9,10,11,12");
        Assert.Equal("9:LINE 10:LINE 11:LINE 12:LINE_END", Carpet(test));

        // The match covers cells 9, 10 and 11, three tiles of the carpet.
        test.Swap("2,0>2,1");

        // Three hits roll up three tiles from the far end, 12, 11 and 10, although 12 itself was
        // not hit. The tile next to the roller remains and becomes the end.
        Assert.Equal("9:LINE_END", Carpet(test));
        Assert.True(test.Engine.obstacleLayer.IsExist(8));
    }

    [Fact]
    public void The_end_of_a_carpet_looks_like_one_wherever_it_lies_and_its_roller_goes_with_the_last_tile()
    {
        // A route with two bends, at 10 and 18, so that the end comes to lie on corners as well as
        // on straight pieces.
        using var test = PlayCarpet("9,10,18,17");
        var carpets = test.Engine.boardLayer.GetHandler<CarpetTileHandler>()!;
        List<string> seen = [Carpet(test)];
        for (var turn = 0; turn < 4; turn++)
        {
            // The hit is at cell 9 each time, yet the tile that goes is the last of the route. The
            // index is only noted here; the next call rolls the carpet up.
            carpets.AddExplodeBlockIndex(9);
            carpets.ExplodeCarpetImmediately();
            seen.Add(Carpet(test));
            // The counter starts at four tiles and must follow at once, since no frame is stepped:
            // 3, 2, 1 and 0.
            Assert.Equal(3 - turn, GameInfo.MAIN_MISSION_REMAIN_COUNT);
        }
        // When the tile behind a bend goes, the bend itself must change from CORNER to CORNER_END,
        // not to LINE_END.
        Assert.Equal(
            [
                "9:LINE 10:CORNER 17:LINE_END 18:CORNER",
                "9:LINE 10:CORNER 18:CORNER_END",
                "9:LINE 10:CORNER_END",
                "9:LINE_END",
                "",
            ],
            seen
        );
        Assert.False(test.Engine.obstacleLayer.IsExist(8));
    }

    [Fact]
    public void A_carrot_is_found_when_nothing_but_blocks_covers_it()
    {
        // The first carrot covers cells 8 and 9 with ice on 9; the second covers 18 and 26 with an
        // obstacle on 26. Each has one cell that is free of covers, so looking at the first cell
        // alone would find both too early.
        using var test = new TestBoard(
            ". . 1 . / 1 1 . . / . . . .",
            changes:
            [
                Floor((9, (int)EBoardType.ICE_TILE)),
                (
                    "layer_hidden_board",
                    TestStage.Layer(0, (8, (int)EBoardType.CARROT_2X1), (18, (int)EBoardType.CARROT_1X2))
                ),
                ("layer_obstacle", TestStage.Layer(0, (26, 1))),
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_CARROT, 0)),
            ]
        );
        Assert.Equal(2, GameInfo.MAIN_MISSION_REMAIN_COUNT);
        var floor = test.Engine.boardLayer;
        // The smaller depth lies in front, so the ice must have the smaller one to hide the
        // carrot.
        Assert.True(
            floor.GetBoardObject(9, EBoardType.ICE_TILE)!.Object.Depth
                < floor.GetBoardObject(8, EBoardType.CARROT_2X1)!.Object.Depth,
            "The carrot lies on the ice"
        );

        // The match on cells 8, 9 and 10 breaks the single layer of ice on 9 and leaves the
        // obstacle on 26 alone.
        test.Swap("2,0>2,1", until: EGameFlow.FLOW_CHECK_SHUFFLE);

        Assert.Equal(1, GameInfo.MAIN_MISSION_REMAIN_COUNT);
        Assert.False(test.Engine.boardLayer.Exist(8, EBoardType.CARROT_2X1));
    }

    /// <summary>
    /// The numbers in a type are width, then height: CARROT_2X3 from cell 0 reaches column 1 of row
    /// 2, 1 + 2 * 8 = 17.
    /// </summary>
    [Theory] // a carrot below the first cell, and the farthest one that it reaches
    [InlineData(EBoardType.CARROT_1X2, 8, "db_space_carrot_1_2")]
    [InlineData(EBoardType.CARROT_2X1, 1, "db_space_carrot_2_1")]
    [InlineData(EBoardType.CARROT_2X3, 17, "db_space_carrot_2_3")]
    [InlineData(EBoardType.CARROT_3X2, 10, "db_space_carrot_3_2")]
    public void A_carrot_waits_until_all_its_cells_are_free_and_flies_off_as_itself(
        EBoardType carrot,
        int last,
        string flying
    )
    {
        using var test = new TestBoard(
            ". . . . / . . . . / . . . .",
            changes:
            [
                ("layer_hidden_board", TestStage.Layer(0, (0, (int)carrot))),
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_CARROT, 0)),
            ]
        );
        var (floor, obstacles) = (test.Engine.boardLayer, test.Engine.obstacleLayer);
        var carrots = floor.GetHandler<CarrotHandler>()!;
        // Runs the carrot handler once by hand and tells whether it has found what it looks for.
        // Reset comes first so that the result of an earlier call is not carried over. A call that
        // succeeds also sends the carrot off, which the checks at the end rely on.
        bool IsFound()
        {
            carrots.Reset();
            carrots.StartFlow(null, inForceStart: false);
            return carrots.IsFindAll;
        }

        // Each cover lies on the farthest cell alone and is taken away before the next, so a
        // failure names the tile that was overlooked.
        foreach (var tile in (EBoardType[])[EBoardType.ICE_TILE, EBoardType.CARPET_TILE, EBoardType.WATER_TILE])
        {
            var cover = floor.CreateBoard(last, tile)!;
            Assert.False(IsFound(), $"{tile}");
            floor.RemoveBoard(cover);
        }
        obstacles.CreateObstacleHasData(ObstacleData.CreateObstacleData(EObstacleType.ICE_1, last, hp: 1), true);
        Assert.False(IsFound());
        obstacles.RemoveObstacleInIndex(last, isDestroyView: true, isCheckMission: false);
        // The cell has to be emptied before the other block is put there. An ordinary block does
        // not hide a carrot, but this type must.
        test.Board.RemoveBlock(last, isCheckMission: false);
        test.Board.CreateBlock(last, EBlockType.BORTEKI, ECharacterType.NONE);
        Assert.False(IsFound());
        test.Board.RemoveBlock(last, isCheckMission: false);

        // With the last cover gone the same call now succeeds, which shows that the covers were
        // what held it back.
        Assert.True(IsFound());
        // The flying object is looked up by a name that contains the size, so a carrot of another
        // shape would not be found.
        Assert.NotNull(test.Engine.gameEffector.Object.Find(flying));
        // The goal is counted when the flight is over, so the counter gets time to reach zero.
        Assert.True(App.RunUntil(static () => GameInfo.MAIN_MISSION_REMAIN_COUNT == 0, 5));
    }
}
