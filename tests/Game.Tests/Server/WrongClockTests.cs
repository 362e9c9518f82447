/*
 * Moves the game's clock by days and checks through the server's answers that each timed gift
 * comes when it is due and just once. The table _gifts pairs a name with a wait and a delegate
 * that takes the gift; both theories fetch their row through Start, which first brings the player
 * to where the gifts can be had. From there a test only shifts Now and calls Take again. Delegates
 * go through Ask where the server's yes or no is enough, and through Brings where the player's
 * goods must change too.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2.Tests;

/// <summary>The computer's clock is wrong for a while: nobody waits longer for the next gift, and nobody has one twice.</summary>
public sealed class WrongClockTests : GameTest
{
    /// <summary>Tries to take the gift, and tells whether it came.</summary>
    /// <param name="HoursOfWait">Until the next one.</param>
    /// <param name="DaysWrong">Contests have a season, so their gifts are tried within one.</param>
    sealed record Gift(double HoursOfWait, Func<bool> Take, int DaysWrong = 365);

    const int Day = 24,
        DailyVideo = 4;

    /// <summary>
    /// A row added here runs in both clock theories. Waits are in hours: 0.2 is 12 minutes and 30 *
    /// Day is 720 hours. The delegates read Now and Model when they are called, so they work only
    /// after Start.
    /// </summary>
    static readonly Dictionary<string, Gift> _gifts = new()
    {
        ["check-in"] = new(Day, static () => Brings(static done => Server.Instance.attend_checkin(done, Plan, false))),
        ["video with a cool time"] = new(0.2, static () => Ask(static done => Server.Instance.ads_reward(done, 2))),
        ["all videos of a day"] = new(Day, static () => WatchToday() > 0),
        ["daily stages"] = new(Day, ClearDailyStage),
        ["free roll"] = new(8, static () => new[] { 1, 2, 3 }.Any(RollForFree)),
        ["heart for a friend"] = new(6, static () => Write(type: 1)),
        ["request for a heart"] = new(6, static () => Write(type: 2)),
        ["invitation"] = new(30 * Day, Invite),
        ["discount coupon"] = new(14 * Day, AskForCoupon),
        ["free materials"] = new(
            Day,
            static () => Ask(static done => Server.Instance.bakery_material_buy(done, true)),
            2
        ),
        ["day in a contest"] = new(
            Day,
            static () => Brings(static done => Server.Instance.contest_group(done, Contests)),
            2
        ),
    };

    public WrongClockTests() => HoldsAllEvents = true;

    /// <summary>
    /// Only the names travel as theory data; Start looks the row up again, since a delegate would
    /// make a poor test name.
    /// </summary>
    public static TheoryData<string> Gifts => [.. _gifts.Keys];

    static string[] Contests => [$"{(int)EGameEventId.BAKERY}", $"{(int)EGameEventId.RUNNING_END}"];

    /// <summary>Two plans of the check-in take turns.</summary>
    static int Plan => (int)((Now + TimeSpan.FromHours(9)).ToUnixTimeSeconds() / 86_400 / 7 % 2) + 1;

    [Theory, MemberData(nameof(Gifts))]
    public void A_clock_that_was_ahead_keeps_no_gift_back(string name)
    {
        var gift = Start(name);
        Now += TimeSpan.FromDays(gift.DaysWrong);
        Assert.True(gift.Take());

        // The gift was taken at a time that now lies ahead. It has to count as just taken, so the
        // wait starts here: a free roll is due in 8 hours, not in 365 days and 8 hours.
        Now -= TimeSpan.FromDays(gift.DaysWrong);
        Assert.False(gift.Take());
        Now += TimeSpan.FromHours(gift.HoursOfWait);
        Assert.True(gift.Take());
        Assert.False(gift.Take());
    }

    [Theory, MemberData(nameof(Gifts))]
    public void A_clock_that_was_behind_gives_no_gift_twice(string name)
    {
        var gift = Start(name);
        Assert.True(gift.Take());
        Now -= TimeSpan.FromDays(gift.DaysWrong);
        Assert.False(gift.Take());

        // This undoes the shift, so none of the wait has passed since the first gift.
        Now += TimeSpan.FromDays(gift.DaysWrong);
        Assert.False(gift.Take());
        Now += TimeSpan.FromHours(gift.HoursOfWait);
        Assert.True(gift.Take());
    }

    [Theory]
    [InlineData(365)]
    [InlineData(-365)]
    public void A_contest_is_joined_once_whatever_season_the_clock_shows_between(int daysWrong)
    {
        StartToWorlds();
        Assert.True(Brings(JoinContests));
        Now += TimeSpan.FromDays(daysWrong);
        // Ask is enough here, because another season may accept the joining; the last line uses
        // Brings, as the first season must not pay for it a second time.
        Assert.True(Ask(JoinContests));
        Now -= TimeSpan.FromDays(daysWrong);
        Assert.False(Brings(JoinContests));
    }

    [Fact]
    public void A_letter_of_a_clock_that_was_behind_stays_and_nobody_counts_as_long_away()
    {
        StartToWorlds();
        Now -= TimeSpan.FromDays(365);
        StartToWorlds();
        Assert.True(Ask(static done => Server.Instance.attend_checkin(done, Plan, to_message: true)));
        LostAnswerTests.ReadMail();
        var letters = Model.message_set.Count;

        // The letter is now a year old by the clock, yet the count must stay. The same jump must
        // not pass for a year's absence, so the sleeper's reward is refused.
        Now += TimeSpan.FromDays(365);
        StartToWorlds();
        LostAnswerTests.ReadMail();
        Assert.Equal(letters, Model.message_set.Count);
        Assert.False(Ask(static done => Server.Instance.zvsleep_reward(done)));
    }

    Gift Start(string name)
    {
        // 365 days are 52 weeks and a day, an even number of weeks, so Plan stays the same unless
        // that one day crosses into another week.
        Now += TimeSpan.FromDays(4); // both ways lead into the same round of the calendar
        StartToWorlds(Sns.Platform.YELKO);
        Reach(Space.MaxStageId + 1, EWorldType.SPACE);
        Assert.True(Ask(JoinContests));
        Now += TimeSpan.FromDays(1); // the first gift comes with the joining
        return _gifts[name];
    }

    static void JoinContests(Callback done) => Server.Instance.contest_start(done, Contests);

    /// <summary>
    /// True only if the server agrees and the goods differ afterwards. Mail is read before the
    /// first look, so that older letters don't count as this gift, and again after the claim,
    /// because a gift may arrive as a letter.
    /// </summary>
    static bool Brings(Action<Callback> claim)
    {
        LostAnswerTests.ReadMail();
        var before = LostAnswerTests.Goods;
        if (!Ask(claim))
            return false;
        LostAnswerTests.ReadMail();
        return LostAnswerTests.Goods != before;
    }

    /// <summary>
    /// Watches until the server refuses, which uses up the day: a second call at the same time
    /// returns 0, and Take reads that as no gift. The loop relies on that refusal to end.
    /// </summary>
    static int WatchToday()
    {
        var times = 0;
        while (Ask(static done => Server.Instance.ads_reward(done, DailyVideo)))
            times++;
        return times;
    }

    /// <summary>
    /// The first request fills daily_stage_info_set, whose stages are then each reported as
    /// cleared. These steps must succeed on a repeated try too; only the answer to the reward
    /// request tells whether the gift came.
    /// </summary>
    static bool ClearDailyStage()
    {
        Assert.True(Ask(static done => Server.Instance.dailystage(done)));
        var record = JsonNode.Parse("""{"star_cnt":"3","score":"1000","play_time":"1"}""");
        foreach (var stage in Model.daily_stage_info_set.Keys)
            Assert.True(Ask(done => Server.Instance.stageExt_attr_set(done, 2, stage.ToInt(), record)));
        return Ask(static done => Server.Instance.dailystage_reward(done));
    }

    /// <summary>
    /// Any stops at the first wheel that is accepted, so a false from the table's row means that
    /// wheels 1, 2 and 3 were all refused.
    /// </summary>
    static bool RollForFree(int wheel) =>
        Ask(done => Server.Instance.zvroulette_pick(done, wheel, JsonNode.Parse("""{"cnt":0}""")));

    static bool Write(int type)
    {
        var friend = AppFriendManager.Instance.Friends.Single(static friend => friend.Nickname == "Milo");
        return Ask(done => Server.Instance.message_send(done, [$"{friend.UserId}"], type, null));
    }

    /// <summary>
    /// Needs the platform that Start passes on: Sns.Instance must be set and its list must not be
    /// empty, or First throws.
    /// </summary>
    static bool Invite()
    {
        var friend = Sns.Instance!.noAppFriends.Keys.First();
        return Ask(done => Server.Instance.reward_invite(done, friend));
    }

    static bool AskForCoupon() =>
        Brings(static done => Server.Instance.message_send(done, [Me.Instance.UserId], 1001, null));
}
