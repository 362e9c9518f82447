/*
 * Sets up a temporary folder with tables, a cdn file and a locale, and starts servers on it that
 * take their time from this object. Start runs the main server on Data and replaces the one
 * before, while StartOther runs a further one on a folder of the caller's choice. The servers
 * share the content, the clock and the two log lists. Time stands still until Move advances it and
 * rings the timers that are due. Disposing stops the main server and deletes the folder with
 * everything in it.
 */
using System.Text.Json.Nodes;

namespace GameServer.Tests;

/// <summary>A server with a little content, a clock that can be moved, and a data folder that outlives a restart.</summary>
sealed class TestServer : TimeProvider, IAsyncDisposable
{
    const int Stages = 40;

    readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("server-");
    DateTimeOffset _now = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);
    readonly List<TestTimer> _timers = [];
    LocalServer? _server;

    public TestServer()
    {
        // Tests count on these amounts: 3:11:3 gives a new player three of item 11, and package 1
        // adds two more with 3:11:2.
        WriteTable(
            "systems",
            """[{"key":"heart_time","value":"900"},{"key":"heart_max","value":"5"},{"key":"register_item_ids","value":"1:0:100,2:0:5000,3:11:3"}]"""
        );
        WriteTable(
            "stage_s1",
            Rows(stage => new JsonObject
            {
                ["id"] = stage,
                ["stage_id"] = stage,
                ["star3_reward"] = "3:11:1",
            })
        );
        WriteTable("stage_s2", Rows(stage => new JsonObject { ["id"] = stage, ["stage_id"] = stage }));
        WriteTable(
            "stage_reward",
            """[{"id":1,"clear_type":0,"item_ids":"2:0:1"},{"id":2,"clear_type":1,"item_ids":"2:0:10"},{"id":3,"clear_type":2,"item_ids":"2:0:20"},{"id":4,"clear_type":3,"item_ids":"2:0:50"}]"""
        );
        WriteTable("star_level", """[{"id":1,"exp":1},{"id":2,"exp":100}]""");
        WriteTable("item", """[{"id":11},{"id":26,"value":30}]""");
        WriteTable(
            "item_package",
            """[{"id":1,"category":11,"item_ids":"3:11:2","cash":30},{"id":2,"category":23,"item_ids":"3:11:5","coin":100},{"id":3,"category":1,"item_ids":"3:26:1","coin":10},{"id":4,"category":24,"item_ids":"3:11:5","coin":100},{"id":5,"category":20,"item_ids":"3:11:2"}]"""
        );
        WriteTable("message", """[{"id":1,"item_ids":"5:0:1"}]""");
        WriteTable("cdn_url", """[{"id":1,"file_key":"popup","file_ver":3,"file_size":1}]""");
        Write("cdn/popup_3", "0123456789");
        Write("locale/ko.json", """{"A":"가"}""");
    }

    public string Data => Path.Combine(_folder.FullName, "data");
    public string Language { get; set; } = "en";
    public bool AllowsSkipping { get; init; }
    public bool AcceptsStorelessReceipts { get; init; }
    public List<string> Log { get; } = [];
    public List<string> Errors { get; } = [];

    public override DateTimeOffset GetUtcNow() => _now;

    /// <summary>
    /// The clock jumps before any timer rings, so callbacks see the final time and not their own
    /// due time. FindAll makes a list of its own, because ringing removes from _timers and a
    /// callback may add to it. A timer created by a callback waits for the next Move, even if it is
    /// due at once.
    /// </summary>
    public void Move(int seconds)
    {
        _now = _now.AddSeconds(seconds);
        foreach (var timer in _timers.FindAll(timer => timer.Due <= _now))
            timer.Ring();
    }

    /// <summary>Rings when the test's clock has come so far.</summary>
    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        // The period is not used: a timer rings once and is gone.
        var timer = new TestTimer(this, _now + dueTime, () => callback(state));
        _timers.Add(timer);
        return timer;
    }

    /// <summary>
    /// Records compare by value, but each timer has a callback of its own, so Remove takes out
    /// exactly this one.
    /// </summary>
    sealed record TestTimer(TestServer Clock, DateTimeOffset Due, Action Callback) : ITimer
    {
        public void Ring()
        {
            // Removed before the callback, so that it cannot ring again in a later Move.
            Clock._timers.Remove(this);
            Callback();
        }

        /// <summary>
        /// Answers that the timer was not changed; whoever wants another ring has to create a new
        /// one.
        /// </summary>
        public bool Change(TimeSpan dueTime, TimeSpan period) => false;

        public void Dispose() => Clock._timers.Remove(this);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }

    public async Task<LocalServer> Start(int? port = null)
    {
        // The old server must let go of the data folder first, since a second one on it is
        // refused. The players stay on the disk for the next.
        if (_server != null)
            await _server.DisposeAsync();
        return _server = await LocalServer.Start(Options(Data) with { Port = port });
    }

    /// <summary>A second server with the same content and clock.</summary>
    public Task<LocalServer> StartOther(string data) => LocalServer.Start(Options(data));

    public void WriteTable(string name, string rows) => Write($"tables/{name}.json", rows);

    /// <summary>The platform's made-up people. Without any the server plays nobody.</summary>
    public void WritePeople(string people) => Write("people.json", people);

    /// <summary>
    /// The server goes first because it works in this folder. Servers from StartOther belong to the
    /// caller and must be disposed before this.
    /// </summary>
    public async ValueTask DisposeAsync()
    {
        if (_server != null)
            await _server.DisposeAsync();
        _folder.Delete(recursive: true);
    }

    /// <summary>
    /// The language is passed as a function, so a test can change it while a server runs. The two
    /// switches are read when a server starts.
    /// </summary>
    ServerOptions Options(string data) =>
        new()
        {
            ContentFolder = _folder.FullName,
            DataFolder = data,
            PeopleFile = Path.Combine(_folder.FullName, "people.json"),
            Port = null,
            Clock = this,
            PeopleLanguage = () => Language,
            AllowsSkipping = AllowsSkipping,
            AcceptsStorelessReceipts = AcceptsStorelessReceipts,
            Log = Log.Add,
            LogError = Errors.Add,
        };

    /// <summary>
    /// Names may contain folders, as in locale/ko.json, which are made when missing. An existing
    /// file is overwritten.
    /// </summary>
    void Write(string name, string text)
    {
        var file = Path.Combine(_folder.FullName, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>
    /// Calls row with 1 to 40, so the ids of the stages have no gaps.
    /// </summary>
    static string Rows(Func<int, JsonNode> row) =>
        new JsonArray([.. Enumerable.Range(1, Stages).Select(row)]).ToJsonString();
}
