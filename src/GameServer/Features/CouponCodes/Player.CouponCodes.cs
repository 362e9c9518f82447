namespace GameServer;

partial class Player
{
    /// <summary>Rows of "server_coupon".</summary>
    public HashSet<int> CouponCodesUsed { get; set; } = [];
}
