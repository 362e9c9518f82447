/*
 * Follows a player's progress through clears, defeats, restarts and broken connections. Most facts
 * play with StartedGame.Leave, which exits a stage, answers alerts and returns the scene reached:
 * the map, or the title when the result could not be delivered. StartedGame.Start then restarts
 * the game on the files it has, and DeliverRest sends a result that still waits and tells whether
 * there was one. Network.IsAway keeps a call from arriving, while IsAnswerLost lets it arrive but
 * drops the reply. Start also clears Network.Asked, so requests are counted from the last start or
 * the last explicit clear.
 */
using Zemvora2.ClientDatas;
using static Zemvora2.Tests.GameTest;
using static Zemvora2.Tests.StartedGame;

namespace Zemvora2.Tests;

/// <summary>How the player comes through the worlds, with the real server beside.</summary>
public sealed class ProgressTests : IDisposable
{
    readonly StartedGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Read anew at each use, so the same comparison works before and after a restart.
    /// </summary>
    static (int Stage, int Stars, long Coins) Progress =>
        (Island.CurrentStageId, Island.CollectStarCount, Model.user_attr.coin);

    [Fact]
    public void A_new_player_stands_at_the_first_stage_of_both_worlds()
    {
        Assert.Equal((1, 0, 5000), Progress);
        // Ten episodes of 20 stages make 200, and three stars for each make 600.
        Assert.Equal(
            (1, 10, 200, 600),
            (
                StageManager.Instance.GetSeason(EWorldType.SPACE).CurrentStageId,
                Island.MaxEpisodeId,
                Island.MaxStageId,
                Island.TotalStarCount
            )
        );
        Assert.Equal(
            (Episode.State.Unlock, Episode.State.Lock),
            (Island.GetEpisode(1)!.EpisodeState, Island.GetEpisode(2)!.EpisodeState)
        );
        // With 20 stages an episode, stage 21 opens episode 2, which ends at 40; stage 201 lies
        // past the end and gives null.
        Assert.Equal(
            (2, 21, 40),
            (Island.GetStage(21)!.EpisodeId, Island.GetEpisode(2)!.BeginStageId, Island.GetEpisode(2)!.EndStageId)
        );
        Assert.Null(Island.GetStage(201));
        Assert.Equal((0, 1), (Me.Instance.StarCount, Me.Instance.StarLevel));
    }

    [Fact]
    public void A_cleared_stage_is_there_after_a_restart_without_being_asked_for()
    {
        Assert.Equal(ESceneType.WorldMapScene, _game.Leave(1, stars: 3));
        Assert.Equal((2, 3, 5051), Progress); // 50 for the first clear, 1 for the star level
        // Leave reports 100 points a star, hence 300.
        Assert.Equal(
            (300, 3, 1),
            (Island.GetStage(1)!.Score, Island.GetStage(1)!.StarCount, Island.GetStage(1)!.PlayTime)
        );

        _game.Start();

        Assert.Equal((2, 3, 5051), Progress);
        Assert.Equal(3, Island.GetStage(1)!.StarCount);
        Assert.DoesNotContain("stageext/all", _game.Network.Asked);
    }

    [Fact]
    public void Stages_that_could_not_be_fetched_are_asked_for_at_the_next_start()
    {
        _game.Leave(1, stars: 2);
        GameTest.Kill(); // Windows deletes no file that the game holds open
        // Only the preferences stay, so the stage details are lost locally and have to come from
        // the server.
        foreach (
            var file in Directory
                .GetFiles(Device.DataFolder)
                .Where(file => !file.EndsWith("preferences.json", StringComparison.Ordinal))
        )
            File.Delete(file);

        _game.Network.IsAway = static api => api == "stageext/all";
        _game.Start();
        // The episode's total of 2 is known without the stage details, so stage 1 can read 0 while
        // its fetch fails.
        Assert.Equal((2, 0), (Island.GetEpisode(1)!.CurStarCount, Island.GetStage(1)!.StarCount));
        // A failed fetch must not leave automatic parsing switched off.
        Assert.True(StageManager.Instance.EnableAutoParse);
        _game.Network.IsAway = static _ => false;
        _game.Leave(2, stars: 1); // must not make the episode count as complete

        _game.Start();
        // The episode now holds 2 + 1 = 3 stars, and stage 1 has its own 2 back.
        Assert.Equal(
            (3, 2, 1),
            (Island.GetEpisode(1)!.CurStarCount, Island.GetStage(1)!.StarCount, Island.GetStage(2)!.StarCount)
        );
    }

