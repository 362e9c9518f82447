/*
 * Checks the messages between the game and its native plugin, and the reminders that wait there
 * while the player is away. Requests are compared as JSON text, and answers are fed straight into
 * CorvialtaResponseHandler. The reminder tests set the clock, start the game and do something that
 * takes time; App.SetAway(true) then plans the reminders, which are read before the return clears
 * them.
 */
using Corvialta;
using KZM_Common;
using Zemvora2.StandIns;

namespace Zemvora2.Tests;

public sealed class BridgeTests : GameTest
{
    /// <summary>
    /// Shows what is waiting right now, so it has to be read between leaving and returning. The
    /// cast needs the desktop plugin to be in place.
    /// </summary>
    static IEnumerable<DesktopNotifications.Reminder> Reminders =>
        ((CorvialtaPluginForDesktop)CorvialtaNativeExtension.plugin!).Notifications.Waiting;

    [Fact]
    public void A_request_keeps_its_order_and_sends_every_value_as_text()
    {
        // The whole text is compared, so the order of the keys counts as well as the quotes around
        // numbers.
        Assert.Equal(
            """{"action":"LOCAL_NOTIFICATION_ADD","alarmId":"21","time":"3600","title":"T","message":"M","counter":"0","type":"4","bgImageName":"bg","titleColor":"#C0543B","msgColor":"#613F3F","titleSize":"17","msgSize":"13"}""",
            new KzmNativeCallAddLocalNotification(
                21,
                3600,
                "T",
                "M",
                0,
                4,
                "bg",
                "#C0543B",
                "#613F3F",
                17,
                13
            ).getParamString()
        );
        Assert.Contains(
            "\"is_enable\":\"False\"",
            new KzmNativeCallEnableSecureDisplay(false, "a.png").getParamString()
        );
        // A null argument leaves its key out instead of sending an empty value.
        Assert.DoesNotContain("cancel", new KzmNativeCallShowAlert("T", "M", "OK", null).getParamString());
    }

    [Fact]
    public void A_handler_hears_one_answer_unless_it_is_persistent()
    {
        List<string> heard = [];
        var receiver = CorvialtaResponseHandler.Instance;
        receiver.AddHandler(
            KzmNativeAction.GET_PUSH_ID,
            (status, _) => heard.Add($"always {status}"),
            null,
            once: false
        );
        receiver.AddHandler(
            KzmNativeAction.GET_PUSH_ID,
            (_, _) => heard.Add("once"),
            (code, _) => heard.Add($"error {code}")
        );

        // Text that is no JSON is ignored. The error has no code, so -1 is heard, and it uses up
        // the one-time handler. The persistent one has no error handler but stays for both later
        // answers: 7, and -1 where the result is missing.
        CorvialtaResponseHandler.OnCompleted("no answer");
        CorvialtaResponseHandler.OnError("""{"action":"GET_PUSH_ID"}""");
        CorvialtaResponseHandler.OnCompleted("""{"action":"GET_PUSH_ID","result":{"status":"7"}}""");
        CorvialtaResponseHandler.OnCompleted("""{"action":"GET_PUSH_ID"}""");
        Assert.Equal(["error -1", "always 7", "always -1"], heard);
    }

    [Fact]
    public void The_title_brings_the_game_online_and_subscribes_to_pushes()
    {
        Assert.False(NetworkHelper.IsOnline);
        StartToWorlds();
        Assert.True(NetworkHelper.IsOnline);
        Assert.Equal(KzmFcmInit.EStatus.SUBSCRIBED, KzmFcmInit.GetSubscribeStatus("all_aos_dev"));
        Assert.NotEmpty(KzmFcmInit.Regist);
        Assert.Equal(KzmFcmInit.Regist, UserConfig.Instance.GetKey<string>(UserConfig.KEY_PUSH_TOKEN));
    }

    [Theory]
    [InlineData(10, "0", true)]
    [InlineData(20.5, "0", false)]
    [InlineData(10, "1", false)]
    public void Who_leaves_with_few_hearts_is_reminded_but_not_at_night_or_against_their_will(
        double localHour,
        string areRemindersOff,
        bool isReminded
    )
    {
        // Taking off the time zone makes localHour an hour of the player's day. The reminder is
        // due an hour after leaving: 11:00 is allowed, but 21:30 falls into the night.
        Now += TimeSpan.FromHours(localHour - KZMCommon.timeZone);
        StartOnMap();
        Assert.True(Ask(static done => Server.Instance.userAttr_heart_decr(done, 4, change_heart_last: true)));
        Model.user_data.push_disabled = areRemindersOff;
        App.SetAway(true);
        // Adding 30 before dividing rounds to the nearest minute, so a few seconds lost on the way
        // don't matter: 3590 seconds still give 60.
        Assert.Equal(isReminded ? [(1, 60)] : [], Reminders.Select(static one => (one.Id, (one.Seconds + 30) / 60)));
        App.SetAway(false);
        Assert.Empty(Reminders);
    }

