/*
 * Turns the player's Kitchen into the records that Bakery.Show names. They are read when the
 * answer is written, so they hold what the same request has just changed.
 */
using static GameServer.Records;

namespace GameServer;

static class BakeryRecords
{
    /// <summary>
    /// The count adds up the history, so it starts again with each joined season. Never having
    /// taken the free set is told as an empty text, not as 0.
    /// </summary>
    [Record("bakery_info")]
    static JsonObject Info(Call call)
    {
        var kitchen = call.Player.Kitchen;
        var freeTaken = call.Clock.Past(kitchen.FreeTakenAt) / 1000;
        return new()
        {
            ["complete_count"] = Text(kitchen.History.Values.Sum(baked => baked.Count)),
            ["free_received"] = freeTaken == 0 ? "" : Text(freeTaken),
        };
    }

    /// <summary>
    /// An oven's position is the oven_id that the cooking calls take, so empty ones stay in the
    /// list with recipe 0.
    /// </summary>
    [Record("bakery_oven_list")]
    static JsonArray Ovens(Call call) =>
        new([
            .. call.Player.Kitchen.Ovens.Select(oven => new JsonObject
            {
                ["cook_id"] = Text(oven.Recipe),
                ["end"] = Text(Bakery.EndOf(call, oven)),
            }),
        ]);

    /// <summary>Names every recipe, since a client keeps the entries of the last season until they are replaced.</summary>
    [Record("bakery_history_set")]
    static JsonObject History(Call call) =>
        Set(
            call.Tables["bakery_cook_data"]
                .Select(recipe => recipe.Number("id"))
                .ToDictionary(id => id, id => call.Player.Kitchen.History.GetValueOrDefault(id) ?? new()),
            baked => new JsonObject { ["count"] = Text(baked.Value.Count), ["score"] = Text(baked.Value.Score) }
        );
}
