using static GameServer.Records;

namespace GameServer;

static class BakeryRecords
{
    [Record("bakery_info")]
    static JsonObject Info(Player player) =>
        new()
        {
            ["complete_count"] = Text(player.Kitchen.History.Values.Sum(baked => baked.Count)),
            ["free_received"] = player.Kitchen.FreeTakenAt == 0 ? "" : Text(player.Kitchen.FreeTakenAt / 1000),
        };

    [Record("bakery_oven_list")]
    static JsonArray Ovens(Player player) =>
        new([
            .. player.Kitchen.Ovens.Select(oven => new JsonObject
            {
                ["cook_id"] = Text(oven.Recipe),
                ["end"] = Text(oven.End),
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
