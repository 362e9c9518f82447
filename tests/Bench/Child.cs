using System.Diagnostics;

namespace Bench;

/// <summary>Starts programs, without sound.</summary>
static class Child
{
    /// <summary>Has the bench take one measure in its own process.</summary>
    public const string Option = "--here";

    public static string Bench => typeof(Child).Assembly.Location;

    /// <summary>The game, as it was built along with the bench.</summary>
    public static string Game =>
        Path.Combine(
            AppContext.BaseDirectory.Replace(Path.Combine("tests", "Bench"), Path.Combine("src", "Desktop")),
            "Zemvora2.dll"
        );

    public static Process Start(string program, string[] arguments, string? display = null)
    {
        var start = new ProcessStartInfo("dotnet", [program, .. arguments]);
        start.Environment["ALSOFT_DRIVERS"] = "null";
        if (display is not null)
        {
            start.Environment["DISPLAY"] = display;
            start.Environment.Remove("WAYLAND_DISPLAY");
        }
        return Process.Start(start)!;
    }
}
