/*
 * Checks what surrounds ordinary play in a stage: the friend's blocks, the bonus after the goal
 * and its skip, continues, results and warning sounds. Most tests start on the map, open a stage
 * and then write moves, score or block types directly to reach the moment they need, instead of
 * playing up to it. GameInfo holds moves and score as static state, so such values are written
 * after Open and before the call under test. Until and SkipTo then wait for the popup or scene
 * that follows.
 */
using KZMGameEventMachine;
using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EWorldType;
using EOrder = Zemvora2.InGameSupportFriend.EOrder;

namespace Zemvora2.Tests;

/// <summary>The supporting friend, continues, the skipped bonus, and the developers' ways into a stage.</summary>
public sealed class StageHelpTests : WatchedStageTest
{
    static InGameSupportFriend Friend => Manager.inGameSupportFriend!;

    /// <summary>
    /// Turns the special blocks back into normal ones, so that a later bonus or count comes from
    /// what the test itself places. ToList ends the search before the first change, because the
    /// loop alters the board that is being searched.
    /// </summary>
    static void RemoveSpecials()
    {
        foreach (var special in Stage.blockBoard!.blocksData.Where(InGameTypeHelper.IsSpecialBliv).ToList())
            Stage.ChangeBlockType(special!.Index, EBlockType.NORMAL);
    }

    /// <summary>
    /// The rate isn't simply the points: 35 give 35, but 45 give 40 and 199 give 90. Four points
    /// give nothing, and 1000 reach 100.
    /// </summary>
    [Theory]
    [InlineData(4, 0)]
    [InlineData(35, 35)]
    [InlineData(45, 40)]
    [InlineData(199, 90)]
    [InlineData(1000, 100)]
    public void The_chance_grows_with_the_points(int points, int rate) =>
        Assert.Equal(rate, InGameSupportFriend.FindRateByPoint(points));

    [Fact]
    public void Who_keeps_failing_is_helped_three_times_but_not_on_a_teaching_stage()
    {
        StartOnMap();
        Open(ISLAND, 3);
        Assert.False(Friend.IsTargetStage);
        // The blank at the start belongs to the island's key; the key of the space world has none.
        // The count is stored before the next Open, as the stage opened without it had no friend.
        Assert.True(Ask(static done => Server.Instance.userflag_update(done, " STAGE_FAIL_COUNT_ISLAND", "40")));
        Open(ISLAND, 1);
        Assert.False(Friend.IsTargetStage);

        Open(ISLAND, 3);
        // The first of the three helps comes with the opening itself, as one special block; the
        // loop below finds the other two.
        Assert.Equal(1, CountSpecials());
        GameInfo.INDEX_TOTAL_TURN = 20;
        var due = new Dictionary<int, EOrder>();
        // Asks once for each number of moves from 20 down to 1. Help falls due at 13 and 6 left,
        // that is after 7 and 14 of the 20 moves, and each time for two blocks.
        for (GameInfo.INDEX_REMAIN_TURN = 20; GameInfo.INDEX_REMAIN_TURN > 0; GameInfo.INDEX_REMAIN_TURN--)
            if (Friend.CheckSupportTurnAndGetOrder() is var order and not EOrder.NONE)
                due[GameInfo.INDEX_REMAIN_TURN] = order;
        Assert.Equal(new() { [13] = EOrder.SECOND, [6] = EOrder.THIRD }, due);
        Assert.Equal([2, 2], due.Values.Select(static order => Friend.GetTargetIndices(order).Count));
    }

