/*
 * Checks the arithmetic that turns cells into neighbours, shapes, places on the screen and pieces
 * of the border. A cell is a single number that counts along the rows from the top left, so on a
 * board 8 wide cell 27 is column 3 of row 3. The size of the board is static state which these
 * calculations depend on, so it is set before and after each test, and tests that need another
 * size change it on the way.
 */
using System.Numerics;

namespace Zemvora2.Tests;

public sealed class CellTests : IDisposable
{
    public CellTests() => EConfig.Screen.SetBoardSize(8, 8);

    public void Dispose() => EConfig.Screen.SetBoardSize(8, 8);

    /// <summary>
    /// -1 means that there is no neighbour. Cell 8 starts the second row, so its left is -1 and not
    /// 7, the end of the row above. From 27 the way BL goes one row down and one column left: 27 +
    /// 8 - 1 = 34.
    /// </summary>
    [Theory]
    [InlineData(0, EDirection.TOP, -1)]
    [InlineData(7, EDirection.RIGHT, -1)]
    [InlineData(8, EDirection.LEFT, -1)]
    [InlineData(8, EDirection.TR, 1)]
    [InlineData(63, EDirection.BR, -1)]
    [InlineData(-1, EDirection.BOTTOM, -1)]
    [InlineData(27, EDirection.BL, 34)]
    public void Neighbours_stay_on_the_board(int cell, EDirection way, int neighbour) =>
        Assert.Equal(neighbour, IndexChecker.CalcDirection(cell, way));

    /// <summary>
    /// The lists are compared in order, not only by content. Round 27 the circle has rows of 3, 5,
    /// 5, 5 and 3 cells, 21 in all; round the corner 0 only 8 of them lie on the board.
    /// </summary>
    [Fact]
    public void Shapes_are_cut_at_the_edges()
    {
        Assert.Equal(
            [27, 19, 11, 18, 10, 17, 20, 12, 21, 35, 43, 34, 42, 33, 36, 44, 37, 26, 25, 28, 29],
            IndexChecker.GetCircleIndexs(27)
        );
        Assert.Equal([0, 8, 16, 9, 17, 10, 1, 2], IndexChecker.GetCircleIndexs(0));
        Assert.Equal([0, 8, 1, 9], IndexChecker.GetIndexsAroundBlock(0));
        Assert.Equal([4, 2, 5, 1, 6, 0, 7], IndexChecker.GetHorizontalBlockIndicesZigzag(3));
        EConfig.Screen.SetBoardSize(9, 9);
        // Cell 40 is the middle of a 9 by 9 board, so no edge cuts the shape: 57 of the 81 cells
        // belong to it.
        Assert.Equal(57, IndexChecker.GetDoubleCircleIndexs(40).Distinct().Count());
        Assert.Equal(9, IndexChecker.GetHorizontalBlockIndexs(12, isAllArea: true).Count);
    }

    /// <summary>
    /// Neighbouring cells are 70 apart, (565 - 75) / 7, and up is the larger y. With
    /// excludeMinusIndex off, -8 to -1 are the row above the board, at 773 + 70 = 843. ToIndex
    /// changes from 0 to 1 exactly at 75 + 70 = 145.
    /// </summary>
    [Fact]
    public void Cells_have_places_and_those_off_the_board_too()
    {
        Assert.Equal(new Vector2(75, 773), Coordinate.ToPosition(0));
        Assert.Equal(new Vector2(565, 283), Coordinate.ToPosition(63));
        Assert.Equal(new Vector2(-1, -1), Coordinate.ToPosition(64));
        Assert.Equal(new Vector2(75, 843), Coordinate.ToPosition(-8, excludeMinusIndex: false));
        Assert.Equal(new Vector2(565, 843), Coordinate.ToPosition(-1, excludeMinusIndex: false));
        Assert.Equal((0, 1), (Coordinate.ToIndex(144.9f, 773), Coordinate.ToIndex(145, 773)));
    }