    [Fact]
    public void A_stage_cleared_on_another_device_meanwhile_is_fetched_at_the_next_start()
    {
        var stage = new ServerDatas.Stage { season = "1", star_cnt = "2" };
        GameTest.Reach(5);
        // The pause keeps this client from taking in the reply, so the server knows stage 5 and
        // the client doesn't, as if another device had cleared it. It covers only the assertion
        // below.
        using (StageManager.Instance.PauseAutoParse())
            Assert.True(
                Online.Ask(done =>
                    Server.Instance.batch(
                        done,
                        [Server.Instance.stageExt_attr_set(null, 1, 5, stage.EncodeAsJson(), isBatch: true)]
                    )
                )
            );
        Model.stage_set.Clear();

        _game.Leave(1, stars: 3);
        _game.Start();
        Assert.Equal((3, 2), (Island.GetStage(1)!.StarCount, Island.GetStage(5)!.StarCount));
    }

    [Fact]
    public void Near_episodes_are_fetched_together()
    {
        var stage = new ServerDatas.Stage { season = "1", star_cnt = "1" };
        GameTest.Reach(180);
        // Cleared after Reach, so that its own requests don't count.
        _game.Network.Asked.Clear();
        Assert.True(
            Online.Ask(done =>
                Server.Instance.batch(
                    done,
                    ((int[])[1, 2, 4, 8, 9]).Select(episode =>
                        Server.Instance.stageExt_attr_set(null, 1, episode * 20, stage.EncodeAsJson(), isBatch: true)
                    )
                )
            )
        );
        // The batch has answered by now, but the fetches it sets off may still be running.
        Online.Until(() => !ServerRequestManager.Instance.IsWaitingForServerResponse);

        // Five episodes need only two fetches after the batch.
        Assert.Equal(["batch", "stageext/all", "stageext/all"], _game.Network.Asked);
        Assert.Equal(
            [20, 40, 80, 160, 180],
            Island.Stages.Where(known => known?.StarCount > 0).Select(known => known!.StageId)
        );
    }

    [Fact]
    public void A_lost_stage_counts_as_played_and_a_left_one_as_failed()
    {
        _game.Leave(1, stars: 0, isClear: false);
        _game.Leave(1, stars: 0, isClear: false, isUpdate: false);

        Assert.Equal((1, 0), (Island.CurrentStageId, Island.CollectStarCount));
        // Only the reported defeat counts as a play; the stage left with isUpdate false adds to
        // the fail count alone, which so reaches 2.
        Assert.Equal(1, Island.GetStage(1)!.PlayTime);
        Assert.Equal("2", Model.user_flag_set[" STAGE_FAIL_COUNT_ISLAND"].value);

        _game.Leave(1, stars: 0); // the goal was met with few points
        // A clear reported with 0 stars and 0 points is raised to 1 star and 100 points. The play
        // time is the defeat plus this clear.
        Assert.Equal(
            (1, 100, 2),
            (Island.GetStage(1)!.StarCount, Island.GetStage(1)!.Score, Island.GetStage(1)!.PlayTime)
        );
        _game.Start();
        Assert.Empty(Model.user_flag_set);

        _game.Leave(1, stars: 0, isClear: false);
        _game.Leave(1, stars: 0, isClear: false, isUpdate: false);
        Assert.Empty(Model.user_flag_set); // it was cleared before
    }

    [Fact]
    public void The_last_stage_of_an_episode_opens_the_next()
    {
        for (var stage = 1; stage <= 20; stage++)
            _game.Leave(stage, stars: 3);
        Assert.Equal((21, 2), (Island.CurrentStageId, Island.CurrentEpisodeId));
        Assert.Equal((60, false), (Island.GetEpisode(1)!.CurStarCount, Island.GetEpisode(1)!.RewardedStar3));

        // Taken after the twenty clears, so the difference is the episode's reward alone: 1000
        // from the episode_reward table. A second claim is refused.
        var coins = Model.user_attr.coin;
        Assert.True(Online.Ask(done => Island.GetEpisode(1)!.TryGetRewardOf3Star(done.Invoke)));
        Assert.Equal((true, 1000), (Island.GetEpisode(1)!.RewardedStar3, Model.user_attr.coin - coins));
        Assert.False(Online.Ask(done => Island.GetEpisode(1)!.TryGetRewardOf3Star(done.Invoke)));
    }

