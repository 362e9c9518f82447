/*
 * Checks that the goods promised for a stage are the goods its clear brings, for each contest
 * listed in GoodsOf. ClearAsPromised does the work: it reads the promise, counts the player's
 * goods through Count, clears the stage, waits until the popups are done and compares the gain.
 * The tests around it set up the cases that change the amount: new stages, replays, daily stages,
 * hot time and the first clear of a day.
 */
using KZMGameEventMachine;
using Zemvora2.ClientDatas;
using static Zemvora2.EEventGoodType;
using static Zemvora2.EGameEventId;

namespace Zemvora2.Tests;

/// <summary>What the map and the popup before a stage promise for the next clear, held against what the server then gives.</summary>
public sealed class StageGoodsTests : GameTest
{
    /// <summary>
    /// The order within each list matters, as Count keeps it and the gains are taken position by
    /// position. GACHA has no goods because its gain is read from a score.
    /// </summary>
    static readonly Dictionary<EGameEventId, EEventGoodType[]> GoodsOf = new()
    {
        [BAKERY] = [EGG, FLOUR, WHIPPING_CREAM, CHOCOLATE, STRAWBERRY],
        [FISHING_KING] = [LURE],
        [GACHA] = [],
        [WONDER] = [DICE],
        [CANDY_FACTORY] = [JUICE],
    };

    public static TheoryData<EGameEventId> Contests => [.. GoodsOf.Keys];

    [Theory, MemberData(nameof(Contests))]
    public void A_new_stage_and_a_replay_bring_what_was_promised(EGameEventId kind)
    {
        // The player stands at stage 12, so the first clear is of a new stage and the second is a
        // replay.
        StartOnMap(stage: 12, events: [kind]);
        ClearAsPromised(kind, Island, 12);
        ClearAsPromised(kind, Island, 12);
    }

    [Theory, MemberData(nameof(Contests))]
    public void So_do_the_stages_that_are_left_when_all_of_space_is_cleared(EGameEventId kind)
    {
        BeginEvents(kind);
        StartToWorlds();
        Reach(Space.MaxStageId + 1, EWorldType.SPACE);
        Restart(EWorldType.SPACE);
        Assert.True(Ask(static done => Server.Instance.dailystage(done)));
        var daily = Managers.DailyStageManager.Instance.Stages.Select(static stage => stage.StageId).ToList();
        // The first stage from 20 to 29 that isn't a daily one. Together with the last stage and a
        // daily one it covers the kinds of stage still left to play.
        var plain = Enumerable.Range(20, 10).Except(daily).First();

        foreach (var stage in (int[])[Space.MaxStageId, daily.Max(), plain])
            ClearAsPromised(kind, Space, stage);
    }

    [Fact]
    public void An_island_stage_with_the_number_of_a_daily_one_is_a_replay_like_any_other()
    {
        BeginEvents(FISHING_KING);
        StartToWorlds();
        Reach(Island.MaxStageId + 1);
        Reach(Space.MaxStageId + 1, EWorldType.SPACE);
        Restart();
        Assert.True(Ask(static done => Server.Instance.dailystage(done)));
        // The daily list is one of stage numbers, and the island has a stage with the same number.
        // The promise there must not be mistaken for that of a daily stage.
        var number = Managers.DailyStageManager.Instance.Stages[^1].StageId;
        Clear(number);
        SkipToRest();
        ClearAsPromised(FISHING_KING, Island, number);
    }

    /// <summary>The contest begins at midnight in the game's own zone; nine hours later the UTC date changes.</summary>
    [Fact]
    public void The_days_first_clear_pays_double_around_both_midnights()
    {
        StartOnMap(stage: 12, events: [FISHING_KING, HOTTIME_FISHING_KING_LURE]);
        List<int> lures = []; // 3 for the new stage and 2 for each replay, doubled by the first day's hot time
        // The steps add up to 0, 8.5, 9.5, 23.5, 24.5, 32.5, 33.5 and 57.5 hours. The first clear
        // gives 3 × 2 × 2 = 12, doubled for hot time and as the day's first; the next three are
        // replays in hot time, 2 × 2 = 4. Then hot time is over and replays give 2, until the last
        // is doubled as the first of its day.
        foreach (var hours in (double[])[0, 8.5, 1, 14, 1, 8, 1, 24])
        {
            Now += TimeSpan.FromHours(hours);
            Restart(); // brings the lures of a new day before the clear
            lures.Add(ClearAsPromised(FISHING_KING, Island, 3));
        }
        Assert.Equal([12, 4, 4, 4, 2, 2, 2, 4], lures);
    }

    [Fact]
    public void The_map_promises_the_double_lures_as_soon_as_the_day_begins()
    {
        StartOnMap(stage: 12, events: [FISHING_KING]); // five past midnight, and 33 hours before the second UTC date
        Clear(12);
        SkipToRest();
        Assert.Equal("x3", PromiseAfter(hours: 32.8));
        Assert.Equal("x6", PromiseAfter(hours: 0.2));

        static string PromiseAfter(double hours)
        {
            // There is no restart here: the map that is already open has to change its label from
            // x3 to x6 by itself.
            Now += TimeSpan.FromHours(hours);
            Pass(2);
            return Map.ScrollView.GetStageView(13)!.TXT_GameEventRewardCount.Text;
        }
    }

    /// <summary>Gives how many goods have come.</summary>
    static int ClearAsPromised(EGameEventId kind, Season season, int stageId)
    {
        var stage = season.GetStage(stageId)!;
        // Must be read before the clear, which changes what the stage promises next. The button's
        // promise goes first, and the popup's is used where the button shows none.
        var promise = StageGoods.OnButton(stage) ?? StageGoods.BeforeStage(stage)!;
        Assert.Equal(kind, promise.Kind);
        var before = Count(kind);
        Clear(stageId, world: season.WorldType);
        SkipToRest();

        var gained = Count(kind).Zip(before, static (now, then) => now - then).ToList();
        // The bakery's promise has no number to compare. An icon ending in ADVANCED means that
        // each of the five materials grows by at least one, and any other icon that at least one
        // doesn't.
        if (kind == BAKERY)
            Assert.Equal(promise.Icon.EndsWith("ADVANCED"), gained.TrueForAll(static count => count > 0));
        else if (promise.Count > 0)
            Assert.Equal(promise.Count, gained.Sum());
        return gained.Sum();
    }

    /// <summary>
    /// An item the player has never had is missing from the set and counts as 0, so the list has
    /// the same length before and after a clear.
    /// </summary>
    static List<int> Count(EGameEventId kind) =>
        kind == GACHA
            ? [GameEventMachine_GACHA.Current!.ScoreComponent.MyScore]
            :
            [
                .. GoodsOf[kind]
                    .Select(static good =>
                        Model.contest_item_set.GetValueOrDefault(good.ConvertToStrId())?.count.ToInt() ?? 0
                    ),
            ];
}
