using KZMGameEventMachine;
using Zemvora2.ClientDatas;

namespace Zemvora2.Tests;

/// <summary>New and returning players in the real calendar. Day 1 of its round is a Monday.</summary>
public sealed class FirstHourTests : GameTest
{
    const int MostWindows = 3;

    static readonly DateTimeOffset _firstNoon = new(2026, 12, 21, 3, 0, 0, TimeSpan.Zero);

    public FirstHourTests()
    {
        IntroducesEvents = true;
        Network.Events.UnionWith(Enum.GetValues<EGameEventId>());
    }

    [Theory]
    [MemberData(nameof(Days))]
    public void Play_fills_the_first_ten_stages_on_every_day_of_the_calendar(int day)
    {
        var world = day % 2 == 0 ? EWorldType.ISLAND : EWorldType.SPACE;
        Now = _firstNoon.AddDays(day - 1);
        StartToWorlds();
        EnterMap(world);
        CheckWindows();
        for (var stage = 1; stage < 10; stage++)
        {
            StarLevelHelper.IsLevelUp = stage == 5; // beside the first contest; only the report of a played stage finds that out
            Clear(stage, world: world);
            if (stage == 5) // no contest speaks before it has been introduced
                Assert.Null(SkipTo<PopupStageClear>().GetInChildren<GameEventStageClearEffectBase>());
            CheckWindows();
            if (stage != 6)
                continue;
            Now += TimeSpan.FromDays(1);
            StartToWorlds();
            EnterMap(world);
            CheckWindows();
        }
    }

    [Fact]
    public void Midnight_brings_a_beginner_no_planner()
    {
        Now = _firstNoon;
        StartOnMap();
        Now += TimeSpan.FromDays(1);
        Clear(1);
        Assert.DoesNotContain("PopupWeeklyPlanner", CheckWindows());
    }

    public static TheoryData<int> Days => [.. Enumerable.Range(1, 14)];

    [Fact]
    public void Who_comes_back_after_eight_days_finds_gifts_first_and_then_one_event_after_the_other()
    {
        Now = _firstNoon;
        StartOnMap(stage: 30);
        Now += TimeSpan.FromDays(8);
        StartToWorlds();
        EnterMap();
        Assert.Equal(["PopupNoticeWakeUp", "PopupWeeklyPlanner"], CheckWindows());

        var starts = new List<string>();
        for (var stage = 30; stage < 34; stage++)
        {
            Clear(stage);
            starts.AddRange(CheckWindows().Where(static name => name.Contains("Start")));
        }
        Assert.Equal(3, starts.Count); // the festival, the wheel and the dice board
    }

    /// <summary>Closes what comes up on the way to the map, and gives the names of all but the stage's result.</summary>
    static List<string> CheckWindows()
    {
        HashSet<KzmPopup> met = [];
        Until(() =>
        {
            if (Scene == ESceneType.WorldMapScene && IsAtRest)
                return true;
            if (TopPopup is { TakesInput: true } popup and not PopupStageClear)
                met.Add(popup);
            Autopilot.SkipPopup();
            return false;
        });
        List<string> names = [.. met.Select(static popup => popup.GetType().Name)];
        Assert.True(names.Count <= MostWindows, string.Join(", ", names));
        Assert.DoesNotContain(
            met,
            static popup => popup is OfferPopup or PopupDiscountCouponGet or PopupRubyMinePurchase
        );
        return names;
    }
}
