/*
 * Plays the festival through its popups, banner and stages, and checks points, ranks, questions
 * after a lost stage and the reward. A test names its events and starts the game on the map, then
 * moves Now and restarts to reach another moment of the season. ClearMaking wins a stage with
 * chosen block counts through the fake game, while LoseWithSpecialBlocks plays the last move of a
 * real one. Both leave a popup open that the caller reads or closes. Tables have to be written and
 * rivals stopped before the game starts.
 */
using KZMGameEventMachine;
using Zemvora2.InGame;
using Zemvora2.Play;
using Zemvora2.Popup.BlivBlivFestival;
using static KZMGameEventMachine.GameEventMachine_BLIVBLIV_FESTIVAL;

namespace Zemvora2.Tests;

/// <summary>The festival and its hot time from their lines in the plan to the reward, with the real content and server.</summary>
public sealed class FestivalTests : GameTest
{
    /// <summary>
    /// How many letters the first prize puts into the message box. A higher count would mean that
    /// it was paid twice.
    /// </summary>
    const int FirstPrizeLetters = 3;

    static readonly EGameEventId[] WithHotTime =
    [
        EGameEventId.BLIVBLIV_FESTIVAL,
        EGameEventId.HOTTIME_BLIVBLIV_FESTIVAL,
    ];

    /// <summary>
    /// Read anew at each use, because tests restart the game and a kept machine could belong to the
    /// earlier run. It fails if no festival is on.
    /// </summary>
    static GameEventMachine_BLIVBLIV_FESTIVAL Festival => Current!;
    static WorldMapBanner_BLIVBLIV_FESTIVAL Banner => SceneManager.FindFirst<WorldMapBanner_BLIVBLIV_FESTIVAL>()!;
    /// <summary>
    /// Lives inside the result of a stage, so it can be read only after a clear and before that
    /// popup is closed.
    /// </summary>
    static GameEventStageClearEffect_BLIVBLIV_FESTIVAL Effect =>
        Opened<PopupStageClear>().GetInChildren<GameEventStageClearEffect_BLIVBLIV_FESTIVAL>()!;

    [Fact]
    public void The_fireworks_lead_through_the_hot_time_to_the_fair_once_in_a_season()
    {
        BeginEvents(WithHotTime);
        Now += TimeSpan.FromDays(1);
        StartToWorlds();
        EnterMap();

        var start = SkipTo<PopupGameEventStart_BLIVBLIV_FESTIVAL>();
        // The start popup refuses the back button, so its own button is the only way on, and that
        // one has to become pressable first.
        Assert.False(start.OnCloseBackButton());
        Until(() => start.BTN_Ok.IsInteractable);
        Press(start.BTN_Ok);
        Press(Opened<PopupGameEventStart_HOTTIME_BLIVBLIV_FESTIVAL>().BTN_Ok);
        var fair = Opened<PopupBlivBlivMain>();
        var members = Festival.GroupComponent.Members!;
        Assert.Equal(
            members.Take(3).Select(member => member.Name),
            fair.TXT_TopRankName_LIST.Select(name => name.Text)
        );
        // The first three have their own places at the top, so the prize marks in the list begin
        // with rank 4. The texts are sorted because the order in which the lines are found doesn't
        // matter.
        var withPrize = Autopilot
            .Shown<PopupBlivBlivMain_RankListItemView>(fair.Object)
            .Where(line => line.IMG_HasReward.Object.ActiveSelf);
        Assert.Equal(["4", "5"], withPrize.Select(line => line.TXT_Rank.Text).Order());

        Press(fair.BTN_ShowRewardPopup);
        Assert.Contains("x30", TextOf(Opened<PopupBlivBlivRewardInfo>()));
        SkipToRest();
        StartToWorlds();
        EnterMap();
        // Other popups may come and are skipped, but one of a game event stops the loop. Finding
        // none on top then proves that the second start was quiet.
        SkipPopupsUntil(() => IsAtRest || TopPopup is PopupGameEvent_Base);
        Assert.Null(TopPopup);
    }

