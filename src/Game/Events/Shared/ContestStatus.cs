using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>A line for a contest's main screen: the time left to play at the left, the player's rank at the right.</summary>
public sealed partial class ContestStatus : KzmUI
{
    const double RefreshSeconds = 0.5;

    /// <summary>The rank stands still meanwhile, so that it doesn't give away a result that is being shown.</summary>
    public bool HoldsRank { get; set; }

    /// <summary>Keeps both up to date from now on.</summary>
    public void Follow(EGameEventId kind) => Run(Co_Follow(kind));

    IEnumerator Co_Follow(EGameEventId kind)
    {
        while (GameEventScheduler.Instance.GetEventMachine(kind) is ContestGameEventMachineBase contest)
        {
            var left = contest.RewardComponent.GetRewardDateTime - TimeManager.localServerTime;
            var isOn = contest.IsUsable && left > TimeSpan.Zero;
            TXT_TimeLeft.Text = isOn ? GameEventBanner.TimeLeftText(left) : "CONTEST_STATUS_ENDED".Locale();
            var rank = contest.GroupComponent.CurrentRank;
            if (!HoldsRank)
                TXT_Rank.Text = rank < 1 ? "-" : "CONTEST_STATUS_RANK".Locale(rank);
            yield return Wait.Seconds(RefreshSeconds);
        }
    }
}
