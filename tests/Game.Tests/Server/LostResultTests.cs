/*
 * Loses or refuses answers that carry a result nobody asked for, such as a play count, a contest
 * score, a registration or a friend's letter, and checks that it is counted once. Stages are
 * played to their end, and a restart or a second reading then shows what the server has kept.
 */
using KZMGameEventMachine;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2.Tests;

/// <summary>What the server gives without being asked for it: the answer that tells of it is lost, and it is there once.</summary>
public sealed class LostResultTests : WatchedStageTest
{
    const int HeartLetter = 1;
    /// <summary>
    /// Has the form of a server's answer, but carries an error in place of data.
    /// </summary>
    const string DiskFull = """{"_stm": 1, "data": {"error": {"code": "1006", "msg": "DiskFull"}}}""";

    static int Metres => GameEventMachine_RUNNING_END.Current!.ScoreComponent.MyScore;

    [Fact]
    public void A_defeat_counts_as_one_play_and_one_failure()
    {
        StartOnMap(stage: 12);
        Open(EWorldType.ISLAND, 12);
        Network.LoseAnswerOnce("batch");
        PlayOut(moves: 1);
        SkipPopupsUntil(static () => Scene == ESceneType.WorldMapScene);
        // Reads the counts anew from the server, so that the checks do not rest on what the game
        // noted by itself.
        Restart();

        Assert.Equal(1, Island.GetStage(12)!.PlayTime);
        // The space at the start belongs to the key.
        Assert.Equal("1", Model.user_flag_set[" STAGE_FAIL_COUNT_ISLAND"].value);
    }

    [Theory]
    [InlineData(false)] // the alert's button sends the report again
    [InlineData(true)] // the map delivers it after a restart
    public void The_contest_score_of_a_clear_counts_once(bool restarts)
    {
        StartOnMap(stage: 3, events: [EGameEventId.RUNNING_END]);
        Open(EWorldType.ISLAND, 3);
        Network.LoseAnswerOnce("batch");
        PlayOut(moves: 20);
        Until(static () => TopPopup is SimplePopup);
        // Fetches the score while the alert is still open, so it is the server's count after the
        // lost report and before any repetition. It must be above zero, or equal scores would
        // prove nothing.
        Assert.True(Ask(static done => Server.Instance.contest_group(done, [$"{(int)EGameEventId.RUNNING_END}"])));
        var once = Metres;
        Assert.True(once > 0);

        if (!restarts)
            SkipToRest();
        Restart();

        Assert.Equal(once, Metres);
    }

    [Fact]
    public void Nobody_is_led_away_from_a_win_while_the_disk_is_full()
    {
        StartOnMap(stage: 3);
        Open(EWorldType.ISLAND, 3);
        var server = Web.InMemory!;
        // Only batches are refused. Other requests still reach the server, whose handler is kept
        // to be put back later.
        Web.InMemory = (request, cancel) =>
            request.RequestUri!.AbsolutePath.Contains("/batch/")
                ? Task.FromResult(new HttpResponseMessage { Content = new StringContent(DiskFull) })
                : server(request, cancel);
        PlayOut(moves: 20);

        // The first report and five presses are refused, which makes six alerts. On the sixth the
        // server is put back before the press, so that this report gets through.
        for (var tries = 0; tries < 6; tries++)
        {
            Assert.Contains("E_DISK_FULL".Locale(), TextOf(Opened<SimplePopup>()));
            Assert.Equal(1, Popups.displayedPopupCount);
            if (tries == 5)
                Web.InMemory = server;
            Press("BTN_center");
            // Waits for the old alert to close, or the next round might take it for the new one.
            Until(static () => TopPopup is not SimplePopup);
        }
        SkipToRest();
        Assert.Equal(4, Island.CurrentStageId);
    }

    [Fact]
    public void A_new_player_is_registered_once_with_one_set_of_gifts()
    {
        Network.LoseAnswerOnce("init");
        Launch();
        Until(static () => !Autopilot.AnswerTitle(Sns.Platform.STANDALONE));
        Assert.Contains("init", Network.Asked);
        StartToWorlds();
        var (player, goods) = (Me.Instance.UserId, LostAnswerTests.Goods);

        // The next server knows nobody, so the same id and goods can only come from what was kept.
        // A second registration or set of gifts would show here.
        EndServer();
        StartToWorlds(); // a server in memory begins without players

        Assert.Equal((player, goods), (Me.Instance.UserId, LostAnswerTests.Goods));
    }

    [Fact]
    public void A_friend_answers_a_request_with_one_heart()
    {
        StartToWorlds(Sns.Platform.YELKO);
        var before = HeartsInMail();
        var milo = AppFriendManager.Instance.Friends.Single(static friend => friend.Nickname == "Milo");
        Assert.True(Ask(done => Server.Instance.message_send(done, [$"{milo.UserId}"], m_type: 2, null)));
        // Leaves the friend time to answer. The heart then comes with a reading of the mail, and
        // the first such reading is lost.
        Now += TimeSpan.FromMinutes(11);

        Network.LoseAnswerOnce("message/list");
        Assert.False(Ask(static done => Server.Instance.message_list(done, reset_stat: false, msg_tm: 0)));

        // Reads twice, since a heart given at each reading would show only in the second number.
        Assert.Equal([before + 1, before + 1], (int[])[HeartsInMail(), HeartsInMail()]);
    }

    static int HeartsInMail()
    {
        // Empties the model's mail before asking, so only letters from the latest answer are
        // counted.
        LostAnswerTests.ReadMail();
        MessageManager.Instance.GetMessages(out var letters);
        return letters.Count(static letter => (int)letter.MessageType == HeartLetter);
    }
}
