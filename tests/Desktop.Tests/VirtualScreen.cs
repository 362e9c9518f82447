using System.Diagnostics;

namespace Zemvora2.Desktop.Tests;

/// <summary>A screen that nobody sees, and a hand on its mouse and keys.</summary>
sealed class VirtualScreen : IDisposable
{
    readonly Process _server;

    public VirtualScreen()
    {
        _server = Process.Start(
            new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 700x1200x24 -nolisten tcp")
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            }
        )!;
        Display = ":" + _server.StandardOutput.ReadLine();
    }

    public string Display { get; }

    /// <summary>Clicks at a place of the 640 × 1136 frame, counted from the upper left, wherever the window is.</summary>
    public void Click(int x, int y)
    {
        var window = Do("search --name Zemvora").Split('\n', StringSplitOptions.RemoveEmptyEntries).LastOrDefault();
        if (window is null)
            return;
        var place = Do($"getwindowgeometry --shell {window}")
            .Split('\n')
            .Select(static line => line.Split('='))
            .Where(static pair => pair.Length == 2)
            .ToDictionary(static pair => pair[0], static pair => pair[1]);
        int Of(string key) => int.Parse(place[key]);
        Do($"mousemove {Of("X") + x * Of("WIDTH") / 640} {Of("Y") + y * Of("HEIGHT") / 1136} click 1");
    }

    public void Press(string keys) => Do("key " + keys);

    string Do(string command)
    {
        using var tool = Process.Start(
            new ProcessStartInfo("xdotool", command)
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
                Environment = { ["DISPLAY"] = Display },
            }
        )!;
        var said = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        return said;
    }

    public void Dispose()
    {
        _server.Kill();
        _server.Dispose();
    }
}
