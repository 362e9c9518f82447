using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>The reward for the rank in a contest.</summary>
public sealed class GameEventResultRankingRewardComponent : GameEventBaseComponent
{
    /// <summary>Names the contest's group of rewards.</summary>
    public Func<int> OnFindRewardGroupId { get; set; } = static () => -1;

    /// <summary>Fetched when the player comes to the map. Else the player takes it in the event's own popup.</summary>
    public bool IsCollectRewardsAutomatically { get; set; } = true;

    public int RewardGroupId => OnFindRewardGroupId();

    /// <summary>The last rank that gets something.</summary>
    public int LastRankingToEarnRewards => Statics.Instance.GetGameEventRewardList(RewardGroupId).Count;

    public DateTime GetRewardDateTime => GameEvent?.RewardAt ?? KZMCommon.Time1970;
    public bool IsItTimeToGetReward => Machine.State == EGameEventState.Reward;

    /// <summary>It was taken, or there is none to take.</summary>
    public bool IsRewarded =>
        GameEvent is not { } row
        || ContestInfo is not { } entry
        || entry.season.ToInt() != row.season
        || entry.reward_received == "1";

    public void RequestReward(Action<bool>? done)
    {
        if (!IsItTimeToGetReward || ContestInfo is null)
        {
            done?.Invoke(false);
            return;
        }
        var wait = SimpleLoading.Wait();
        Server.Instance.contest_reward(
            isSuccess =>
            {
                wait.Dispose();
                done?.Invoke(isSuccess);
            },
            [ServerKey]
        );
    }
}