    /// <summary>
    /// The counts 2, 4, 1 and 16 give a different sum for every mix, so a wrongly included kind
    /// shows. AllBliv is 2 + 4 + 1 = 7 and leaves the spaceships out.
    /// </summary>
    [Theory]
    [InlineData(ECollectItemType.None, 0)]
    [InlineData(ECollectItemType.RandomBliv, 2)]
    [InlineData(ECollectItemType.StraightBliv, 4)]
    [InlineData(ECollectItemType.CircleBliv, 1)]
    [InlineData(ECollectItemType.AllBliv, 7)]
    [InlineData(ECollectItemType.SpaceShip, 16)]
    public void Each_kind_of_festival_counts_its_own(ECollectItemType type, int expected)
    {
        var withoutCircles = new GameResult(1, 1, 0, 0, 0)
            .Set(GameResult.EKey.RandomBlivCount, 2)
            .Set(GameResult.EKey.StraightBlivCount, 4)
            .Set(GameResult.EKey.SpaceShipCount, 16);

        // The result has no count of circles, and the value for missing ones, 1, takes its place.
        Assert.Equal(expected, CountOf(type, withoutCircles, missing: 1));
    }

    [Fact]
    public void A_clear_counts_twice_until_the_hot_time_ends_under_the_open_fair()
    {
        StartOnMap(events: WithHotTime);
        var points = ClearMaking(1, ofEachKind: 2);
        // ClearMaking returns the plain count. With 2 of each kind that is 2, or 6 if the season
        // counts all three, and the hot time makes it 4 or 12.
        Assert.Equal(2 * points, Festival.ScoreComponent.MyScore);
        Assert.Equal("x" + 2 * points, Effect.TXT_rightCount.Text);
        Assert.Equal(
            ("turnaround", "2", "1"),
            (Effect.DB_Effect.GetPlayingLabel(), Effect.TXT_leftRank.Text, Effect.TXT_rightRank.Text)
        );

        var end = GameEventMachine_HOTTIME_BLIVBLIV_FESTIVAL.Running!.gameEvent!.EndAt;
        // Moves the clock by the distance between the end and the server's local time, so the two
        // scales of time never mix. 20 seconds remain.
        Now += end - TimeManager.localServerTime - TimeSpan.FromSeconds(20);
        Restart();
        Press(Banner.BTN_self);
        var fair = Opened<PopupBlivBlivMain>();
        Assert.StartsWith("00:00:", fair.TXT_HotTimeRemainingTime.Text);
        // Five seconds more than remained, so the hot time ends while the fair is open.
        Pass(25);
        Assert.False(fair.SDB_HotTimeFx.Object.ActiveSelf);
        SkipToRest();

        ClearMaking(2, ofEachKind: 2);
        // Twice the points from the first clear and once from the second, as the hot time is over.
        Assert.Equal(3 * points, Festival.ScoreComponent.MyScore);
    }

    [Fact]
    public void Who_passes_nobody_learns_how_many_more_it_takes()
    {
        StartOnMap(events: [EGameEventId.BLIVBLIV_FESTIVAL]);
        Now += TimeSpan.FromDays(5);
        Restart();
        // Zero blocks bring no points, so the clear can't move the player past anyone.
        ClearMaking(1, ofEachKind: 0);

        var (members, rank) = (Festival.GroupComponent.Members!, Festival.GroupComponent.CurrentRank);
        // Ranks count from 1 and the list from 0, so the rival just ahead of rank 5 is members[3].
        // Passing takes one point more than that rival has. At rank 1 the index would be -1, so
        // the test needs somebody in front.
        var expected = "GAMEEVENT_BLIVBLIV_MSG_STAY".Locale(rank - 1, members[rank - 2].Score + 1);
        Assert.Equal(("stay", expected), (Effect.DB_Effect.GetPlayingLabel(), Effect.TXT_Message.Text));
    }

