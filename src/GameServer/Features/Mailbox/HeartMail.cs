/*
 * Answers "message/send" by putting a heart or a request into the mailbox of each receiver, while
 * coupon letters go to DiscountCoupons. A receiver must be a friend, accept messages, have room
 * and be past the cool time before the letter is added. Receivers are taken in turn, and the first
 * who fails a check ends the call with a refusal.
 */
namespace GameServer;

/// <summary>Hearts, and requests for them, that players mail to their friends.</summary>
static class HeartMail
{
    /// <summary>Letters of players that a mailbox holds. Presents of the game always arrive.</summary>
    const int MostLetters = 200;

    [Api("message/send")]
    static void Send(Call call)
    {
        var type = call.Number("m_type");
        if (type == DiscountCoupons.LetterType)
        {
            DiscountCoupons.Mail(call);
            return;
        }
        if (type is not (Mailbox.Heart or Mailbox.HeartRequest))
            throw Refused($"players cannot send messages of type {type}");
        foreach (var id in call.List("receiver_id"))
        {
            var friend = FriendOf(call, id);
            if (friend.Settings.MessagesBlocked)
                throw Refused($"player {id} blocks messages");
            // Comes before the count, so that expired letters take up no room.
            Mailbox.RemoveExpired(call, friend);
            if (friend.Mailbox.Count(letter => letter.Sender != 0) >= MostLetters)
                throw Refused($"the mailbox of player {id} is full");
            StartCoolTime(call, friend, type);
            Mailbox.Send(call, friend, "", type, call.Player.Id);
        }
    }

    static Player FriendOf(Call call, string id)
    {
        // An id that is no number ends as null and is refused like an unknown player.
        var other = long.TryParse(id, out var number) ? call.Players.Find(number) : null;
        if (other == null || other == call.Player || !call.Player.Friends.ContainsKey(other.PlatformId))
            throw Refused($"player {id} is no friend");
        return other;
    }

    static void StartCoolTime(Call call, Player friend, int type)
    {
        // The tuple holds the player's own dictionary, not a copy, so the time written below is
        // kept. Hearts and requests cool down separately.
        var (sent, setting) =
            type == Mailbox.Heart
                ? (call.Player.HeartsSent, "heart_send_interval")
                : (call.Player.HeartsAskedFor, "heart_request_interval");
        if (!Friends.HasCooledDown(call, sent.GetValueOrDefault(friend.Id), setting))
            throw Refused($"the cool time for player {friend.Id} is not over");
        sent[friend.Id] = call.Now;
    }

    static Refusal Refused(string why) => new(ErrorCode.BadRequest, why);
}
