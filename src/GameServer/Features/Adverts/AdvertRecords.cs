/*
 * Turns the player's advert views into a set by placement.
 */
using static GameServer.Records;

namespace GameServer;

/// <summary>The watched adverts as the client reads them.</summary>
static class AdvertRecords
{
    /// <summary>
    /// Milliseconds become whole seconds, rounded down as in Adverts.Reward, so both sides count
    /// the cool time alike.
    /// </summary>
    [Record("ads_info_set")]
    static JsonObject Views(Call call) =>
        Set(
            call.Player.Adverts,
            views => new JsonObject
            {
                ["view"] = views.Value.Count,
                ["last_updated"] = Text(call.Clock.Past(views.Value.Last) / 1000),
                ["unspent"] = views.Value.Unspent,
            }
        );
}
