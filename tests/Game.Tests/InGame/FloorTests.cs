namespace Zemvora2.Tests;

/// <summary>Floor that changes with what happens on it.</summary>
public sealed class FloorTests
{
    const int Cell = 10; // c2

    static (string, JsonNode) Floor(params (int Cell, int Code)[] tiles) => ("layer_board", TestStage.Layer(1, tiles));

    [Theory] // a tile with three layers below the third cell of the second row, and what a swap leaves of them
    [InlineData(EBoardType.RAINBOW_VANU, ". . 2 . / 2 2 . . / . . . .", "2,0>2,1", 2)]
    [InlineData(EBoardType.RAINBOW_TIRPO, ". . 2 . / 2 2 . . / . . . .", "2,0>2,1", 3)] // another colour
    [InlineData(EBoardType.RAINBOW_TIRPO, ". . . . / 1o 2o . . / . . . .", "0,1>1,1", 1)] // two circles take two layers of any colour
    [InlineData(EBoardType.RAINBOW_TIRPO, ". . 2 . . / 2 2 . 2 2h / . . . . .", "2,0>2,1", 2)] // the stripe of the match reaches the block on its way out
    [InlineData(EBoardType.RAINBOW_VANU, ". . 2 . . / 2 2 . 2 2 / . . . . .", "2,0>2,1", 2)] // a random block is made there
    [InlineData(EBoardType.RAINBOW_TIRPO, ". . 2 . . / 2 2 . 2 2 / . . . . .", "2,0>2,1", 3)]
    public void Rainbow_tiles_lose_layers_with_their_colour(EBoardType colour, string board, string move, int left)
    {
        using var test = new TestBoard(board, changes: [Floor((Cell, (int)colour + 2))]);

        test.Swap(move);

        Assert.Equal(left, test.Engine.boardLayer.GetBoardObject(Cell, colour)?.HpValue ?? 0);
    }
}
