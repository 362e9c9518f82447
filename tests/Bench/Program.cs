using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Bench;
using Engine;

// What a full picture costs the processor before it goes to the graphics driver, beside the least that anyone would have to do for it;
// how fast turns go without a window; what the game server bears.
// dotnet run -c Release --project tests/Bench
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
var window = new Vector2(1280, 2272);
var scene = new FullScene();
var list = new DrawList();
var bare = new BareLoop(scene, window);

var (frame, moving, loop) = Measure(
    () =>
    {
        App.Step();
        list.Make(window);
    },
    () =>
    {
        scene.MoveAll();
        App.Step();
        list.Make(window);
    },
    bare.Draw
);
var allocated = Allocated(() =>
{
    App.Step();
    list.Make(window);
});

Console.WriteLine(
    $"{FullScene.Sprites} sprites and {FullScene.Texts} texts, {list.Corners / 4} quads; a bare loop writes {bare.Corners / 4}"
);
Console.WriteLine($"frame, everything at rest    {frame, 8:0.0} µs   {frame / loop:0.00} x the bare loop");
Console.WriteLine($"frame, every sprite moving   {moving, 8:0.0} µs   {moving / loop:0.00} x the bare loop");
Console.WriteLine($"bare loop                    {loop, 8:0.0} µs");
Console.WriteLine($"allocated per frame at rest  {allocated, 8} bytes");

var turns = new HeadlessTurns();
turns.Play(1000); // the compiler improves what runs often
var (turnsPerSecond, perFrame, bytesPerFrame) = turns.Play(3000);
Console.WriteLine(
    $"turns without a window       {turnsPerSecond, 8:0} a second on one core; a frame costs {perFrame:0.0} µs and {bytesPerFrame} bytes"
);
Console.WriteLine($"allocated per frame of a stage at rest {turns.BytesAtRest()} bytes");

var (requests, slowest) = Task.Run(ServerLoad.Measure).Result;
Console.WriteLine(
    $"game server, 50 at once      {requests, 8:0} requests a second; the slowest hundredth waits {slowest:0.0} ms"
);

// The best of many short runs of each, in turn: whatever else runs on the machine only makes them longer.
static (double, double, double) Measure(params Action[] draws)
{
    const int Frames = 20,
        Runs = 3000;
    for (var round = 0; round < 6; round++)
    {
        foreach (var draw in draws)
            for (var i = 0; i < 500; i++)
                draw();
        Thread.Sleep(150); // the compiler improves what runs often, in the background and in several rounds
    }
    var best = Array.ConvertAll(draws, static _ => double.MaxValue);
    for (var run = 0; run < Runs * draws.Length; run++)
    {
        var (draw, start) = (draws[run % draws.Length], Stopwatch.GetTimestamp());
        for (var i = 0; i < Frames; i++)
            draw();
        best[run % draws.Length] = Math.Min(
            best[run % draws.Length],
            Stopwatch.GetElapsedTime(start).TotalMicroseconds / Frames
        );
    }
    return (best[0], best[1], best[2]);
}

static long Allocated(Action draw)
{
    var before = GC.GetAllocatedBytesForCurrentThread();
    for (var i = 0; i < 1000; i++)
        draw();
    return (GC.GetAllocatedBytesForCurrentThread() - before) / 1000;
}
