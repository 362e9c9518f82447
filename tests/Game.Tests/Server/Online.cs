using GameServer;

namespace Zemvora2.Tests;

/// <summary>The game beside a server with a little content, both in a folder of their own. Time is the machine's unless a test plays without sockets.</summary>
sealed class Online : IDisposable
{
    const int Stages = 40;
    const double Patience = 20;

    readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("online-");
    LocalServer? _server;
    int _port;

    public Online()
    {
        WriteTable(
            "systems",
            """[{"key":"heart_time","value":"900"},{"key":"heart_max","value":"5"},{"key":"register_item_ids","value":"1:0:100,2:0:5000,3:11:3"}]"""
        );
        WriteTable(
            "error_msgs",
            """[{"code":-9999,"msg":"E_LOCAL_TIMEOUT","type":2},{"code":-8888,"msg":"E_DAMAGED_ANSWER","type":3},{"code":1104,"msg":"E_NO_HEART","type":3}]"""
        );
        WriteTable(
            "stage_s1",
            $"[{string.Join(',', Enumerable.Range(1, Stages).Select(stage => $$"""{"id":{{stage}},"stage_id":{{stage}}}"""))}]"
        );
        WriteTable("stage_reward", """[{"id":4,"clear_type":3,"item_ids":"2:0:50"}]""");
        Write("locale/ko.json", """{"GREETING":"안녕"}""");
        Write("locale/en.json", """{"GREETING":"Hello"}""");

        App.Start();
        Device.UseFolder(_folder + "/game");
        BuiltContent.Folder = _folder.FullName;
        ForgetPlayer();
        UserConfig.Instance.Init();
        Statics.Instance.LoadFromLocal();
    }

    public string Folder => _folder.FullName;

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

    /// <summary>No sockets, and the server's time is the game's.</summary>
    public LocalServer StartServerInMemory()
    {
        _server = Task.Run(() => LocalServer.Start(Options with { Port = null, Clock = Time.Clock })).Result;
        Web.InMemory = _server.Send;
        return _server;
    }

    ServerOptions Options =>
        new()
        {
            ContentFolder = _folder.FullName,
            DataFolder = _folder + "/server",
            LogError = line => Log.Error("Server: " + line),
        };

    public void WriteTable(string name, string rows) => Write($"tables/{name}.json", rows);

    public void Write(string name, string text)
    {
        var file = Path.Combine(_folder.FullName, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>What a restart of the game leaves: its files.</summary>
    public static void ForgetPlayer()
    {
        ServerRequestManager.Instance.Clear();
        typeof(ServerRequestManager)
            .GetProperty(nameof(ServerRequestManager.RetryCount))!
            .SetValue(ServerRequestManager.Instance, 0); // a program has few
        ServerModel.Instance.Clear();
        Managers.StageManager.Instance.Release();
    }

    /// <summary>Makes a call and plays on until its callback.</summary>
    public static bool Ask(Action<Action<bool>> call)
    {
        bool? result = null;
        call(isSuccess => result = isSuccess);
        Until(() => result is not null);
        return result!.Value;
    }

    public static void LogIn() => Assert.True(Ask(done => Server.Instance.init(done, Statics.Instance.GetVersions())));

    public static void Until(Func<bool> condition)
    {
        for (var end = DateTime.UtcNow.AddSeconds(Patience); !condition(); Thread.Sleep(1))
        {
            Assert.True(
                DateTime.UtcNow < end,
                $"It takes too long. Popup: {PopupManager.Instance.topPopup}, alert: {(SystemPopupManager.Instance.topPopup as SimplePopup)?.GetInChildren<Label>()?.Text}, loading: {SimpleLoading.IsActive()}, scene: {SceneManager.Current.Name}"
            );
            App.Step();
        }
    }

    /// <summary>The popup on top, when it takes input.</summary>
    public static T Opened<T>()
        where T : KzmPopup
    {
        Until(static () => PopupManager.Instance.topPopup is T { TakesInput: true });
        return (T)PopupManager.Instance.topPopup!;
    }

    public void Dispose()
    {
        ForgetPlayer();
        PopupManager.Instance.Clear();
        SystemPopupManager.Instance.Clear();
        SimpleLoading.Hide(true);
        App.Step();
        StopServer();
        Web.InMemory = null;
        StartOptions.Current = new();
        BuiltContent.Folder = null;
        _folder.Delete(recursive: true);
    }
}
