/*
 * Runs the game's server calls against a running server and checks the state that comes back into
 * ServerModel and Statics. Online owns the server and the connection. A test may start the server
 * again, forget the player or stop the server in the middle, to tell what was kept on the server
 * or on the device from what was only in memory.
 */
using ServerStatics;

namespace Zemvora2.Tests;

/// <summary>The game and the real server, over a real connection.</summary>
public sealed class ConversationTests : IDisposable
{
    readonly Online _online = new();

    /// <summary>
    /// The test framework makes a new instance for each test, so each begins with its own start of
    /// the server and ends with Dispose.
    /// </summary>
    public ConversationTests() => _online.StartServer();

    public void Dispose() => _online.Dispose();

    static ServerModel Model => ServerModel.Instance;

    [Fact]
    public void A_new_player_has_what_a_start_needs()
    {
        Online.LogIn();

        Assert.Equal((100, 5000, 5), (Model.user_attr.cash, Model.user_attr.coin, Model.user_attr.heart));
        Assert.Equal(3, Model.GetItemCount(EItemSubType.ACTIVE_CIRCLE_BLIV));
        Assert.Equal(40, Statics.Instance.GetStageList(1).Count);
        Assert.Equal(Device.Id, Model.user_info.device_id);
        Assert.Equal(GameTest.Now.UtcDateTime, Model.serverTime, TimeSpan.FromSeconds(10));
    }

    [Fact]
    public void A_cleared_stage_counts_once_however_often_it_is_reported()
    {
        Online.LogIn();
        Assert.True(Online.Ask(done => Server.Instance.userAttr_heart_decr(done, 1, true)));
        Assert.Equal(4, Model.user_attr.heart);

        var stage = new ServerDatas.Stage
        {
            season = "1",
            stage_num = "1",
            score = "12345",
            star_cnt = "2",
            play_time = "1",
        };
        // Must come before the stage is encoded below, so that the report carries what this call
        // sets.
        stage.OnClearStage();
        JsonNode[] result =
        [
            Server.Instance.stageExt_attr_set(null, 1, 1, stage.EncodeAsJson(), isBatch: true),
            Server.Instance.stageExt_info_set(null, 1, 2, 1, false, isBatch: true),
        ];
        // The same report is sent twice, as after a lost answer, and must leave the same progress
        // both times.
        for (var times = 0; times < 2; times++)
        {
            Assert.True(Online.Ask(done => Server.Instance.batch(done, result)));
            CheckProgress();
        }

        // Started again, the server must still know that the report was counted, so a third
        // sending changes nothing.
        _online.StartServer();
        Assert.True(Online.Ask(done => Server.Instance.batch(done, result)));
        CheckProgress();

        // With the local player forgotten, the progress checked below has to come from the server
        // through these three queries.
        Online.ForgetPlayer();
        Online.LogIn();
        Assert.True(
            Online.Ask(done =>
                Server.Instance.batch(
                    done,
                    [
                        Server.Instance.stageExt_info(null, ["1", "2"], isBatch: true),
                        Server.Instance.stageExt_all(null, 1, 1, 20, isBatch: true),
                        Server.Instance.episodeext_all(null, 1, 1, 1, isBatch: true),
                    ]
                )
            )
        );
        CheckProgress();
    }

    static void CheckProgress()
    {
        Assert.Equal((2, 1), (Model.stage_info_set["1"].current_stage, Model.stage_info_set["1"].current_episode));
        Assert.Equal(("12345", "2"), (Model.stage_set["1"].score, Model.stage_set["1"].star_cnt));
        Assert.Equal("2", Model.episode_set_set["1"]["1"].star_cnt);
        // The heart spent before the clear stays spent, and the clear pays 50 coins once: 5000
        // becomes 5050, where a second count would give 5100.
        Assert.Equal((4, 5050), (Model.user_attr.heart, Model.user_attr.coin));
    }

    [Fact]
    public void Texts_come_in_the_language_of_the_player()
    {
        _online.WriteContent("locale/ko.json", """{"GREETING":"안녕"}""");
        _online.WriteContent("locale/en.json", """{"GREETING":"Hello"}""");
        // Started again after the two files are written, so that the server offers them.
        _online.StartServer();
        Online.LogIn();
        LocaleUrl.Language = "en";
        for (var times = 0; times < 2; times++)
        {
            var update = Statics.Instance.locale.Update();
            Online.Until(() => update.IsCompleted);
            Assert.Equal("Hello", "GREETING".Locale());
            // Spoils the one cached file after the first round. The second update must notice this
            // and still bring the right text.
            if (times == 0)
                File.WriteAllText(Assert.Single(Directory.GetFiles(Device.CacheFolder)), "damaged");
        }

        // With no server to ask, the restored text can only come from what the device kept.
        _online.StopServer();
        Statics.Instance.Restore();
        Assert.Equal("Hello", "GREETING".Locale());
    }
}