    [Fact]
    public void The_friends_bubbles_show_the_blocks_that_they_bring()
    {
        StartOnMap();
        Open(ISLAND, 3);
        var cells = Stage.PickPlainCells(4);
        // Bubbles are read while the visit runs, as they may be gone when it is done. Each poll
        // overwrites the entry of a position, so the last animation seen there is the one that
        // counts.
        Dictionary<Vector2, string?> shown = [];
        var visit = StepRunner.Start(Friend.Co_Support(EOrder.SECOND, cells));
        Until(() =>
        {
            foreach (var effect in Stage.gameEffector.Object.Children)
                if (effect is { IsActive: true, Name: EInGameEffect.DB_SUPPORT_BLOCK_BUBBLE })
                    shown[effect.Position2] = effect.Get<Figure>()!.Slot("blocks")?.Child?.LastAnimation;
            return visit.IsDone;
        });
        foreach (var cell in cells)
        {
            // The expected name is made of the block's colour and a number for its kind: a
            // vertical stripe of colour 2 gives c_2_2. A block of any other kind has no colour to
            // show and gives c_8_4.
            var look = Stage.GetBlock(cell)!.Type switch
            {
                EBlockType.SPECIAL_BLIV_STRIPE_H => $"c_{(int)Stage.GetCharacterType(cell)}_1",
                EBlockType.SPECIAL_BLIV_STRIPE_V => $"c_{(int)Stage.GetCharacterType(cell)}_2",
                EBlockType.SPECIAL_BLIV_CIRCLE => $"c_{(int)Stage.GetCharacterType(cell)}_3",
                _ => "c_8_4",
            };
            // A bubble need not sit exactly on its cell, so the nearest one is taken.
            Assert.Equal(look, shown.MinBy(bubble => Vector2.Distance(bubble.Key, Coordinate.ToPosition(cell))).Value);
        }
    }

    [Fact]
    public void The_friend_rests_once_a_new_stage_is_cleared_and_comes_to_old_ones_only_when_it_is_called()
    {
        static void Fail() =>
            Assert.True(Ask(static done => Server.Instance.userflag_update(done, " STAGE_FAIL_COUNT_ISLAND", "40")));
        static bool IsHelped(int stage, params UsingItemInfo[] boosters)
        {
            Open(ISLAND, stage, boosters);
            return Friend.IsTargetStage;
        }
        // Stage 7 is the newest one here, so stored failures bring the friend. Clearing it makes 8
        // the newest, and the friend stays away there until failures are stored again.
        StartOnMap(stage: 7);
        Fail();
        Assert.True(IsHelped(7));
        Manager.ExitGame(null, isClear: true, isUpdate: true, isCheckException: true);
        Until(static () => Scene == ESceneType.WorldMapScene);
        Assert.False(IsHelped(8));

        // With the same stored count the new stage 8 is helped and the cleared stage 7 isn't; only
        // the booster brings the friend back to 7.
        Fail();
        Assert.Equal((false, true), (IsHelped(7), IsHelped(8)));
        Assert.True(IsHelped(7, new UsingItemInfo { ItemId = (int)EItemSubType.CALLING_SUPPORT_GROUP }));
    }

    [Fact]
    public void The_powered_up_booster_brings_four_blocks_and_a_returning_player_one_until_a_clear()
    {
        StartOnMap(stage: 3);
        Open(ISLAND, 3, new UsingItemInfo { ItemId = (int)EItemSubType.CALLING_SUPPORT_GROUP, IsPowerUp = true });
        Assert.Equal(4, CountSpecials());

        // At 1 this flag brings one special block without any booster. The clear below moves it on
        // to 2.
        PlayerPrefsHelper.SetInt("AWAKE_USER_STAGE_PLAYED", 1);
        Open(ISLAND, 3);
        Assert.Equal(1, CountSpecials());
        Manager.ExitGame(null, isClear: true, isUpdate: true, isCheckException: true);
        Until(static () => Scene == ESceneType.WorldMapScene);
        Assert.Equal(2, PlayerPrefsHelper.GetInt("AWAKE_USER_STAGE_PLAYED", 0));
    }

