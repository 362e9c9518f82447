namespace Zemvora2;

// What the events ask of the server. Each RequestApiTo… sends at most one request for all of them, at once; a sequence can wait for
// its reply, which is a success also when there was nothing to send.
public sealed partial class GameEventScheduler
{
    IEnumerable<BaseGameEventMachine> RunningMachines =>
        _eventMachines.Values.Where(machine => machine.State != EGameEventState.None);

    IEnumerable<ContestGameEventMachineBase> RunningContests => RunningMachines.OfType<ContestGameEventMachineBase>();

    IEnumerable<ContestGameEventMachineBase> JoinedContests =>
        RunningContests.Where(contest => contest.JoinComponent.IsJoined);

    // --- when the player comes to the map ------------------------------------

    /// <summary>Enters the player into every contest that can still be joined.</summary>
    public Reply RequestApiToJoin() =>
        Ask(RunningContests.Where(CanJoin), static (ids, done) => Server.Instance.contest_start(done, ids));

    /// <summary>Fetches the groups, and whatever else the joined contests want to know.</summary>
    public Reply RequestApiToGroup()
    {
        List<JsonNode> ownCalls = [];
        foreach (var contest in JoinedContests)
            contest.GetComponent<GameEventCustomInfoComponent>()?.OnGetInfoBatch?.Invoke(ownCalls);

        return Ask(
            JoinedContests,
            (ids, done) => Server.Instance.batch(done, [.. ownCalls, .. GameEventGroupComponent.GroupCalls(ids)])
        );
    }

    /// <summary>Fetches the rewards that don't wait for the player to take them.</summary>
    public Reply RequestApiToReward()
    {
        var earned = JoinedContests.Where(HasRewardToFetch).ToList();
        return Ask(earned, Claim);

        void Claim(string[] ids, Callback done) =>
            Server.Instance.contest_reward(
                isSuccess =>
                {
                    if (isSuccess)
                        earned.ForEach(MarkRewardAsUnseen);
                    done(isSuccess);
                },
                ids
            );
    }

    /// <summary>Fetches the state of the events that have no groups.</summary>
    public Reply RequestApiToNonCompetition()
    {
        List<JsonNode> batch = [];
        foreach (var machine in RunningMachines.OfType<NonCompetitionEventBase>())
        {
            if (machine.GetComponent<GameEventNonCompetitionInitComponent>() is { IsEventInited: false })
                machine.SetStartCallBatch(batch);
        }

        var reply = new Reply();
        if (batch.Count == 0)
            reply.Take();
        else
            Server.Instance.batch(reply.Take, batch);
        return reply;
    }

    /// <summary>Fetches the goods of the joined contests.</summary>
    public Reply RequestApiToContestItem() =>
        Ask(JoinedContests, static (ids, done) => Server.Instance.contest_item(done, ids));

    static bool CanJoin(ContestGameEventMachineBase contest) =>
        !contest.JoinComponent.IsJoined && Now <= contest.RewardComponent.GetAttendanceEndDateTime;

    static bool HasRewardToFetch(ContestGameEventMachineBase contest)
    {
        var reward = contest.RewardComponent;
        var isTime = contest.State == EGameEventState.Reward && reward.IsItTimeToGetReward;
        if (!isTime || reward.IsRewarded || !reward.IsCollectRewardsAutomatically)
            return false;

        return contest.ScoreComponent.MyScore > 0
            && contest.GroupComponent.CurrentRank <= reward.LastRankingToEarnRewards;
    }

    static void MarkRewardAsUnseen(ContestGameEventMachineBase contest) =>
        contest.LocalCacheComponent.RewardFxState = EGameEventRewardFxState.NotSeenYet;

    static Reply Ask(IEnumerable<BaseGameEventMachine> machines, Action<string[], Callback> call)
    {
        string[] ids = [.. machines.Select(machine => machine.gameEventId.ConvertToStrId())];
        var reply = new Reply();
        if (ids.Length == 0)
            reply.Take();
        else
            call(ids, reply.Take);
        return reply;
    }

    // --- when a stage has ended ----------------------------------------------

    /// <summary>Adds to the report of a cleared stage what it gives in the contests.</summary>
    public void SaveContestEventScore(List<JsonNode> batch, GameResult result)
    {
        foreach (var contest in UsableJoinedContests())
            contest.ScoreComponent.SaveScoreBatch(batch, result);
    }

    /// <summary>Sends what a lost stage gives in the contests, one contest after the other.</summary>
    public IEnumerator UpdateContestEventScore(GameResult result)
    {
        foreach (var contest in UsableJoinedContests())
            yield return contest.ScoreComponent.UpdateScore(result);
    }
}
