using KZMGameEventMachine;

namespace Zemvora2;

// What the events ask of the server: when the player comes to the map, and when a stage has ended.
public sealed partial class GameEventScheduler
{
    /// <summary>Set when a reward was fetched; the popups count on from there.</summary>
    public const string KEY_REWARD_FX_STATE = "rwd_fx_state";

    /// <summary>Enters the player into every contest that can still be joined.</summary>
    public IEnumerator RequestApiToJoin() =>
        Ask(
            _eventMachines
                .OfType<ContestGameEventMachineBase>()
                .Where(contest => contest.State == EGameEventState.Attendance && !contest.JoinComponent.IsJoined),
            static (ids, done) => Server.Instance.contest_start(done, ids)
        );

    /// <summary>Fetches the groups, and whatever else the joined contests want to know.</summary>
    public IEnumerator RequestApiToGroup()
    {
        List<JsonNode> batch = [];
        return Ask(
            JoinedContests,
            (ids, done) =>
            {
                foreach (var contest in JoinedContests)
                    contest.GetComponent<GameEventCustomInfoComponent>()?.OnGetInfoBatch(batch);
                Server.Instance.batch(
                    done,
                    [
                        .. batch,
                        Server.Instance.contest_group(null, ids, isBatch: true),
                        Server.Instance.contest_group_profile(null, ids, isBatch: true),
                    ]
                );
            }
        );
    }

    /// <summary>Fetches the rewards that don't wait for the player to take them.</summary>
    public IEnumerator RequestApiToReward()
    {
        var earned = JoinedContests
            .Where(contest =>
                contest.RewardComponent
                    is { IsRewarded: false, IsItTimeToGetReward: true, IsCollectRewardsAutomatically: true } reward
                && contest.GroupComponent.CurrentRank is > 0 and var rank
                && rank <= reward.LastRankingToEarnRewards
                && contest.ScoreComponent.MyScore > 0
            )
            .ToList();
        return Ask(
            earned,
            (ids, done) =>
                Server.Instance.contest_reward(
                    isSuccess =>
                    {
                        if (isSuccess)
                            foreach (var contest in earned)
                                contest.LocalCacheComponent.Set(
                                    KEY_REWARD_FX_STATE,
                                    (int)EGameEventRewardFxState.NotSeenYet
                                );
                        done(isSuccess);
                    },
                    ids
                )
        );
    }

    /// <summary>Fetches the state of the events that have no groups.</summary>
    public IEnumerator RequestApiToNonCompetition()
    {
        List<JsonNode> batch = [];
        foreach (var machine in _eventMachines.OfType<NonCompetitionEventBase>().Where(machine => machine.IsUsable))
            machine.SetStartCallBatch(batch);
        if (batch.Count == 0)
            yield break;
        var reply = new Reply();
        Server.Instance.batch(reply.Take, batch);
        yield return reply;
    }

    /// <summary>Fetches the goods of the joined contests.</summary>
    public IEnumerator RequestApiToContestItem() =>
        Ask(JoinedContests, static (ids, done) => Server.Instance.contest_item(done, ids));

    /// <summary>Adds to the report of a cleared stage what it gives in the contests.</summary>
    public void SaveContestEventScore(List<JsonNode> batch, GameResult result)
    {
        foreach (var contest in JoinedContests)
            contest.ScoreComponent.SaveScoreBatch(batch, result);
    }

    /// <summary>One request for all of them, none when there are none.</summary>
    static IEnumerator Ask(IEnumerable<BaseGameEventMachine> machines, Action<string[], Action<bool>> call)
    {
        string[] ids = [.. machines.Select(machine => machine.gameEventId.ConvertToStrId())];
        if (ids.Length == 0)
            yield break;
        var reply = new Reply();
        call(ids, reply.Take);
        yield return reply;
    }
}

/// <summary>Whether the reward popup of a contest was shown in this season.</summary>
public enum EGameEventRewardFxState
{
    None,
    NotSeenYet,
    Showed,
}
