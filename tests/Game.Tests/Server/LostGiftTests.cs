/*
 * Claims gifts whose answer gets lost, claims them again, and checks on the server that they were
 * given once. A way brings the game to the point where a gift is due and hands back the claim
 * without making it. The theory takes stock only after that, so what was gained while earning does
 * not disturb the comparison. Events and tables are set up before the game starts, and the test
 * clock is moved where a gift needs time to fall due.
 */
using KZMGameEventMachine;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2.Tests;

/// <summary>Gifts that have to be earned first. The answer to the claim is lost, the player claims again, and has the gift once.</summary>
public sealed class LostGiftTests : ShopTest
{
    const EGameEventId Race = EGameEventId.RUNNING_END;

    /// <summary>Each way earns a gift and returns the call that claims it.</summary>
    static readonly Dictionary<string, Func<LostGiftTests, Action<Callback>>> _ways = new()
    {
        ["coupon/use"] = static test => test.KnowCouponCode(),
        ["episodeext/star/mission"] = static test => test.EarnAllStarsOfEpisode(),
        ["dailystage/reward"] = static test => test.ClearDailyStage(),
        ["dailystage"] = static test => test.LeaveDailyRewardOvernight(),
        ["zvsleep/reward"] = static test => test.ComeBackAfterAWeek(),
        ["friend/wakeup"] = static test => test.FindSleepingFriend(),
        ["reward/invite"] = static test => test.FindFriendToInvite(),
        ["reward/invite/campaign"] = static test => test.InviteThreeFriends(),
        ["message/send"] = static test => test.AwaitDiscountCoupon(),
        ["zvevent/offer/reward/step"] = static test => test.OwnRubyCardForADay(),
        ["gacharace/pick"] = static test => test.WinCapsuleCoins(),
        ["candyfactory/mission/set"] = static test => test.CollectFiveDrops(),
        ["wonderland/buy/dice"] = static test => test.JoinDiceBoard(),
        ["wonderland/mission"] = static test => test.MeetDiceBoardMission(),
        ["contest/start"] = static test => test.AwaitContest(),
        ["contest/group"] = static test => test.StayInContestForADay(),
    };

    public static TheoryData<string> Calls => [.. _ways.Keys];

    /// <summary>
    /// Contest calls take the event's number as text.
    /// </summary>
    static string[] RaceKey => [$"{(int)Race}"];

    /// <summary>
    /// Filled by a login to the platform, so a way has to start the game with it first. The copy
    /// stays the same while invitations are being sent.
    /// </summary>
    static List<string> Invitable => [.. Sns.Instance!.noAppFriends.Keys];

    [Theory, MemberData(nameof(Calls))]
    public void A_gift_that_is_claimed_again_is_given_once(string call)
    {
        // Runs the whole preparation now and keeps the claim, so that both attempts below send the
        // same thing.
        var claim = _ways[call](this);
        var before = LostAnswerTests.GoodsOn(Serve());

        Network.LoseAnswerOnce(call);
        Assert.False(Ask(claim));
        var once = LostAnswerTests.GoodsOn(Serve());
        // Makes sure that the gift was really given the first time, without which the last
        // comparison would prove nothing.
        Assert.NotEqual(before, once);

        Assert.True(Ask(claim));
        Assert.Equal(once, LostAnswerTests.GoodsOn(Serve()));
    }

    /// <summary>
    /// The refusal of the third heart shows that the cool time is in force. The second therefore
    /// succeeds only because it is known as a repetition of the first.
    /// </summary>
    [Fact]
    public void A_heart_that_is_sent_again_is_not_refused_as_a_second_one()
    {
        StartToWorlds(Sns.Platform.YELKO);
        string[] receiver = [$"{FriendNamed("Milo").UserId}"];
        bool Send() => Ask(done => Server.Instance.message_send(done, receiver, m_type: 1, null));
        Network.LoseAnswerOnce("message/send");

        Assert.Equal([false, true, false], (bool[])[Send(), Send(), Send()]); // the third is within the cool time
    }

    /// <summary>
    /// Throws unless exactly one friend has that name.
    /// </summary>
    static Friend FriendNamed(string name) =>
        AppFriendManager.Instance.Friends.Single(friend => friend.Nickname == name);

    /// <summary>
    /// Reports the result straight to the server, which saves playing the stage.
    /// </summary>
    static void ReportThreeStars(int stage)
    {
        var record = JsonNode.Parse("""{"star_cnt":"3","score":"1000","play_time":"1"}""");
        Assert.True(Ask(done => Server.Instance.stageExt_attr_set(done, (int)EWorldType.SPACE, stage, record)));
    }

    // The ways stay on the title where they can: the map would claim some of the gifts by itself.

    Action<Callback> KnowCouponCode()
    {
        StartToWorlds();
        return static done => Server.Instance.coupon_use(done, "HELLOTOYS");
    }

    Action<Callback> EarnAllStarsOfEpisode()
    {
        StartToWorlds();
        // Reports stages 1 to 20 with three stars each, 60 in all, for the mission of episode 1.
        for (var stage = 1; stage <= 20; stage++)
            ReportThreeStars(stage);
        return static done => Server.Instance.episodeext_star_mission(done, 1);
    }

