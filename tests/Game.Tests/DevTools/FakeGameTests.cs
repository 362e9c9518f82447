/*
 * Plays stages in the fake game scene, where buttons decide the outcome, and checks what a clear,
 * an auto clear or a defeat leaves behind. Tests start on the map, then call Clear or open the
 * scene with OpenFakeGame and press its buttons, and wait for the map or a popup before they read
 * results. Where gains are measured, the earlier state is noted just before the clear that counts.
 * The last fact stands apart and covers the time scale switch.
 */
using KZMGameEventMachine;
using R3;

namespace Zemvora2.Tests;

public sealed class FakeGameTests : GameTest
{
    [Fact]
    public void A_clear_publishes_its_counts_and_keeps_the_better_result()
    {
        StartOnMap();
        Clear(1, stars: 3);
        SkipToRest();
        var best = Island.GetStage(1)!.Score;
        GameResult? result = null;
        // Has to be subscribed before the clear, as the result is published on the way out.
        using var listening = Broker.Receive<GameResult>().Subscribe(published => result = published);

        var fake = OpenFakeGame(1);
        Press(fake.BTN_MakeRandomValue);
        // Text that is no number counts as 0. The -1 given as default below shows that the key was
        // really published.
        fake.INP_CircleBliv.Text = "many";
        fake.TOG_UseFixedStarCount.IsOn = true;
        Press(fake.BTN_Star_LIST[0]);
        Press(fake.BTN_Clear);
        Until(() => Scene == ESceneType.WorldMapScene);

        // One star after an earlier three is no improvement, so the clear type is Clear_SameStars
        // and the stage keeps its three stars.
        Assert.Equal((int)EStageClearType.Clear_SameStars, result!.Get(GameResult.EKey.ClearType, 0));
        Assert.Equal(1, result.Get(GameResult.EKey.StarCount, 0));
        Assert.InRange(result.Get(GameResult.EKey.RemainingTurn, 0), 1, 10);
        Assert.Equal(0, result.Get(GameResult.EKey.CircleBlivCount, -1));
        var stage = Island.GetStage(1)!;
        Assert.Equal((3, 2), (stage.StarCount, stage.PlayTime));
        Assert.True(stage.Score >= best);
    }

    [Theory]
    [InlineData(12, 3)] // a new stage
    [InlineData(11, 1)]
    public void A_clear_brings_a_side_games_goods_and_the_result_shows_them(int stage, int juice)
    {
        StartOnMap(stage: 11, events: [EGameEventId.CANDY_FACTORY]);
        Clear(11);
        SkipToRest();
        var before = GameEventMachine_CANDY_FACTORY.Current!.JuiceCount;
        Model.contest_item_set[$"{(int)EEventGoodType.LURE}"] = new() { count = "5" }; // left from an earlier contest

        Clear(stage);

        // Single also proves that the 5 leftover contest goods get no line of their own.
        var line = Assert.Single(Autopilot.Shown<PopupStageResult_GameEventItem>(SkipTo<PopupStageClear>().Object));
        Assert.Equal(($"{juice}", Assets.Sprite("item_15_5")), (line.TXT_Count.Text, line.AIMG_Icon.Image.Sprite));
        Assert.Equal(before + juice, GameEventMachine_CANDY_FACTORY.Current!.JuiceCount);
    }

    [Fact]
    public void A_clear_brings_the_bakerys_box_which_drops_in_over_the_result()
    {
        StartOnMap(stage: 12, events: [EGameEventId.BAKERY]);
        var before = MaterialCounts();

        Clear(12);

        Until(() => SceneManager.FindFirst<PopupBakeryEventClearStageReward>() is { isOpend: true });
        var box = SceneManager.FindFirst<PopupBakeryEventClearStageReward>()!;
        Assert.Equal("BAKERY_STAGECLEAR_REWARDBOX_ADVANCED".Locale(), box.TXT_BoxName.Text);
        // Five counts are compared by position, so the slots are sorted by Good to match the range
        // that starts at EGG.
        Assert.Equal(
            MaterialCounts().Zip(before, static (now, then) => $"{now - then}"),
            box._materials.OrderBy(static slot => slot.Good).Select(static slot => slot.TXT_Count.Text)
        );
        Assert.Empty(Autopilot.Shown<PopupStageResult_GameEventItem>(SkipTo<PopupStageClear>().Object));

        static int[] MaterialCounts() =>
            [.. Enumerable.Range((int)EEventGoodType.EGG, 5).Select(GameEventMachine_BAKERY.Current!.GetMaterialCount)];
    }

    [Theory]
    [InlineData("1", 21)]
    [InlineData("22", 23)]
    public void An_auto_clear_goes_at_least_one_beyond_the_current_stage_and_opens_episodes(string target, int next)
    {
        StartOnMap(stage: 19);
        var fake = OpenFakeGame(19);

        fake.INP_AutoClearStageId.Text = target;
        Press(fake.BTN_AutoClear);
        Until(() => Scene == ESceneType.WorldMapScene);

        Assert.Equal((next, 2), (Island.CurrentStageId, Island.CurrentEpisodeId));
    }

    [Fact]
    public void An_auto_clear_stops_at_a_failure_and_a_defeat_stays_in_the_scene()
    {
        StartOnMap();
        var fake = OpenFakeGame(1);
        Network.IsAway = call => call == "batch";
        Network.Asked.Clear();

        Press(fake.BTN_AutoClear);
        Pass(3);
        SkipPopupsUntil(() => TopPopup is null);
        // The count is taken once the alerts are gone; if it holds for 5 more seconds, the chain
        // has stopped and isn't trying again.
        var asked = Network.Asked.Count;
        Pass(5);
        Assert.Equal(asked, Network.Asked.Count);

        Press(fake.BTN_Fail);
        Press(Opened<PopupPlusTurn>().BTN_buy);
        Pass(1);
        Assert.Equal(ESceneType.FakeGameScene, Scene);
    }

    [Fact]
    public void The_last_stage_of_a_world_can_be_cleared_but_not_automatically()
    {
        StartOnMap();
        var last = Island.MaxStageId;
        Reach(last);
        Restart();
        // Auto clear needs a stage beyond the current one, and the last has none.
        Assert.False(OpenFakeGame(last).BTN_AutoClear.IsInteractable);

        Clear(last);

        // One past the last stage is how a fully cleared world is recorded.
        Assert.Equal(last + 1, Island.CurrentStageId);
    }

    [Fact]
    public void The_time_switch_goes_round_and_its_speed_outlasts_it()
    {
        StartOnMap();
        var speed = Layout.Create<InGameTimeScaler>();
        Assert.Equal("1.0배속", speed.TXT_speed.Text);

        // Three steps from 1.0 arrive at 0.5.
        for (var press = 0; press < 3; press++)
            speed.NextTimeScale();
        Assert.Equal("0.5배속", speed.TXT_speed.Text);
        speed.Object.Destroy();
        Pass(0.1);

        // The scale is global, so destroying the switch doesn't reset it.
        Assert.Equal(0.5f, Time.Scale);
    }
}
