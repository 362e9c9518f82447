using Corvialta;
using Engine;
using GameServer;

namespace Zemvora2.Desktop;

/// <summary>The game server within the program, for players who name no other. It starts on a worker when it is first asked for.</summary>
sealed class HomeServer(TimeProvider clock, bool allowsSkipping, bool holdsAllEvents) : IDisposable
{
    readonly Lazy<Task<LocalServer>> _server = new(() =>
        Task.Run(() =>
            LocalServer.Start(
                new ServerOptions
                {
                    ContentFolder = BuiltContent.Folder,
                    DataFolder = Device.DataFolder + "/server",
                    Clock = clock,
                    PeopleFile = TestUser.FilePath,
                    PeopleLanguage = static () => TestUser.Language,
                    AllowsSkipping = allowsSkipping || KzmBuildSettings.IsDev,
                    AcceptsStorelessReceipts = KzmBuildSettings.IsDev || KzmBuildSettings.IsDevStable,
                    HoldsAllEvents = holdsAllEvents,
                    IntroducesEvents = !KzmBuildSettings.IsDev,
                    Log = static line => Log.Info("Server: " + line),
                    LogError = static line => Log.Error("Server: " + line),
                }
            )
        )
    );

    /// <summary>It runs, or has failed to start.</summary>
    public bool HasStarted() => _server.Value.IsCompleted;

    /// <summary>Waits for the server, and adds what the game has to know of it.</summary>
    public StartOptions Introduce(StartOptions start)
    {
        LocalServer server;
        try
        {
            server = _server.Value.GetAwaiter().GetResult();
        }
        catch (Exception error)
        {
            throw new StartProblem(
                StartProblem.InLanguage(
                    $"게임의 서버가 시작되지 않아요: {StartProblem.CauseOf(error)}\n데이터 폴더 때문이라면 --data DIR로 다른 폴더를 골라 주세요.",
                    $"The game's own server does not start: {StartProblem.CauseOf(error)}\nIf that is due to the data folder, name another with --data DIR."
                )
            );
        }
        return start with
        {
            Server = server.BaseAddress.ToString(),
            ProgressLoss = LastPlayer.Find(server.LastDevice, LossAfter(server.Recovery)),
        };
    }

    static ProgressLoss LossAfter(Recovery recovery) =>
        recovery switch
        {
            Recovery.Restored => ProgressLoss.Latest,
            Recovery.StartedAnew => ProgressLoss.All,
            _ => ProgressLoss.None,
        };

    public void Dispose()
    {
        if (_server.IsValueCreated && _server.Value.ContinueWith(static start => start.IsCompletedSuccessfully).Result)
            Task.Run(async () => await _server.Value.Result.DisposeAsync()).Wait();
    }
}
