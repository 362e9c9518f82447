using System.Diagnostics;
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zemvora2.Desktop.Tests;

/// <summary>The program itself in a real window, led by the mouse. It tells where its controls are, so any date may bring its own popups.</summary>
public sealed class WindowTests : IDisposable
{
    const double Patience = 180;

    /// <summary>What a player who wants to get on clicks, wherever it shows.</summary>
    static readonly string[] _wayOn =
    [
        "PopupAuthorizationScreen.TOG_check",
        "PopupAgreementsScreen.BTN_btnAgreeAll",
        "PopupExpansionScreen.BTN_btnOk",
        "TitleSceneMain.BTN_guestLogin",
        "AgeGate_ConfirmView.CFV_BTN_Cancel", // on a busy machine a digit of the age can get lost
        "WorldMapTutorial.BTN_touch",
        "WorldMapTutorial.BTN_switchWorld",
    ];

    readonly string _folder = Directory.CreateTempSubdirectory("zemvora2-window-").FullName;
    readonly VirtualScreen? _screen;
    readonly HashSet<string> _seenPopups = [];
    Process? _game;

    string ControlsFile => _folder + "/controls.json";
    string SoundServer => _folder + "/sound";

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
        PlayUntil("InGameScene", world: "BTN_btnIsland"); // the guide leads into space
        Assert.Contains("PopupAgreementsScreen", _seenPopups);
        Assert.Contains("PopupExpansionScreen", _seenPopups);
        Assert.DoesNotContain("Exception", ReadLog());
        Stop();

        using (File.OpenWrite(_folder + "/in-use")) // as while the first game still saves
        {
            Start();
            Thread.Sleep(1000);
        }
        PlayUntil("WorldMapScene", world: "BTN_btnSpace");
        Assert.DoesNotContain("PopupAgreementsScreen", _seenPopups);
        Assert.DoesNotContain("PopupExpansionScreen", _seenPopups);
        Assert.DoesNotContain("Exception", ReadLog());
    }

    [Fact]
    public void A_display_that_does_not_answer_ends_the_start_instead_of_an_unseen_game()
    {
        Start(display: ":9999");
        Assert.True(_game!.WaitForExit(TimeSpan.FromSeconds(Patience)));
        Assert.Equal(1, _game.ExitCode);
    }

    [Fact]
    public void The_program_without_the_rest_of_its_archive_ends_with_a_message()
    {
        foreach (var file in Directory.GetFiles(BuiltProgram))
            if (Path.GetExtension(file) is ".dll" or ".json")
                File.Copy(file, Path.Combine(_folder, Path.GetFileName(file)));
        File.WriteAllText(_folder + "/libSDL2-2.0.so.0", ""); // hides the one of the system
        Start(folder: _folder);
        Assert.True(_game!.WaitForExit(TimeSpan.FromSeconds(Patience)));
        Assert.Equal(1, _game.ExitCode);
    }

    [Fact]
    public void A_sound_server_that_hangs_keeps_neither_the_game_nor_its_progress_from_being_closed()
    {
        Assert.SkipUnless(NativeLibrary.TryLoad("libpulse.so.0", out _), "Needs the library that speaks with it");
        using var server = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        server.Bind(new UnixDomainSocketEndPoint(SoundServer));
        server.Listen();
        Start();
        Assert.True(server.Poll(TimeSpan.FromSeconds(Patience), SelectMode.SelectRead), "Nobody asked for sound");

        Process.Start("kill", [$"{_game!.Id}"]).WaitForExit();
        Assert.True(_game.WaitForExit(TimeSpan.FromSeconds(Patience)));
        Assert.Equal(0, _game.ExitCode);
        Assert.False(File.Exists(_folder + "/server/players.db-wal"), "The players' database is still open");
    }

    static string BuiltProgram =>
        Path.Combine(
            Path.GetDirectoryName(Here())!,
            "../../src/Desktop",
            AppContext.BaseDirectory.Contains("Release") ? "bin/Release" : "bin/Debug",
            "net10.0"
        );

    void Start(string? display = null, string? folder = null)
    {
        _seenPopups.Clear();
        File.Delete(ControlsFile);
        var program = Path.Combine(folder ?? BuiltProgram, "Zemvora2.dll");
        _game = Process.Start(
            new ProcessStartInfo("dotnet", [program, "--data", _folder, "--language", "en", "--controls", ControlsFile])
            {
                Environment =
                {
                    ["DISPLAY"] = display ?? _screen!.Display,
                    ["WAYLAND_DISPLAY"] = "",
                    ["http_proxy"] = "http://127.0.0.1:9", // nobody is there, and the game must not ask it for its own server
                    ["no_proxy"] = "",
                    ["LD_LIBRARY_PATH"] = _folder,
                    ["PULSE_SERVER"] = "unix:" + SoundServer,
                },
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

    void PlayUntil(string scene, string world)
    {
        var since = Stopwatch.StartNew();
        var (popup, attempts) = ("", 0);
        for (var sight = Sight.Read(ControlsFile); sight.Scene != scene; sight = Sight.Read(ControlsFile))
        {
            Assert.True(
                since.Elapsed.TotalSeconds < Patience && _game is { HasExited: false },
                $"{scene} did not come after {sight}. The log ends with:\n{string.Join('\n', ReadLog().Split('\n').TakeLast(12))}"
            );
            if (sight.Popup != popup)
                (popup, attempts) = (sight.Popup, 0);
            _seenPopups.Add(popup);
            if (!sight.IsBusy)
                Act(sight, world, attempts++);
            Thread.Sleep(300);
        }
    }

    void Act(Sight sight, string world, int attempt)
    {
        if (sight.Find("AgeGate_InputView.IV_INP_Age") is { } age)
        {
            Click(age);
            _screen!.Press("BackSpace BackSpace BackSpace 3 0"); // afresh each time
            Click(sight.Find("AgeGate_InputView.IV_BTN_Ok"));
        }
        else if (sight.Find([.. _wayOn, "TitleSceneMain." + world]) is { } next)
            Click(next);
        else if (sight.Popup == "SimplePopup") // "yes" to playing as a guest, "no" to all that the map asks
            Click(
                sight.Find(
                    "SimplePopup.BTN_center",
                    sight.Scene == "TitleScene" ? "SimplePopup.BTN_right" : "SimplePopup.BTN_left"
                )
            );
        else if (sight.Popup is not ("" or "PopupExpansionProgress"))
            Dismiss(sight, attempt);
    }

    /// <summary>A popup that the test doesn't know: its close button, the back key, and then each of its controls in turn.</summary>
    void Dismiss(Sight sight, int attempt)
    {
        var close = Array.Find(
            sight.Controls,
            static control => control.Name.Contains("close", StringComparison.OrdinalIgnoreCase)
        );
        if (close is not null && attempt % 2 == 0)
            Click(close);
        else if (attempt % 2 == 0 || sight.Controls.Length == 0)
            _screen!.Press("Escape");
        else if (attempt > 2)
            Click(sight.Controls[attempt / 2 % sight.Controls.Length]);
    }

    void Click(Sight.Control? control)
    {
        if (control is not null)
            _screen!.Click(control.X, control.Y);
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
