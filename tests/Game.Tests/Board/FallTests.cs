namespace Zemvora2.Tests;

public sealed class FallTests
{
    [Theory] // board, move, where the blocks are before new ones come
    [InlineData("2 . . / 3 . . / 1 . . / 2 1 . / 1 . .", "0,3>1,3", "_ . . / _ . . / _ . . / 2 2 . / 3 . .")]
    // steel holds up what is above it, a hole lets nothing through: the blocks beside them turn in
    [InlineData("2 . . / # . . / 1 . . / 2 1 . / 1 . .", "0,3>1,3", "2 _ . / # _ . / _ . . / . 2 . / . . .")]
    [InlineData("2 3 . / - . . / 1 . . / 2 1 . / 1 . .", "0,3>1,3", "2 _ . / - _ . / _ . . / 3 2 . / . . .")]
    public void Blocks_fall_round_what_stays(string board, string move, string left)
    {
        using var test = new TestBoard(board);
        Assert.Equal(left, test.Swap(move));
    }
}
