/*
 * Loses the answer to a request that the server has carried out, then repeats it, asks something
 * else or restarts, and compares what the player has. The tables of presses and signs hold the
 * requests and the ways to hear from the server, and theories pick from them by key. GoodsOn reads
 * the server's side and the model gives the game's side, so a test can tell what was done from
 * what the game knows. Tests that go on after a failure close the resulting popups with Settle
 * first.
 */
using GameServer;
using KZMAds;
using Zemvora2.ClientDatas;
using Zemvora2.Popup.StageReady;

namespace Zemvora2.Tests;

/// <summary>The server has done what was asked, but the game never hears of it. Nothing may be paid or given twice.</summary>
public sealed class LostAnswerTests : GameTest
{
    const EItemSubType Hammer = EItemSubType.ACTIVE_CIRCLE_BLIV;
    const AdsManager.ERewardVideoPlacementId CoinVideo = (AdsManager.ERewardVideoPlacementId)4;

    /// <summary>
    /// Read when the message/accept press is made, so a test has to fill it beforehand. Both
    /// presses then name the same letters.
    /// </summary>
    static string[] s_mail = [];
    /// <summary>
    /// The key is also what the network is told to lose, so it has to be the name under which the
    /// call is sent. The batch carries a purchase that has no callback of its own.
    /// </summary>
    static readonly Dictionary<string, Action<Callback>> _presses = new()
    {
        ["payment/package"] = static done => Server.Instance.payment_package(done, CoinPack.id, "", 1),
        ["zvroulette/pick"] = static done =>
            Server.Instance.zvroulette_pick(done, 5, JsonNode.Parse("""{"last_item":0}""")),
        ["stageext/star/mission"] = static done => Server.Instance.stageExt_star_mission(done, 1, 1),
        ["message/accept"] = static done => Server.Instance.message_accept(done, s_mail, null),
        ["batch"] = static done =>
            Server.Instance.batch(done, [Server.Instance.payment_package(null, CoinPack.id, "", 1, isBatch: true)]),
    };

    /// <summary>Ways to hear from the server again.</summary>
    static readonly Dictionary<string, Action<LostAnswerTests>> _signs = new()
    {
        ["answer"] = static _ => Assert.True(Ask(static done => Server.Instance.userflag(done))),
        ["refusal"] = static _ => Assert.False(Ask(static done => Server.Instance.spinboard(done))), // no such event is on
        ["restart"] = static test => test.Restart(),
    };

    /// <summary>
    /// Theories get the keys and look the delegates up, because a string can be shown and
    /// serialized by the test runner while a delegate cannot.
    /// </summary>
    public static TheoryData<string> Presses => [.. _presses.Keys];
    public static TheoryData<string> Signs => [.. _signs.Keys];

    /// <summary>
    /// Looked up in the statics at each use, so these must be loaded before. Tests take its cash
    /// off the rubies to get the expected balance.
    /// </summary>
    static ServerStatics.ItemPackage CoinPack =>
        Statics.Instance.item_package.Values.First(static row =>
            row.item_ids.StartsWith("2:", StringComparison.Ordinal)
        );

    /// <summary>
    /// Item ids are sorted as text, so two readings can be compared whatever order the items
    /// arrived in.
    /// </summary>
    internal static string Goods =>
        $"{Model.user_attr.cash} rubies, {Model.user_attr.coin} coins, {Model.user_attr.heart} hearts, {Model.message_set.Count} messages, "
        + string.Join(", ", Model.item_set.Keys.Order().Select(static id => $"{id}×{Model.GetItemCount(id.ToInt())}"));

    /// <summary>What the server knows the player to have, whatever the game has heard of it.</summary>
    internal static string GoodsOn(LocalServer server)
    {
        var goods = "";
        // The player is found by the id in the model, so the game must have logged in. The text is
        // put together inside the callback, while the server lends the player.
        server.Visit(
            Model.user_id.ToLong(),
            player =>
                goods =
                    $"{player.Cash} rubies, {player.Coin} coins, {player.Heart} hearts, {player.Mailbox.Count} messages, "
                    + string.Join(", ", player.Items.Select(static item => $"{item.Key}×{item.Value.Count}"))
        );
        return goods;
    }

