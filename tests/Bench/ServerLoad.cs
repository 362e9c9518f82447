using System.Diagnostics;
using Engine;
using GameServer;
using KzmGameService;
using Zemvora2;

namespace Bench;

/// <summary>Players who all ask at once over real connections; every request changes something that has to reach the disk.</summary>
static class ServerLoad
{
    const int Players = 50,
        RequestsEach = 100;

    /// <summary>Requests that the server answers in a second, and how long the slowest hundredth waits at least.</summary>
    public static async Task<(double PerSecond, double SlowestMilliseconds)> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("bench-");
        try
        {
            await using var server = await LocalServer.Start(
                new() { ContentFolder = BuiltContent.Folder, DataFolder = folder.FullName }
            );
            using var http = new HttpClient { BaseAddress = server.BaseAddress };
            await Task.WhenAll(Enumerable.Range(0, Players).Select(player => Play(http, player, requests: 10))); // the compiler improves what runs often
            var start = Stopwatch.GetTimestamp();
            var waits = (
                await Task.WhenAll(Enumerable.Range(0, Players).Select(player => Play(http, player, RequestsEach)))
            )
                .SelectMany(times => times)
                .Order()
                .ToArray();
            return (waits.Length / Stopwatch.GetElapsedTime(start).TotalSeconds, waits[waits.Length * 99 / 100]);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    static async Task<List<double>> Play(HttpClient http, int player, int requests)
    {
        var device = $"player{player}";
        var login = await Ask(http, device, "init/v1", ("v_s", "{}"));
        var id = JsonNode.Parse(login)["data"]["user_info"]["id"].Value;
        var waits = new List<double>();
        for (var i = 0; i < requests; i++)
        {
            var start = Stopwatch.GetTimestamp();
            await Ask(http, device, "userflag/update/v1", ("user_id", id), ("key", "COUNT"), ("value", $"{i}"));
            waits.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return waits;
    }

    static async Task<string> Ask(HttpClient http, string device, string path, params (string, string)[] parameters)
    {
        var query = RequestForm.Query(parameters, DateTime.UtcNow.Ticks, device);
        var form = RequestForm.Write(query, RequestForm.KeyTable[0], keyNumber: 0, EMarketKey.a);
        using var answer = await http.PostAsync(path, new ByteArrayContent(form));
        return await answer.Content.ReadAsStringAsync();
    }
}
