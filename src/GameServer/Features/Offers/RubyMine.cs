namespace GameServer;

/// <summary>The ruby mine pays a step for each stage of space that is cleared for the first time after its purchase.</summary>
static class RubyMine
{
    const long Day = 86_400_000;
    const int LongestProgress = 200;

    /// <summary>Is shown at a stage that is not cleared yet; the others after a clear.</summary>
    const int OfferWhenStuck = 3;

    public static Offer OfferOf(Call call, EventRun run, int product)
    {
        if (Bought(call) is { } last && IsRunning(call, last))
            throw Offers.NotOnSale("is a ruby mine, and one still runs");
        var rows = call.Tables["ruby_mine"]
            .Where(row => row.Number("conn_id") == run.SettingsId && row.Number("payment_standard_id") == product);
        if (rows.ToList() is not [var row, ..])
            throw Offers.NotOnSale("is no ruby mine of this season");

        // The client says where it was bought afterwards; if it never gets to that, this stands.
        var current = call.Player.Seasons[Season.Space].CurrentStage;
        if (row.Number("max_step") > call.Tables.LastStage(Season.Space) - current + 1)
            throw Offers.NotOnSale("pays for more new stages than there are left");
        var stage = row.Number("offer") == OfferWhenStuck ? current : current - 1;
        var place = new JsonObject
        {
            ["ss"] = Season.Space,
            ["ep"] = Season.EpisodeOf(stage),
            ["st"] = stage,
        };
        return new Offer
        {
            Kind = run.Kind,
            Season = run.Season,
            OfferId = row.Number("offer"),
            RewardGroup = row.Number("group_id"),
            MostSteps = row.Number("max_step"),
            Days = run.Etc.Number("expire_day"),
            FirstStage = current,
            Progress = place.ToJsonString(),
        };
    }

    [Api("zvevent/offer/set/progress")]
    static void KeepProgress(Call call)
    {
        Limits.Check(call.Text("progress").Length, LongestProgress, "characters of an offer's progress");
        if (call.Number("event_id") != (int)EventKind.RubyMine || Bought(call) is not { } mine)
            throw new Refusal(ErrorCode.BadRequest, "no ruby mine was bought");
        mine.Progress = call.Text("progress");
        call.Answer.Show(Offers.RecordNames);
    }

    public static int? DueStep(Call call, Offer mine)
    {
        var cleared = call.Player.Seasons[Season.Space].CurrentStage - mine.FirstStage;
        return IsRunning(call, mine) && mine.LastStep() < cleared ? mine.LastStep() + 1 : null;
    }

    static Offer? Bought(Call call) => call.Player.Offers.GetValueOrDefault((int)EventKind.RubyMine);

    /// <summary>The client lets it run for the hours of the time zone longer, so the server does.</summary>
    static bool IsRunning(Call call, Offer mine) =>
        mine.LastStep() < mine.MostSteps
        && call.Now <= call.Clock.Since(mine.Bought) + mine.Days * Day + (long)Records.TimeZone.TotalMilliseconds;
}