    [Fact]
    public void A_won_stage_counts_once_even_if_the_program_ends_during_the_bonus()
    {
        StartOnMap();
        Open(ISLAND, 1);
        PlayOut(90);
        // The result is already stored while the bonus is still running. Restart() has to find it
        // there, count it and take it off the list, or the win would be lost or counted twice.
        Assert.Single(WaitingResults.Load());
        var bonus = (3000 + 100) * GameInfo.INDEX_REMAIN_TURN_AT_CLEAR; // as for those who skip it
        Restart();
        Assert.Equal((2, 3), (Island.CurrentStageId, Island.CollectStarCount));
        // A move left is worth 3100, so five would make 15500. The check that the bonus is above
        // zero keeps a win without moves left from passing, where the comparison would prove
        // little.
        Assert.True(Island.GetStage(1)!.Score > bonus && bonus > 0, $"{Island.GetStage(1)!.Score} without {bonus}");
        Assert.Empty(WaitingResults.Load());

        Open(ISLAND, 2);
        Win();
        Assert.Equal(3, Island.CurrentStageId);
        Assert.Empty(WaitingResults.Load());
    }

    [Fact]
    public void Skipping_the_bonus_pays_for_the_moves_that_are_left()
    {
        StartOnMap(stage: 3);
        Open(ISLAND, 3);
        RemoveSpecials();
        GameInfo.INDEX_SCORE = 0;
        Manager.inGameLastBliv!.StartLastBlivStep1();
        Assert.Equal(1, Stage.GetCurrStarCount()); // no win is without a star
        Until(static () => GameInfo.LAST_BLIV_BUBBLE < GameInfo.INDEX_REMAIN_TURN_AT_CLEAR); // the first has burst, others fly
        // The burst bubble has already paid into INDEX_SCORE, so the skip owes only for those
        // still left: three of them would add 9300.
        var score = GameInfo.INDEX_SCORE + (3000 + 100) * GameInfo.LAST_BLIV_BUBBLE; // with the content's extra for each
        Press("BTN_skipLastBliv");
        Assert.Equal(score, GameInfo.INDEX_SCORE);
        Until(static () => Scene == ESceneType.WorldMapScene);
        // Bubbles that were in flight at the skip must not pay a second time on the way to the
        // map.
        Assert.Equal(score, GameInfo.INDEX_SCORE);
    }

    [Theory]
    [InlineData(ISLAND, "")]
    [InlineData(SPACE, "_space")]
    public void The_specials_go_off_first_and_then_each_move_that_is_left_flies_to_a_block(
        EWorldType world,
        string suffix
    )
    {
        StartOnMap(stage: 7, world);
        Open(world, 7);
        RemoveSpecials();
        Stage.ChangeBlockType(Stage.PickPlainCells(1)[0], EBlockType.SPECIAL_BLIV_CIRCLE);
        GameInfo.INDEX_REMAIN_TURN = 3;
        var bonus = Manager.inGameLastBliv!;
        HashSet<string> shown = [];
        var heard = SoundsOf(() =>
        {
            bonus.StartLastBlivStep1();
            Until(() =>
            {
                // Names are gathered only until the first move is taken, so they belong to the
                // time in which the circle goes off. That no special is left when the moves start
                // to fall is what proves the order.
                shown.UnionWith(bonus.Object.Children.Select(static child => child.Name));
                return GameInfo.INDEX_REMAIN_TURN < 3;
            });
        });
        Assert.Equal(0, bonus.GetRemainSpecialBlivCount());
        Assert.Equal(["last_bliv" + suffix], shown);
        Assert.Contains("lastbliv_start" + suffix, heard);

        List<float> pitches = [];
        Until(() =>
        {
            var bursts = SoundManager
                .Instance.Object.AllInChildren<SoundChannel>()
                .Where(channel => channel.Clip?.Name == "lastbliv_bubble_explode" + suffix);
            // A channel can be met in several polls while it plays, so a pitch already known is
            // left out. ToList finishes the query, which reads the list, before AddRange changes
            // it. Three moves must end in three different pitches.
            pitches.AddRange(bursts.Select(static channel => channel.Pitch).Except(pitches).ToList());
            return GameInfo.LAST_BLIV_BUBBLE == 0;
        });
        Assert.Equal(3, pitches.Count);
        Assert.Equal(pitches.Order(), pitches); // up the scale
    }

