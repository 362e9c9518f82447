namespace GameServer;

/// <summary>What the wheels of the table roulette_reward share: their call, and the draw by rate.</summary>
static class Roulette
{
    [Api("zvroulette/pick")]
    static void Pick(Call call)
    {
        var wheel = call.Number("event_id");
        if (wheel == RandomBox.Wheel)
            RandomBox.Open(call);
        else if (wheel == (int)EventKind.SpinBoard)
            SpinBoard.Spin(call);
        else
            TicketRoulette.Roll(call, wheel);
    }

    public static List<Row> Prizes(Call call, int wheel) =>
        [.. call.Tables["roulette_reward"].Where(row => row.Number("event_id") == wheel)];

    /// <summary>The goods of one prize.</summary>
    public static string Draw(Call call, int wheel)
    {
        var prizes = Prizes(call, wheel);
        if (prizes.Count == 0)
            throw new Refusal(ErrorCode.BadRequest, "this roulette does not turn now");
        return Draw(call, prizes).Text("item_ids");
    }

    /// <summary>One of the rows, by their "rate".</summary>
    public static Row Draw(Call call, List<Row> prizes) => call.Draw(prizes, "rate");
}
