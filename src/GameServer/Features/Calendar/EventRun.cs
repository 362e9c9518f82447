using System.Text.Json;

namespace GameServer;

/// <summary>A line of the plan in one round: what a client knows as a row of "game_event". Times are unix milliseconds.</summary>
sealed class EventRun(Row line, int round, Tables tables)
{
    const long Second = 1000,
        Day = 86_400_000;

    /// <summary>Round 0 began on a Monday, at midnight in the game's time zone.</summary>
    static readonly long FirstRound = new DateTimeOffset(
        1970,
        1,
        5,
        0,
        0,
        0,
        Records.TimeZone
    ).ToUnixTimeMilliseconds();

    public int Id => round * 1000 + line.Number("id");
    public EventKind Kind => (EventKind)line.Number("event_id");
    public bool IsContest => line.Number("contest_id") > 0;

    /// <summary>The number of the hour in which it starts, so that no change of the plan brings an old season back.</summary>
    public int Season => (int)(Start / (3600 * Second));

    public long Start => FirstRound + round * RoundLength(line) + line.Number("start") * Second;

    /// <summary>A new player meets it from this stage on, in either world; see <see cref="Introductions"/>.</summary>
    public int FromStage => line.Number("from_stage");

    /// <summary>When play ends; a contest pays from then on.</summary>
    public long RewardAt => Start + line.Number("play") * Second;
    public long End => RewardAt + line.Number("reward") * Second;

    /// <summary>The connected data id of this round, or 0.</summary>
    public int SettingsId =>
        line.Text("conn_data_ids").Split(',') is var ids && int.TryParse(ids[Math.Abs(round) % ids.Length], out var id)
            ? id
            : 0;

    /// <summary>Its row in the table that the plan names under "settings".</summary>
    public Row Settings =>
        tables.Find(line.Text("settings"), "id", SettingsId)
        ?? throw new InvalidDataException($"the plan names no settings row for {Kind}");

    /// <summary>The extra settings of its line, such as "multiple".</summary>
    public Row Etc => new(JsonElement.Parse(line.Text("etc")));

    /// <summary>Until when a contest takes new players.</summary>
    public long JoinEnd => RewardAt - Etc.Number("attendance_end_at") * Second;

    /// <summary>A player who hears of it now can still take part.</summary>
    public bool IsOpenAt(long time) => Start <= time && time <= (IsContest ? JoinEnd : End);

    public static int RoundAt(Row line, long time) => (int)Math.Floor((double)(time - FirstRound) / RoundLength(line));

    /// <summary>The number of the day on which a line's present round began.</summary>
    public static long FirstDayOfRound(Row line, long now) =>
        Records.Day(FirstRound + RoundAt(line, now) * RoundLength(line));

    public JsonObject ToTableRow()
    {
        var etc = JsonNode.Parse(line.Text("etc"))!;
        if (IsContest)
            etc["reward_at"] = line.Number("reward");
        return new JsonObject
        {
            ["id"] = Id,
            ["event_id"] = (int)Kind,
            ["name"] = line.Text("name"),
            ["contest_id"] = line.Number("contest_id"),
            ["banner_order"] = line.Number("banner_order"),
            ["season"] = Season,
            ["event_world"] = line.Number("event_world"),
            ["conn_data_id"] = Records.Text(SettingsId),
            ["market"] = "all",
            ["start_at"] = Records.Date(Start),
            ["end_at"] = Records.Date(End),
            ["min_ver"] = "0.0.0",
            ["max_ver"] = "999.999.999",
            ["etc"] = etc.ToJsonString(),
        };
    }

    static long RoundLength(Row line) => line.Number("round_days") * Day;
}
