/*
 * Plays one session as a player would and then checks the analytics events it left. The test
 * starts the game on the map, and four helpers in turn play stages, collect what is waiting, pay,
 * and write to friends. Each helper ends with SkipToRest, so the next one can press buttons on the
 * map. Events pile up meanwhile; only at the end does the test read them back through Sent and
 * compare them with _expected. A new event therefore needs a row there and a step that causes it.
 */
using Zemvora2.ClientDatas;
using static Zemvora2.Tests.AnalyticsTests;

namespace Zemvora2.Tests;

/// <summary>One evening through the real screens, and what it leaves in the analytics file.</summary>
public sealed class EveningTests : ShopTest
{
    /// <summary>
    /// The longer lists build on the shorter ones, and each added piece begins with a space because
    /// the test splits the result at spaces. StageEnd, for instance, comes out as ten names, from
    /// uid to playinglv.
    /// </summary>
    const string Player = "uid cash country created";
    const string Progress = Player + " season lv";
    const string Purchase = Progress + " from pid price itempck evnt";
    const string StageEnd = Progress + " leftturn igplaytm playingseason playinglv";
    const string Currency = "item_name virtual_currency_name value";

    /// <summary>Events, and the parameters that each of them has at least.</summary>
    static readonly (string Events, string Parameters)[] _expected =
    [
        ("sign_up login", "method"),
        ("RTAPPLGN SCMSGGHT SCMSGRHT", Player),
        ("RTAPPWRD RTAPPPLY RTAPPEND", Progress),
        ("tutorial_begin tutorial_complete", ""),
        ("IGPLYWIN IGPLYFAL IGPLYCAN", StageEnd),
        ("level_up", "character level"),
        ("post_score", "character level score"),
        ("unlock_achievement", "achievement_id"),
        ("select_content", "content_type item_id"),
        ("PCSHPOPN PCOFROPN", Progress + " from"),
        ("PCSHPSEL PCSHPBUY PCOFRSEL PCOFRBUY", Purchase),
        ("earn_virtual_currency spend_virtual_currency", Currency),
        ("SCMSGIVT SCMSGTHT", Player + " from"),
    ];

