using Engine;

namespace Zemvora2.Tests;

/// <summary>What a player hears of the board.</summary>
public sealed class BoardSoundTests
{
    [Theory] // the cells that the pointer passes, and what is heard within four seconds
    [InlineData(new[] { 0 }, "block_click")]
    [InlineData(new[] { 2 }, "gemstone_click")]
    [InlineData(new[] { 4 }, "")] // it is caged
    [InlineData(new[] { 63 }, "")] // no cell
    [InlineData(new[] { 0, 1 }, "block_switch block_mismatch auto_hint")]
    [InlineData(new[] { 3, 2 }, "gemstone_click")] // steel can't be dragged
    public void Touches_are_heard(int[] way, string sounds)
    {
        using var test = new TestBoard(
            "1 2 g1 # . / . . . . .",
            changes: ("layer_obstacle", TestStage.Layer(0, (4, (int)EObstacleType.JAIL)))
        );
        Input.Down(Coordinate.ToPosition(way[0]));
        App.Step();
        Input.Move(Coordinate.ToPosition(way[^1]));
        App.Step();
        Input.Up(Coordinate.ToPosition(way[^1]));
        App.RunUntil(static () => false, 4);
        Assert.Equal(sounds, test.Sounds);
    }

    [Theory] // a corner of the board, the way from the middle of its cell, and whether the touch is the cell's
    [InlineData(0, -34, 34, true)]
    [InlineData(0, -36, 0, false)]
    [InlineData(0, 0, 36, false)]
    [InlineData(63, 34, -34, true)]
    [InlineData(63, 36, 0, false)]
    [InlineData(63, 0, -36, false)]
    public void A_cell_is_touched_up_to_its_edges(int cell, int right, int up, bool isTouched)
    {
        using var test = new TestBoard(string.Join(" / ", Enumerable.Repeat(". . . . . . . .", 8)));
        var point = Coordinate.ToPosition(cell) + new Vector2(right, up);
        Input.Down(point);
        App.Step();
        Input.Up(point);
        App.Step();
        Assert.Equal(isTouched ? "block_click" : "", test.Sounds);
        Assert.Equal(isTouched, test.Board.GetBlock(cell)!.State == EBlockState.CLICK);
    }

    [Theory]
    [InlineData("1 1 2 1 . / . . 1 . .", "create_sprite")]
    [InlineData("1 1 2 1 . / . . b1 . .", "create_sprite billard_ball_remove")] // of a ball
    [InlineData("1 1 2 . . / . . 1 . . / . . . . .", "")]
    [InlineData("1 1 2 1 1 / . . 1 . .", "create_random")]
    [InlineData(". . 1 . . / . . 1 . . / 1 1 2 . . / . . 1 . .", "create_circle")]
    public void A_special_is_heard_when_it_is_made(string board, string sound)
    {
        using var test = new TestBoard(board);
        test.Swap(board.StartsWith('.') ? "2,2>2,3" : "2,1>2,0");
        Assert.Equal($"block_switch {sound} combo_1".Replace("  ", " "), test.Sounds);
    }

    [Theory] // matches so far, whether the chain ends here
    [InlineData(1, false, "combo_1")]
    [InlineData(25, false, "combo_20")] // there are no more
    [InlineData(1, true, "")]
    [InlineData(2, true, "combo_two")]
    [InlineData(3, true, "combo_three")]
    [InlineData(5, true, "combo_five")]
    [InlineData(6, true, "combo_five")]
    [InlineData(7, true, "combo_seven")]
    public void A_chain_sounds_higher_and_higher_and_is_praised(int matches, bool isOver, string sound)
    {
        using var test = new TestBoard("1 2 . . / . . . .");
        GameInfo.COMBO_COUNT = matches;
        test.Engine.DisplayComboSound(isOver);
        Assert.Equal((sound, isOver ? 0 : matches), (test.Sounds, GameInfo.COMBO_COUNT));
    }
}
