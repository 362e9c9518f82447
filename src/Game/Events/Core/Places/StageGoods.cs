using ServerStatics;
using Zemvora2;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using static Zemvora2.EGameEventId;

namespace KZMGameEventMachine;

/// <summary>
/// What the screens promise that a stage brings in the contests; the server gives it. Each screen shows one contest: the first in
/// <see cref="ContestGameEventMachineBase.ContestEventIdList"/> that has something for it.
/// </summary>
public static class StageGoods
{
    /// <summary>A count of 0 is not shown.</summary>
    public sealed record Promise(string Icon, int Count = 0);

    /// <summary>The first clear of a day brings so many times the lures.</summary>
    const int FirstOfDayFactor = 2;

    static IEnumerable<ContestGameEventMachineBase> Contests =>
        ContestGameEventMachineBase
            .ContestEventIdList.Select(GameEventScheduler.Instance.GetEventMachine)
            .OfType<ContestGameEventMachineBase>()
            .Where(contest => contest.IsInPlay);

    static IEnumerable<ContestGameEventMachineBase> JoinedContests =>
        Contests.Where(contest => contest.JoinComponent.IsJoined);

    /// <summary>By how much the hot time of the fishing contest multiplies lures now.</summary>
    static float LureMultiple =>
        GameEventScheduler.Instance.GetEventMachine(HOTTIME_FISHING_KING_LURE)
            is HotTimeContestGameEventMachineBase { IsUsable: true, IsInPlay: true } hotTime
            ? hotTime.mulitple
            : 1;

    // --- on a stage's button -------------------------------------------------

    public static Promise? OnButton(Stage stage) =>
        FirstOf(JoinedContests.Where(contest => contest.IsUsable), contest => OnButton(contest, stage));

    static Promise? OnButton(ContestGameEventMachineBase contest, Stage stage)
    {
        if (contest.StaticData is null || CountOnButton(contest, stage) is not { } count)
            return null;
        if (contest.gameEventId == FISHING_KING)
            count *= (int)LureMultiple * DayFactor(contest);
        return new(contest.RewardIconName, count);
    }

    static int? CountOnButton(ContestGameEventMachineBase contest, Stage stage)
    {
        if (stage is { Score: 0, IsTutorialStage: false })
            return contest.FirstClearGoods;
        if (contest.gameEventId == RUNNING_END)
            return null;
        if (IsDaily(stage))
            return contest.FirstClearGoods;
        return IsAfterAllClear(stage) ? contest.AllClearGoods : null;
    }

    // --- in the popup before a stage -----------------------------------------

    public static Promise? BeforeStage(Stage stage) =>
        stage.IsTutorialStage ? null : FirstOf(JoinedContests, contest => BeforeStage(contest, stage));

    static Promise? BeforeStage(ContestGameEventMachineBase contest, Stage stage)
    {
        var icon = contest.RewardIconName;
        var countsAsNew = IsUnplayed(stage) || IsDaily(stage);
        var paysMost = countsAsNew || IsAfterAllClear(stage);
        switch (contest.gameEventId, contest.StaticData)
        {
            case (BAKERY, _):
                return BakeryMaterials(paysMost);
            case (FISHING_KING, FishingEvent fishing):
                return new(icon, (int)(Lures(fishing, paysMost) * LureMultiple * DayFactor(contest)));
            case (GACHA, GachaEvent gacha):
                var isAllClearPay = paysMost && !countsAsNew;
                return new(icon, isAllClearPay ? gacha.space_all_clear_swan : Swans(gacha, countsAsNew));
            case (RUNNING_END, _) when IsUnplayed(stage):
            case (WONDER or CANDY_FACTORY, _):
                return new(icon);
            default:
                return null;
        }
    }

    // --- in the box on the map -----------------------------------------------

    public static Promise? InRewardBox(Stage currentStage) =>
        FirstOf(Contests, contest => InRewardBox(contest, IsUnplayed(currentStage)));

    static Promise? InRewardBox(ContestGameEventMachineBase contest, bool isFirst) =>
        (contest.gameEventId, contest.StaticData) switch
        {
            (BAKERY, _) => BakeryMaterials(isFirst),
            (FISHING_KING, FishingEvent fishing) => new(
                contest.RewardIconName,
                Lures(fishing, isFirst) * (int)LureMultiple
            ),
            (GACHA, GachaEvent gacha) => new(contest.RewardIconName, Swans(gacha, isFirst)),
            (RUNNING_END, _) when isFirst => new(contest.RewardIconName),
            _ => null,
        };

    // --- after a stage -------------------------------------------------------

    /// <summary>Whether a clear has brought more lures than the fishing contest's row and its hot time give.</summary>
    public static bool IsLureBonus(int lures, EStageClearType clearType, Season season)
    {
        var fishing = Contests.Select(contest => contest.StaticData).OfType<FishingEvent>().FirstOrDefault();
        if (fishing is null || lures == 0 || clearType is EStageClearType.Defeat or EStageClearType.Out)
            return false;
        var paysMost = clearType == EStageClearType.Clear_First || season.IsAllStageCleared;
        return Lures(fishing, paysMost) * LureMultiple < lures;
    }

    // -------------------------------------------------------------------------

    static Promise? FirstOf(
        IEnumerable<ContestGameEventMachineBase> contests,
        Func<ContestGameEventMachineBase, Promise?> promiseOf
    ) => contests.Select(promiseOf).FirstOrDefault(promise => promise is not null);

    static Promise BakeryMaterials(bool isAdvanced) =>
        new(isAdvanced ? "GameEvent_BAKERY_ADVANCED" : "GameEvent_BAKERY_NORMAL");

    static int Lures(FishingEvent row, bool isFirst) => isFirst ? row.first_clear_lure : row.clear_lure;

    static int Swans(GachaEvent row, bool isFirst) => isFirst ? row.first_stage_clear_swan : row.stage_clear_swan;

    static int DayFactor(BaseGameEventMachine fishing) => fishing.IsTodayFirstClear ? FirstOfDayFactor : 1;

    static bool IsUnplayed(Stage stage) => stage is { Score: 0, StarCount: 0 };

    public static bool IsDaily(Stage stage) =>
        DailyStageManager.Instance is { IsUsable: true } daily
        && daily.Stages.Any(today => today.StageId == stage.StageId);

    /// <summary>Who has cleared all of space goes on earning in its last episode.</summary>
    public static bool IsAfterAllClear(Stage stage) =>
        stage.Season is { WorldType: EWorldType.SPACE, IsAllStageCleared: true } space
        && stage.EpisodeId == space.MaxEpisodeId;
}