    [Fact]
    public void An_episode_that_stays_shut_keeps_nobody_on_the_board()
    {
        GameTest.Reach(20);
        _game.Network.IsAway = static api => api == "episodeext/unlock";
        Assert.Equal(ESceneType.WorldMapScene, _game.Leave(20, stars: 1));
        // Only the unlock failed; the result itself was delivered, so nothing may be left waiting.
        Assert.False(DeliverRest());
        Assert.True(StageManager.Instance.EnableAutoParse);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // it arrived, but no answer came back
    public void A_result_that_was_not_confirmed_is_delivered_after_a_restart_and_counts_once(bool hasArrived)
    {
        _game.Network.Asked.Clear();
        _game.Network.IsAway = api => !hasArrived && api == "batch";
        _game.Network.IsAnswerLost = api => hasArrived && api == "batch";
        Assert.Equal(ESceneType.TitleScene, _game.Leave(1, stars: 3));
        // The first try and three more, after which the game gives up and goes to the title.
        Assert.Equal(4, _game.Network.Asked.Count(api => api == "batch"));

        _game.Network.IsAway = _game.Network.IsAnswerLost = static _ => false;
        // The first start finds the waiting result and delivers it, the second finds none.
        // Progress is equal both times, so a result that had already arrived isn't added again.
        for (var start = 0; start < 2; start++)
        {
            _game.Start();
            Assert.Equal(start == 0, DeliverRest());
            Assert.Equal((2, 3, 5051), Progress);
        }
    }

    [Fact]
    public void A_result_whose_answer_was_lost_counts_once()
    {
        var lost = 0;
        // The counter moves only for batch calls. Two answers are lost and the third comes
        // through, which leaves it at 3.
        _game.Network.IsAnswerLost = api => api == "batch" && lost++ < 2;
        Assert.Equal(ESceneType.WorldMapScene, _game.Leave(1, stars: 3));
        Assert.Equal(3, lost);
        Assert.Equal((2, 3, 5051), Progress);
        Assert.False(DeliverRest());
    }

    [Fact]
    public void A_result_that_still_waits_is_not_replaced_by_the_next()
    {
        _game.Network.IsAway = static api => api == "batch";
        Assert.Equal(ESceneType.TitleScene, _game.Leave(1, stars: 3));
        _game.Network.IsAway = static _ => false;
        _game.Start(); // and the map can't deliver it

        // Leaving stage 2 has to deliver the older result of stage 1 as well, not overwrite it.
        Assert.Equal(ESceneType.WorldMapScene, _game.Leave(2, stars: 0, isClear: false));
        Assert.Equal((2, 3, 5052), Progress); // a lost stage is worth 1
        Assert.Equal((3, 1), (Island.GetStage(1)!.StarCount, Island.GetStage(2)!.PlayTime));
    }

    [Fact]
    public void Item_uses_that_the_server_refuses_hold_up_no_result()
    {
        var tooMany = JsonNode.Parse("""{"11": 99}""");
        // The server refuses this use of 99 items. It must leave the queue all the same, or it
        // would be sent again with each later result.
        InGameSyncHelper.Instance.AddActiveItemInfo(Server.Instance.item_use(null, 1, 1, tooMany, isBatch: true));

        Assert.Equal(ESceneType.WorldMapScene, _game.Leave(1, stars: 3));
        Assert.Equal((2, 3, 5051), Progress);
        Assert.Null(InGameSyncHelper.Instance.LoadActiveItemInfo());
    }

    [Fact]
    public void A_waiting_result_outlives_refusals_of_other_things()
    {
        // Stage 15 is still locked for a new player, so the server refuses this report whenever it
        // is sent.
        var locked = Server.Instance.stageExt_fail(null, 1, 15, JsonNode.Object(), isBatch: true);
        WaitingResults.Add([locked]);
        _game.Network.IsAway = static api => api == "batch";
        _game.Leave(1, stars: 3);
        _game.Network.IsAway = static _ => false;
        _game.Start();
        var tooMany = JsonNode.Parse("""{"11": 99}""");
        InGameSyncHelper.Instance.AddActiveItemInfo(Server.Instance.item_use(null, 1, 1, tooMany, isBatch: true));

        Assert.Equal(ESceneType.WorldMapScene, _game.Leave(2, stars: 0, isClear: false));

        Assert.Equal((3, 1), (Island.GetStage(1)!.StarCount, Island.GetStage(2)!.PlayTime));
        // The results of stages 1 and 2 got through, while the refused report still waits alone
        // with its text unchanged.
        Assert.Equal(locked.ToString(), WaitingResults.Load().Single().Single().ToString());
    }
}
