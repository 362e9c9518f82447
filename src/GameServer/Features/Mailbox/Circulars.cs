/*
 * Mails the due rows of a table after the first clear of a stage and at login, with CircularsSent
 * keeping a row from going out twice.
 */
namespace GameServer;

/// <summary>The letters of the table "server_letter": each player gets each of them once.</summary>
static class Circulars
{
    [Hook]
    static void SendForStage(Call call, StagePlayed played)
    {
        if (played.Type == ClearType.First)
            Send(call, row => row.Number("season") == played.Season && row.Number("stage") == played.Stage);
    }

    [Hook]
    static void SendForDay(Call call, LoggedIn loggedIn)
    {
        // The day of creation counts as day 1.
        var today = Records.Day(call.Now) - Records.Day(call.Clock.Past(call.Player.Created)) + 1;
        // Earlier days are due as well, which makes up for days without a login. A row without a
        // day is left to the stage hook.
        Send(call, row => row.Number("day", missing: int.MaxValue) <= today);
    }

    static void Send(Call call, Func<Row, bool> isDue)
    {
        foreach (var row in call.Tables["server_letter"].Where(isDue))
        {
            if (!call.Player.CircularsSent.Add(row.Number("id")))
                continue;
            var letter = Mailbox.Send(call, call.Player, row.Text("item_ids"), row.Number("m_type"));
            if (row.Text("details") is { Length: > 0 } details)
                letter.Details = JsonNode.Parse(details)!.AsObject();
        }
    }
}
