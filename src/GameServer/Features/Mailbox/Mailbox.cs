/*
 * Lists, expires, accepts and sends the letters that lie in a player's mailbox. List raises
 * MailboxOpened first, so that hooks can still add letters to the answer, then clears out what has
 * expired. Accept clears first too, so an expired letter yields nothing. The row of the table
 * "message" for a letter's type sets its lifetime, its usual goods and whether it can be accepted,
 * and other features add their letters through Send.
 */
namespace GameServer;

/// <summary>The call's player is about to see the mailbox.</summary>
sealed record MailboxOpened;

/// <summary>Letters with presents. The client empties its mailbox before it asks, so every answer holds the whole of it.</summary>
static class Mailbox
{
    public const int Heart = 1,
        HeartRequest = 2,
        Rubies = 3,
        WakeUpReward = 1005,
        ReturnGift = 1007,
        RubyBonus = 1010,
        RankReward = 1011,
        Present = 1012,
        ContestGift = 1056,
        GiftPackage = 3003,
        Notice = 4001;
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
        player.Mailbox.RemoveAll(letter => HasExpired(call, letter) || IsOverNotice(call, letter));

    static bool HasExpired(Call call, Letter letter)
    {
        var days = KindOf(call, letter)?.Number("expiry_date") ?? 0;
        // With 0 days, or no row for the type, a letter does not expire by age. The constant is a
        // long because 25 days in milliseconds already exceed an int.
        return days > 0 && call.Clock.Since(letter.Sent) + days * DayInMilliseconds < call.Now;
    }

    static bool IsOverNotice(Call call, Letter letter)
    {
        if (letter.Type != Notice)
            return false;
        var notice = call.Tables.Find("msg_notice", "id", letter.Number("msg_notice_id"));
        // A notice whose row is gone counts as over. The table holds the end in seconds, hence the
        // division of the clock's milliseconds.
        return notice is not { } row || row.Number("is_open") == 0 || row.Number("notice_end") < call.Now / 1000;
    }

    /// <summary>Takes what the letters hold. One that is gone was accepted before.</summary>
    [Api("message/accept")]
    public static void Accept(Call call)
    {
        RemoveExpired(call, call.Player);
        var ids = call.List("msg_id").ToHashSet();
        // The copy allows removal inside the loop, and the set of ids lets a repeated id count
        // once.
        foreach (var letter in call.Player.Mailbox.Where(letter => ids.Contains(letter.Id)).ToList())
        {
            if (letter.Type == PackageCoupons.LetterType)
                continue; // the purchase has counted its coupons down
            if (KindOf(call, letter)?.Number("kept") == 1)
                throw new Refusal(ErrorCode.BadRequest, $"letters of type {letter.Type} stay until they expire");
            call.Player.Mailbox.Remove(letter);
            // A request holds no goods: accepting it mails a heart back to the sender, without the
            // cool time that HeartMail keeps. If the sender cannot be found, the request just
            // disappears.
            if (letter.Type != HeartRequest)
                Goods.Give(call, GoodsOf(call, letter));
            else if (call.Players.Find(letter.Sender) is { } friend)
                Send(call, friend, "", Heart, call.Player.Id);
        }
        call.Answer.Show("message_set", "message_stat");
    }

    static string GoodsOf(Call call, Letter letter)
    {
        if (letter.Type == GiftPackage)
            return GiftPackages.GoodsOf(call.Tables, letter.Text("sub_info"));
        // Goods named in the letter itself go before those of its type, so hearts can be sent
        // without naming any.
        return letter.ItemIds != "" ? letter.ItemIds : KindOf(call, letter)?.Text("item_ids") ?? "";
    }

    static Row? KindOf(Call call, Letter letter) => call.Tables.Find("message", "id", letter.Type);

    /// <summary>The sender may add <see cref="Letter.Details"/> to the letter. The call's own player sees it at once.</summary>
    public static Letter Send(Call call, Player receiver, string itemIds, int type = Present, long sender = 0)
    {
        var letter = new Letter
        {
            Id = call.NewId(),
            Type = type,
            Sender = sender,
            Sent = call.Now,
            ItemIds = itemIds,
        };
        receiver.Mailbox.Add(letter);
        if (receiver == call.Player)
            call.Answer.Show("message_set", "message_stat");
        // This is the very object in the mailbox, so details that a caller sets afterwards are
        // kept.
        return letter;
    }
}