    [Theory] // what is left when the goal is met
    [InlineData(0, 0, false)]
    [InlineData(0, 1, true)]
    [InlineData(1, 0, true)]
    public void A_bonus_can_be_skipped_when_there_is_one(int moves, int specials, bool canSkip)
    {
        StartOnMap(stage: 3);
        Open(ISLAND, 3);
        RemoveSpecials();
        foreach (var cell in Stage.PickPlainCells(specials))
            Stage.ChangeBlockType(cell, EBlockType.SPECIAL_BLIV_CIRCLE);
        GameInfo.INDEX_REMAIN_TURN = moves;
        Manager.inGameLastBliv!.StartLastBlivStep1();
        Assert.Equal(canSkip, Manager.inGameBottomUI!.BTN_skipLastBliv.IsActiveAndEnabled);
    }

    /// <summary>
    /// A kind that the setting names pays even when its number is 0, and a kind it leaves out pays
    /// nothing. In the second row two circles at 2507 and one random block at 5020 make 10034,
    /// while the stripes and the five moves add nothing.
    /// </summary>
    [Theory] // the setting, what the skip adds, whether the stage ends at once
    [InlineData("""{"remain_turn": 0, "stripe_bliv": 0}""", 17000, false)]
    [InlineData("""{"circle_bliv": 7, "random_bliv": 20}""", 2 * 2507 + 5020, false)] // with an extra for each
    [InlineData("{}", 0, false)]
    [InlineData("""{"remain_turn": """, 0, true)]
    public void The_setting_names_what_a_skip_pays_for(string setting, int score, bool endsAtOnce)
    {
        StartOnMap(stage: 3);
        Open(ISLAND, 3);
        Statics.Instance.systems["last_bliv_skip_additional_score"] = new() { value = setting };
        EBlockType[] specials =
        [
            EBlockType.SPECIAL_BLIV_STRIPE_H,
            EBlockType.SPECIAL_BLIV_STRIPE_V,
            EBlockType.SPECIAL_BLIV_RANDOM,
            EBlockType.SPECIAL_BLIV_CIRCLE,
            EBlockType.SPECIAL_BLIV_CIRCLE,
        ];
        foreach (var (cell, special) in Stage.PickPlainCells(specials.Length).Zip(specials))
            Stage.ChangeBlockType(cell, special);
        (GameInfo.INDEX_SCORE, GameInfo.LAST_BLIV_BUBBLE) = (1_000_000, 5);

        // Held before the skip, so that IsEnabled is asked of this very engine even when the stage
        // has ended. The cut-off setting logs an error, which has to be announced before the call
        // that causes it.
        var engine = Stage;
        if (endsAtOnce)
            LoggedErrors.Expect("SkipLastBliv() parsing error");
        engine.SkipLastBliv();

        Assert.Equal((1_000_000 + score, endsAtOnce), (GameInfo.INDEX_SCORE, !engine.IsEnabled));
    }

    [Theory] // days since the last payment, none for who never paid; the rubies of each continue, special offers marked
    [InlineData(null, "9* 13* 18 18")]
    [InlineData(31, "9* 13 18 18")]
    [InlineData(29, "9 13 18 18")]
    public void Who_has_not_paid_for_long_begins_with_special_continues(int? days, string offers)
    {
        FixPrices();
        StartOnMap();
        Open(ISLAND, 3);
        // With null neither the total nor the date is set, which makes a player who never paid and
        // gets two special offers. A payment 31 days ago gives one, and 29 days ago none.
        if (days is { } ago)
        {
            Model.payment_stats_total_set["all"] = new();
            Model.user_attr.last_paid = $"{(Now - TimeSpan.FromDays(ago)).ToUnixTimeMilliseconds()}";
        }
        var continues = new GameContinueController(Stage);
        List<string> seen = [];
        // Vertical stripes are counted at the end, and one is expected from each of the four
        // continues, so those already on the board have to go first.
        RemoveSpecials();
        // The price climbs from 9 to 13 and 18 and then stays. The popup is only read and closed;
        // the continue itself is carried out by calling OnContinue with its bonus.
        for (var i = 0; i < 4; i++)
        {
            continues.ShowPopup(static _ => { });
            var offer = Opened<PopupPlusTurnBase>();
            seen.Add($"{offer.TXT_price.Text}{(offer is PopupPlusTurnSpecial ? "*" : "")}");
            Assert.Equal(i > 0, offer.TXT_discount.Object.IsActive); // from the second on a ruby is saved
            Popups.Clear();
            continues.OnContinue(
                new() { ["bonus"] = new GameContinueBonus(6, new ItemIdsData("3:97:1")) },
                Assert.True
            );
        }
        Assert.Equal(offers, string.Join(' ', seen));
        // Four continues with a 6 leave 6 moves and not 24, so the moves don't add up from one
        // continue to the next.
        Assert.Equal(6, GameInfo.INDEX_REMAIN_TURN);
        Pass(1);
        var bought = Stage.blockBoard!.blocksData.Where(static block =>
            block?.Type == EBlockType.SPECIAL_BLIV_STRIPE_V
        );
        Assert.Equal([1, 1, 1, 1], bought.Select(static block => block!.Object.Scale.X)); // all four have arrived
    }

