namespace GameServer;

/// <summary>A box for coins that holds one booster. While the player has one, the next box is cheaper and takes its place.</summary>
static class RandomBox
{
    public const int Wheel = 5;

    /// <summary>item_attr gives a booster back, in the batch that buys the next box. Nobody gains an item by it.</summary>
    [Api("item/attr")]
    public static void SetItem(Call call)
    {
        call.Answer.Show("item_set");
        var id = call.Number("item_id");
        if (
            !call.Player.Items.TryGetValue(id, out var item)
            || !call.Object("item_attr").TryGetValue("count", out var count)
            || !long.TryParse(count.ToString(), out var left)
            || left < 0
            || left > item.Count
        )
            throw new Refusal(ErrorCode.BadRequest, $"the count of item {id} can only be lowered");
        call.Player.HasReturnedBooster |= item.Count > 0 && left == 0 && Boosters(call).Contains(id);
        item.Count = left;
    }

    public static void Open(Call call)
    {
        var held = Boosters(call).Select(call.Player.Items.GetValueOrDefault).OfType<Item>().ToList();
        var asksAgain = call.Object("condition").TryGetValue("last_item", out var last) && last.ToString() != "0";
        var again = asksAgain && (call.Player.HasReturnedBooster || held.Any(booster => booster.Count > 0));
        Goods.Pay(
            call,
            0,
            again ? call.Tables.System("randombox_rebuy_cost", 800) : call.Tables.System("randombox_buy_cost", 1500)
        );
        held.ForEach(booster => booster.Count = 0);
        call.Player.HasReturnedBooster = false;

        Goods.Reward(call, Roulette.Draw(call, Wheel), "roulette/randombox");
    }

    static IEnumerable<int> Boosters(Call call) =>
        Roulette.Prizes(call, Wheel).Select(prize => Goods.Parse(prize.Text("item_ids")).SubId);
}
