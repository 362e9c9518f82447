/*
 * Builds the client's purchase statistics from Player.Payments, which AcceptPayment fills, and
 * cuts the first purchase's time from milliseconds to whole seconds: 1999 becomes 1.
 */
using static GameServer.Records;

namespace GameServer;

/// <summary>The purchases for money as the client reads them.</summary>
static class ShopRecords
{
    [Record("payment_stats_total_set")]
    static JsonObject Payments(Player player) =>
        Set(
            player.Payments,
            purchases => new JsonObject
            {
                ["payment_id"] = Text(purchases.Key),
                ["cnt"] = Text(purchases.Value.Count),
                ["created"] = Text(purchases.Value.First / 1000),
            }
        );
}
