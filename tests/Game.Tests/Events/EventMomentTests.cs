/*
 * Takes contests past their start, reward and end while the player is on the map, in a popup, in a
 * stage or away from the app. Each test sets the clock 20 seconds before a moment, starts or
 * restarts the game, and lets LiveThrough go to the place and cross the moment. LiveThrough has to
 * begin on the map. What follows differs for a stage, because LiveThrough clears it and has then
 * already come back to the map.
 */
using KZMGameEventMachine;
using Zemvora2.WorldMapBanner;

namespace Zemvora2.Tests;

/// <summary>The stage contests begin, turn to their reward and end, wherever the player is at that moment.</summary>
public sealed class EventMomentTests : GameTest
{
    public enum Place
    {
        Map,
        Popup,
        Stage,
        Minimised,
    }

    const int RankRewardLetter = 1011,
        FirstPrizeLetters = 3;

    /// <summary>
    /// Has to outlast the way to the place, because LiveThrough asserts on getting there that the
    /// moment is still ahead.
    /// </summary>
    static readonly TimeSpan Shortly = TimeSpan.FromSeconds(20);

    public static MatrixTheoryData<EGameEventId, Place> Everywhere { get; } =
        new([EGameEventId.RUNNING_END, EGameEventId.BLIVBLIV_FESTIVAL], Enum.GetValues<Place>());

    /// <summary>
    /// Null when there is none. Two of them throw, so a doubled banner fails the test as well.
    /// </summary>
    static GameEventBanner? Banner => Map.BannerUI.Banners.OfType<GameEventBanner>().SingleOrDefault();

    [Theory]
    [InlineData(Place.Map)]
    [InlineData(Place.Stage)]
    [InlineData(Place.Minimised)]
    public void A_contest_that_begins_takes_the_player_at_the_next_arrival(Place place)
    {
        BeginEvents(EGameEventId.RUNNING_END);
        Now = Event!.Start - Shortly;
        StartOnMap();

        LiveThrough(Event.Start, place);
        // Clearing a stage brings about the next arrival on the map. For Place.Stage, LiveThrough
        // has done that already.
        if (place != Place.Stage)
            Clear(1);

        SkipTo<PopupGameEventStart_RUNNING_END>();
        SkipToRest();
        Assert.NotNull(Banner);
    }

    [Theory]
    [MemberData(nameof(Everywhere))]
    public void The_reward_comes_once_and_the_banner_goes_at_the_end(EGameEventId kind, Place place)
    {
        LetRivalsRest();
        StartOnMap(events: [kind]);
        Lead();
        Now = Event!.RewardAt - Shortly;
        Restart();
        var score = Contest(kind).ScoreComponent.MyScore;

        LiveThrough(Event.RewardAt, place);
        // Back from a stage the reward popup comes unasked; elsewhere the banner calls for it and
        // has to be pressed.
        if (place != Place.Stage)
        {
            SkipToRest();
            Assert.Equal("WORLD_MAP_BANNER_GET_REWARD".Locale(), TextOf(Banner!));
            Press(Banner!.Get<Button>()!);
        }
        SkipTo<PopupGameEvent_Base>();
        SkipToRest();
        Pass(1);
        Assert.Equal("WORLD_MAP_BANNER_RESULT_COMFIRM".Locale(), TextOf(Banner!));
        Assert.Equal(score, Contest(kind).ScoreComponent.MyScore);

        Now = Event.End - Shortly;
        Restart();
        LiveThrough(Event.End, place);
        SkipToRest();
        Assert.Null(Banner);
        // Counted after the end, so a second payment at either moment would give more than three.
        Assert.Equal(FirstPrizeLetters, Model.message_set.Values.Count(letter => letter.m_type == RankRewardLetter));
    }

    static ContestGameEventMachineBase Contest(EGameEventId kind) =>
        (ContestGameEventMachineBase)GameEventScheduler.Instance.GetEventMachine(kind)!;

    static void Lead()
    {
        var stage = OpenFakeGame(1);
        stage.INP_RemainingTurns.Text = "100";
        stage.INP_RandomBliv.Text = stage.INP_StraightBliv.Text = stage.INP_CircleBliv.Text = "400";
        stage.BTN_Clear.Click();
        Until(static () => Scene == ESceneType.WorldMapScene);
        SkipToRest();
    }

    /// <summary>From the map to that place, and on until just after the moment. A stage is then cleared, a window restored.</summary>
    static void LiveThrough(DateTimeOffset moment, Place place)
    {
        var stage = place == Place.Stage ? OpenFakeGame(1) : null;
        if (place == Place.Popup)
        {
            Press(Banner!.Get<Button>()!);
            Until(static () => TopPopup is { TakesInput: true });
        }
        Assert.True(Now < moment);

        var after = moment + TimeSpan.FromSeconds(1);
        // Here the clock jumps over the moment in one step, while the other places run up to it.
        // Now then equals after, and the strict comparison below asks for at least one more step.
        if (place == Place.Minimised)
        {
            App.SetAway(true);
            Now = after;
            App.SetAway(false);
        }
        Until(() => Now > after);

        if (stage is null)
            return;
        stage.INP_RemainingTurns.Text = stage.INP_StraightBliv.Text = "3";
        stage.BTN_Clear.Click();
        Until(static () => Scene == ESceneType.WorldMapScene);
    }
}
