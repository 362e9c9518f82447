using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using GameServer;
using Xunit.Sdk;
using Zemvora2.Play;

namespace Zemvora2.Tests;

/// <summary>
/// The fixture of all tests that need more than a board: a new process with an empty data folder on a simulated clock, and,
/// once the test starts it, the program with the built content beside the real server in memory.
/// </summary>
public abstract partial class GameTest : IDisposable
{
    static ITest? s_user;
    LocalServer? _server;

    protected GameTest()
    {
        if (s_user is not null)
            CleanSlate.Make(); // the last fixture failed in its making, and was not disposed
        App.Start();
        s_user = TestContext.Current.Test;
    }

    internal static bool IsInUse => s_user is not null && s_user == TestContext.Current.Test;

    public TestNetwork Network { get; } = new();

    /// <summary>The time of the game and of the server. Setting it is a jump: no frame runs.</summary>
    public static DateTimeOffset Now
    {
        get => Time.Clock.GetUtcNow();
        set => Time.Clock.Simulate(value);
    }

    public static ServerModel Model => ServerModel.Instance;

    /// <summary>What the log was told in errors.</summary>
    public static IReadOnlyList<string> Errors => LoggedErrors.Texts;

    /// <summary>Where the server keeps its players; usually in memory.</summary>
    protected string? ServerFolder { get; init; }

    /// <summary>Every kind of event is on, as in the gallery.</summary>
    protected bool HoldsAllEvents { get; init; }

    /// <summary>Accounts are new to the events, too, and meet one after the other. Else they have the whole calendar at stage 1.</summary>
    protected bool IntroducesEvents { get; init; }

    static string OwnContent => CleanSlate.Folder + "/content";

    /// <summary>Starts the server, unless it runs, and connects the game with it through <see cref="Network"/>.</summary>
    public LocalServer Serve()
    {
        if (_server is not null)
            return _server;
        var options = new ServerOptions
        {
            ContentFolder = BuiltContent.Folder,
            DataFolder = ServerFolder,
            Port = null,
            PeopleFile = TestUser.FilePath,
            PeopleLanguage = static () => TestUser.Language,
            Clock = Time.Clock,
            Luck = new Random(1),
            AllowsSkipping = true,
            AcceptsStorelessReceipts = true,
            ServesEvent = kind => Network.Events.Contains((EGameEventId)kind),
            HoldsAllEvents = HoldsAllEvents,
            IntroducesEvents = IntroducesEvents,
            LogError = Log.Error,
        };
        var server = Task.Run(() => LocalServer.Start(options)).Result;
        Web.InMemory = (request, cancel) => Network.Send(server, request, cancel);
        return _server = server;
    }

    /// <summary>Puts these rows in the place of a built table, for the game and the server. Comes before the start.</summary>
    public void WriteTable(string name, string rows) => WriteContent($"tables/{name}.json", rows);

    /// <summary>
    /// Prices and prizes are those of Fixture/Tables, so that the game's can be tuned. Rows that are only in the game's tables stay.
    /// Comes before the start.
    /// </summary>
    public void FixPrices()
    {
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Here(), "Tables")))
        {
            var table = Path.GetFileNameWithoutExtension(file);
            var rows = RowsOf(file)
                .Concat(RowsOf(BuiltTable(table)))
                .DistinctBy(static row => $"{row["id"] ?? row["key"]}");
            WriteTable(table, $"[{string.Join(',', rows)}]");
        }
    }

    /// <summary>In contests no rival keeps up with the player. Comes before the start.</summary>
    public void LetRivalsRest()
    {
        foreach (var table in (string[])["contest", "blivbliv_festival_event"])
        {
            var rows = RowsOf(BuiltTable(table));
            foreach (var row in rows)
                row["rival_goes_per_day"] = "0.01-0.01";
            WriteTable(table, $"[{string.Join(',', rows)}]");
        }
    }

    static string BuiltTable(string name) => Path.Combine(BuiltContent.Folder, "tables", $"{name}.json");

    static JsonObject[] RowsOf(string file) => JsonSerializer.Deserialize<JsonObject[]>(File.ReadAllText(file))!;

    static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    /// <summary>Gives both worlds so many stages, whose stars come at 100, 200 and 300 points. Comes before the start.</summary>
    public void WriteStageTables(int stages)
    {
        var rows = Enumerable
            .Range(1, stages)
            .Select(static id =>
                $$"""{"id":{{id}},"stage_id":{{id}},"star_score":"100,200,300","detail_message":-1}"""
            );
        foreach (var table in (string[])["stage_s1", "stage_s2"])
            WriteTable(table, $"[{string.Join(',', rows)}]");
    }

    /// <summary>Adds or replaces a file of the built content, for this test alone.</summary>
    public void WriteContent(string name, string text)
    {
        if (BuiltContent.Folder != OwnContent)
        {
            Links.Mirror(BuiltContent.Folder, OwnContent);
            BuiltContent.Folder = OwnContent;
        }
        var file = Path.Combine(OwnContent, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.Delete(file); // or the text would go through the link
        File.WriteAllText(file, text);
    }

    /// <summary>Nothing of the built content is there but the texts, and what the test writes.</summary>
    protected static void UseEmptyContent()
    {
        Links.Mirror(BuiltContent.Folder + "/locale", OwnContent + "/locale");
        BuiltContent.Folder = OwnContent;
    }

    /// <summary>Ends the program without warning. Its files and the server stay; subscriptions to the <see cref="Broker"/> don't.</summary>
    public static void Kill()
    {
        Prefs.Save(); // as every frame does at its end
        App.Reset();
        Device.UseFolder(Device.DataFolder);
        App.Start();
        UserConfig.Instance.Init();
    }

    public virtual void Dispose()
    {
        s_user = null;
        CleanSlate.Make();
        EndServer();
    }

    /// <summary>The next start of the program starts another.</summary>
    protected void EndServer()
    {
        if (_server is { } server)
            Task.Run(async () => await server.DisposeAsync()).Wait();
        _server = null;
    }
}
