using Zemvora2.Managers;

namespace Zemvora2.WorldMap;

// The gifts for a new player, and for one who has been away for long.
sealed partial class Arrival
{
    const int ComebackDays = 3;

    IEnumerator ProcessNewUserReward()
    {
        var rewards = RewardManager.Instance;
        if (from.PreSceneType != ESceneType.TitleScene || !rewards.GetRewards(RewardReason.REGISTER_REWARDS, out _))
            yield break;
        rewards.RemoveRewards(RewardReason.REGISTER_REWARDS);
        yield return PopupManager.Instance.ShowUntilClosed<PopupNewSignUpEvent>();
    }

    static IEnumerator ProcessSleepUserReward()
    {
        var sleep = ServerModel.Instance.sleep_info;
        var day = UnrewardedDayOf(sleep);
        if (day == 1)
            ReturningPlayer.BeginHelp();
        if (day is < 1 or > ComebackDays)
            yield break;

        var given = new Reply();
        using (SimpleLoading.Wait())
        {
            Server.Instance.zvsleep_reward(given.Take);
            yield return given;
        }
        if (given.IsSuccess)
            yield return PopupManager.Instance.ShowUntilClosed<PopupNoticeWakeUp>(popup =>
                popup.SetInfo(sleep.type.ToInt(), day)
            );
    }

    /// <summary>Which day of the return this is, from 1; 0 without a return, and when today's gift is taken.</summary>
    static int UnrewardedDayOf(ServerDatas.SleepInfo sleep)
    {
        var isTaken = !sleep.updated.IsNullOrEmpty() && DaysSince(sleep.updated) < 1;
        return sleep.start.IsNullOrEmpty() || isTaken ? 0 : DaysSince(sleep.start) + 1;

        static int DaysSince(string seconds) =>
            (TimeManager.localServerTime.Date - TimeManager.GetTimeZoneDate(seconds, isMilliSeconds: false).Date).Days;
    }
}