    internal static void ReadMail()
    {
        Model.message_set.Clear(); // an answer only adds
        Assert.True(Ask(done => Server.Instance.message_list(done, reset_stat: false, msg_tm: 0)));
    }

    /// <summary>
    /// Waits for both conditions, since a request may still be under way when no popup is open, and
    /// a failed one leaves an alert behind.
    /// </summary>
    static void Settle() =>
        SkipPopupsUntil(static () => !ServerRequestManager.Instance.IsWaitingForServerResponse && TopPopup is null);

    static bool Buy() => Ask(_presses["payment/package"]);

    void ClearStageWithReward()
    {
        // Written before the start so that the game loads it. The star scores are only 1, 2 and 3
        // points, so clearing stage 1 earns the three stars that its reward asks for.
        WriteTable(
            "stage_s1",
            """[{"id":1,"stage_id":1,"star_score":"1,2,3","star3_reward":"-2:0:300"},{"id":2,"stage_id":2,"star_score":"1,2,3"}]"""
        );
        StartOnMap();
        Clear(1);
        SkipToRest();
    }

    [Theory, MemberData(nameof(Presses))]
    public void A_press_that_is_repeated_for_want_of_an_answer_takes_effect_once(string call)
    {
        ClearStageWithReward();
        if (call == "message/accept")
            Assert.True(Ask(_presses["stageext/star/mission"])); // its reward comes by mail
        // Comes after the star mission, whose letter would otherwise be missing from the keys to
        // accept.
        ReadMail();
        s_mail = [.. Model.message_set.Keys];
        var before = GoodsOn(Serve());

        Network.LoseAnswerOnce(call);
        Assert.False(Ask(_presses[call]));
        var once = GoodsOn(Serve());
        // Proves that the server did act although the game was told of a failure. Without this, a
        // press that does nothing would pass the last check too.
        Assert.NotEqual(before, once);

        // The same press must now succeed and leave the server's goods as they were after the
        // first one.
        Assert.True(Ask(_presses[call]));
        Assert.Equal(once, GoodsOn(Serve()));
    }

    /// <summary>
    /// The first note is a list that names an unknown call, the second an object where a list would
    /// be.
    /// </summary>
    [Theory]
    [InlineData("""["NO_SUCH_CALL","a","",""]""")]
    [InlineData("""{"api":"BATCH"}""")]
    public void A_damaged_note_of_a_lost_request_counts_as_none(string note)
    {
        // The game is started first so that the note is met by a request in a running game, and
        // afterwards by a fresh start.
        StartToWorlds();
        PlayerPrefsHelper.SetString("UNANSWERED_REQUEST", note);
        Assert.True(Ask(static done => Server.Instance.userflag(done)));
        StartToWorlds();
    }

    /// <summary>
    /// Once the server has been heard again, the lost purchase is known to be done, so an equal one
    /// counts as new. With 100 rubies and a pack for 10, the balance is 90 after the sign and 80
    /// after the second purchase.
    /// </summary>
    [Theory, MemberData(nameof(Signs))]
    public void The_next_word_of_the_server_tells_what_became_of_a_purchase_and_the_next_one_is_new(string sign)
    {
        StartOnMap();
        var rubies = Model.user_attr.cash;
        Network.LoseAnswerOnce("payment/package");
        Assert.False(Buy());
        Settle();

        _signs[sign](this);
        Assert.Equal(rubies - CoinPack.cash, Model.user_attr.cash);
        Assert.Equal("LATE_SUCCESS".Locale(), TopIndicatorManager.Instance.TXT_txtContent.Text);

        Assert.True(Buy());
        Assert.Equal(rubies - 2 * CoinPack.cash, Model.user_attr.cash);
    }

