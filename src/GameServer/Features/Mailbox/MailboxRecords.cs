using static GameServer.Records;

namespace GameServer;

/// <summary>The mailbox as the client reads it.</summary>
static class MailboxRecords
{
    [Record("message_set")]
    static JsonObject Letters(Player player) =>
        Set(
            player.Mailbox.Select(letter => KeyValuePair.Create(letter.Id, letter)),
            letter => new JsonObject
            {
                ["id"] = letter.Key,
                ["sender"] = Text(letter.Value.Sender),
                ["tm"] = Text(letter.Value.Sent),
                ["m_type"] = letter.Value.Type,
                ["item_ids"] = letter.Value.ItemIds,
            }
        );

    [Record("message_stat")]
    static JsonObject Counts(Player player) =>
        new() { ["total_cnt"] = Text(player.Mailbox.Count), ["unread_cnt"] = Text(player.Mailbox.Count) };
}
