namespace GameServer;

/// <summary>The call's player is about to see the mailbox.</summary>
sealed record MailboxOpened;

/// <summary>Letters with presents. The client empties its mailbox before it asks, so every answer holds the whole of it.</summary>
static class Mailbox
{
    public const int Heart = 1,
        HeartRequest = 2,
        Present = 1012;
    const long DayInMilliseconds = 86_400_000;

    [Api("message/stat")]
    [Api("message/list")]
    public static void List(Call call)
    {
        Features.Raise(call, new MailboxOpened());
        RemoveExpired(call, call.Player);
        call.Answer.Show("message_set", "message_stat");
    }

    public static void RemoveExpired(Call call, Player player) =>
        player.Mailbox.RemoveAll(letter =>
        {
            int days = call.Tables.Find("message", "id", letter.Type)?.Number("expiry_date") ?? 0;
            return days > 0 && letter.Sent + days * DayInMilliseconds < call.Now;
        });

    /// <summary>Takes what the letters hold. One that is gone was accepted before.</summary>
    [Api("message/accept")]
    public static void Accept(Call call)
    {
        var ids = call.List("msg_id").ToHashSet();
        foreach (var letter in call.Player.Mailbox.Where(letter => ids.Contains(letter.Id)).ToList())
        {
            call.Player.Mailbox.Remove(letter);
            if (letter.Type != HeartRequest)
                Goods.Give(
                    call,
                    letter.ItemIds != ""
                        ? letter.ItemIds
                        : call.Tables.Find("message", "id", letter.Type)?.Text("item_ids") ?? ""
                );
            else if (call.Players.Find(letter.Sender) is { } friend)
                Send(call, friend, "", Heart, call.Player.Id);
        }
        call.Answer.Show("message_set", "message_stat");
    }

    public static void Send(Call call, Player receiver, string itemIds, int type = Present, long sender = 0) =>
        receiver.Mailbox.Add(
            new Letter
            {
                Id = Guid.NewGuid().ToString("N"),
                Type = type,
                Sender = sender,
                Sent = call.Now,
                ItemIds = itemIds,
            }
        );
}
