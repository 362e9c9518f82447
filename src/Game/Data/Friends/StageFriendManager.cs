using System.Globalization;
using ServerDatas;
using Zemvora2.ClientDatas;

namespace Zemvora2.Managers;

/// <summary>The friends' best on the stages. The server tells them stage by stage, when they are to be shown.</summary>
public sealed class StageFriendManager
{
    readonly Dictionary<(EWorldType, int), Dictionary<string, FriendScore>> _friendStageScoreSet = [];
    readonly HashSet<(EWorldType, int)> _answered = [];
    string? _userId;

    public static StageFriendManager Instance => SingletonController.Get<StageFriendManager>();

    /// <summary>Fetches where the friends stand; the worlds and the friends take it from the answer.</summary>
    public void Update(EWorldType world, Action<bool>? done = null) => Update([world], done);

    public void UpdateAllWorlds(Action<bool>? done = null) => Update([EWorldType.ISLAND, EWorldType.SPACE], done);

    static void Update(IEnumerable<EWorldType> worlds, Action<bool>? done) =>
        Server.Instance.stageExt_friend_stage(
            done,
            worlds.Select(world => Season.WorldTypeToSeason(world).ToString(CultureInfo.InvariantCulture))
        );

    /// <summary>Fetches the friends' scores on a stage unless they are here.</summary>
    public void UpdateFriendStageScore(EWorldType world, int stageId, Action<bool>? done = null)
    {
        if (HasFriendStageScores(world, stageId))
            done?.Invoke(true);
        else
            Server.Instance.stageExt_friend_score(
                isSuccess =>
                {
                    if (
                        isSuccess
                        && ServerModel.Instance.friend_score_set_set.TryGetValue(
                            stageId.ToString(CultureInfo.InvariantCulture),
                            out var scores
                        )
                    )
                    {
                        var table = TableOf(world, stageId);
                        foreach (var (friend, score) in scores)
                            table[friend] = score;
                        _answered.Add((world, stageId));
                    }
                    done?.Invoke(isSuccess);
                },
                Season.WorldTypeToSeason(world),
                stageId
            );
    }

    public bool HasFriendStageScores(EWorldType world, int stageId)
    {
        ForgetOthers();
        return _answered.Contains((world, stageId));
    }

    /// <summary>With the player's own, once it is known.</summary>
    public List<FriendScore> GetFriendStageScores(EWorldType world, int stageId) =>
        [.. TableOf(world, stageId).Values.Where(score => score.season == Season.WorldTypeToSeason(world))];

    public void UpdateMyStageScore(EWorldType world, int stageId, int score)
    {
        if (Me.Instance.PlatformId is { Length: > 0 } me)
            TableOf(world, stageId)[me] = new()
            {
                season = Season.WorldTypeToSeason(world),
                user_id = Me.Instance.UserId,
                score = score.ToString(CultureInfo.InvariantCulture),
            };
    }

    Dictionary<string, FriendScore> TableOf(EWorldType world, int stageId)
    {
        ForgetOthers();
        if (!_friendStageScoreSet.TryGetValue((world, stageId), out var table))
            _friendStageScoreSet[(world, stageId)] = table = [];
        return table;
    }

    /// <summary>Another player has other friends.</summary>
    void ForgetOthers()
    {
        if (_userId == ServerModel.Instance.user_id)
            return;
        _userId = ServerModel.Instance.user_id;
        _friendStageScoreSet.Clear();
        _answered.Clear();
    }
}
