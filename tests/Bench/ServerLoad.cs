/*
 * Measures how fast the server answers when many players ask at the same time. MeasureAsync starts
 * a server on a temporary data folder and makes players that share one HttpClient; they log in and
 * join the contests, play a warm-up, and then play the timed round. Each request goes through Ask,
 * which adds its time to the player's own list, and Play empties that list first, so the figures
 * come from the last round alone.
 */
using System.Diagnostics;
using System.Text.Json;
using Engine;
using GameServer;
using KzmGameService;
using Zemvora2;

namespace Bench;

/// <summary>
/// Players who are in three contests and all ask at once, without a pause, over real connections: each reports a cleared stage
/// with its scores, which has to reach the disk, and then looks at the rankings.
/// </summary>
sealed class ServerLoad(HttpClient http, string device)
{
    const int Players = 50,
        StagesToWarmUp = 10,
        Stages = 40;

    static readonly string _contests = string.Join(
        ',',
        (int)EventKind.Running,
        (int)EventKind.Festival,
        (int)EventKind.Fishing
    );

    readonly List<double> _waits = [];
    /// <summary>
    /// Set by Join from the login's answer and sent as user_id from then on, so Join has to end
    /// before Play begins.
    /// </summary>
    string _id = "";

    public static void Measure() => MeasureAsync().Wait();

    static async Task MeasureAsync()
    {
        using var folder = new TempFolder();
        // Disposal runs backwards: first the client, then the server, and last the folder that the
        // server writes to.
        await using var server = await LocalServer.Start(
            new()
            {
                ContentFolder = BuiltContent.Folder,
                DataFolder = folder.Path,
                HoldsAllEvents = true,
            }
        );
        using var http = new HttpClient { BaseAddress = server.BaseAddress };
        var players = Enumerable.Range(0, Players).Select(number => new ServerLoad(http, $"player{number}")).ToList();
        await Task.WhenAll(players.Select(static player => player.Join()));
        await Task.WhenAll(players.Select(static player => player.Play(StagesToWarmUp)));

        var start = Stopwatch.GetTimestamp();
        await Task.WhenAll(players.Select(static player => player.Play(Stages)));
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        var waits = players.SelectMany(static player => player._waits).Order().ToArray();
        // 50 players with 40 stages of two requests give 4000 waits; in rising order the median is
        // at index 2000 and the slowest hundredth begins at 3960.
        var (median, slowest) = (waits[waits.Length / 2], waits[waits.Length * 99 / 100]);

        Console.WriteLine($"The server with {Players} players in contests");
        Report.Line("requests", Math.Round(waits.Length / seconds), "a second");
        Report.Line("median answer", median, "ms");
        Report.AtMost(10, "slowest hundredth", slowest / median, "x the median");
    }

    async Task Join()
    {
        var login = await Ask("init/v1", ("v_s", "{}"));
        _id = login["user_info"]["id"].Value;
        await Ask("contest/start/v1", ("event_ids", _contests));
    }

    async Task Play(int stages)
    {
        // Drops the waits of logging in, joining and warming up.
        _waits.Clear();
        for (var stage = 0; stage < stages; stage++)
        {
            await Ask("batch/v1", ("batch_list", ClearedStage(score: 1000 + stage)));
            await Ask("contest/group/v1", ("event_ids", _contests));
        }
    }

    static string ClearedStage(int score)
    {
        var result = new
        {
            season = 1,
            stage = 1,
            attr_set = new { score, star_cnt = 3 },
        };
        var points = new { score_set = _contests.Split(',').ToDictionary(static kind => kind, static _ => 10) };
        // The two entries are of different anonymous types, so they go in as objects, and each is
        // written by its runtime type.
        return JsonSerializer.Serialize<object[]>([
            new { api = "stageext/attr/set/v1", args = result },
            new { api = "contest/score/add/v1", args = points },
        ]);
    }

    async Task<JsonNode> Ask(string path, params (string, string)[] parameters)
    {
        var query = RequestForm.Query([("user_id", _id), .. parameters], DateTime.UtcNow.Ticks, device);
        var form = RequestForm.Write(query, RequestForm.KeyTable[0], keyNumber: 0, EMarketKey.a);
        // The time covers sending and reading the whole answer, but neither building the form nor
        // parsing the reply.
        var start = Stopwatch.GetTimestamp();
        using var answer = await http.PostAsync(path, new ByteArrayContent(form));
        var text = await answer.Content.ReadAsStringAsync();
        _waits.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        // A refusal is found in the text of the answer; the exception ends the whole measure.
        if (text.Contains("\"error\":"))
            throw new InvalidOperationException($"{path} is refused: {text}");
        return JsonNode.Parse(text)["data"];
    }
}
