using Zemvora2;

namespace KZMGameEventMachine;

// The popups that the player sees on coming to the map.
public sealed partial class GameEventPopupController
{
    /// <summary>The events that may have left something unshown, in the order in which they show it.</summary>
    static readonly EGameEventId[] EtcPopupOrder = [EGameEventId.SPIN, EGameEventId.WONDER];

    // --- start and emphasis --------------------------------------------------

    public IEnumerator ShowAllStartPopups()
    {
        foreach (var (machine, popups) in LiveEvents())
        {
            var style = TakeStartStyle(machine);
            if (style == EPopupStyle.Start)
                yield return ShowPopup(popups.Start);
            else if (style == EPopupStyle.Main)
                yield return ShowPopup(popups.Main);
        }
    }

    public IEnumerator ShowAllEmphasisPopup()
    {
        foreach (var (machine, popups) in LiveEvents())
        {
            if (popups.Start is not null && WaitsForPlayer(machine))
                yield return ShowPopup(popups.Main);
        }
    }

    /// <summary>Whether the player competes in it now, and has not yet seen its start if that is checked. True notes the season as shown.</summary>
    public bool IsAvailableContestMachine(ContestGameEventMachineBase? machineBase, bool checkShowedLastSeason)
    {
        if (machineBase is not { IsContestPeriod: true, JoinComponent.IsJoined: true })
            return false;

        var season = machineBase.JoinComponent.ContestSeason ?? 0;
        if (checkShowedLastSeason && machineBase.ShowedLastSeason == season)
            return false;
        machineBase.ShowedLastSeason = season;
        return true;
    }

    /// <summary>Whether the hot time is still to be announced in its contest's season. It notes that season as shown for both.</summary>
    public bool IsAvailableHotTimeContestMachine(HotTimeContestGameEventMachineBase machineBase)
    {
        var ownerKind = BaseGameEventMachine.ConvertTo(machineBase.OwnerEventId);
        return GameEventScheduler.Instance.GetEventMachine(ownerKind) is ContestGameEventMachineBase owner
            && IsAvailableContestMachine(owner, checkShowedLastSeason: false)
            && machineBase.TakeAnnouncement(owner);
    }

    /// <summary>Which popup greets the player; a start is noted as shown. A hot time has none here: its contest's start popup leads to it.</summary>
    EPopupStyle TakeStartStyle(BaseGameEventMachine machine)
    {
        const int Shown = 1;
        switch (machine)
        {
            case ContestGameEventMachineBase contest:
                if (IsAvailableContestMachine(contest, checkShowedLastSeason: true))
                    return EPopupStyle.Start;
                return WaitsForPlayer(contest) ? EPopupStyle.Main : EPopupStyle.None;
            case NonCompetitionEventBase { IsUsable: true, ShowedLastSeason: not Shown }:
                machine.ShowedLastSeason = Shown;
                return EPopupStyle.Start;
            default:
                return EPopupStyle.None;
        }
    }

    static bool WaitsForPlayer(BaseGameEventMachine machine) =>
        machine is ContestGameEventMachineBase { IsContestPeriod: true, JoinComponent.IsJoined: true }
        && machine.GetComponent<GameEventEmphasisComponent>() is { HasEmphasisCondition: true };

    // --- rewards for coming --------------------------------------------------

    public IEnumerator ShowAllAttandancePopup()
    {
        foreach (var (machine, popups) in LiveEvents())
        {
            var attendance = machine.GetComponent<GameEventAttendanceComponent>();
            if (attendance?.HasAttandanceReward?.Invoke() != true)
                continue;
            if (popups.Attendance == typeof(PopupReward))
                yield return ShowCommonRewardPopup(popups, machine.AttandanceRewardReason);
            else
                yield return ShowPopup(popups.Attendance);
        }
    }

    /// <summary>For events that give something without a popup of their own. Each gift shows once.</summary>
    public IEnumerator ShowCommonRewardPopup(PopupData data, string rewardReason)
    {
        if (data.Attendance is null || !RewardManager.Instance.GetRewards(rewardReason, out var items))
            yield break;
        yield return PopupManager.Instance.ShowUntilClosed<PopupReward>(popup => popup.SetInfo(items));
        RewardManager.Instance.RemoveRewards(rewardReason);
    }

    // --- rewards for the rank ------------------------------------------------

    public IEnumerator ShowAllRewardPopups()
    {
        foreach (var (machine, _) in LiveEvents())
            yield return ShowRewardPopup(machine.gameEventId, checkReward: true);
    }

    /// <summary>
    /// Once in a season, and again while the player still has a reward to claim; with checkReward only for a reward that was won. The
    /// callback learns whether it showed.
    /// </summary>
    public IEnumerator ShowRewardPopup(EGameEventId eventId, bool checkReward, Action<bool>? doneCallback = null)
    {
        var machine = GameEventScheduler.Instance.GetEventMachine(eventId);
        var fxState = machine?.LocalCacheComponent.RewardFxState;
        var isLeftToClaim = machine is ContestGameEventMachineBase { HasRewardToClaim: true };
        var wasShown = fxState == EGameEventRewardFxState.Showed && !isLeftToClaim;
        if (machine is null || !TakesPart(machine) || wasShown)
        {
            doneCallback?.Invoke(false);
            yield break;
        }

        if (machine is ContestGameEventMachineBase contest)
        {
            var refreshed = new Reply();
            contest.GroupComponent.RequestUpdateGroup(refreshed.Take, force: true);
            yield return refreshed;
        }

        var isDue = fxState != EGameEventRewardFxState.None || !checkReward || HasWonReward(machine);
        if (!isDue || _popupDatas.GetValueOrDefault(eventId)?.Reward is not { } popup)
        {
            doneCallback?.Invoke(false);
            yield break;
        }

        machine.LocalCacheComponent.RewardFxState = EGameEventRewardFxState.Showed;
        yield return ShowPopup(popup);
        doneCallback?.Invoke(true);
    }

    /// <summary>A reward that is fetched on arriving is there by now. Any other still waits in the popup that gives it.</summary>
    static bool HasWonReward(BaseGameEventMachine machine)
    {
        if (machine is not ContestGameEventMachineBase contest)
            return false;
        var reward = contest.RewardComponent;
        return reward.IsCollectRewardsAutomatically
            ? reward.IsRewarded && contest.GroupComponent.CurrentRank <= reward.LastRankingToEarnRewards
            : contest.HasRewardToClaim;
    }

    // --- what was left unshown -----------------------------------------------

    public IEnumerator ShowAllEtcPopup()
    {
        foreach (var kind in EtcPopupOrder)
        {
            if (Instance is not null && GameEventScheduler.Instance.GetEventMachine(kind) is IEtcPopup machine)
                yield return machine.ShowEtcPopup();
        }
    }
}
