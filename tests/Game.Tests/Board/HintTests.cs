/*
 * Checks the moves that the board offers as hints and the shuffle that has to produce some. In a
 * hint dstIndex is the cell of the block to move, targetIndex the cell it goes to, and indexs the
 * cells that match with it there. Cells are numbered eight to a row, so the cell below 2 is 10.
 * The shuffle tests first let SetShuffleableBlockList fill a list of cells and then hand it to
 * ShuffleBlock.
 */
using Engine;
using Zemvora2.InGame;

namespace Zemvora2.Tests;

public sealed class HintTests
{
    /// <summary>
    /// In the second case the 1 of cell 1 can join 10 and 18 below cell 2, or the 1 of cell 10 can
    /// join 0 and 1 beside it. Specials that work by being swapped have no cells to name, so the
    /// colon is missing.
    /// </summary>
    [Theory] // board, the moves it offers as "moved>target: cells that go with it"
    [InlineData("1 1 2 1 / . . . .", "3>2: 0 1")]
    [InlineData("1 1 2 / . . 1 / . . 1", "1>2: 10 18, 10>2: 0 1")]
    [InlineData("1 2 1 / . 1 .", "9>1: 0 2")]
    [InlineData("1 1 2 1 1 / . . 1 . .", "10>2: 0 1 3 4, 1>2: 3 4 10, 3>2: 0 1 10")]
    [InlineData(". . 1 . / 1 1 2 . / . . 1 .", "2>10: 8 9, 18>10: 8 9, 9>10: 2 18")]
    [InlineData("1h 2v . . / . . . . / . . . .", "1>0, 0>1")]
    [InlineData("1h 2 . . / . . . . / . . . .", "")]
    [InlineData("* 2 . . / . . . . / . . . .", "1>0, 8>0")]
    [InlineData("1 1 # 1 / . . . .", "")] // steel doesn't move
    [InlineData("1 1 2 3 / . . . 1", "")]
    public void Moves_are_found(string board, string moves)
    {
        using var test = new TestBoard(board);
        test.Board.FindHintBlocks(isForInit: false);
        // The same move may be found more than once; the first is kept. The moves stay in the
        // order in which they were found, while the cells of each are sorted.
        Assert.Equal(
            moves,
            string.Join(
                ", ",
                test.Board.Hints.DistinctBy(static hint => (hint.dstIndex, hint.targetIndex))
                    .Select(static hint =>
                        $"{hint.dstIndex}>{hint.targetIndex}{(hint.indexs.Count > 0 ? $": {string.Join(' ', hint.indexs.Order())}" : "")}"
                    )
            )
        );
    }

    /// <summary>
    /// The caged 1 in cell 0 still completes the line of 3&gt;2, but a cage on cell 2 or 3 shuts
    /// one end of the swap. A hint that is only a touch has -1 for the moved cell.
    /// </summary>
    [Theory] // the cell of a cage, and the moves that are left: what it holds still matches, but doesn't move
    [InlineData("1 1 2 1 / . . . .", 0, "3>2")]
    [InlineData("1 1 2 1 / . . . .", 2, "")]
    [InlineData("1 1 2 1 / . . . .", 3, "")]
    [InlineData("1h 2v . . / . . . .", 0, "")]
    [InlineData("f . . . / . . . .", 1, "-1>0")] // a fire cracker is only touched
    [InlineData("f . . . / . . . .", 0, "")]
    public void What_is_shut_in_does_not_move(string board, int cage, string moves)
    {
        using var test = new TestBoard(
            board,
            changes: ("layer_obstacle", TestStage.Layer(0, (cage, (int)EObstacleType.JAIL)))
        );
        test.Board.FindHintBlocks(isForInit: false);
        Assert.Equal(
            moves,
            string.Join(", ", test.Board.Hints.Select(static hint => $"{hint.dstIndex}>{hint.targetIndex}"))
        );
    }

    [Fact]
    public void The_move_with_the_most_cells_is_shown()
    {
        // The first and last rows offer lines of three; moving the 2 from cell 27 up to 19 joins
        // five, from 17 to 21.
        using var test = new TestBoard("1 1 2 1 . . . / . . . . . . . / . 2 2 3 2 2 . / . . . 2 . . . / . 3 3 1 3 . .");
        var finder = new HintFinder(test.Engine, HintFinder.EFindMode.ALL);
        Assert.True(finder.Find(isForInit: false));
        Assert.Equal((27, 19), (finder.GetHint()!.dstIndex, finder.GetHint()!.targetIndex));
    }

    [Fact]
    public void A_shuffle_gives_a_move_and_keeps_the_specials()
    {
        using var test = new TestBoard(
            string.Join(
                " / ",
                Enumerable.Range(0, 8).Select(static row => row == 4 ? ". . . 1h . . . ." : ". . . . . . . .")
            )
        );
        List<int> cells = [];
        test.Board.SetShuffleableBlockList(cells);

        Assert.True(test.Board.ShuffleBlock(cells));

        // The stripe is in the list as well, so it may change its cell but not its kind.
        Assert.Equal(64, cells.Count);
        Assert.Equal(1, test.Board.GetBlockCount(EBlockType.SPECIAL_BLIV_STRIPE_H));
        Assert.NotEmpty(test.Board.Hints);
        Assert.False(test.Board.CheckMatchedBlock(-1, -1, BlockBoard.EMatchCheckType.NORMAL));
        // A shuffled block has to know its new cell and stand there too, or data and picture would
        // part.
        Assert.All(
            test.Board.blocksData.Index(),
            static there =>
                Assert.Equal(
                    (there.Index, Coordinate.ToPosition(there.Index)),
                    (there.Item!.Index, there.Item.Object.Position2)
                )
        );
    }

    [Fact]
    public void A_shuffle_leaves_some_blocks_where_they_are_and_others_as_they_are()
    {
        string[] staying = ["#", "e", "M", "m2"],
            moving = ["g1", "q", "*", "2o"];
        var others = string.Join(' ', Enumerable.Repeat(".", 8));
        // The blocks that stay fill cells 0 to 3. Those that move start at cell 24, and the caged
        // stripe ends that row at 31.
        using var test = new TestBoard(
            $"{string.Join(' ', staying)} . . . . / {others} / {others} / {string.Join(' ', moving)} . . . 5h / {others} / {others}",
            changes: ("layer_obstacle", TestStage.Layer(0, (31, (int)EObstacleType.JAIL)))
        );
        GameInfo.QEP_BLOCK_TYPE = ECharacterType.WIXA;
        List<int> cells = [];
        test.Board.SetShuffleableBlockList(cells);

        Assert.True(test.Board.ShuffleBlock(cells));

        var after = test.ToString().Split(' ');
        // The first four words of the text are cells 0 to 3, before any row separator.
        Assert.Equal(staying, after[..4]);
        Assert.Equal(EBlockType.SPECIAL_BLIV_STRIPE_H, test.Board.GetBlock(31)!.Type);
        // Intersect gives each word once, so it shows that none is lost but not that none is
        // doubled; the q is counted on its own below.
        Assert.Equal(moving.Order(), after.Skip(4).Intersect(moving).Order());
        Assert.Single(after, "q");
    }

    [Fact]
    public void A_board_that_no_shuffle_helps_is_refused()
    {
        // Two by two cells have no room for a line of three, so every try fails, and the error has
        // to be announced before the shuffle logs it.
        LoggedErrors.Expect("tryCount over");
        using var test = new TestBoard(". 1 / 2 .");
        List<int> cells = [];
        test.Board.SetShuffleableBlockList(cells);

        Assert.False(test.Board.ShuffleBlock(cells));
    }
}
