namespace GameServer;

/// <summary>
/// The notices that the title shows: the rows of "server_notice". One that names a contest is news on the contest's first day, for whoever
/// has met the contest and not joined it yet.
/// </summary>
static class Notices
{
    /// <summary>The table in which a client has them: each player's own, made anew whenever it is sent.</summary>
    public const string Table = "notice";

    public static void RenewTable(Tables tables, Player player, long now)
    {
        var rows =
            from line in tables["server_notice"]
            let kind = (EventKind)line.Number("event_id")
            let row = kind == 0 ? line.ToJson() : NewsOf(line, tables.Calendar.Live(kind, now), player, now)
            where row is not null
            select row;
        tables.Replace(Table, new JsonArray([.. rows]));
    }

    static JsonObject? NewsOf(Row line, EventRun? run, Player player, long now)
    {
        if (run is null || Records.Day(run.Start) != Records.Day(now) || !Introductions.HasMet(player, run))
            return null;
        if (player.Contests.GetValueOrDefault(run.Kind)?.Season == run.Season)
            return null;
        var row = line.ToJson();
        row["id"] = run.Id;
        row["market"] = "all";
        row["min_ver"] = "0.0.0";
        row["max_ver"] = "999.999.999";
        row["start_at"] = Records.Date(run.Start);
        row["end_at"] = Records.Date(Records.StartOf(Records.Day(now) + 1) - 1000);
        return row;
    }
}
