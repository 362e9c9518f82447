namespace GameServer;

/// <summary>Letters with presents. The client empties its mailbox before it asks, so every answer holds the whole of it.</summary>
static class Mailbox
{
    const int Heart = 1,
        HeartRequest = 2,
        Present = 1012;
    const long DayInMilliseconds = 86_400_000;

    [Api("message/stat")]
    [Api("message/list")]
    public static void List(Call call)
    {
        call.Player.Mailbox.RemoveAll(letter =>
            call.Tables.Find("message", "id", letter.Type)?.Number("expiry_date") is > 0 and var days
            && letter.Sent + days * DayInMilliseconds < call.Now
        );
        call.Answer.Show("message_set", "message_stat");
    }

    /// <summary>Between friends: hearts, and requests for them.</summary>
    [Api("message/send")]
    public static void SendToFriends(Call call)
    {
        int type = call.Number("m_type");
        if (type is not (Heart or HeartRequest))
            throw new Refusal(ErrorCode.BadRequest, $"players cannot send messages of type {type}");
        foreach (string id in call.List("receiver_id"))
            if (long.TryParse(id, out long number) && call.Players.Find(number) is { } friend)
                Send(call, friend, "", type, call.Player.Id);
    }

    /// <summary>Takes what the letters hold. One that is gone was accepted before.</summary>
    [Api("message/accept")]
    public static void Accept(Call call)
    {
        string[] ids = call.List("msg_id");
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
