/*
 * Checks the command line, starts the server and keeps the process open until SIGINT or SIGTERM
 * arrives. The exit code is 2 for a bad command line, 1 when an IOException or
 * InvalidDataException ends the run, and 0 after a signal.
 */
using System.Runtime.InteropServices;
using GameServer;

// The server by itself, for several players. Inside the game's process, LocalServer.Start does the same.
var options = new ConfigurationBuilder().AddCommandLine(args).Build();
string[] known = ["--data", "--content", "--port", "--clock"];
// "--port=80" becomes two words, just like "--port 80", so that the options can be checked in
// pairs.
string[] words =
[
    .. args.SelectMany(argument =>
        argument.StartsWith("--", StringComparison.Ordinal) ? argument.Split('=', 2) : [argument]
    ),
];
// An option without its value leaves a last chunk of one word, which fails here.
var areOptionsKnown = words.Chunk(2).All(pair => pair.Length == 2 && known.Contains(pair[0]));
if (!areOptionsKnown || !ushort.TryParse(options["port"] ?? "8080", out var port))
{
    Console.Error.WriteLine(
        "GameServer [--data DIR] [--content DIR] [--port N] [--clock +3d]   N is a port number; 0 takes a free one"
    );
    return 2;
}
var clock = options["clock"] is { } shift ? ShiftedClock.Parse(shift) : TimeProvider.System;
if (clock == null)
{
    Console.Error.WriteLine($"--clock takes {ShiftedClock.Usage}, not '{options["clock"]}'");
    return 2;
}
try
{
    await using var server = await LocalServer.Start(
        new ServerOptions
        {
            DataFolder = options["data"] ?? "artifacts/server",
            ContentFolder = options["content"] ?? "artifacts/content",
            Port = port,
            Clock = clock,
            Log = Console.WriteLine,
        }
    );
    Console.WriteLine($"The game server listens at {server.BaseAddress}");

    var told = new TaskCompletionSource();
    void End(PosixSignalContext signal)
    {
        // Without this the signal would end the process at once. Now the wait below ends instead,
        // and the server is disposed on the way out.
        signal.Cancel = true;
        told.TrySetResult();
    }
    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
    using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    await told.Task;
    return 0;
}
catch (Exception error) when (error is IOException or InvalidDataException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
