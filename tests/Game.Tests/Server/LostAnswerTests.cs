using Zemvora2.ClientDatas;

namespace Zemvora2.Tests;

/// <summary>The server has done what was asked, but the game never hears of it. Nothing may be paid or given twice.</summary>
public sealed class LostAnswerTests : GameTest
{
    const EItemSubType Hammer = EItemSubType.ACTIVE_CIRCLE_BLIV;

    static string[] s_mail = [];
    static readonly Dictionary<string, Action<Callback>> _calls = new()
    {
        ["payment/package"] = static done => Server.Instance.payment_package(done, CoinPack.id, "", 1),
        ["userattr/heart/decr"] = static done => Server.Instance.userAttr_heart_decr(done, 1, true),
        ["item/use"] = static done => Server.Instance.item_use(done, 1, 1, JsonNode.Parse("""{"11":1}""")),
        ["zvroulette/pick"] = static done =>
            Server.Instance.zvroulette_pick(done, 5, JsonNode.Parse("""{"last_item":0}""")),
        ["stageext/star/mission"] = static done => Server.Instance.stageExt_star_mission(done, 1, 1),
        ["ads/reward"] = static done => Server.Instance.ads_reward(done, placement: 4),
        ["message/accept"] = static done => Server.Instance.message_accept(done, s_mail, null),
        ["batch"] = static done =>
            Server.Instance.batch(done, [Server.Instance.payment_package(null, CoinPack.id, "", 1, isBatch: true)]),
    };

    public static TheoryData<string> Calls => [.. _calls.Keys];

    static ServerStatics.ItemPackage CoinPack =>
        Statics.Instance.item_package.Values.First(static row =>
            row.item_ids.StartsWith("2:", StringComparison.Ordinal)
        );

    internal static string Goods =>
        $"{Model.user_attr.cash} rubies, {Model.user_attr.coin} coins, {Model.user_attr.heart} hearts, {Model.message_set.Count} messages, "
        + string.Join(", ", Model.item_set.Keys.Order().Select(static id => $"{id}×{Model.GetItemCount(id.ToInt())}"));

    static void Settle() =>
        SkipPopupsUntil(static () => !ServerRequestManager.Instance.IsWaitingForServerResponse && TopPopup is null);

    /// <summary>Any answer will do to make the game ask for the balances.</summary>
    static void HearFromServer()
    {
        Assert.True(Ask(done => Server.Instance.userflag(done)));
        Until(static () => !ServerRequestManager.Instance.IsWaitingForServerResponse);
    }

    internal static void ReadMail()
    {
        Model.message_set.Clear(); // an answer only adds
        Assert.True(Ask(done => Server.Instance.message_list(done, reset_stat: false, msg_tm: 0)));
    }

    [Theory, MemberData(nameof(Calls))]
    public void A_call_that_is_made_again_takes_effect_once(string call)
    {
        WriteTable(
            "stage_s1",
            """[{"id":1,"stage_id":1,"star_score":"1,2,3","star3_reward":"-2:0:300"},{"id":2,"stage_id":2,"star_score":"1,2,3"}]"""
        );
        StartOnMap();
        Clear(1);
        SkipToRest();
        if (call == "message/accept")
            Assert.True(Ask(_calls["stageext/star/mission"])); // its reward comes by mail
        ReadMail();
        s_mail = [.. Model.message_set.Keys];
        var before = Goods;

        Network.LoseAnswerOnce(call);
        Assert.False(Ask(_calls[call]));
        HearFromServer();
        ReadMail();
        if (call == "item/use") // the stage's bar subtracts an unconfirmed use by itself
            Assert.True(Ask(done => Server.Instance.item(done)));
        var once = Goods;
        Assert.NotEqual(before, once);

        Assert.True(Ask(_calls[call]));
        Restart();
        Assert.Equal(once, Goods);
    }

    [Theory]
    [InlineData(0, 2)] // the first press after the loss repeats the purchase, the second is a new one
    [InlineData(11, 3)]
    public void A_purchase_is_a_new_one_once_it_was_answered_or_long_ago(int minutes, int purchases)
    {
        StartOnMap();
        var rubies = Model.user_attr.cash;
        Network.LoseAnswerOnce("payment/package");
        Assert.False(Ask(_calls["payment/package"]));

        Now += TimeSpan.FromMinutes(minutes);
        Assert.True(Ask(_calls["payment/package"]));
        Assert.True(Ask(_calls["payment/package"]));

        Assert.Equal(rubies - purchases * CoinPack.cash, Model.user_attr.cash);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(1)] // the balance shows no heart by then
    public void Start_takes_one_heart(int hearts)
    {
        StartOnMap(stage: 12);
        if (hearts < 5)
            Assert.True(Ask(done => Server.Instance.userAttr_heart_decr(done, 5 - hearts, true)));
        Map.ShowCurrentStageReadyPopup();
        Network.LoseAnswerOnce("userattr/heart/decr");
        Press(Opened<PopupStageReady>().BTN_Start);
        Opened<SimplePopup>();
        HearFromServer();
        Assert.Equal(hearts - 1, Me.Instance.HeartCount);

        Press(SkipTo<PopupStageReady>().BTN_Start);
        Until(static () => Scene == ESceneType.InGameScene);

        Assert.Equal(hearts - 1, Me.Instance.HeartCount);
    }

    [Fact]
    public void A_start_with_one_more_booster_pays_only_for_that()
    {
        static Action<Callback> Pay(string boosters) =>
            done =>
                Server.Instance.batch(
                    done,
                    [
                        Server.Instance.item_use(null, 1, 1, JsonNode.Parse(boosters), isBatch: true),
                        Server.Instance.userAttr_heart_decr(null, 1, true, isBatch: true),
                    ]
                );
        StartOnMap();
        var (first, second) = (Model.GetItemCount(1), Model.GetItemCount(11));

        Network.LoseAnswerOnce("batch");
        Assert.False(Ask(Pay("""{"1":1}""")));
        Assert.True(Ask(Pay("""{"1":1,"11":1}""")));

        Assert.Equal(
            (4, first - 1, second - 1),
            (Model.user_attr.heart, Model.GetItemCount(1), Model.GetItemCount(11))
        );
    }

    [Theory]
    [InlineData(false)] // the next use takes it along
    [InlineData(true)] // the map reports it after a restart
    public void An_item_whose_use_was_not_confirmed_is_charged_once(bool restarts)
    {
        StartOnMap();
        var (uses, had) = (new ItemUses(), Model.GetItemCount(Hammer));
        Network.LoseAnswerOnce("item/use");
        uses.Report(Hammer, static () => { });
        Settle();

        if (restarts)
            Restart();
        else
            uses.Report(Hammer, static () => { });
        Settle();

        Assert.Equal(had - (restarts ? 1 : 2), Model.GetItemCount(Hammer));
        Assert.Equal(0, InGameSyncHelper.Instance.LoadActiveItemInfo()?.Count ?? 0);
    }

    [Fact]
    public void The_balances_follow_the_server_even_when_its_next_answer_is_a_refusal()
    {
        StartOnMap();
        var rubies = Model.user_attr.cash;
        Network.LoseAnswerOnce("payment/package");
        Assert.False(Ask(_calls["payment/package"]));

        Assert.False(Ask(static done => Server.Instance.spinboard(done))); // no such event is on
        Settle();

        Assert.Equal(rubies - CoinPack.cash, Model.user_attr.cash);
    }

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
