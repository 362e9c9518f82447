using GameServer.Content;

namespace GameServer;

/// <summary>Rewards for watched videos, within each placement's views a day and its cool time.</summary>
static class Adverts
{
    const int Interstitial = 2;

    /// <summary>The count of views starts again each day.</summary>
    [Api("ads")]
    public static void Show(Call call)
    {
        foreach (var views in call.Player.Adverts.Values)
            if (Records.Day(call.Clock.Past(views.Last)) != Records.Day(call.Now))
                views.Count = 0;
        call.Answer.Show("ads_info_set");
    }

    [Api("ads/reward")]
    public static void Reward(Call call)
    {
        Show(call);
        var placement = call.Number("placement");
        var row = FindVideo(call, placement);
        if (!call.Player.Adverts.TryGetValue(placement, out var views))
            call.Player.Adverts[placement] = views = new AdvertViews();
        if (views.Count >= row.Number("view_per_day"))
            throw new Refusal(ErrorCode.NothingToClaim, $"the adverts of placement {placement} are used up today");
        // In whole seconds, as the client is told.
        if (call.Now / 1000 - call.Clock.Past(views.Last) / 1000 < row.Number("cool_time"))
            throw new Refusal(ErrorCode.NothingToClaim, $"placement {placement} is in its cool time");
        views.Count++;
        views.Last = call.Now;
        if (row.Text("reward") is { Length: > 0 } goods)
            Goods.Reward(call, goods, $"ads/rwd/{placement}");
        else
            views.Unspent++;
    }

    /// <summary>A placement without goods pays with a free turn at an event, which that event takes here.</summary>
    public static void Spend(Call call, int placement)
    {
        if (call.Player.Adverts.GetValueOrDefault(placement) is not { Unspent: > 0 } views)
            throw new Refusal(ErrorCode.NothingToClaim, $"no video of placement {placement} was watched");
        views.Unspent--;
        call.Answer.Show("ads_info_set");
    }

    static Row FindVideo(Call call, int placement) =>
        call.Tables.Find("ads_placement", "placement", placement) is { } row && row.Number("type") != Interstitial
            ? row
            : throw new Refusal(ErrorCode.BadRequest, $"there is no video placement {placement}");
}
