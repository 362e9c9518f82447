using System.Net;
using System.Security.Cryptography;
using System.Text;

namespace GameServer;

/// <summary>The notice service: one file of notices for every deploy level, and a stamp that changes with it.</summary>
static class PublicNotices
{
    [WebRoute("GET", "notices/")]
    static WebAnswer Serve(WebCall web)
    {
        var name = web.Request.Path["notices/".Length..].Replace("_stage.", ".").Replace("_dev.", ".");
        // The server's address and the dates are part of the file, so new ones bring a new stamp and no client keeps the old.
        var firstDay = EventRun.FirstDayOfRound(web.Call.Tables["server_event_plan"].First(), web.Call.Now);
        var notices = Pages.Find(web, "notices/static.json") is { } file
            ? File.ReadAllText(file)
                .Replace(Content.Tables.Server, web.Call.Tables.Address.ToString())
                .Replace("{first_day}", Records.Date(Records.StartOf(firstDay)))
                .Replace("{second_day}", Records.Date(Records.StartOf(firstDay + 1)))
            : "{}";
        return name switch
        {
            "static.json" => WebAnswer.Text(notices, "application/json"),
            "version.json" => WebAnswer.Json(new JsonObject { ["updated"] = StampOf(notices) }),
            _ => WebAnswer.Empty(HttpStatusCode.NotFound),
        };
    }

    static string StampOf(string text) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)).AsSpan(0, 8));
}
