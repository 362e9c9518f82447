using static GameServer.Records;

namespace GameServer;

/// <summary>The mailbox as the client reads it.</summary>
static class MailboxRecords
{
    [Record("message_set")]
    static JsonObject Letters(Player player) =>
        Set(player.Mailbox.Select(letter => KeyValuePair.Create(letter.Id, letter)), letter => Write(letter.Value));

    static JsonObject Write(Letter letter)
    {
        var record = letter.Details.DeepClone().AsObject();
        record["id"] = letter.Id;
        record["sender"] = Text(letter.Sender);
        record["tm"] = Text(letter.Sent);
        record["m_type"] = letter.Type;
        record["item_ids"] = letter.ItemIds;
        return record;
    }

    [Record("message_stat")]
    static JsonObject Counts(Player player) =>
        new() { ["total_cnt"] = Text(player.Mailbox.Count), ["unread_cnt"] = Text(player.Mailbox.Count) };
}