    [Fact]
    public void An_evening_leaves_every_event_with_its_parameters()
    {
        // The letter table is written before the game starts on the map, and so is the choice of
        // events, because later steps rely on both the message box and the offer's banner.
        WriteTable("server_letter", """[{"id": 1, "day": 1, "m_type": 1}]""");
        StartOnMap(platform: Sns.Platform.YELKO, events: [EGameEventId.SPECIAL_OFFER_PACKAGE]);
        WinLoseAndLeave();
        TakeWhatWaits();
        Buy();
        WriteToFriends();

        // Both columns are split at spaces. The tutorial row has no parameters, so it only asks
        // that its two events exist; RemoveEmptyEntries keeps the empty text from counting as a
        // parameter name. Parameters are looked up in the last event of each name.
        foreach (var (events, parameters) in _expected)
        foreach (var name in events.Split(' '))
        {
            Assert.True(Sent(name).Length > 0, $"There is no {name}");
            foreach (var parameter in parameters.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                Assert.True(Sent(name)[^1].Has(parameter), $"{name} lacks {parameter}: {Sent(name)[^1]}");
        }
        // The two lists pair up by position: the shop purchase has to name the coin button at the
        // top as its source, the offer its banner, the invitation and the thanks the popups they
        // were sent from.
        string[] sourced = ["PCSHPBUY", "PCOFRBUY", "SCMSGIVT", "SCMSGTHT"];
        Assert.Equal(
            ["island/top/coin", "island/banner/package_sp", "island/popup/invite_event", "island/popup/message_box"],
            sourced.Select(static name => Sent(name)[^1]["from"].Value)
        );
        // The purchase has to report the same cash as the selection before it, so rubies that the
        // purchase brings must not show up in its own event.
        Assert.Equal(Sent("PCSHPSEL")[0]["cash"].Value, Sent("PCSHPBUY")[0]["cash"].Value);
        // The first failure comes from stage 2, which was played out with one move and so ends
        // with no turn left.
        Assert.Equal(("2", "0"), (Sent("IGPLYFAL")[0]["playinglv"].Value, Sent("IGPLYFAL")[0]["leftturn"].Value));
    }

    /// <summary>
    /// Ends three stages in three ways, which gives the win, fail and cancel events: stage 1 is
    /// won, stage 2 is lost by running out of moves, and stage 2 is then left through the pause
    /// menu.
    /// </summary>
    static void WinLoseAndLeave()
    {
        StartStage(1);
        WatchedStageTest.Win();

        StartStage(2);
        WatchedStageTest.PlayOut(moves: 1);
        SkipPopupsUntil(static () => Scene == ESceneType.WorldMapScene);

        StartStage(2);
        // The scene is there before the board takes input, so the pause button has to wait for the
        // engine. A tutorial that happens to run is ended first.
        Until(static () => SceneManager.FindFirst<GameEngine>() is { IS_TOUCHABLE: true });
        SceneManager.FindFirst<GameEngine>()!.RunningTutorial?.Quit();
        Press("BTN_btnPause");
        Press(Opened<PopupGamePause>().BTN_btnExit);
        Press(Opened<PopupGameExit>().BTN_btnExit);
        Until(static () => Scene == ESceneType.WorldMapScene);
        SkipToRest();
    }

    static void StartStage(int stage)
    {
        // Popups left from the step before are cleared first. The ready popup is then opened
        // directly with season and stage, without a press on the map, and the method returns only
        // once the game scene is there.
        SkipToRest();
        var param = KZMCommon.Hash(PopupStageReady.PARAM_KEY_SEASON, 1, PopupStageReady.PARAM_KEY_STAGE_ID, stage);
        Popups.Show<PopupStageReady>(param: param);
        Press(Opened<PopupStageReady>().BTN_Start);
        Until(static () => Scene == ESceneType.InGameScene);
    }

    static void TakeWhatWaits()
    {
        Press("BTN_achievement");
        Opened<PopupAchievement>();
        // Button waits for a reward button that can be pressed, so the popup may still be filling
        // its list here.
        PressAndFinish(Button("BTN_GetReward"));

        Press("BTN_message");
        var box = Opened<PopupMessageBox>();
        // The tab list has its own order, so the tab type is turned into an index first. The
        // search below throws if no row shows a heart letter, which makes a missing letter fail
        // the test here.
        Press(box.BTN_Tab_LIST[PopupMessageBox.TabTypeToIndex(ClientDatas.Message.ETabType.Message)]);
        var rows = box.Object.AllInChildren<PopupMessageBoxScrollItemView>();
        PressAndFinish(rows.First(static row => row.Shown?.MessageType == EMessageType.HEART_SEND).BTN_Apply);
    }

    /// <summary>
    /// Pays twice, once in the ruby shop and once for the offer behind the banner, because the two
    /// kinds of purchase send different events.
    /// </summary>
    static void Buy()
    {
        Press(SceneManager.FindFirst<WorldMap.WorldMapTopUI>()!._cash.BTN_self);
        // From here on a purchase stops at the store's sheet. The alert asks first, and the sheet
        // comes only after the answer.
        UseStore();
        Press(Opened<PopupCashShop>().GetInChildren<ShopRubyCell>()!.BTN_btnBuy);
        AnswerAlert();
        Press(Sheet().BTN_storeBuy);
        SkipToRest();

        PressBanner(EGameEventId.SPECIAL_OFFER_PACKAGE);
        PayWith("BTN_btnOK");
        SkipToRest();
    }

    static void WriteToFriends()
    {
        Press(OpenShop(EItemType.HEART).BTN_btnHeartRequest);
        Opened<PopupRequestHeart>();
        PressAndFinish(Button("BTN_btnRequest"));

        Press("BTN_sendHeart");
        Opened<PopupSendHeart>();
        PressAndFinish(Button("BTN_btnOnClick"));

        Press("BTN_addFriend");
        var invitations = Opened<PopupInviteEvent>();
        // The handler is called directly with the first friend's id, so the friend list must have
        // at least one row.
        invitations.OnInviteFriend(invitations._tableView.Rows[0].PlatformId);
        SkipToRest();
    }

    /// <summary>
    /// Finds a button by name among those in front and waits until it can be pressed. The search is
    /// a function so that it runs afresh on each try and once more for the result.
    /// </summary>
    static Button Button(string name)
    {
        var usable = () =>
            Autopilot.InFront<Button>().FirstOrDefault(one => one.Object.Name == name && one.IsInteractable);
        Until(() => usable() is not null);
        return usable()!;
    }

    /// <summary>
    /// Lets some time pass between the press and the skipping, so popups that the press brings up
    /// with a delay are closed as well.
    /// </summary>
    static void PressAndFinish(Button button)
    {
        Press(button);
        Pass(2);
        SkipToRest();
    }
}