    /// <summary>
    /// A question changes nothing on the server, so its lost answer must not lead to the notice of
    /// a late success.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // which brings the letters later than the answer
    public void What_only_asks_is_no_news(bool restarts)
    {
        ClearStageWithReward();
        Assert.True(Ask(_presses["stageext/star/mission"])); // its reward comes by mail
        ReadMail();
        Assert.NotEmpty(Model.message_set);
        if (!restarts)
            Model.message_set.Clear(); // as the mailbox does before it asks
        // Stays in force until it is replaced, unlike LoseAnswerOnce, so asking again within the
        // same attempt would fail as well.
        Network.IsAnswerLost = static call => call is "message/list" or "userflag";
        Assert.False(
            Ask(done =>
            {
                if (restarts)
                    Server.Instance.userflag(done);
                else
                    Server.Instance.message_list(done, reset_stat: false, msg_tm: 0);
            })
        );
        // Has to be undone before the sign, which itself relies on an answer to userflag or on a
        // start.
        Network.IsAnswerLost = static _ => false;
        Settle();

        _signs[restarts ? "restart" : "answer"](this);

        Assert.NotEqual("LATE_SUCCESS".Locale(), TopIndicatorManager.Instance.TXT_txtContent.Text);
    }

    [Fact]
    public void A_start_whose_questions_got_no_answer_shows_how_far_the_player_is()
    {
        StartOnMap(stage: 40);
        // Kept as values, because the same properties are read again after the restart.
        var (stage, episode, stars) = (Island.CurrentStageId, Island.CurrentEpisodeId, Island.CollectStarCount);
        Network.LoseAnswerOnce("batch");
        Restart();
        Assert.Equal(
            (stage, episode, stars),
            (Island.CurrentStageId, Island.CurrentEpisodeId, Island.CollectStarCount)
        );
    }

    [Fact]
    public void While_a_purchase_is_unsettled_nothing_else_is_said()
    {
        StartOnMap();
        var rubies = Model.user_attr.cash;
        // The purchase is carried out but stays unanswered, however often it is repeated.
        Network.IsAnswerLost = static call => call == "payment/package";
        Assert.False(Buy());
        Assert.False(Ask(static done => Server.Instance.userflag_update(done, "SWITCH", "1")));
        // The flag's request fails without being sent, so it cannot overtake the purchase whose
        // outcome is still open.
        Assert.DoesNotContain("userflag/update", Network.Asked);

        Network.IsAnswerLost = static _ => false;
        // This settles the first purchase and is no second one: the price is taken once.
        Assert.True(Buy());
        Assert.Equal(rubies - CoinPack.cash, Model.user_attr.cash);
    }

    /// <summary>
    /// Two videos are two rewards even when their requests look alike. So a second batch must not
    /// pass for a repetition of the unanswered one, whether or not the server was heard in between.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Every_watched_video_pays(bool hearsFromServerBetween)
    {
        StartOnMap();
        var coins = Model.user_attr.coin;
        // The amount is the third field of the reward: "2:0:500" would give 500.
        var reward = Statics.Instance.ads_placement.Values.First(static row => row.placement == (int)CoinVideo).reward;
        Network.IsAnswerLost = static call => call == "batch";
        Assert.False(Ask(static done => AdsManager.Instance.ShowRewardVideo(done.Invoke, CoinVideo)));
        Network.IsAnswerLost = static _ => false;
        Settle();
        if (hearsFromServerBetween)
            _signs["answer"](this);

        Assert.True(Ask(static done => AdsManager.Instance.ShowRewardVideo(done.Invoke, CoinVideo)));
        Assert.Equal(coins + 2 * reward.Split(':')[2].ToInt(), Model.user_attr.coin);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(1)] // the balance shows no heart by then
    public void Start_takes_one_heart(int hearts)
    {
        StartOnMap(stage: 12);
        // Spends the surplus: for one heart, four of the five are taken.
        if (hearts < 5)
            Assert.True(Ask(done => Server.Instance.userAttr_heart_decr(done, 5 - hearts, true)));
        Map.ShowCurrentStageReadyPopup();
        Network.LoseAnswerOnce("userattr/heart/decr");
        Press(Opened<PopupStageReady>().BTN_Start);
        Opened<SimplePopup>();
        _signs["answer"](this);
        // The lost request did take its heart: five become four, and one becomes none.
        Assert.Equal(hearts - 1, Me.Instance.HeartCount);

        // The second press must enter the stage without paying again, even when no heart is left
        // to show.
        Press(SkipTo<PopupStageReady>().BTN_Start);
        Until(static () => Scene == ESceneType.InGameScene);

        Assert.Equal(hearts - 1, Me.Instance.HeartCount);
        // The prepaid heart is used up by entering, or the next stage would be free.
        Assert.False(StageFare.IsHeartPrepaid);
    }

