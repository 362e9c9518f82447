using KzmPopupManager;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>Decides which popups of the events the player sees: one after the other when they come to the map, and one that may save a lost stage.</summary>
public sealed class GameEventPopupController
{
    /// <summary>Parameters of a popup that offers to go on: the stage's result, and the player's answer.</summary>
    public const string PARAM_GAME_RESULT = "ge_result",
        PARAM_CONTINUE_RESULT = "ge_ctn_result";

    /// <summary>The popups of an event; most have only some.</summary>
    public sealed record PopupData
    {
        /// <summary>Once in a season, for those who take part.</summary>
        public Type? Start { get; init; }
        public Type? Reward { get; init; }
        public Type? Attendance { get; init; }

        /// <summary>While something waits for the player in it.</summary>
        public Type? Main { get; init; }
        public Type? Continue { get; init; }
        public Func<BaseGameEventMachine, GameResult, bool> CheckValidContinue { get; init; } = static (_, _) => true;
    }

    /// <summary>An event with popups takes a line here.</summary>
    public static Dictionary<EGameEventId, PopupData> PopupDatas { get; } = [];

    public static GameEventPopupController Instance => SingletonController.Get<GameEventPopupController>();

    // --- when the player comes to the map --------------------------------------------

    public IEnumerator ShowAllStartPopups()
    {
        foreach (var (machine, popups) in Live())
            if (IsNewSeason(machine))
                yield return ShowPopup(popups.Start);
            else if (NeedsPlayer(machine))
                yield return ShowPopup(popups.Main);
    }

    public IEnumerator ShowAllEmphasisPopup()
    {
        foreach (var (machine, popups) in Live())
            if (NeedsPlayer(machine))
                yield return ShowPopup(popups.Main);
    }

    public IEnumerator ShowAllAttandancePopup()
    {
        foreach (var (machine, popups) in Live())
            if (machine.GetComponent<GameEventAttendanceComponent>() is { HasAttandanceReward: true } attendance)
                yield return popups.Attendance == typeof(PopupReward)
                    ? ShowCommonRewardPopup(attendance.RewardReason)
                    : ShowPopup(popups.Attendance);
    }

    /// <summary>For events that give something without a popup of their own.</summary>
    static IEnumerator ShowCommonRewardPopup(string rewardReason)
    {
        if (!RewardManager.Instance.GetRewards(rewardReason, out var items))
            yield break;
        RewardManager.Instance.RemoveRewards(rewardReason);
        var closed = new Reply();
        PopupManager.Instance.Show<PopupReward>(popup => popup.SetInfo(items), _ => closed.Take());
        yield return closed;
    }

    public IEnumerator ShowAllRewardPopups()
    {
        foreach (var (machine, _) in Live())
            yield return ShowRewardPopup(machine.gameEventId, checkReward: true);
    }

    /// <summary>Once in a season. With checkReward only for a reward that was received; done learns whether it showed.</summary>
    public IEnumerator ShowRewardPopup(EGameEventId eventId, bool checkReward, Action<bool>? doneCallback = null)
    {
        var (machine, popups) = Live().FirstOrDefault(live => live.Machine.gameEventId == eventId);
        var state = (EGameEventRewardFxState)(
            machine?.LocalCacheComponent.Get(GameEventScheduler.KEY_REWARD_FX_STATE, 0) ?? 0
        );
        if (machine is null || popups.Reward is null || state == EGameEventRewardFxState.Showed)
        {
            doneCallback?.Invoke(false);
            yield break;
        }
        if (machine is ContestGameEventMachineBase contest)
        {
            var reply = new Reply();
            contest.GroupComponent.RequestUpdateGroup(reply.Take, force: true);
            yield return reply;
            var isReceived =
                contest.RewardComponent.IsRewarded
                && contest.GroupComponent.CurrentRank is > 0 and var rank
                && rank <= contest.RewardComponent.LastRankingToEarnRewards;
            checkReward &= !isReceived;
        }
        if (checkReward && state == EGameEventRewardFxState.None)
        {
            doneCallback?.Invoke(false);
            yield break;
        }
        machine.LocalCacheComponent.Set(GameEventScheduler.KEY_REWARD_FX_STATE, (int)EGameEventRewardFxState.Showed);
        yield return ShowPopup(popups.Reward);
        doneCallback?.Invoke(true);
    }

    // --- after a lost stage ------------------------------------------------------------

    /// <summary>Whether an event showed its offer to go on, and whether the player took it.</summary>
    public void ShowContinuePopup(GameResult gameResult, Action<bool, bool> doneCallback)
    {
        var (_, popups) = Live()
            .FirstOrDefault(live =>
                live.Machine.State is EGameEventState.Attendance or EGameEventState.Run
                && live.Popups.Continue is not null
                && live.Popups.CheckValidContinue(live.Machine, gameResult)
            );
        if (popups is null)
            doneCallback(false, false);
        else
            PopupManager.Instance.Show(
                popups.Continue!,
                closedCallback: param => doneCallback(true, param.CheckAsBoolean(PARAM_CONTINUE_RESULT)),
                param: KZMCommon.Hash(PARAM_GAME_RESULT, gameResult)
            );
    }

    // ---------------------------------------------------------------------------------------

    /// <summary>The events with popups in which the player takes part, by their rows.</summary>
    static List<(BaseGameEventMachine Machine, PopupData Popups)> Live() =>
        [
            .. from entry in PopupDatas
            let machine = GameEventScheduler.Instance.GetEventMachine(entry.Key)
            where machine is { IsUsable: true } and not ContestGameEventMachineBase { JoinComponent.IsJoined: false }
            orderby machine.id
            select (machine, entry.Value),
        ];

    /// <summary>True once in each season.</summary>
    static bool IsNewSeason(BaseGameEventMachine machine)
    {
        var season = machine.gameEvent!.season;
        if (
            machine is not (ContestGameEventMachineBase { IsContestPeriod: true } or NonCompetitionEventBase)
            || machine.ShowedLastSeason == season
        )
            return false;
        machine.ShowedLastSeason = season;
        return true;
    }

    static bool NeedsPlayer(BaseGameEventMachine machine) =>
        machine is ContestGameEventMachineBase { IsContestPeriod: true }
        && machine.GetComponent<GameEventEmphasisComponent>() is { HasEmphasisCondition: true };

    /// <summary>Shows a popup and those that follow it.</summary>
    static IEnumerator ShowPopup(Type? type)
    {
        while (type is not null)
        {
            var closed = new Reply();
            KzmPopup? shown = null;
            PopupManager.Instance.Show(type, popup => shown = popup, _ => closed.Take());
            yield return closed;
            type = (shown as PopupGameEvent_Base)?.GetNextPopupType();
        }
    }
}
