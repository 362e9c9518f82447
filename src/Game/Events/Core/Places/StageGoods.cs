using ServerStatics;
using Zemvora2;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using static Zemvora2.EGameEventId;

namespace KZMGameEventMachine;

/// <summary>
/// What the next clear of a stage will bring in the contests, as the server pays it. All screens ask here, and each shows one contest:
/// the first that has something for the stage.
/// </summary>
public static class StageGoods
{
    /// <summary>A count of 0 is not shown.</summary>
    public sealed record Promise(EGameEventId Kind, string Icon, int Count);

    /// <summary>The first clear of a day brings so many times the lures.</summary>
    const int FirstOfDayFactor = 2;

    static readonly EGameEventId[] KindsOfRewardBox = [BAKERY, FISHING_KING, GACHA, RUNNING_END];

    // --- the screens ---------------------------------------------------------

    /// <summary>On a stage's button, which speaks only of stages that bring the most.</summary>
    public static Promise? OnButton(Stage stage) =>
        IsUnplayed(stage) || PaysLikeNew(stage) ? FirstOf(ContestGameEventMachineBase.ContestEventIdList, stage) : null;

    /// <summary>In the popup before a stage, where dice and juice go without a number.</summary>
    public static Promise? BeforeStage(Stage stage)
    {
        var promise = FirstOf(ContestGameEventMachineBase.ContestEventIdList, stage);
        return promise is { Kind: WONDER or CANDY_FACTORY } ? promise with { Count = 0 } : promise;
    }

    /// <summary>In the box on the map.</summary>
    public static Promise? InRewardBox(Stage currentStage) => FirstOf(KindsOfRewardBox, currentStage);

    /// <summary>Whether a clear has brought more lures than the fishing contest's row and its hot time give.</summary>
    public static bool IsLureBonus(int lures, EStageClearType clearType, Season season)
    {
        var fishing = GameEventScheduler.Instance.GetEventMachine(FISHING_KING) as ContestGameEventMachineBase;
        if (fishing is not { IsInPlay: true, StaticData: FishingEvent row } || lures == 0)
            return false;
        if (clearType is EStageClearType.Defeat or EStageClearType.Out)
            return false;
        var paysMost = clearType == EStageClearType.Clear_First || season.IsAllStageCleared;
        return (paysMost ? row.first_clear_lure : row.clear_lure) * LureMultiple < lures;
    }

    // --- the rules -----------------------------------------------------------

    static Promise? FirstOf(IEnumerable<EGameEventId> kinds, Stage stage) =>
        stage.IsTutorialStage
            ? null
            : kinds
                .Select(GameEventScheduler.Instance.GetEventMachine)
                .OfType<ContestGameEventMachineBase>()
                .Where(static contest => contest is { IsUsable: true, IsInPlay: true, JoinComponent.IsJoined: true })
                .Select(contest => Of(contest, stage))
                .FirstOrDefault(static promise => promise is not null);

    static Promise? Of(ContestGameEventMachineBase contest, Stage stage)
    {
        var isNew = IsUnplayed(stage);
        var kind = contest.gameEventId;
        if (contest.StaticData is null || (kind == RUNNING_END && !isNew))
            return null;
        var count =
            isNew || IsDaily(stage) ? contest.FirstClearGoods
            : IsAfterAllClear(stage) ? contest.AllClearGoods
            : ForAnotherClear(contest);
        return kind switch
        {
            BAKERY => new(kind, $"GameEvent_BAKERY_{(isNew || PaysLikeNew(stage) ? "ADVANCED" : "NORMAL")}", count),
            FISHING_KING => new(kind, contest.RewardIconName, count * (int)LureMultiple * DayFactor(contest)),
            _ => new(kind, contest.RewardIconName, count),
        };
    }

    static int ForAnotherClear(ContestGameEventMachineBase contest) =>
        contest.StaticData is GachaEvent race ? race.stage_clear_swan : contest.ClearGoods;

    /// <summary>By how much the hot time of the fishing contest multiplies lures now.</summary>
    static float LureMultiple =>
        GameEventScheduler.Instance.GetEventMachine(HOTTIME_FISHING_KING_LURE)
            is HotTimeContestGameEventMachineBase { IsUsable: true, IsInPlay: true } hotTime
            ? hotTime.mulitple
            : 1;

    static int DayFactor(BaseGameEventMachine fishing) => fishing.IsTodayFirstClear ? FirstOfDayFactor : 1;

    static bool IsUnplayed(Stage stage) => stage is { Score: 0, StarCount: 0 };

    /// <summary>A cleared stage that brings as much as a new one: one of today's, or any that is left to a player who has no new stage.</summary>
    public static bool PaysLikeNew(Stage stage) => IsDaily(stage) || IsAfterAllClear(stage);

    /// <summary>The daily challenge lies in space; an island stage of the same number is none of it.</summary>
    static bool IsDaily(Stage stage) =>
        stage.Season?.WorldType == EWorldType.SPACE
        && DailyStageManager.Instance is { IsUsable: true } daily
        && daily.Stages.Any(today => today.StageId == stage.StageId);

    /// <summary>Who has cleared all of space goes on earning in its last episode.</summary>
    static bool IsAfterAllClear(Stage stage) =>
        stage.Season is { WorldType: EWorldType.SPACE, IsAllStageCleared: true } space
        && stage.EpisodeId == space.MaxEpisodeId;
}
