/*
 * Prints measured figures and checks some against an aim. HasMissed is one flag for the process: a
 * miss sets it, no later figure clears it, and the program turns it into the exit code of a child.
 */
namespace Bench;

/// <summary>Prints figures in columns, and holds those that have an aim against it.</summary>
static class Report
{
    public static bool HasMissed { get; private set; }

    public static void Line(string what, double figure, string unit) =>
        Console.WriteLine($"  {what, -42} {figure, 9:0.##} {unit}");

    /// <summary>
    /// Both bounds belong to the aim, so a figure equal to either is met.
    /// </summary>
    public static void Between(double least, double most, string what, double figure, string unit)
    {
        var isMissed = figure < least || figure > most;
        HasMissed |= isMissed;
        Line(what, figure, $"{unit} ({(isMissed ? "MISSED" : "met")}: {least} to {most})");
    }

    public static void AtMost(double aim, string what, double figure, string unit)
    {
        HasMissed |= figure > aim;
        Line(what, figure, $"{unit} ({(figure > aim ? "MISSED" : "met")}: at most {aim})");
    }
}
