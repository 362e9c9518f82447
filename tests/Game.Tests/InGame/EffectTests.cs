/*
 * Checks how long effects and board animations hold up the turn, and what they do when they end.
 * The tests start them on a small TestBoard through gameEffector or SetAnimation, step the app
 * frame by frame, and then look at IsCounting, CheckEmptyQueue or the values that the callbacks
 * left. Other tests ask GetEffectRange how far a bullet flies, which also changes the record of
 * hits on the board. Cells are numbered in rows of eight, so 9 and 10 are the blocks 1 and 2 in
 * the middle row.
 */
namespace Zemvora2.Tests;

public sealed class EffectTests
{
    const string Board = ". . . . / . 1 2 . / . . . .";
    /// <summary>
    /// The timings below are built around this: a mission flight has landed after this many frames,
    /// while the turns of a turn block have not yet arrived.
    /// </summary>
    const int FlightFrames = 42;

    static void Frames(int count)
    {
        for (; count > 0; count--)
            App.Step();
    }

    [Fact]
    public void The_mission_is_judged_when_the_last_flight_has_landed()
    {
        using var test = new TestBoard(Board);
        var (effects, landed) = (test.Engine.gameEffector, new List<Enum>());
        effects.DisplayMissionCountingEffect(test.Board.GetBlock(9)!, 0, landed.Add);
        Frames(10);
        effects.DisplayMissionCountingEffect(test.Board.GetBlock(10)!, 2, landed.Add);

        // The first flight is now 10 + 37 = 47 frames old and has landed; the second, at 37
        // frames, is still in the air and keeps IsCounting true.
        Frames(FlightFrames - 5);
        Assert.Equal((true, EBlockType.NORMAL), (effects.IsCounting, Assert.Single(landed)));
        // Brings the second flight to 47 frames as well.
        Frames(10);
        Assert.Equal((false, MissionController.ESubMissionOrder.Second), (effects.IsCounting, landed[^1]));
    }

    [Fact]
    public void A_turn_block_gives_its_turns_once_when_they_have_arrived()
    {
        using var test = new TestBoard(Board);
        var block = (BlockTurn)test.Board.CreateBlock(9, EBlockType.ADD_TURN, ECharacterType.TIRPO, 3)!;
        var turns = GameInfo.INDEX_REMAIN_TURN;

        // The same block is reported twice on purpose: counting both would add 6 turns instead of
        // 3.
        test.Engine.gameEffector.DisplayNormalExplodeEffect(Coordinate.ToPosition(block.Index));
        test.Engine.gameEffector.DisplayNormalExplodeEffect(Coordinate.ToPosition(block.Index));

        Frames(FlightFrames);
        Assert.Equal(turns, GameInfo.INDEX_REMAIN_TURN);
        Assert.True(App.RunUntil(() => !test.Engine.gameEffector.IsCounting, 3));
        Assert.Equal(turns + 3, GameInfo.INDEX_REMAIN_TURN);
    }

    [Theory] // how many frames the turn waits for the second item besides the first
    [InlineData(9, 0)] // an equal one waits already
    [InlineData(10, 14)] // its pause of 0.2 s, and a frame to start each
    public void Board_animations_wait_for_each_other_once(int cell, int frames)
    {
        using var test = new TestBoard(Board);
        // Returns the frames until the queue is empty. It waits for that itself, so one call
        // leaves nothing behind for the next.
        int Play(params int[] cells)
        {
            var start = Time.Frame;
            foreach (var next in cells)
                test.Engine.SetAnimation(next, EAnimation.UPGRADE_MATCHABLE_BLOCK, delay: 0.2f);
            Assert.True(App.RunUntil(test.Engine.animController.CheckEmptyQueue, 2));
            return Time.Frame - start;
        }

        // Subtracting the run with one item removes the time that both runs share.
        Assert.Equal(frames, Play(9, cell) - Play(9));
    }

