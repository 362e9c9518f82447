using static GameServer.Records;

namespace GameServer;

/// <summary>The items as the client reads them. One that is used up stays, at count 0.</summary>
static class ItemRecords
{
    [Record("item_set")]
    static JsonObject Items(Call call) =>
        Set(
            call.Player.Items,
            item => new JsonObject
            {
                ["item_id"] = item.Key,
                ["count"] = item.Value.Count,
                ["expire_at"] = item.Value.End(call.Clock),
            }
        );
}