    [Fact]
    public void The_result_names_what_the_stage_has_brought_and_not_all_that_one_has()
    {
        StartOnMap(stage: 3, events: [EGameEventId.FISHING_KING]);
        Press(SceneManager.FindFirst<WorldMapBanner_FISHING_KING>()!.BTN_Button);
        Pass(5);
        var had = GameEventMachine_FISHING_KING.Current!.LureCount;
        SkipToRest();
        Open(ISLAND, 3);
        Manager.ExitGame(null, isClear: true, isUpdate: true, isCheckException: true);
        var text = TextOf(SkipTo<PopupStageClear>());
        // The blank and the bar around the number keep a gain of 3 from being found within 13, or
        // within a larger total.
        Assert.Contains($" {GameEventMachine_FISHING_KING.Current!.LureCount - had} |", text);
    }

    [Theory] // the player has four stars, three of them from the first stage; five make the next level
    [InlineData(1, false)]
    [InlineData(3, true)]
    public void Only_new_stars_raise_the_players_level(int stage, bool isRaised)
    {
        StartOnMap();
        Clear(1);
        SkipToRest();
        Clear(2, stars: 1);
        SkipToRest();
        Open(ISLAND, stage);
        // A second clear of stage 1 adds nothing to its three stars and the total stays at four,
        // while stage 3 brings its first stars and passes five.
        Manager.ExitGame(null, isClear: true, isUpdate: true, isCheckException: true);
        Assert.Equal(isRaised, ClientDatas.StarLevelHelper.IsLevelUp);
    }

    [Fact]
    public void The_map_tools_scene_teaches_and_reports_nothing()
    {
        StartOnMap();
        // Stage 1 is a teaching stage, so a tutorial that doesn't run here says something about
        // the scene and not about the stage.
        Assert.True(InGameScene.Choose(ISLAND, 1));
        Load(ESceneType.IGMTScene);
        Until(static () => Stage.IS_TOUCHABLE);
        // Elsewhere this call leads back to the map; here the engine has to stay enabled after it.
        Manager.ExitGame(null, isClear: true, isUpdate: true, isCheckException: true);
        Assert.Equal((false, true, 512), (Stage.IsTutorialRunning(), Stage.IsEnabled, Camera.Main!.HalfHeight));
    }