    Action<Callback> ClearDailyStage()
    {
        StartToWorlds();
        // The player is put past the last stage before asking for the daily one. That answer fills
        // the set from which the stage to report is taken.
        Reach(Space.MaxStageId + 1, EWorldType.SPACE);
        Assert.True(Ask(static done => Server.Instance.dailystage(done)));
        ReportThreeStars(Model.daily_stage_info_set.Keys.First().ToInt());
        return static done => Server.Instance.dailystage_reward(done);
    }

    Action<Callback> LeaveDailyRewardOvernight()
    {
        // The returned claim is dropped on purpose: the reward stays uncollected, and on the next
        // day the plain question for the daily stage hands it out.
        ClearDailyStage();
        Now += TimeSpan.FromDays(1);
        return static done => Server.Instance.dailystage(done);
    }

    Action<Callback> ComeBackAfterAWeek()
    {
        StartToWorlds();
        // The player must have logged in before the pause and must do so again after it, so that
        // there is an absence of more than a week to reward.
        Now += TimeSpan.FromDays(8);
        StartToWorlds();
        return static done => Server.Instance.zvsleep_reward(done);
    }

    Action<Callback> FindSleepingFriend()
    {
        StartToWorlds(Sns.Platform.YELKO);
        // This call wants the friend's id on the platform, not the user id that messages go to.
        return static done => Server.Instance.friend_wakeup(done, FriendNamed("Otto").PlatformId);
    }

    Action<Callback> FindFriendToInvite()
    {
        StartToWorlds(Sns.Platform.YELKO);
        return static done => Server.Instance.reward_invite(done, Invitable[0]);
    }

    Action<Callback> InviteThreeFriends()
    {
        StartToWorlds(Sns.Platform.YELKO);
        // The three single invitations are answered and rewarded here, so only the campaign's own
        // gift is left to claim.
        foreach (var friend in Invitable.Take(3))
            Assert.True(Ask(done => Server.Instance.reward_invite(done, friend)));
        return static done => Server.Instance.reward_invite_campaign(done, 1);
    }

    Action<Callback> AwaitDiscountCoupon()
    {
        BeginEvents(EGameEventId.DISCOUNT_COUPON);
        StartToWorlds();
        // The letter goes to the player's own id, which is known only after the start.
        return static done => Server.Instance.message_send(done, [Me.Instance.UserId], m_type: 1001, null);
    }

    Action<Callback> OwnRubyCardForADay()
    {
        StartOnMap(events: [EGameEventId.RUBY_CARD]);
        PressBanner(EGameEventId.RUBY_CARD);
        PayWith("BTN_btnPurchase");
        SkipToRest();
        // The card is bought on the first day and step 2 is claimed on the next. The second start
        // goes only to the worlds.
        Now += TimeSpan.FromDays(1);
        StartToWorlds();
        return static done => GameEventMachine_RUBY_CARD.Records.RequestStep(done, 2);
    }

    Action<Callback> WinCapsuleCoins()
    {
        StartOnMap(stage: 5, events: [EGameEventId.GACHA]);
        Clear(5);
        // The stage has to be cleared while the event is running. Only then is the clock set to
        // the moment of the reward, and the restart lets the game take notice of it.
        Now = Event!.RewardAt;
        Restart();
        return static done => Server.Instance.gacharace_pick(done, 1);
    }

    Action<Callback> CollectFiveDrops()
    {
        const string Drops = "11,21,31,41,11";
        BeginEvents(EGameEventId.CANDY_FACTORY);
        StartToWorlds();
        // The contest is joined before anything is made or boxed. Both reports name the same five
        // drops, and the first step of the mission is claimed on them.
        Assert.True(Ask(static done => Server.Instance.contest_start(done, [$"{(int)EGameEventId.CANDY_FACTORY}"])));
        Assert.True(Ask(static done => Server.Instance.candyfactory_candy_make(done, type: 0, Drops)));
        Assert.True(Ask(static done => Server.Instance.candyfactory_box_add(done, score: 50, Drops)));
        return static done => Server.Instance.candyfactory_mission_set_step(done, mission_type: 1, step: 1);
    }

    Action<Callback> JoinDiceBoard()
    {
        StartOnMap(events: [EGameEventId.WONDER]);
        return static done => Server.Instance.wonderland_buy_dice(done);
    }

    Action<Callback> MeetDiceBoardMission()
    {
        // A condition of 0 is met from the outset, so joining the board is enough. The claim that
        // JoinDiceBoard returns is not needed here.
        WriteTable("wonderland_mission", """[{"id": 1, "type": 1, "condition": 0, "reward": "2:0:500"}]""");
        JoinDiceBoard();
        return static done => Server.Instance.wonderland_mission(done, static_id: 1);
    }

    Action<Callback> AwaitContest()
    {
        BeginEvents(Race);
        StartToWorlds();
        // Joining is itself the claim, so the way stops just short of it.
        return static done => Server.Instance.contest_start(done, RaceKey);
    }

    Action<Callback> StayInContestForADay()
    {
        // Makes the claim of the other way to get into the contest, then lets a day pass before
        // the group is asked for.
        Assert.True(Ask(AwaitContest()));
        Now += TimeSpan.FromDays(1);
        return static done => Server.Instance.contest_group(done, RaceKey);
    }
}
