/*
 * Checks what the client keeps about the player: profile, friendship points, pending rewards, star
 * levels, mailbox, daily stages and unconfirmed reports. Several facts feed server-shaped JSON to
 * Model.ParseServerResponse or write to Model directly, then read the outcome through the
 * managers. xUnit builds a new instance for each case, so each begins with its own StartedGame and
 * disposes of it. Network.IsAway makes calls fail by name, and Network.Asked shows which were
 * sent.
 */
using Zemvora2.ClientDatas;
using static Zemvora2.Tests.GameTest;
using static Zemvora2.Tests.StartedGame;

namespace Zemvora2.Tests;

/// <summary>The player, the friends and what they get.</summary>
public sealed class PlayerTests : IDisposable
{
    readonly StartedGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_greeting_survives_a_hidden_picture()
    {
        Assert.True(Online.Ask(done => Me.Instance.SetMyWord("안녕", () => done(true))));
        Assert.True(Online.Ask(done => Me.Instance.SetThumbnailImageVisible(done.Invoke, false)));
        Assert.Equal(("안녕", false), (Me.Instance.MyWord, Me.Instance.IsVisibleImage));
    }

    [Fact]
    public void Kindness_to_a_friend_is_remembered()
    {
        FriendshipPointManager.Instance["joy"] = 3;
        // Init runs between writing and reading, so the 3 has to outlive it; a friend without
        // points reads as 0.
        FriendshipPointManager.Instance.Init();
        Assert.Equal((3, 0), (FriendshipPointManager.Instance["joy"], FriendshipPointManager.Instance["mia"]));
    }

    [Fact]
    public void Rewards_wait_for_the_screen_that_caused_them()
    {
        static void Take(string data) => Assert.True(Model.ParseServerResponse(0, $$"""{"data":{{data}}}"""));
        Take(
            """{"reward_list": [{"reason": "a", "item_ids": "2:0:100"}, {"reason": "b", "item_ids": ""}, {"reason": "a", "item_ids": "5:0:1"}]}"""
        );
        // An empty list in a later response must not wipe the rewards that still wait.
        Take("""{"reward_list": []}""");

        Assert.False(RewardManager.Instance.GetRewards("b", out _));
        Assert.True(RewardManager.Instance.GetRewards("a", out var items));
        // Both entries with reason "a" are gathered in order of arrival, though another reason
        // stood between them.
        Assert.Equal(["2:0:100", "5:0:1"], items.Select(item => item.GetItemIds()));
        RewardManager.Instance.RemoveRewards("a");
        Assert.False(RewardManager.Instance.GetRewards("a", out _));

        Take("""{"reward_list": [{"reason": "c", "item_ids": "2:0:1"}]}""");
        // Rewards belong to one player: once a response names user 999, the waiting "c" is gone.
        Take("""{"user_info": {"id": "999"}}""");
        Assert.False(RewardManager.Instance.GetRewards("c", out _));
    }

    /// <summary>
    /// For 35 stars, level 3 began at 30, so 5 are gathered of a span of 60 - 30 = 30. At 61 the
    /// table has run out: level 4 counts from 60 and keeps the last span of 30.
    /// </summary>
    [Theory] // levels end at 10, 30 and 60 stars
    [InlineData(0, 1, 0, 10)]
    [InlineData(9, 1, 9, 10)]
    [InlineData(10, 2, 0, 20)]
    [InlineData(35, 3, 5, 30)]
    [InlineData(61, 4, 1, 30)]
    public void Stars_make_levels(int stars, int level, int gathered, int span) =>
        Assert.Equal(
            (level, gathered, span),
            (
                StarLevelHelper.GetLevel(stars),
                StarLevelHelper.GetCurrentExp(level, stars),
                StarLevelHelper.GetDestExp(level, stars)
            )
        );

    [Fact]
    public void The_mailbox_stays_when_it_can_not_be_fetched()
    {
        Time.Clock.Simulate(new(2026, 3, 3, 0, 0, 0, TimeSpan.Zero)); // long after any other was fetched
        // This message exists only on the client, so it shows whether a fetch replaced the set.
        Model.message_set["7"] = new() { id = "7" };
        _game.Network.IsAway = static api => api == "message/list";
        // TryUpdate calls back after a failed fetch too, and the callback passes true regardless;
        // only the set tells failure from success.
        Assert.True(Online.Ask(done => MessageManager.Instance.TryUpdate(() => done(true))));
        Assert.Equal(["7"], Model.message_set.Keys);
        _game.Network.IsAway = static _ => false;
        Assert.True(Online.Ask(done => MessageManager.Instance.TryUpdate(() => done(true))));
        Assert.Empty(Model.message_set);
    }