    [Theory] // whether the player skips the whole bonus, or while it counts that part up
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Who_has_cleared_the_island_gets_a_part_of_the_score_on_top(bool skips, bool skipsCount)
    {
        StartOnMap();
        // One past the last stage is what counts as having cleared the island.
        Reach(Island.MaxStageId + 1);
        var percent = (int)IslandStageAllClearAssistant.GetBonusScorePercent();
        Assert.True(percent > 0);
        Open(ISLAND, 3);
        // With an empty setting, no moves and no specials the skip itself pays nothing, so
        // whatever is added to the score is the part for the cleared island.
        Statics.Instance.systems["last_bliv_skip_additional_score"] = new() { value = "{}" };
        RemoveSpecials();
        (GameInfo.INDEX_REMAIN_TURN, GameInfo.INDEX_SCORE) = (0, 1_000_000);
        if (skips)
            Stage.SkipLastBliv();
        else
        {
            // The goal hasn't been reached by playing, so it is marked as met before the bonus
            // starts.
            Stage.gameFlowController!.isMissionComplete = true;
            Manager.inGameLastBliv!.StartLastBlivStep1();
            SceneObject? sign = null;
            Until(() => (sign = FindBonusSign()) is not null);
            var digits = sign!.Get<Figure>()!.Slots.Select(static slot => slot.Child?.LastAnimation);
            // A part of 15 percent is shown as n_1 n_5 p_0, and one below ten begins with n_0.
            // Slots without a child give null, which OfType drops.
            Assert.Equal($"n_{percent / 10} n_{percent % 10} p_0", string.Join(' ', digits.OfType<string>()));
            Until(static () => GameInfo.INDEX_SCORE > 1_000_000);
            // Part of the sum has already been counted up here. The skip must bring it to the full
            // amount, neither stopping short nor adding the whole again.
            if (skipsCount)
                Stage.SkipLastBliv();
            Until(static () => Scene == ESceneType.WorldMapScene);
        }
        // One percent of the 1,000,000 is 10,000, so 15 percent would end at 1,150,000, the same
        // on all three ways.
        Assert.Equal(1_000_000 + percent * 10_000, GameInfo.INDEX_SCORE);

        static SceneObject? FindBonusSign() =>
            Stage.gameEffector.Object.Children.FirstOrDefault(static one => one.Name == EInGameEffect.DB_BONUS_SCORE);
    }

    [Fact]
    public void The_bonus_leaves_alone_what_an_obstacle_covers()
    {
        StartOnMap(stage: 3);
        Open(ISLAND, 3);
        var bonus = Manager.inGameLastBliv!;
        var cells = Stage.PickPlainCells(2);
        // The opened board may hold specials of its own, which this test leaves in place, so only
        // the growth is checked: two circles are added, and the one under the JAIL isn't counted.
        var before = bonus.GetRemainSpecialBlivCount();
        foreach (var cell in cells)
            Stage.ChangeBlockType(cell, EBlockType.SPECIAL_BLIV_CIRCLE);
        Stage.obstacleLayer.CreateObstacleHasData(
            ObstacleData.CreateObstacleData(EObstacleType.JAIL, cells[0], 1),
            isAddList: true
        );
        Assert.Equal(before + 1, bonus.GetRemainSpecialBlivCount());
    }

    [Fact]
    public void A_board_that_no_shuffle_helps_says_so_and_the_stage_is_lost()
    {
        StartOnMap(stage: 3);
        Open(ISLAND, 3);
        // With nothing but MAGNETIC_FIELD blocks the shuffle finds no usable order and returns
        // false. The loss has to follow from that alone, as the test never calls ExitGame.
        foreach (var block in Stage.blockBoard!.blocksData.OfType<Block>().ToList())
            Stage.ChangeBlockType(block.Index, EBlockType.MAGNETIC_FIELD);
        Assert.False(Stage.blockBoard.ShuffleBlock([]));
        Until(static () => TopPopup is PopupStageFailInGame);
        Pass(1.5); // time to read it
        Assert.IsType<PopupStageFailInGame>(TopPopup);
        SkipTo<PopupStageFail>();
    }

    [Theory] // one with mandus, and one without; who mourns, and the sound of another try
    [InlineData(ISLAND, 14, 1, 1, "stage_restart")]
    [InlineData(SPACE, 7, 12, 0, "stage_restart_space")]
    public void A_lost_stage_says_how_much_was_missing_and_offers_another_try(
        EWorldType world,
        int stage,
        int left,
        int character,
        string sound
    )
    {
        StartOnMap(stage, world);
        Open(world, stage);
        // Set before the stage ends, because the result's text is built around this number.
        GameInfo.MAIN_MISSION_REMAIN_COUNT = left;
        Manager.ExitGame(null, isClear: false, isUpdate: true, isCheckException: true);
        var result = SkipTo<PopupStageFail>();
        Assert.Contains("MISSION_FAIL_LEFT".Locale(left), TextOf(result));
        Assert.Equal(character, result.ABC_Character.currentLabel);
        Assert.Contains(sound, SoundsOf(result.BTN_Retry.Click));
        Opened<PopupStageReady>();
    }

