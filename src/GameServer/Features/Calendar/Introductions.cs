namespace GameServer;

/// <summary>
/// The first hour belongs to play. A new player meets the events one after the other: the end of a stage brings the next, once they
/// have reached its "from_stage". So does a player who comes back after a long absence, and finds only gifts at first.
/// </summary>
static class Introductions
{
    [Hook]
    static void Begin(Call call, Registered _) => Begin(call);

    [Hook]
    static void BeginAgain(Call call, CameBack _) => Begin(call);

    static void Begin(Call call)
    {
        if (call.Options is { IntroducesEvents: true, HoldsAllEvents: false })
            call.Player.MetRuns = [];
    }

    /// <summary>
    /// Whoever has bought an offer or joined a contest goes on with it. The planner gives its stamps by itself, so it takes no turn among
    /// the others.
    /// </summary>
    public static bool HasMet(Player player, EventRun run) =>
        player.MetRuns is not { } met
        || run.FromStage == 0
        || met.Contains(run.Id)
        || run.Kind == EventKind.WeeklyPlanner && run.FromStage <= Reached(player)
        || player.Offers.ContainsKey((int)run.Kind)
        || player.Contests.GetValueOrDefault(run.Kind)?.Season == run.Season;

    /// <summary>For what goes on between the runs of its kind, too.</summary>
    public static bool IsTooEarly(Call call, EventKind kind) =>
        call.Player.MetRuns is not null && Reached(call.Player) < call.Tables.Calendar.FromStage(kind);

    [Hook]
    static void IntroduceNext(Call call, StagePlayed played)
    {
        if (call.Player.MetRuns is null)
            return;

        // The next stage opens only with a later call of the same request.
        var opened = played.Type == ClearType.First ? played.Stage + 1 : 1;
        var reached = Math.Max(opened, Reached(call.Player));
        var next = Waiting(call).Select(run => run.FromStage).DefaultIfEmpty().Min();
        var isBeginnerNoMore = opened == reached && opened == call.Tables.Calendar.LastFromStage + 1;
        IntroduceUpTo(call, isBeginnerNoMore ? reached : Math.Min(next, reached), reached);
    }

    /// <summary>A developer's jump over stages brings at once what they would have brought.</summary>
    [Hook]
    static void CatchUp(Call call, StagesSkipped _)
    {
        var reached = Reached(call.Player);
        IntroduceUpTo(call, reached, reached);
    }

    static void IntroduceUpTo(Call call, int fromStage, int reached)
    {
        if (call.Player.MetRuns is not { } met)
            return;
        var known = met.Count;
        met.UnionWith(Waiting(call).Where(run => run.FromStage <= fromStage).Select(run => run.Id));
        var knowsAll = reached >= call.Tables.Calendar.LastFromStage && !Waiting(call).Any();
        if (knowsAll)
            call.Player.MetRuns = null;
        if (knowsAll || met.Count > known)
            call.Answer.Tables.Add(EventCalendar.Table);
    }

    static List<EventRun> Waiting(Call call) =>
        [.. call.Tables.Calendar.Around(call.Now).Where(run => run.IsOpenAt(call.Now) && !HasMet(call.Player, run))];

    static int Reached(Player player) => player.Seasons.Values.Max(season => season.CurrentStage);
}