    [Fact]
    public void Two_sweeps_hold_the_turn_until_the_later_has_ended()
    {
        using var test = new TestBoard(Board);
        var queue = test.Engine.animController;
        int Sweep(params int[] cells)
        {
            foreach (var cell in cells)
            {
                test.Engine.SetAnimation(cell, EAnimation.EXPLODE_NORMAL_WITH_RANDOM);
                Frames(10);
            }
            // The clock starts 10 frames after the last sweep began. If a sweep takes n frames, n
            // - 10 remain in either run; a queue that followed the first sweep would be done 10
            // frames sooner, and one that played them in turn would need longer.
            var start = Time.Frame;
            Assert.True(App.RunUntil(queue.CheckEmptyQueue, 5));
            return Time.Frame - start;
        }

        Assert.Equal(Sweep(9), Sweep(9, 10));
    }

    [Theory]
    [InlineData(0, 8)] // off the board
    [InlineData(3, 3)] // onto the cell whose hit was recorded, which is used up
    public void A_bullet_flies_until_a_recorded_hit_stops_it(int hitAfter, int range)
    {
        using var test = new TestBoard(Board);
        // The hit lies hitAfter cells to the right of the start at 8, so 3 means cell 11.
        if (hitAfter > 0)
            test.Board.hitedMagneticInfo.Add((8 + hitAfter, EDir.RIGHT));

        Assert.Equal(range, test.Engine.gameEffector.GetEffectRange(8, EDir.RIGHT, out _));
        Assert.Empty(test.Board.hitedMagneticInfo);
    }

    [Fact]
    public void A_magnet_that_a_box_has_just_set_free_lets_one_bullet_out_of_a_pipe_pass()
    {
        const int cell = 10;
        using var test = new TestBoard(". . . . / . . M . / . . . .");
        var layer = test.Engine.obstacleLayer;
        var box = ObstacleData.CreateObstacleData<InGame.Data.Obstacles.GlassBoxData>(EObstacleType.GLASS_BOX, cell, 1);
        layer.CreateObstacleHasData(box, isAddList: true);
        // The box has to hold the magnet before the hit, because the case is about a magnet that
        // has just come free.
        box.SetLockedObj(test.Board.blocksData, layer);
        layer.HitObstacle(cell, null, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, ECharacterType.NONE);
        test.Board.hitedMagneticInfo.Add((cell, EDir.RIGHT));

        int Range(bool isLed) => test.Engine.gameEffector.GetEffectRange(8, EDir.RIGHT, out _, isDirChanged: isLed);

        // The order of the calls matters. The bullet that is not led stops at the magnet, 10 - 8 =
        // 2, and leaves the free pass alone; the first led one uses it and flies 8, so the next
        // stops at 2 again.
        Assert.Equal([2, 8, 2], new[] { Range(isLed: false), Range(isLed: true), Range(isLed: true) });
    }

    [Fact]
    public void Nothing_of_a_stage_that_was_left_reaches_the_next()
    {
        var late = 0;
        using (var left = new TestBoard(Board))
        {
            left.Engine.gameEffector.DisplaySpriteAnimation("sa_randomBlivExplode", 9, _ => late++, (_, _) => late++);
            left.Engine.gameEffector.DisplayMissionCountingEffect(left.Board.GetBlock(9)!, 0, _ => late++);
            left.Engine.SetAnimation(9, EAnimation.EXPLODE_SPECIAL, delay: 0.2f);
            // Long enough to start the effects, but far short of a flight, so the stage is left
            // while they are under way.
            Frames(3);
        }
        using var next = new TestBoard(Board);
        // More than twice the length of a flight, so a callback that had survived would have come
        // by now.
        Frames(100);

        Assert.Equal(
            (0, false, true),
            (late, next.Engine.gameEffector.IsCounting, next.Engine.animController.CheckEmptyQueue())
        );
    }
}
