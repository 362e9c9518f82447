/*
 * Builds the account's two records from a player. Handlers only name them in Answer.Show; they are
 * read when the answer is written.
 */
using static GameServer.Records;

namespace GameServer;

/// <summary>The account and its balances as the client reads them.</summary>
static class AccountRecords
{
    /// <summary>
    /// The status goes out as its number, 6 for a requested deletion.
    /// </summary>
    [Record("user_info")]
    static JsonObject Info(Player player) =>
        new()
        {
            ["id"] = Text(player.Id),
            ["platform_id"] = player.PlatformId,
            ["device_id"] = player.DeviceId,
            ["status"] = Text((int)player.Status),
            ["created"] = Date(player.Created),
            ["updated"] = Date(player.Updated),
        };

    /// <summary>
    /// Balances go out as numbers but payments through Text; stars are counted at each reading.
    /// </summary>
    [Record("user_attr")]
    static JsonObject Balances(Player player) =>
        new()
        {
            ["coin"] = player.Coin,
            ["cash"] = player.Cash,
            ["heart"] = player.Heart,
            ["heart_last_changed"] = player.HeartLastChanged,
            ["pay_count"] = Text(player.PayCount),
            ["pay_total"] = Text(player.PayTotal),
            ["last_paid"] = Text(player.LastPaid),
            ["star"] = player.CountStars(),
        };
}