    [Fact]
    public void A_festival_can_count_spaceships()
    {
        // All four seasons get the same item, so it doesn't matter which of them is running.
        var seasons = Enumerable
            .Range(1, 4)
            .Select(id => $$"""{"id": {{id}}, "item_id": 5, "result_reward_group_id": 201, "rival_gains": "1"}""");
        WriteTable("blivbliv_festival_event", $"[{string.Join(',', seasons)}]");
        StartOnMap(events: [EGameEventId.BLIVBLIV_FESTIVAL]);

        Popups.Show<PopupBlivBlivDetail>();
        Assert.Contains("27", TextOf(Opened<PopupBlivBlivDetail>()));
        SkipToRest();
        Popups.Show<PopupGameEventStart_BLIVBLIV_FESTIVAL>();
        Assert.Contains("FESTIVAL_COLLECTS_5".Locale(), TextOf(Opened<PopupGameEventStart_BLIVBLIV_FESTIVAL>()));
        SkipToRest();

        var fake = OpenFakeGame(1);
        fake.INP_SpaceShip.Text = "7";
        fake.BTN_Clear.Click();
        Until(() => Scene == ESceneType.WorldMapScene);
        // Only the festival was started, without its hot time, so seven ships stay seven points.
        Assert.Equal(7, Festival.ScoreComponent.MyScore);
    }

    [Fact]
    public void A_lost_stage_asks_to_play_on_and_gives_no_points()
    {
        StartOnMap(stage: 9, events: WithHotTime);

        // The first loss accepts the offer and reaches the popup for more turns. The second one
        // below declines with the back button.
        Press(LoseWithSpecialBlocks().BTN_btnYes);
        Opened<PopupPlusTurnSpecial>();
        SkipPopupsUntil(() => Scene == ESceneType.WorldMapScene);
        SkipToRest();

        var offer = LoseWithSpecialBlocks();
        offer.TOG_StopAnnoying.IsOn = true;
        Assert.True(offer.OnCloseBackButton());
        Until(() => Scene == ESceneType.WorldMapScene);
        Assert.Equal(0, Festival.ScoreComponent.MyScore);

        var lost = new GameResult(1, 1, 0, 0, 0);
        Restart();
        // The wish not to be asked holds through a restart on the same day and ends with the next
        // one.
        Assert.False(Festival.CheckValidContinue(lost));
        Now += TimeSpan.FromDays(1);
        Restart();
        Assert.True(Festival.CheckValidContinue(lost));
    }

    [Fact]
    public void Whoever_wants_no_more_questions_today_is_spared_them_whatever_the_answer_was()
    {
        StartOnMap(events: [EGameEventId.BLIVBLIV_FESTIVAL]);
        // All three kinds have the same count, so the score isn't zero whichever the season
        // collects: 7 for one kind, 21 for all.
        var lost = new GameResult(1, 9, (int)EStageClearType.Defeat, 0, 0)
            .Set(GameResult.EKey.RandomBlivCount, 7)
            .Set(GameResult.EKey.StraightBlivCount, 7)
            .Set(GameResult.EKey.CircleBlivCount, 7);
        (bool GoesOn, Action<PopupGameEventContinue_BLIVBLIV_FESTIVAL> Answer)[] answers =
        [
            (true, static question => Press(question.BTN_btnYes)),
            (false, static question => Press(question.BTN_btnNo)),
            (false, static _ => Input.Press(Key.Escape)),
        ];
        foreach (var (goesOn, answer) in answers)
        {
            // Also proves, from the second round on, that yesterday's wish has run out.
            Assert.True(Festival.CheckValidContinue(lost));
            bool? heard = null;
            GameEventPopupController.Instance!.ShowContinuePopup(lost, (_, isGoingOn) => heard = isGoingOn);
            var question = Opened<PopupGameEventContinue_BLIVBLIV_FESTIVAL>();
            Assert.Contains($"{Festival.GetInGameScore(lost)}", question.TXT_CollectCount.Text);
            // Has to be set before the answer, which closes the popup.
            question.TOG_StopAnnoying.IsOn = true;
            answer(question);
            Until(() => heard is not null);
            Assert.Equal((goesOn, false), (heard, Festival.CheckValidContinue(lost)));
            // A new day lets the next answer start with the question allowed again.
            Now += TimeSpan.FromDays(1);
        }
    }

