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
    var cause = StartProblem.CauseOf(error);
    Tell(
        StartProblem.InLanguage($"게임을 계속할 수 없어요: {cause}", $"The game had to stop: {cause}") + WhereMoreIs()
    );
    return true;
}

static string WhereMoreIs()
{
    var log = $"{Device.DataFolder}/log.txt";
    return Device.DataFolder.Length > 0
        ? "\n" + StartProblem.InLanguage($"자세한 내용은 여기에 있어요: {log}", $"More is in {log}")
        : "";
}

static void Tell(string problem)
{
    Console.Error.WriteLine(problem);
    Device.ShowProblem(Launch.ProductName, problem);
}