    /// <summary>
    /// The second request differs from the lost one, as it holds boosters 1 and 2, yet booster 1 is
    /// already paid. Taken as wholly new, it would charge booster 1 twice.
    /// </summary>
    [Fact]
    public void A_start_with_one_more_booster_pays_only_for_that()
    {
        static bool Pay(params int[] boosters) =>
            Ask(done =>
                StageFare.PayItems(
                    1,
                    1,
                    [.. boosters.Select(static id => new UsingItemInfo { ItemId = id })],
                    done.Invoke
                )
            );
        StartOnMap();
        var (first, second) = (Model.GetItemCount(1), Model.GetItemCount(2));

        Network.LoseAnswerOnce("item/use");
        Assert.False(Pay(1));
        Assert.True(Pay(1, 2));

        Assert.Equal((first - 1, second - 1), (Model.GetItemCount(1), Model.GetItemCount(2)));
    }

    [Theory]
    [InlineData(false)] // the next use comes after it
    [InlineData(true)] // it is settled after a restart
    public void An_item_whose_use_was_not_confirmed_is_charged_once(bool restarts)
    {
        StartOnMap();
        var (uses, had) = (new ItemUses(), Model.GetItemCount(Hammer));
        // The first use does not get through and is left over for the next report, which then
        // covers two uses.
        Network.IsAway = static call => call == "item/use";
        uses.Report(Hammer, static () => { });
        Settle();
        Network.IsAway = static _ => false;
        Network.LoseAnswerOnce("item/use"); // that of both
        uses.Report(Hammer, static () => { });
        Settle();
        // With ten hammers, eight are left here. A third use makes it seven, while a restart only
        // settles what is open and leaves eight.
        Assert.Equal(had - 2, Model.GetItemCount(Hammer));

        if (restarts)
            Restart();
        else
            uses.Report(Hammer, static () => { });
        Settle();

        Assert.Equal(had - (restarts ? 2 : 3), Model.GetItemCount(Hammer));
        // No use may stay on record, or it would be charged later. A missing list counts as empty.
        Assert.Equal(0, InGameSyncHelper.Instance.LoadActiveItemInfo()?.Count ?? 0);
    }

    /// <summary>
    /// The third request equals the lost first one, but another value was set in between. If it
    /// were answered as a repetition, the flag would stay at "2". The array's elements are
    /// evaluated from left to right, which keeps the calls in order.
    /// </summary>
    [Fact]
    public void What_is_set_changed_and_set_again_is_set_anew()
    {
        static bool Set(string value) => Ask(done => Server.Instance.userflag_update(done, "SWITCH", value));
        StartOnMap();
        Network.LoseAnswerOnce("userflag/update");

        Assert.Equal([false, true, true], (bool[])[Set("1"), Set("2"), Set("1")]);

        Assert.Equal("1", Model.user_flag_set["SWITCH"].value);
    }
}