    [Fact]
    public void The_banner_pays_after_the_final_ranking_when_the_reward_time_comes_on_the_map()
    {
        LeadTheFestival();
        // The reward time comes during the 25 seconds on the map, not at the start, so the running
        // game itself has to notice it.
        Now = Event!.RewardAt - TimeSpan.FromSeconds(20);
        Restart();
        Pass(25);

        Press(Banner.BTN_self);
        // Closing the fair is what leads to the ceremony.
        Press(Opened<PopupBlivBlivMain>().BTN_Close);
        var ceremony = Opened<PopupGameEventReward_BLIVBLIV_FESTIVAL>();
        Pass(1.5);
        Press(ceremony.BTN_Ok);
        Assert.Equal("r1", Opened<PopupBlivBlivRewardSecond>().SDB_Box.LastAnimationName);
        SkipToRest();
        Restart();

        Assert.Equal(FirstPrizeLetters, Presents());
    }

    [Fact]
    public void A_reward_whose_answer_is_lost_is_paid_once_and_shown_after_a_restart()
    {
        LeadTheFestival();
        Now = Event!.RewardAt + TimeSpan.FromDays(1);
        // The server gets the call but its answer doesn't arrive, so the game can't know that the
        // reward was paid.
        Network.IsAnswerLost = call => call == "contest/reward";
        StartToWorlds();
        EnterMap();
        // The call has to be out before the network is mended, or nothing would be lost.
        Until(() => Network.Asked.Contains("contest/reward"));
        Pass(1);
        Network.IsAnswerLost = _ => false;

        StartToWorlds();
        EnterMap();
        SkipTo<PopupGameEventReward_BLIVBLIV_FESTIVAL>();
        SkipToRest();
        Restart();

        Assert.Equal(FirstPrizeLetters, Presents());
    }

    void LeadTheFestival()
    {
        // Rivals that gained points could take the first place, on which the number of letters
        // depends.
        LetRivalsRest();
        StartOnMap(events: [EGameEventId.BLIVBLIV_FESTIVAL]);
        ClearMaking(1, ofEachKind: 130);
        SkipToRest();
    }

    /// <summary>
    /// Counts what the client holds, so callers restart first to have it filled by the server.
    /// </summary>
    static int Presents() => Model.message_set.Values.Count(letter => letter.m_type == 1011);

    /// <summary>Says how many blocks of them this season counts.</summary>
    static int ClearMaking(int stage, int ofEachKind)
    {
        var fake = OpenFakeGame(stage);
        // The same number goes into every kind, because the season decides which of them it
        // counts.
        fake.INP_RandomBliv.Text = fake.INP_StraightBliv.Text = fake.INP_CircleBliv.Text = $"{ofEachKind}";
        fake.BTN_Clear.Click();
        Until(() => Scene == ESceneType.WorldMapScene);
        // The return value leaves out any doubling by a hot time, which callers multiply
        // themselves.
        return Festival.CollectItemType == ECollectItemType.AllBliv ? 3 * ofEachKind : ofEachKind;
    }

    /// <summary>Plays the last move of a real stage, in which a special block of each kind was made before.</summary>
    static PopupGameEventContinue_BLIVBLIV_FESTIVAL LoseWithSpecialBlocks()
    {
        Assert.True(InGameScene.Choose(EWorldType.ISLAND, 9));
        AppControllers.Instance.StartGame();
        Load(ESceneType.InGameScene);
        // Moves are possible only once the board takes touches.
        Until(() => SceneManager.FindFirst<GameEngine>() is { IS_TOUCHABLE: true });
        var engine = SceneManager.FindFirst<GameEngine>()!;
        EBlockType[] made =
        [
            EBlockType.SPECIAL_BLIV_RANDOM,
            EBlockType.SPECIAL_BLIV_STRIPE_H,
            EBlockType.SPECIAL_BLIV_CIRCLE,
        ];
        foreach (var type in made)
            engine.AddSpecialBlockMadeCount(type, 1);
        // With one turn left, the next swap ends the stage and brings up the question.
        GameInfo.INDEX_REMAIN_TURN = 1;
        Assert.True(new AutoPlayer(engine).ChooseMove() is var (from, to) && engine.TrySwap(from, to));
        return Opened<PopupGameEventContinue_BLIVBLIV_FESTIVAL>();
    }
}