    [Fact]
    public void Who_has_cleared_all_plays_daily_stages_and_keeps_more_hearts()
    {
        DailyStageManager.Instance.Init();
        Assert.DoesNotContain("dailystage", _game.Network.Asked);
        Assert.Equal(5, IslandStageAllClearAssistant.GetHeartMaxCount());

        // Stage 201 is one past the last of 200, so both worlds count as cleared, which raises the
        // maximum from 5 to 6 hearts.
        Assert.True(
            Model.ParseServerResponse(
                0,
                """
                {"data": {"stage_info_set": {"1": {"season": "1", "current_stage": 201}, "2": {"season": "2", "current_stage": 201}}, "user_daily_stage": {"expired": "1767236400"},
                    "daily_stage_info_set": {"30": {"status": "0"}, "7": {"status": "1", "item_ids": "2:0:3"}, "9": {"status": "5"}}}}
                """
            )
        );
        Assert.Equal(6, IslandStageAllClearAssistant.GetHeartMaxCount());
        // Stages are ordered by number, not as they were sent, and the status "5" falls back to
        // None.
        Assert.Equal(
            [(7, DailyStage.EStatus.Clear), (9, DailyStage.EStatus.None), (30, DailyStage.EStatus.Ready)],
            DailyStageManager.Instance.Stages.Select(stage => (stage.StageId, stage.Status))
        );
        Assert.True(DailyStageManager.Instance.HasReward);

        // The expiry sent above lies three hours after the simulated midnight UTC. Hour 2
        // therefore asks nothing, hour 4 asks once, hour 5 still lives on that answer, and by hour
        // 16 a second request is due. The counts add up because Asked is not cleared in between.
        foreach (var (hours, asked) in ((int, int)[])[(2, 0), (4, 1), (5, 1), (16, 2)]) // they expire at 12:00 of the first day
        {
            Time.Clock.Simulate(new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero).AddHours(hours));
            Assert.True(Online.Ask(done => DailyStageManager.Instance.UpdateFromServer(() => done(true))));
            Assert.Equal(asked, _game.Network.Asked.Count(api => api == "dailystage"));
        }
        DailyStageManager.Instance.ShowedDetailPopup = true;
        DailyStageManager.Instance.Init();
        Assert.True(DailyStageManager.Instance.ShowedDetailPopup);
        DailyStageManager.Instance.Release();
    }

    [Fact]
    public void Unconfirmed_reports_come_back_text_for_text()
    {
        // The error is announced first because the unreadable value at the end gets logged.
        LoggedErrors.Expect("can not parse CACHE_KEY_STAGE_CLEAR");
        // attr_set holds JSON inside a string, so its escaped quotes must survive saving and
        // loading unchanged.
        var report = JsonNode.Parse(
            """[{"args":{"season":"1","attr_set":"{\"score\":\"12\",\"etc\":null}"},"api":"/stageext/fail/v1"}]"""
        );
        InGameSyncHelper.Instance.SaveStageUpdateInfo(report);
        Assert.Equal(report.ToString(), InGameSyncHelper.Instance.LoadStageClearInfo()!.ToString());

        for (var item = 1; item <= 2; item++)
            InGameSyncHelper.Instance.AddActiveItemInfo(JsonNode.Text($"item {item}"));
        var sent = InGameSyncHelper.Instance.LoadActiveItemInfo()!;
        // Item 3 arrives after the list to send was loaded. Removing just the loaded items must
        // leave it queued, or a use made during sending would be lost.
        InGameSyncHelper.Instance.AddActiveItemInfo("item 3");
        InGameSyncHelper.Instance.RemoveActiveItemInfo(sent.Items);
        Assert.Equal("""["item 3"]""", InGameSyncHelper.Instance.LoadActiveItemInfo()!.ToString());

        // A stored value that can't be parsed yields null rather than an exception.
        PlayerPrefsHelper.SetString("CACHE_KEY_STAGE_CLEAR", "QlpoOTFBWSZTWQ==");
        Assert.Null(InGameSyncHelper.Instance.LoadStageClearInfo());
    }
}
