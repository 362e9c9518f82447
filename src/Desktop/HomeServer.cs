using Engine;
using GameServer;

namespace Zemvora2.Desktop;

/// <summary>The game server within the program, for players who name no other. It starts while the window opens.</summary>
sealed class HomeServer(TimeProvider clock) : IDisposable
{
    readonly Task<LocalServer> _server = Task.Run(() =>
        LocalServer.Start(
            new ServerOptions
            {
                ContentFolder = BuiltContent.Folder,
                DataFolder = Device.DataFolder + "/server",
                Clock = clock,
                PeopleFile = TestUser.FilePath,
                Log = static line => Log.Info("Server: " + line),
                LogError = static line => Log.Error("Server: " + line),
            }
        )
    );

    public string Address
    {
        get
        {
            try
            {
                return _server.GetAwaiter().GetResult().BaseAddress.ToString();
            }
            catch (Exception error)
            {
                throw new StartProblem($"The game's own server does not start: {error.Message}");
            }
        }
    }

    public void Dispose()
    {
        if (_server.ContinueWith(static start => start.IsCompletedSuccessfully).Result)
            Task.Run(async () => await _server.Result.DisposeAsync()).Wait();
    }
}
