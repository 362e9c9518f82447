using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Zemvora2.Desktop.Tests;

/// <summary>The program itself in a real window, led by the mouse. Its log tells how far it has come.</summary>
public sealed class WindowTests : IDisposable
{
    const double Patience = 90;

    readonly string _folder = Directory.CreateTempSubdirectory("zemvora2-window-").FullName;
    readonly VirtualScreen? _screen;
    Process? _game;

    public WindowTests()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Needs a virtual screen");
        _screen = new();
    }

    public void Dispose()
    {
        Stop();
        _screen?.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void A_new_player_clicks_through_to_the_first_stage_and_only_logs_in_the_next_time()
    {
        Start();
        ClickUntil("(6/16)", (320, 692)); // what the game needs, then the terms
        ClickUntil("(7/16)", (320, 950), (440, 622)); // as a guest, and sure of it
        ClickUntil("(15/16)", (320, 692)); // the download
        ClickUntil("(16/16)", (310, 534), (320, 642)); // the age
        ClickUntil("-> WorldMapScene", (160, 780));
        ClickUntil("-> InGameScene", (320, 790), (583, 1068)); // the guide leads into space
        Assert.DoesNotContain("Exception", ReadLog());
        Stop();

        Start();
        ClickUntil("(7/16)", (320, 950), (440, 622)); // a guest is asked at every start
        ClickUntil("-> WorldMapScene", (480, 780));
        Assert.DoesNotContain("Exception", ReadLog());
    }

    void Start()
    {
        var program = Path.Combine(
            Path.GetDirectoryName(Here())!,
            "../../src/Desktop",
            AppContext.BaseDirectory.Contains("Release") ? "bin/Release" : "bin/Debug",
            "net10.0/Zemvora2.dll"
        );
        _game = Process.Start(
            new ProcessStartInfo("dotnet", [program, "--data", _folder, "--language", "en"])
            {
                Environment = { ["DISPLAY"] = _screen!.Display, ["WAYLAND_DISPLAY"] = "" },
            }
        );
    }

    void Stop()
    {
        if (_game is null)
            return;
        _game.Kill();
        _game.WaitForExit();
        _game.Dispose();
        _game = null;
    }

    /// <summary>Clicks at these places in turn until the log has come there; early clicks meet popups that still open.</summary>
    void ClickUntil(string text, params ReadOnlySpan<(int X, int Y)> places)
    {
        var since = Stopwatch.StartNew();
        for (var i = 0; !ReadLog().Contains(text); i++)
        {
            Assert.True(
                since.Elapsed.TotalSeconds < Patience && _game is { HasExited: false },
                $"'{text}' did not come. The log ends with:\n{string.Join('\n', ReadLog().Split('\n').TakeLast(12))}"
            );
            _screen!.Click(places[i % places.Length].X, places[i % places.Length].Y);
            if (text == "(16/16)")
                _screen.Press("BackSpace BackSpace BackSpace 3 0"); // afresh each time
            Thread.Sleep(300);
        }
    }

    string ReadLog()
    {
        var path = _folder + "/log.txt";
        if (!File.Exists(path))
            return "";
        using var reader = new StreamReader(
            new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete)
        );
        return reader.ReadToEnd();
    }

    static string Here([CallerFilePath] string file = "") => file;
}
