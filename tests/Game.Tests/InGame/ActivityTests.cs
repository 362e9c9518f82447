using Zemvora2.InGame;

namespace Zemvora2.Tests;

public sealed class ActivityTests
{
    [Fact]
    public void A_chain_runs_in_order_beside_the_others()
    {
        using var test = new TestBoard("1 2 _ / 3 _ _");
        var (first, second) = (test.Board.GetBlock(0)!, test.Board.GetBlock(8)!);
        var group = new GroupChainActivity();
        group.AddActor(
            first,
            [
                new FromIndexMoveActivity(2, PositionMoveActivity.ByDistance), // two cells: one second
                null,
                new ChangeDataActivity(test.Board, 2, ChangeDataActivity.EChangeDataType.Block_PrevSetNull),
                new FadeActivity(1, 0, 0.15f),
            ]
        );
        group.AddActor(second, new FromIndexMoveActivity(9, 0.4f));
        var start = Time.Now;
        var playing = test.Engine.Run(group.Co_Play());

        App.RunUntil(() => Time.Now - start >= 0.5, 1);
        Assert.Equal(Coordinate.ToPosition(9), second.Object.Position2);
        Assert.Equal("1 2 _ / 3 _ _", test.ToString());

        Assert.True(App.RunUntil(() => playing.IsDone, 2));
        Assert.Equal(1, Time.Now - start, tolerance: 0.05);
        Assert.Equal("_ 2 1 / 3 _ _", test.ToString());
        Assert.True(first.Color.A > 0.3f); // nobody waits for a fade
        App.RunUntil(() => false, 0.3);
        Assert.Equal(0, first.Color.A, tolerance: 0.01);
    }

    [Fact]
    public void A_rewound_curve_ends_where_it_would_begin()
    {
        using var test = new TestBoard("1 . . / . . . / . . .");
        var block = test.Board.GetBlock(0)!;
        var group = new GroupActivity();
        group.AddActor(
            block,
            new CurvedMoveActivity
            {
                From = new(10, 20, -3),
                To = new(300, 400, 0),
                Duration = 0.2f,
                IsRewind = true,
            }
        );
        var playing = test.Engine.Run(group.Co_Play());

        Assert.True(App.RunUntil(() => playing.IsDone, 1));
        Assert.Equal(new(10, 20, -3), block.Object.Position);
    }
}
