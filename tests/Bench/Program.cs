using Bench;
using Zemvora2.Desktop.Tests;

// Takes the named measures, or all of them; README.md tells what each shows.
Dictionary<string, Action> measures = new()
{
    ["frame"] = FrameCost.Measure,
    ["rest"] = BytesAtRest.Measure,
    ["turns"] = HeadlessTurns.Measure,
    ["server"] = ServerLoad.Measure,
    ["start"] = FirstPicture.Measure,
    ["memory"] = HeldMemory.Measure,
    ["idle"] = IdleScreens.Measure,
    ["sound"] = SoundOfPlay.Measure,
};

switch (args)
{
    case [EmptyWindow.Option, var file]:
        EmptyWindow.Show(file);
        return 0;
    case [Child.Option, var name]:
        measures[name]();
        return Report.HasMissed ? 1 : 0;
}

if (args.Except(measures.Keys).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine($"There is no measure '{unknown}'; there are: {string.Join(", ", measures.Keys)}");
    return 2;
}

// Each has a process of its own, so that none finds the memory or the compiled code of another.
using var screen = OperatingSystem.IsLinux() ? new VirtualScreen() : null;
var missed = new List<string>();
foreach (var name in args.Length > 0 ? args : [.. measures.Keys])
{
    using var child = Child.Start(Child.Bench, [Child.Option, name], screen?.Display);
    child.WaitForExit();
    if (child.ExitCode != 0)
        missed.Add(name);
}
Console.WriteLine(missed.Count == 0 ? "Every aim is met." : $"Missed: {string.Join(", ", missed)}");
return missed.Count == 0 ? 0 : 1;
