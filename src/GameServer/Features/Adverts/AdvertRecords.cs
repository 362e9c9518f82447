using static GameServer.Records;

namespace GameServer;

/// <summary>The watched adverts as the client reads them.</summary>
static class AdvertRecords
{
    [Record("ads_info_set")]
    static JsonObject Views(Player player) =>
        Set(
            player.Adverts,
            views => new JsonObject { ["view"] = views.Value.Count, ["last_updated"] = Text(views.Value.Last / 1000) }
        );
}
