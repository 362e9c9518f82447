/*
 * When a player opens the mailbox, the friends that the server plays first catch up with the
 * clock; then each one who is awake answers what the player mailed to them and may write unasked.
 * Friends who block messages are left out, and Send drops everything for a player who blocks them.
 * FriendsWroteOnDay limits unasked letters to one chance per friend and day. Life.Luck makes
 * delays and choices repeatable, so no plan has to be stored.
 */
namespace GameServer;

/// <summary>What the living friends put into a player's mailbox: a heart for each request, and now and then a letter of their own.</summary>
static class FriendLetters
{
    const double HeartChance = 0.2;
    const double RequestChance = 0.1;
    const int LeastMinutesToAnswer = 1;
    const int MostMinutesToAnswer = 10;

    /// <summary>Whoever was away for longer finds the letters of these last days only.</summary>
    const int DaysRemembered = 3;

    [Hook]
    static void Write(Call call, MailboxOpened opened)
    {
        var writers = LivingFriends
            .CatchUp(call)
            .Where(living => LivingFriends.IsAwake(call, living.Friend) && !living.Friend.Settings.MessagesBlocked)
            .ToList();
        // The day is not marked either, so its chance remains for an opening when somebody is
        // awake.
        if (writers.Count == 0)
            return;
        long[] newDays = [.. NewDays(call)];
        foreach (var (friend, life) in writers)
        {
            AnswerRequests(call, friend, life);
            foreach (var day in newDays)
                WriteUnasked(call, friend, life.Luck("letter", day));
        }
        if (newDays.Length > 0)
            call.Player.FriendsWroteOnDay = Records.Day(call.Now);
    }

    public static void ThankForInvitation(Call call, Player friend) => Send(call, friend, Mailbox.Rubies);

    static IEnumerable<long> NewDays(Call call)
    {
        var today = Records.Day(call.Now);
        var last = Records.Day(call.Clock.Past(Records.StartOf(call.Player.FriendsWroteOnDay)));
        // If today is 100 and the last day 90, first is max(90, 97) + 1 = 98, which yields 98, 99
        // and 100. If the last day is today, the loop yields nothing.
        var first = call.Player.FriendsWroteOnDay == 0 ? today : Math.Max(last, today - DaysRemembered) + 1;
        for (var day = first; day <= today; day++)
            yield return day;
    }

    static void AnswerRequests(Call call, Player friend, Life life)
    {
        // Copied into a list, because the loop removes letters from the mailbox that is being
        // filtered.
        var read = friend.Mailbox.Where(letter => letter.Sender == call.Player.Id && IsRead(letter)).ToList();
        foreach (var letter in read)
        {
            friend.Mailbox.Remove(letter);
            if (letter.Type == Mailbox.HeartRequest)
                Send(call, friend, Mailbox.Heart);
        }

        bool IsRead(Letter letter)
        {
            // Drawn by the time of sending, so a letter keeps its delay however often the mailbox
            // is opened. A luck of 0.5 gives 5.5 minutes.
            var minutes = double.Lerp(LeastMinutesToAnswer, MostMinutesToAnswer, life.Luck("answer", letter.Sent));
            return call.Clock.Past(letter.Sent) + minutes * TimeSpan.MillisecondsPerMinute <= call.Now;
        }
    }

    static void WriteUnasked(Call call, Player friend, double luck)
    {
        // One draw decides both: 0.15 sends a heart, 0.25 a request, and 0.3 or more nothing.
        if (luck < HeartChance)
            Send(call, friend, Mailbox.Heart);
        else if (luck < HeartChance + RequestChance)
            Send(call, friend, Mailbox.HeartRequest);
    }

    static void Send(Call call, Player friend, int type)
    {
        if (!call.Player.Settings.MessagesBlocked)
            Mailbox.Send(call, call.Player, "", type, friend.Id);
    }
}
