using System.Diagnostics;
using System.Numerics;
using Engine;

namespace Bench;

/// <summary>What a full picture costs the processor before it goes to the graphics driver, beside the least that anyone would have to do for it.</summary>
static class FrameCost
{
    const int FramesPerRun = 20,
        Runs = 3000;

    public static void Measure()
    {
        var window = new Vector2(1280, 2272);
        var scene = new FullScene();
        var list = new DrawList();
        var bare = new BareLoop(scene, window);

        WarmUp(Frame, MovingFrame, bare.Draw);
        var best = BestMicroseconds(Frame, MovingFrame, bare.Draw);
        var (resting, moving, loop) = (best[0], best[1], best[2]);

        Console.WriteLine(
            $"A frame of {FullScene.Sprites} sprites and {FullScene.Texts} texts: {list.Corners / 4} quads, in the bare loop {bare.Corners / 4}"
        );
        Report.Line("bare loop", loop, "µs");
        Report.Line("everything at rest", resting / loop, "x the bare loop");
        Report.AtMost(2, "every sprite moving", moving / loop, "x the bare loop");

        void Frame()
        {
            App.Step();
            list.Make(window);
        }

        void MovingFrame()
        {
            scene.MoveAll();
            Frame();
        }
    }

    /// <summary>The compiler improves what runs often, in the background and in several rounds.</summary>
    static void WarmUp(params Action[] draws)
    {
        for (var round = 0; round < 6; round++)
        {
            foreach (var draw in draws)
                for (var i = 0; i < 500; i++)
                    draw();
            Thread.Sleep(150);
        }
    }

    /// <summary>The best of many short runs of each, in turn: whatever else runs on the machine only makes them longer.</summary>
    static double[] BestMicroseconds(params Action[] draws)
    {
        var best = Array.ConvertAll(draws, static _ => double.MaxValue);
        for (var run = 0; run < Runs * draws.Length; run++)
        {
            var which = run % draws.Length;
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < FramesPerRun; i++)
                draws[which]();
            best[which] = Math.Min(best[which], Stopwatch.GetElapsedTime(start).TotalMicroseconds / FramesPerRun);
        }
        return best;
    }
}
