/*
 * Runs movement, scaling, rotation, fading and belt activities on a small TestBoard and measures
 * when they end and what they leave behind. A group collects activities per actor, Engine.Run
 * starts its coroutine, and App.RunUntil advances the frames until it is done or a limit in
 * seconds is reached. Cells are numbered eight to a row, so 8 is the first cell of the second row
 * and 9 lies to its right.
 */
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
        // The second block already stands on cell 9, yet the board data is unchanged: a move
        // shifts the picture, and the data step for cell 2 still waits for the first block's move.
        Assert.Equal("1 2 _ / 3 _ _", test.ToString());

        Assert.True(App.RunUntil(() => playing.IsDone, 2));
        Assert.Equal(1, Time.Now - start, tolerance: 0.05);
        // Cell 2 now holds the first block. The second block's data stays at cell 8, because its
        // chain has no data step.
        Assert.Equal("_ 2 1 / 3 _ _", test.ToString());
        Assert.True(first.Color.A > 0.3f); // nobody waits for a fade
        // The condition is never true, so this simply lets 0.3 seconds pass, twice the length of
        // the fade.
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
        // The rewind swaps the ends, so the block finishes exactly on From, depth included.
        Assert.Equal(new(10, 20, -3), block.Object.Position);
    }

    [Fact]
    public void Each_activity_lasts_as_told_and_leaves_its_actor_as_told()
    {
        using var test = new TestBoard("1 _ _ / . . _");
        var block = test.Board.GetBlock(0)!;
        var body = block.Object;
        (body.Scale, body.Rotation) = (new(1.2f), 350);
        (BaseActivity Activity, double Seconds, int Cell, float Scale, float Rotation)[] steps =
        [
            (new FromIndexMoveActivity(2, PositionMoveActivity.ByDistance), 1, 2, 1.2f, 350),
            (new FromIndexMoveActivity(0, PositionMoveActivity.ByDistance, frame: 30), 2, 0, 1.2f, 350),
            (new FromIndexMoveActivity(1, 0.4f), 0.4, 1, 1.2f, 350),
            (new ScaleActivity(new(0.3f), 0.2f, isFromCurrent: true), 0.2, 1, 1.5f, 350),
            (new ScaleActivity(new(0.3f), 0.2f, isFromCurrent: false), 0.2, 1, 0.3f, 350),
            (new RotateActivity(20, 0.2f, isFromCurrent: true), 0.2, 1, 0.3f, 370),
            (new RotateActivity(300, 0.2f, isFromCurrent: false), 0.2, 1, 0.3f, 300), // the shortest way
            (new RotateActivity(40, 0.2f, isFromCurrent: false), 0.2, 1, 0.3f, 400),
        ];
        foreach (var (activity, seconds, cell, scale, rotation) in steps)
        {
            var group = new GroupActivity();
            group.AddActor(block, activity);
            var start = Time.Now;
            var playing = test.Engine.Run(group.Co_Play());
            Assert.True(App.RunUntil(() => playing.IsDone, 3));
            Assert.Equal(seconds, Time.Now - start, tolerance: 0.05);
            Assert.Equal(Coordinate.ToPosition(cell), body.Position2);
            Assert.Equal((scale, rotation), (body.Scale.X, body.Rotation));
        }
    }

    [Theory]
    [InlineData(EBoardType.CONVEYOR_BELT_CIRCULAR)]
    [InlineData(EBoardType.WATERWAY)]
    public void A_belt_runs_while_it_carries_and_rests_on_its_own_picture(EBoardType kind)
    {
        using var test = new TestBoard(
            "1 2 . / 3 _ . / . . .",
            changes:
            [
                ("layer_board", TestStage.Layer(1, (0, (int)kind), (1, (int)kind), (8, (int)kind), (9, (int)kind))),
                ("waterWayInfo", TestStage.Object(("path0", "0,1,9,8"))),
            ]
        );
        var belt = test.Engine.boardLayer.GetBoardObject(0, kind)!;
        belt.SetEmptyTile();
        var picture = belt.Object.GetInChildren<SpriteView>()!;
        // The resting picture's name is kept before the flow starts, so that its return can be
        // recognised.
        var (resting, frames) = (picture.Sprite?.Name, (string[])["first", "second"]);
        belt.AnimationSprites.AddRange(frames.Select(static name => new Sprite { Name = name, Size = Vector2.One }));
        test.Engine.boardLayer.StartFlow(kind, false, test.Engine.StageData.GetWaterwayPathLists());
        List<string?> seen = [];
        for (var frame = 0; frame < 40; frame++)
        {
            App.Step();
            seen.Add(picture.Sprite?.Name);
        }
        // Distinct keeps the order of first sight, so this checks that both frames play in turn
        // before the resting picture comes back.
        Assert.Equal([.. frames, resting], seen.Distinct());
        // Frames that show anything but the resting picture, times the length of a frame, give the
        // running time of 0.4 seconds.
        Assert.Equal(0.4, seen.Count(name => name != resting) * Time.FrameSeconds, tolerance: 0.04);
    }
}
