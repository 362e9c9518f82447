namespace GameServer;

/// <summary>Rewards for watched adverts. The count of views starts again each day.</summary>
static class Adverts
{
    [Api("ads")]
    public static void Show(Call call)
    {
        foreach (var (placement, views) in call.Player.Adverts)
            if (Records.Day(views.Last) != Records.Day(call.Now))
                views.Count = 0;
        call.Answer.Show("ads_info_set");
    }

    [Api("ads/reward")]
    public static void Reward(Call call)
    {
        Show(call);
        int placement = call.Number("placement");
        if (call.Tables.Find("ads_placement", "placement", placement) is not { } row)
            throw new Refusal(ErrorCode.BadRequest, $"there is no advert placement {placement}");
        if (!call.Player.Adverts.TryGetValue(placement, out var views))
            call.Player.Adverts[placement] = views = new AdvertViews();
        if (views.Count >= row.Number("view_per_day"))
            throw new Refusal(ErrorCode.NothingToClaim, $"the adverts of placement {placement} are used up today");
        views.Count++;
        views.Last = call.Now;
        Goods.Reward(call, row.Text("reward"), $"ads/rwd/{placement}");
    }
}
