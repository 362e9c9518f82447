namespace Zemvora2.WorldMapBanner;

/// <summary>The banner of a contest: it counts down to the reward time, and then calls the player to the reward or to the result.</summary>
public abstract class WorldMapBanner_ContestEventBase : GameEventBanner
{
    protected abstract Label TimerUI { get; }

    protected override void UpdateTimer()
    {
        StopTimer();
        if (!CheckValid() || Machine is not ContestGameEventMachineBase contest)
            return;

        if (contest.RewardComponent.IsItTimeToGetReward)
            ShowRewardState(contest);
        else if (contest.TimeLeft >= TimeSpan.Zero)
            CountDown(TimerUI, () => contest.TimeLeft, whenOver: UpdateTimer);
    }

    /// <summary>What a press does first: it fetches the ranking, at most once a minute, and goes on whether that works or not.</summary>
    protected void RefreshGroupThen(Action open)
    {
        if (Machine is not ContestGameEventMachineBase contest)
            return;
        var overlay = SimpleLoading.Wait();
        contest.GroupComponent.RequestUpdateGroup(_ =>
        {
            overlay.Dispose();
            open();
        });
    }

    /// <summary>In the reward time: claims what is due and shows it. The callback learns whether a popup showed.</summary>
    protected static IEnumerator Co_ShowDueReward(ContestGameEventMachineBase contest, Action<bool>? done = null)
    {
        if (!contest.RewardComponent.IsItTimeToGetReward || GameEventPopupController.Instance is not { } popups)
            yield break;
        using (SimpleLoading.Wait())
            yield return GameEventScheduler.Instance.RequestApiToReward();
        yield return popups.ShowRewardPopup(contest.gameEventId, checkReward: true, done);
    }

    void ShowRewardState(ContestGameEventMachineBase contest)
    {
        var reward = contest.RewardComponent;
        var hasRewardToTake =
            !reward.IsRewarded
            && contest.ScoreComponent.MyScore > 0
            && contest.GroupComponent.CurrentRank <= reward.LastRankingToEarnRewards;
        if (!hasRewardToTake)
        {
            TimerUI.Text = "WORLD_MAP_BANNER_RESULT_COMFIRM".Locale();
            return;
        }

        TimerUI.Text = "WORLD_MAP_BANNER_GET_REWARD".Locale();
        StartTimer(() =>
        {
            if (!reward.IsItTimeToGetReward || reward.IsRewarded)
                UpdateTimer();
        });
    }
}
