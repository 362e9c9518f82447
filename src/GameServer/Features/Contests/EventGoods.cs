namespace GameServer;

/// <summary>What side games are played with: lures, dice, juice and the like. In tables they are the goods "15:sub id:count".</summary>
static class EventGoods
{
    [Api("contest/item")]
    static void Show(Call call) => call.Answer.Show("contest_item_set");

    [GoodsKind(15)]
    public static void Give(Call call, int subId, int count)
    {
        call.Player.EventGoods[subId] = call.Player.EventGoods.GetValueOrDefault(subId) + count;
        Show(call);
    }

    public static void Spend(Call call, int subId, int count)
    {
        var held = call.Player.EventGoods.GetValueOrDefault(subId);
        if (count < 0 || held < count)
            throw new Refusal(ErrorCode.NotEnoughItems, $"{count} of event good {subId} asked for, {held} there");
        Give(call, subId, -count);
    }

    /// <summary>Everybody starts a season alike: what is left of the sub ids in the contest's column "goods" is gone.</summary>
    public static void Clear(Call call, Contest contest)
    {
        foreach (var subId in contest.Rules.Text("goods").Split(',', StringSplitOptions.RemoveEmptyEntries))
            call.Player.EventGoods[int.Parse(subId)] = 0;
        Show(call);
    }
}
