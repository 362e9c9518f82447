/*
 * Looks at single steps of finding matches: the shape that is found from a cell, lines at the edge
 * of a row, and the order of cells that two circles clear. The checks are called directly on the
 * board, so nothing is removed or falls.
 */
using Zemvora2.InGame;
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2.Tests;

public sealed class PatternTests
{
    /// <summary>
    /// The special appears in the middle of five, or where two lines meet: column 2 and row 2 cross
    /// at cell 18.
    /// </summary>
    [Theory] // board, the cell to look from, what is found and where its special would appear
    [InlineData("1 1 1 1 1 / . . . . .", 0, MATCH_SINGLE_RANDOM, 2)]
    [InlineData(". . 1 . / . . 1 . / 1 1 1 .", 2, MATCH_SINGLE_CIRCLE, 18)]
    [InlineData("1 . . . / 1 . . . / 1h . . . / 1 . . .", 0, MATCH_SINGLE_STRIPE, 8)]
    [InlineData("1 1 1 2 / . . . .", 0, MATCH_SINGLE_THREE, 0)]
    public void The_best_shape_is_found_once(string board, int cell, ERemoveBlockInfo kind, int cross)
    {
        using var test = new TestBoard(board);

        Assert.True(test.Board.CheckMatchedBlockByPattern(cell, isInit: false));

        var match = Assert.Single(test.Board.GetRemoveBlocksInfo());
        Assert.Equal((kind, cross), (match.specialMatchType, match.indexs[match.crossIndex]));
        // Clearing the records doesn't make the shape new again; the second look must still find
        // nothing.
        test.Board.ClearRbi();
        Assert.False(test.Board.CheckMatchedBlockByPattern(cell, isInit: false));
    }

    [Fact]
    public void A_shape_does_not_go_on_in_the_next_row()
    {
        // Cells 6, 7 and 8 follow each other in number, but 8 starts the next row, so neither a
        // line nor a swap may join them.
        using var test = new TestBoard(". . . . . . 1 1 / 1 . . . . . . .");

        Assert.False(test.Board.CheckMatchedBlockByPattern(6, isInit: false));
        Assert.False(MatchChecker.isThreeMatch([6, 7, 8]));
        Assert.False(test.Engine.TrySwap(7, 8));
    }

    [Fact]
    public void Two_circles_reach_their_rows_first_and_their_corners_last()
    {
        using var test = new TestBoard(". . . . / . . . . / 1 1 2 1");

        var cells = BlockBoard.GetDoubleCircleIndexs(0);

        Assert.Equal([0, 1, 2, 3, 4, 8, 9, 10, 11, 12, 16, 24, 32, 17, 25, 33, 18, 26, 19], cells);
    }
}
