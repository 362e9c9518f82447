using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>The reward for the rank in a contest.</summary>
public sealed class GameEventResultRankingRewardComponent : GameEventContestBaseComponent
{
    /// <summary>Names the contest's group of rewards.</summary>
    public Func<int>? OnFindRewardGroupId { get; set; }

    /// <summary>The reward is fetched when the player comes to the map. Else the player takes it in the event's own popup.</summary>
    public bool IsCollectRewardsAutomatically { get; set; } = true;

    public int RewardGroupId
    {
        get
        {
            if (OnFindRewardGroupId is not null)
                return OnFindRewardGroupId();
            Zemvora2Debug.LogError(
                "게임이벤트 리절트 랭킹 리워드 컴포넌트의 <color=#ffff00>OnFindRewardGroupId</color> 프로퍼티를 완성시켜 주세요."
            );
            return -1;
        }
    }

    /// <summary>The last rank that gets something.</summary>
    public int LastRankingToEarnRewards => Statics.Instance.GetGameEventRewardList(RewardGroupId).Count;

    public DateTime GetRewardDateTime => GameEvent?.RewardAt ?? KZMCommon.Time1970;
    public DateTime GetAttendanceEndDateTime => GameEvent?.AttendanceEndAt ?? KZMCommon.Time1970;

    public bool IsItTimeToGetReward
    {
        get
        {
            var now = TimeManager.localServerTime;
            return GameEvent is { } row && row.RewardAt <= now && now <= row.EndAt;
        }
    }

    /// <summary>The reward was taken, or the player has no entry in this season.</summary>
    public bool IsRewarded
    {
        get
        {
            if (GameEvent is not { } row || ContestInfo is not { } entry)
                return true;
            return ContestSeason != row.season || entry.reward_received.ToInt() == 1;
        }
    }

    public ItemIdsData[] GoodsOfRank(int rank)
    {
        var grade = Statics.Instance.GetGameEventRewardList(RewardGroupId).Find(row => row.grade == rank);
        return ItemIdsData.ParseItemIDs(grade?.item_ids ?? "");
    }

    public void RequestReward(Callback? done)
    {
        if (IsItTimeToGetReward && ContestInfo is not null)
            Server.Instance.contest_reward(BehindOverlay(done), [ServerKey]);
        else
            done?.Invoke(false);
    }
}
