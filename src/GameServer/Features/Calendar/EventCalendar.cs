namespace GameServer;

/// <summary>The calendar of events. It never runs out, since its plan repeats: see content/tables/events/README.md.</summary>
sealed class EventCalendar(Tables tables, Func<EventKind, bool> isServed)
{
    /// <summary>The table in which a client has it: each player's own, made anew whenever it is sent.</summary>
    public const string Table = "game_event";

    /// <summary>A client gets its tables only when it starts, so they reach weeks ahead.</summary>
    const int RoundsAhead = 3;

    /// <summary>The round before is still running out, and offers that were bought in it still pay.</summary>
    const int RoundsBack = 1;

    /// <summary>The first line of each kind is on for its whole round.</summary>
    public bool HoldsAllEvents { get; set; }

    /// <summary>The run of a kind that is on now, its reward time included; null when there is none.</summary>
    public EventRun? Live(EventKind kind, long now) =>
        Around(now).FirstOrDefault(run => run.Kind == kind && run.Start <= now && now <= run.End);

    /// <summary>The same for the call's player: null also while they haven't met it.</summary>
    public EventRun? Live(EventKind kind, Call call) =>
        Live(kind, call.Now) is { } run && Introductions.HasMet(call.Player, run) ? run : null;

    /// <summary>The run of a kind that is on now for the player, for a call that makes no sense without one.</summary>
    public EventRun Require(EventKind kind, Call call) =>
        Live(kind, call) ?? throw new Refusal(ErrorCode.EventClosed, $"{kind} is not on now");

    /// <summary>The first run of a kind that starts after a moment.</summary>
    public EventRun? Next(EventKind kind, long now) =>
        Around(now).Where(run => run.Kind == kind && run.Start > now).MinBy(run => run.Start);

    /// <summary>The stage from which on a new player meets events of this kind.</summary>
    public int FromStage(EventKind kind) =>
        tables.Find("server_event_plan", "event_id", (int)kind)?.Number("from_stage") ?? 0;

    /// <summary>The stage at which a new player has met them all.</summary>
    public int LastFromStage =>
        tables["server_event_plan"].Select(line => line.Number("from_stage")).DefaultIfEmpty().Max();

    /// <summary>The runs of the last round, of this one and of those ahead.</summary>
    public IEnumerable<EventRun> Around(long now) => HoldsAllEvents ? AllAtOnce(now) : AsPlanned(now);

    IEnumerable<EventRun> AllAtOnce(long now) =>
        tables["server_event_plan"].DistinctBy(line => line.Number("event_id")).Select(line => Held(line, now));

    /// <summary>The spin board has missions only for the days of its play, so it is repeated instead of stretched.</summary>
    EventRun Held(Row line, long now)
    {
        var round = EventRun.RoundAt(line, now);
        var stretched = line.With("start", 0).With("play", line.Number("round_days") * 86_400);
        var wholeRound = new EventRun(stretched, round, tables);
        if (wholeRound.Kind != EventKind.SpinBoard)
            return wholeRound;

        var secondsGone = (int)((now - wholeRound.Start) / 1000);
        return new EventRun(line.With("start", secondsGone - secondsGone % line.Number("play")), round, tables);
    }

    IEnumerable<EventRun> AsPlanned(long now) =>
        from line in tables["server_event_plan"]
        where isServed((EventKind)line.Number("event_id"))
        from round in Enumerable.Range(EventRun.RoundAt(line, now) - RoundsBack, RoundsBack + 1 + RoundsAhead)
        select new EventRun(line, round, tables);

    public void RenewTable(Player player, long now)
    {
        var runs = Around(now).Where(run => Introductions.HasMet(player, run)).OrderBy(run => run.Id);
        tables.Replace(Table, new JsonArray([.. runs.Select(run => run.ToTableRow())]));
    }
}