    [Fact]
    public void The_table_of_stages_has_the_last_word_on_what_a_stage_asks()
    {
        var rows = JsonNode.Parse(File.ReadAllText(Path.Combine(BuiltContent.Folder, "tables/stage_s1.json")));
        var row = rows.Items.First(static row => row.IntOf("stage_id") == 3);
        row["mission_id"] = (int)EMainGoalType.GOAL_BLOCK;
        row["sub_mission_ids"] = "1,2,3";
        row["sub_mission_counts"] = "11,12,13";
        row["turn"] = 17;
        row["star_score"] = "100,200,300";
        // The changed row is written before the game starts, and the asserts show its values in
        // use: 17 moves, three goals with their counts, and a score of 0.
        WriteTable("stage_s1", rows.ToString());
        StartOnMap();
        Open(ISLAND, 3);

        Pass(0.1);
        Assert.Contains("17 | x11 | x12 | x13 | 0", TextOf(Manager.inGameTopUI!));
        // Each limit is tried from just below and exactly on it: 99 gives no star and 100 gives
        // one, so reaching the limit is enough.
        int[] scores = [99, 100, 199, 200, 299, 300];
        Assert.Equal([0, 1, 1, 2, 2, 3], scores.Select(StageDataManager.it.GetStartCount));
    }

    [Fact]
    public void Few_moves_and_each_star_are_heard_once()
    {
        StartOnMap(stage: 3);
        Open(ISLAND, 3);
        var goal = StageDataManager.it.GetGoalInfo()!;
        (int Moves, int Score, string Sound)[] moments =
        [
            (6, goal.gScore_Star1 - 1, ""),
            (5, goal.gScore_Star1 - 1, "remain_turn"),
            (4, goal.gScore_Star1, "archive_gauge"),
            (3, goal.gScore_Star2, "archive_gauge"),
            (2, goal.gScore_Star2, ""),
        ];
        // The moments build on each other and can't be reordered. The warning comes at 5 moves and
        // isn't repeated at 4, 3 or 2; the second star sounds at 3 moves and is silent at 2, where
        // the score is the same.
        foreach (var (moves, score, sound) in moments)
        {
            var heard = SoundsOf(() =>
            {
                (GameInfo.INDEX_REMAIN_TURN, GameInfo.INDEX_SCORE) = (moves, score);
                Pass(0.1);
            });
            // The moves are compared with themselves only so that a failure names the moment it
            // happened in.
            Assert.Equal((moves, sound), (moves, string.Join(' ', heard)));
        }
    }

    [Theory]
    [InlineData(ISLAND, " STAGE_FAIL_COUNT_ISLAND", "stage_exit")]
    [InlineData(SPACE, "STAGE_FAIL_COUNT_SPACE", "stage_exit_space")]
    public void Who_leaves_a_new_stage_is_told_the_price_and_counts_as_having_failed(
        EWorldType world,
        string count,
        string sound
    )
    {
        StartOnMap(stage: 3, world);
        Open(world, 3);
        // A tutorial that happens to run is ended before the pause button is pressed; without one
        // this does nothing.
        Stage.RunningTutorial?.Quit();
        Press("BTN_btnPause");
        Press(Opened<PopupGamePause>().BTN_btnExit);
        var question = Opened<PopupGameExit>();
        Assert.Contains("POPUP_GAME_EXIT_HEART".Locale(), TextOf(question));
        Assert.Contains(sound, SoundsOf(() => question.BTN_btnExit.Click()));
        Until(static () => Scene == ESceneType.WorldMapScene);
        // Leaving through the popup stores one failure under the world's own key, the same count
        // that brings the friend on a new stage.
        Assert.Equal("1", Model.user_flag_set[count].value);
        Assert.Contains(Network.Asked, asked => asked.Contains("logs/stats"));
    }
}
