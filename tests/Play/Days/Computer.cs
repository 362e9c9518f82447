using GameServer;

namespace Zemvora2.Play.Days;

/// <summary>One player's machine: a data folder, the real server in memory, and the program, which starts and dies on it.</summary>
sealed class Computer : IDisposable
{
    const string MemoryFolder = "/dev/shm";

    readonly string _folder = Path.Combine(
        Directory.Exists(MemoryFolder) ? MemoryFolder : Path.GetTempPath(),
        $"zemvora2-days-{Guid.NewGuid():N}"
    );
    readonly LocalServer _server;
    readonly FirstDownload _download;

    public Computer(int seed, Journal journal, bool isHaunted)
    {
        var luck = new Random(seed);
        Device.UseFolder(_folder);
        Prefs.SetText("device_id", luck.GetHexString(32, lowercase: true));
        _download = new(_folder);
        GameScenes.Register();

        Wire = new(this, journal) { IsHaunted = isHaunted };
        var options = new ServerOptions
        {
            ContentFolder = BuiltContent.Folder,
            Port = null,
            PeopleFile = TestUser.FilePath,
            Clock = Time.Clock,
            Luck = luck,
            Heard = Wire.Hear,
            Log = line => journal.Trace("Server: " + line),
            LogError = line => journal.Fail("the server says: " + line),
        };
        _server = LocalServer.Start(options).Result;
        Web.InMemory = (request, cancel) =>
            _download.Sends(request) ? _download.Send(_server, request, cancel) : Wire.Send(_server, request, cancel);
    }

    public Wire Wire { get; }

    /// <summary>How often the program has ended without warning.</summary>
    public int Kills { get; set; }

    /// <summary>Ends the program without warning, if it runs, and starts it as a build for players.</summary>
    public void Restart(string language)
    {
        _download.Finish();
        Wire.Fares.Waive();
        Prefs.Save(); // as every frame does at its end
        App.Reset();
        Wire.HasFailedSinceStart = false;
        Device.UseFolder(_folder);
        App.Start();
        Corvialta.KzmBuildSettings.Use(JsonNode.Parse("""{"deploy": 3, "serviceGoogleVersion": "1.0.0"}"""));
        StartOptions.Current = new() { Language = language };
        SceneManager.LoadAsync(nameof(ESceneType.TitleScene));
    }

    /// <summary>Comes to the server's record of whoever is logged in, if anyone is.</summary>
    public void Visit(Action<Player> visit)
    {
        if (long.TryParse(ServerModel.Instance.user_id, out var id))
            _server.Visit(id, visit);
    }

    public void Visit(long id, Action<Player> visit) => _server.Visit(id, visit);

    public void Dispose() => Directory.Delete(_folder, recursive: true);
}
