using System.Globalization;

namespace GameServer;

/// <summary>Codes that a player types in for a gift. A wrong one is no refused request: the answer's result says what is wrong.</summary>
static class CouponCodes
{
    enum Result
    {
        Redeemed = 200,
        Unknown = 400,
        Used = 502,
        Expired = 503,
    }

    [Api("coupon/use")]
    static void Use(Call call)
    {
        var result = Redeem(call, call.Text("coupon_code"));
        call.Answer.Results["coupon_result"] = new JsonObject { ["result"] = Records.Text((int)result) };
    }

    static Result Redeem(Call call, string typed)
    {
        var rows = call.Tables["server_coupon"]
            .Where(row => row.Text("code").Equals(typed.Trim(), StringComparison.OrdinalIgnoreCase))
            .ToList();
        if (rows is not [var coupon, ..])
            return Result.Unknown;
        if (call.Player.CouponCodesUsed.Contains(coupon.Number("id")))
            return Result.Used;
        if (HasExpired(coupon, call.Now))
            return Result.Expired;

        call.Player.CouponCodesUsed.Add(coupon.Number("id"));
        // The client looks for the reward by the code as it was typed.
        Goods.Reward(call, coupon.Text("item_ids"), $"coupon/{typed}");
        return Result.Redeemed;
    }

    static bool HasExpired(Row coupon, long now)
    {
        if (coupon.Text("end_at") == "")
            return false;
        var today = DateTimeOffset.FromUnixTimeMilliseconds(now).ToOffset(Records.TimeZone).Date;
        return today > DateTime.Parse(coupon.Text("end_at"), CultureInfo.InvariantCulture);
    }
}