    [Fact]
    public void Crosses_and_bombs_list_their_cells_in_the_order_of_their_blast()
    {
        // Four columns and three rows, so cell 5 is column 1 of row 1. The cross names it twice,
        // once in its row and once in its column.
        EConfig.Screen.SetBoardSize(4, 3);
        Assert.Equal([4, 5, 6, 7, 1, 5, 9], IndexChecker.GetCrossIndexs(5, isAllArea: true));
        Assert.Equal([5, 1, 0, 2, 9, 8, 10, 4, 6, 7], IndexChecker.GetDoubleCrossIndexs(5));
        Assert.Equal([0, 1, 2, 3, 4, 5, 6, 7, 8, 9], IndexChecker.GetStripeCircleIndexs(0));
        Assert.Equal([4, 5, 6, 0, 1, 2, 3], IndexChecker.GetStripeBombIndexs(0, isVertical: false));
        EConfig.Screen.SetBoardSize(8, 8);
    }

    /// <summary>
    /// The columns lie at 75, 145, 215 and so on. Four cells have no middle one: found at cell 0
    /// the answer is (145 + 215) / 2 = 180, found at cell 2 it is that cell. For the circle it is
    /// the corner where both lines meet, cell 0.
    /// </summary>
    [Theory] // the cells of a match, the one where it was found, and where its hammer comes down
    [InlineData(ERemoveBlockInfo.MATCH_SINGLE_THREE, new[] { 0, 1, 2 }, 0, 145)]
    [InlineData(ERemoveBlockInfo.MATCH_SINGLE_STRIPE, new[] { 0, 1, 2, 3 }, 0, 180)] // between the two in the middle
    [InlineData(ERemoveBlockInfo.MATCH_SINGLE_STRIPE, new[] { 0, 1, 2, 3 }, 2, 215)]
    [InlineData(ERemoveBlockInfo.MATCH_SINGLE_RANDOM, new[] { 0, 1, 2, 3, 4 }, 1, 215)]
    [InlineData(ERemoveBlockInfo.MATCH_SINGLE_CIRCLE, new[] { 0, 1, 2, 8, 16 }, 0, 75)]
    public void The_hammer_of_ghosts_strikes_the_middle_of_their_match(
        ERemoveBlockInfo kind,
        int[] cells,
        int found,
        int right
    )
    {
        var match = new RemoveBlocksInfo
        {
            specialMatchType = kind,
            indexs = [.. cells],
            crossIndex = found,
        };
        Assert.Equal(new Vector2(right, 773), Coordinate.GetQepHammerPosition(match, cells));
    }

    [Theory] // cells that exist in the first two rows, and the pieces of the border round the second cell
    [InlineData("010 000", "top_left top_min top_right bottom_left bottom_min bottom_right right_min left_min")]
    [InlineData("111 111", "top_max")]
    [InlineData("110 100", "top_leftside top_right in_top_left@BOTTOM bottom_min bottom_right right_min")]
    public void The_border_follows_the_shape(string rows, string pieces)
    {
        var exists = rows.Split(' ');
        // The six digits become the upper left corner of an 8 by 8 layer, and the other cells are
        // 0. Pattern 1 is then asked for the middle cell of the upper row.
        TestStage.Load(
            (
                "layer_board",
                string.Join(
                    ',',
                    Enumerable
                        .Range(0, 64)
                        .Select(cell => cell / 8 < 2 && cell % 8 < 3 ? exists[cell / 8][cell % 8] - '0' : 0)
                )
            )
        );
        var pattern = CornerTile.GetPattern(1);
        // Names and directions are two lists that belong together by position; a direction is
        // written out only if it is not NONE.
        var found = pattern.spriteNameList.Zip(
            pattern.directionList,
            static (piece, place) => place == EDirection.NONE ? $"{piece}" : $"{piece}@{place}"
        );
        Assert.Equal(pieces, string.Join(' ', found));
    }
}
