using static GameServer.Records;

namespace GameServer;

/// <summary>The mailbox as the client reads it.</summary>
static class MailboxRecords
{
    [Record("message_set")]
    static JsonObject Letters(Call call) =>
        Set(
            Shown(call.Player).Select(letter => KeyValuePair.Create(letter.Id, letter)),
            letter => Write(call, letter.Value)
        );

    /// <summary>A guest's game knows no promotions; their rewards wait for the next login to the platform.</summary>
    static List<Letter> Shown(Player player) =>
        player.Mailbox.FindAll(letter => !player.PlaysAsGuest || !letter.Details.ContainsKey("xpromo_id"));

    static JsonObject Write(Call call, Letter letter)
    {
        var record = letter.Details.DeepClone().AsObject();
        record["id"] = letter.Id;
        record["sender"] = Text(letter.Sender);
        record["tm"] = Text(call.Clock.Since(letter.Sent));
        record["m_type"] = letter.Type;
        record["item_ids"] = letter.ItemIds;
        return record;
    }

    [Record("message_stat")]
    static JsonObject Counts(Player player) =>
        new() { ["total_cnt"] = Text(Shown(player).Count), ["unread_cnt"] = Text(Shown(player).Count) };
}
