using GameServer;

// Serves several players: dotnet run --project src/GameServer -- --data DIR --content DIR --port N
var options = new ConfigurationBuilder().AddCommandLine(args).Build();
try
{
    await using var server = await LocalServer.Start(new ServerOptions
    {
        DataFolder = options["data"] ?? "artifacts/server",
        ContentFolder = options["content"] ?? "artifacts/content",
        Port = options.GetValue("port", 8080),
        Log = Console.WriteLine,
    });
    Console.WriteLine($"The game server listens at {server.BaseAddress}");
    await server.WaitForShutdown();
    return 0;
}
catch (Exception error) when (error is IOException or InvalidDataException or System.Net.Sockets.SocketException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
