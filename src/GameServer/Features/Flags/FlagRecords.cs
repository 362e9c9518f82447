/*
 * Builds the "user_flag_set" record from the player's flags, each under its own key, with its
 * update time cut from milliseconds to whole seconds.
 */
using static GameServer.Records;

namespace GameServer;

/// <summary>The flags as the client reads them.</summary>
static class FlagRecords
{
    [Record("user_flag_set")]
    static JsonObject All(Player player) =>
        Set(
            player.Flags,
            flag => new JsonObject
            {
                ["key"] = flag.Key,
                ["value"] = flag.Value.Value,
                ["updated"] = Text(flag.Value.Updated / 1000),
            }
        );
}
