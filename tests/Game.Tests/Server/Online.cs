using GameServer;

namespace Zemvora2.Tests;

/// <summary>The conversation alone: a little content, no scene, and a server that can also listen on a socket.</summary>
sealed class Online : GameTest
{
    LocalServer? _server;
    int _port;

    public Online()
    {
        UseEmptyContent();
        WriteTable(
            "systems",
            """[{"key":"heart_time","value":"900"},{"key":"heart_max","value":"5"},{"key":"register_item_ids","value":"1:0:100,2:0:5000,3:11:3"}]"""
        );
        WriteTable(
            "error_msgs",
            """[{"code":-9999,"msg":"E_LOCAL_TIMEOUT","type":2},{"code":-8888,"msg":"E_DAMAGED_ANSWER","type":3},{"code":1104,"msg":"E_NO_HEART","type":3}]"""
        );
        WriteStageTables(40);
        WriteTable("stage_reward", """[{"id":4,"clear_type":3,"item_ids":"2:0:50"}]""");

        UserConfig.Instance.Init();
        Statics.Instance.Restore();
    }

    public string Folder => BuiltContent.Folder;

    /// <summary>Starts the server, or starts it again at the same address with the players it had.</summary>
    public void StartServer(int port = 0)
    {
        StopServer();
        if (port > 0)
            _port = port;
        _server = Task.Run(() => LocalServer.Start(Options with { Port = _port })).Result;
        _port = _server.BaseAddress.Port;
        StartOptions.Current = new() { Server = _server.BaseAddress.ToString() };
    }

    public void StopServer()
    {
        if (_server is { } running)
            Task.Run(async () => await running.DisposeAsync()).Wait();
        _server = null;
    }

    ServerOptions Options =>
        new()
        {
            ContentFolder = Folder,
            DataFolder = CleanSlate.Folder + "/server",
            Clock = Time.Clock,
            AllowsSkipping = true,
            AcceptsStorelessReceipts = true,
            LogError = Log.Error,
        };

    /// <summary>What going back to the title does to the conversation.</summary>
    public static void ForgetPlayer()
    {
        ServerRequestManager.Instance.Clear();
        ServerModel.Instance.Clear();
    }

    public static void LogIn()
    {
        Assert.True(Ask(done => Server.Instance.init(done, Statics.Instance.GetVersions())));
        Model.TimeSimulator.Start();
    }

    public override void Dispose()
    {
        StopServer();
        base.Dispose();
    }
}
