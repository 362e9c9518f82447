namespace GameServer;

/// <summary>A box for coins that holds one booster. While the player has one, the next box is cheaper and takes its place.</summary>
static class RandomBox
{
    const int Event = 5;

    /// <summary>item_attr gives a booster back, in the batch that buys the next box. Nobody gains an item by it.</summary>
    [Api("item/attr")]
    public static void SetItem(Call call)
    {
        call.Answer.Show("item_set");
        int id = call.Number("item_id");
        if (
            !call.Player.Items.TryGetValue(id, out var item)
            || !call.Object("item_attr").TryGetValue("count", out var count)
            || !long.TryParse(count.ToString(), out long left)
            || left < 0
            || left > item.Count
        )
            throw new Refusal(ErrorCode.BadRequest, $"the count of item {id} can only be lowered");
        call.Player.HasReturnedBooster |= item.Count > 0 && left == 0 && Boosters(call).Contains(id);
        item.Count = left;
    }

    [Api("zvroulette/pick")]
    public static void Open(Call call)
    {
        var prizes = Prizes(call);
        if (call.Number("event_id") != Event || prizes.Count == 0)
            throw new Refusal(ErrorCode.BadRequest, "this roulette does not turn now");

        var held = Boosters(call).Select(call.Player.Items.GetValueOrDefault).OfType<Item>().ToList();
        bool asksAgain = call.Object("condition").TryGetValue("last_item", out var last) && last.ToString() != "0";
        bool again = asksAgain && (call.Player.HasReturnedBooster || held.Any(booster => booster.Count > 0));
        Goods.Pay(
            call,
            0,
            again ? call.Tables.System("randombox_rebuy_cost", 800) : call.Tables.System("randombox_buy_cost", 1500)
        );
        held.ForEach(booster => booster.Count = 0);
        call.Player.HasReturnedBooster = false;

        int drawn = Random.Shared.Next(prizes.Sum(prize => prize.Number("rate")));
        var won = prizes.First(prize => (drawn -= prize.Number("rate")) < 0);
        Goods.Reward(call, won.Text("item_ids"), "roulette/randombox");
    }

    static List<Row> Prizes(Call call) =>
        [.. call.Tables["roulette_reward"].Where(row => row.Number("event_id") == Event)];

    static IEnumerable<int> Boosters(Call call) =>
        Prizes(call).Select(prize => Goods.Parse(prize.Text("item_ids")).SubId);
}
