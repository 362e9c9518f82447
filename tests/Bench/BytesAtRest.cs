using System.Numerics;
using Engine;
using Zemvora2;

namespace Bench;

/// <summary>
/// What frames allocate, from the input to the vertices, while the player only looks. A countdown has to make a new text
/// once a second, and the time played goes to the disk every five: the frames in which that happens are counted apart.
/// </summary>
static class BytesAtRest
{
    const int SettlingSeconds = 30,
        Seconds = 20;

    static readonly Vector2 _window = new(640, 1136);
    static readonly DrawList _list = new();

    public static void Measure()
    {
        using var game = new RunningGame();
        game.Start();
        Console.WriteLine($"Allocated at rest, in {Seconds} seconds of play");

        var banners = SceneManager.AllRoots().SelectMany(Autopilot.Shown<Zemvora2.WorldMapBanner.WorldMapBanner>);
        Watch($"the map with {banners.Count()} banners");
        foreach (var screen in RunningGame.EventScreens)
        {
            game.Open(screen);
            Watch(screen.Name);
            game.SkipToRest();
        }
        game.EnterStage();
        Watch("a stage");
    }

    static void Watch(string what)
    {
        // Whatever comes round now and then has come once: its letters are drawn, its lists have grown.
        for (var frame = 0; frame < SettlingSeconds * Time.FramesPerSecond; frame++)
            BytesOfFrame();

        var labels = SceneManager.AllRoots().SelectMany(static root => root.AllInChildren<Label>()).ToList();
        List<long> plain = [],
            withText = [],
            withSave = [];
        for (var frame = 0; frame < Seconds * Time.FramesPerSecond; frame++)
        {
            var (texts, preferences) = (labels.ConvertAll(ShownText), ReadPreferences());
            var bytes = BytesOfFrame();
            var hasNewText = !labels.Select(ShownText).SequenceEqual(texts);
            if (ReadPreferences() != preferences)
                withSave.Add(bytes);
            else
                (hasNewText ? withText : plain).Add(bytes);
        }

        Report.AtMost(0, what, plain.Average(), "bytes a frame");
        Console.WriteLine($"      apart: {Describe(withText)} with a new text, {Describe(withSave)} with a save");
    }

    static string ShownText(Label label) => label.IsActiveAndEnabled ? label.Text : "";

    static string Describe(List<long> frames) =>
        frames.Count == 0 ? "no frame" : $"{frames.Count} frames of {frames.Average():0} bytes";

    static string ReadPreferences() => File.ReadAllText(Path.Combine(Device.DataFolder, "preferences.json"));

    static long BytesOfFrame()
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        App.Step();
        _list.Make(_window);
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
