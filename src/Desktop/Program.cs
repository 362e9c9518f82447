using Engine;
using Zemvora2.Desktop;

try
{
    if (args.Contains("--help") || args.Contains("-h"))
    {
        Console.WriteLine(CommandLine.Help);
        return 0;
    }
    using var launch = new Launch(args);
    launch.Run();
    return 0;
}
catch (StartProblem problem)
{
    Tell(problem.Message);
    return 1;
}
catch (Exception error) when (Report(error))
{
    return 1;
}

// Runs before anything is given back, so that the log is still open.
static bool Report(Exception error)
{
    Log.Exception(error, "The game had to stop");
    var hint = Device.DataFolder.Length > 0 ? $"\nMore is in {Device.DataFolder}/log.txt" : "";
    Tell($"The game had to stop: {StartProblem.CauseOf(error)}{hint}");
    return true;
}

static void Tell(string problem)
{
    Console.Error.WriteLine(problem);
    GameWindow.ShowProblem(Launch.ProductName, problem);
}
