using Engine;
using Zemvora2;

namespace Bench;

/// <summary>
/// What the program holds, with a window and its textures, after going the same round again and again: every event's screen,
/// a stage with a few moves, the map, the title and the map again.
/// </summary>
sealed class HeldMemory(RunningGame game, Engine.GameWindow window)
{
    const int ChangesPerRound = 4,
        FurtherRounds = 8,
        Moves = 3;
    const double Megabyte = 1 << 20;

    /// <summary>Letters of a size that is new are kept, on pages of 4 MB.</summary>
    const double RoomForLetters = 8;

    public static void Measure()
    {
        using var game = new RunningGame();
        using var window = new Engine.GameWindow("Bench") { IsHurried = true };
        window.PlaceAt(lastPlace: "");
        var tour = new HeldMemory(game, window);
        window.RunOneFrame();
        game.Start();

        tour.GoRound();
        tour.AwaitMusic();
        var first = Held();
        for (var round = 0; round < FurtherRounds; round++)
            tour.GoRound();
        tour.AwaitMusic();
        var last = Held();

        Console.WriteLine(
            $"Memory after a first round, and after {FurtherRounds * ChangesPerRound} more changes of scene"
        );
        Report.AtMost(400, "the process at first", first.Process / Megabyte, "MB");
        // An amount of its own: the first count is lower whenever a tune was not there yet.
        Report.AtMost(440, "the process at last", last.Process / Megabyte, "MB");
        Report.Line("its objects at first", first.Objects / Megabyte, "MB");
        Report.AtMost(
            RoomForLetters,
            "further objects at last",
            Math.Max(0, last.Objects - first.Objects) / Megabyte,
            "MB"
        );
    }

    /// <summary>A tune takes twice its room while it is unpacked, which would be there or not by chance.</summary>
    void AwaitMusic()
    {
        game.Pass(1);
        Thread.Sleep(3000);
        game.Pass(1);
    }

    static (double Process, double Objects) Held()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        return (Environment.WorkingSet, GC.GetTotalMemory(forceFullCollection: false));
    }

    void GoRound()
    {
        foreach (var screen in RunningGame.EventScreens)
        {
            game.Open(screen);
            Draw();
            game.SkipToRest();
        }
        Play(game.EnterStage());
        game.GiveUpStage();
        Draw();
        Time.Clock.Simulate(Time.Clock.GetUtcNow() + RunningGame.HeartComesBack);
        game.GoToTitle();
        Draw();
        game.EnterMap();
        Draw();
    }

    void Play(GameEngine stage)
    {
        for (var move = 0; move < Moves; move++)
        {
            var hint = stage.blockBoard!.Hints[0];
            stage.TrySwap(hint.dstIndex, hint.targetIndex);
            game.Pass(0.5);
            Draw();
            game.Until(() => !stage.IS_RUNNING);
        }
    }

    /// <summary>Only now and then, which is enough for the textures to be made: a virtual screen draws slowly.</summary>
    void Draw()
    {
        window.Screenshot = ("never.png", double.PositiveInfinity); // a hurried window draws while one is wanted
        window.RunOneFrame();
    }
}