    [Fact]
    public void The_night_without_reminders_goes_from_nine_to_eight()
    {
        StartOnMap();
        // The time left until the next local midnight, to which each tested hour is added.
        // Rounding up keeps 8:00 from landing a fraction of a second before the border; 7.99 is
        // 7:59:24.
        var midnight = TimeManager.GetNow().Date.AddDays(1) - TimeManager.GetNow();
        bool MayRemindAt(double hour) =>
            PushNotificationController.IsAvailablePushTime((int)Math.Ceiling(midnight.TotalSeconds + hour * 3600));

        Assert.Equal([false, true, true, false], ((double[])[7.99, 8, 20.99, 21]).Select(MayRemindAt));
    }

    [Fact]
    public void A_baker_is_reminded_when_the_first_oven_is_done()
    {
        BeginEvents(EGameEventId.BAKERY);
        Now += TimeSpan.FromHours(15);
        StartOnMap();
        Assert.True(Ask(static done => Server.Instance.bakery_material_buy(done, is_free: true)));
        Assert.True(Ask(static done => Server.Instance.bakery_cook_start(done, oven_id: 0, cook_id: 2)));
        // Started second but done first: this cookie takes three minutes, and the single reminder
        // must follow it rather than the oven that was filled first.
        Assert.True(Ask(static done => Server.Instance.bakery_cook_start(done, oven_id: 1, cook_id: 1)));
        App.SetAway(true);
        Assert.Equal([(22, 3)], Reminders.Select(static one => (one.Id, (one.Seconds + 30) / 60)));
    }

    [Fact]
    public void A_player_is_reminded_of_the_next_free_roll()
    {
        BeginEvents(EGameEventId.ROULETTE);
        Now += TimeSpan.FromHours(10);
        StartOnMap();
        var free = JsonNode.Parse($$"""{"cnt":{{PopupRoulette.FREE_CNT}}}""");
        Assert.True(Ask(done => Server.Instance.zvroulette_pick(done, 1, free)));
        App.SetAway(true);
        Assert.Equal([(4, 8 * 60)], Reminders.Select(static one => (one.Id, (one.Seconds + 30) / 60)));
    }

    [Theory] // the next free roll comes after eight hours, and a cookie takes three minutes
    [InlineData(EGameEventId.ROULETTE, 8 * 60 + 1, true)]
    [InlineData(EGameEventId.ROULETTE, 8 * 60 - 1, false)]
    [InlineData(EGameEventId.BAKERY, 4, true)]
    [InlineData(EGameEventId.BAKERY, 2, false)]
    public void Nothing_is_announced_that_becomes_ready_after_its_event(
        EGameEventId kind,
        int minutes,
        bool isAnnounced
    )
    {
        StartOnMap(events: [kind]);
        // The clock is set so that the given minutes remain. With 8 * 60 + 1 the free roll is
        // ready a minute before the event ends, with 8 * 60 - 1 a minute too late. For the bakery
        // the limit is RewardAt, not End.
        Now = (kind == EGameEventId.BAKERY ? Event!.RewardAt : Event!.End) - TimeSpan.FromMinutes(minutes);
        Restart();
        // A ban from 24 to 0 covers no hour, so the night cannot hide a reminder that the end of
        // the event should decide on.
        Statics.Instance.systems["local_push_ban_start_time"] = new() { value = "24" }; // the events end at midnight
        Statics.Instance.systems["local_push_ban_end_time"] = new() { value = "0" };
        var free = JsonNode.Parse($$"""{"cnt":{{PopupRoulette.FREE_CNT}}}""");
        Assert.True(
            Ask(done =>
            {
                if (kind == EGameEventId.BAKERY)
                    Server.Instance.bakery_cook_start(done, oven_id: 0, cook_id: 1);
                else
                    Server.Instance.zvroulette_pick(done, 1, free);
            })
        );
        App.SetAway(true);
        Assert.Equal(isAnnounced, Reminders.Any());
    }

    [Fact]
    public void A_returning_player_is_reminded_of_the_gifts_that_are_still_to_come()
    {
        Now += TimeSpan.FromHours(15 - KZMCommon.timeZone);
        StartOnMap();
        Now += TimeSpan.FromDays(8);
        Restart();
        // The player leaves at 15:00, so 18 hours lead to nine the next morning. A day later the
        // first gift is no longer announced, and the second has moved to nine as well.
        Assert.Equal([(10, 18), (11, 48)], RemindersInHours());

        Now += TimeSpan.FromDays(1);
        Restart();
        Assert.Equal([(11, 18)], RemindersInHours());

        // The reminders are copied into an array before the player returns, because SetAway(false)
        // empties the list. Titles must have had their placeholder for the user filled in.
        static (int Id, int Hours)[] RemindersInHours()
        {
            App.SetAway(true);
            Assert.DoesNotContain(Reminders, static one => one.Title.Contains("[USER_ID]"));
            (int, int)[] due = [.. Reminders.Select(static one => (one.Id, (int)Math.Round(one.Seconds / 3600.0)))];
            App.SetAway(false);
            return due;
        }
    }
}
