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
    public void Update(EWorldType world, Callback? done = null) => Update([world], done);

    public void UpdateAllWorlds(Callback? done = null) => Update([EWorldType.ISLAND, EWorldType.SPACE], done);

    public void Update(EWorldType[] worlds, Callback? done = null)
    {
        if (worlds.Length == 0)
            done?.Invoke(false);
        else
            Server.Instance.stageExt_friend_stage(done, worlds.Select(world => $"{Season.WorldTypeToSeason(world)}"));
    }

    /// <summary>The stage on which a friend stands in each world.</summary>
    public void GetStageIds(string friendPlatformId, out Dictionary<EWorldType, int> stageIds)
    {
        stageIds = [];
        if (!ServerModel.Instance.friend_stage_set_set.TryGetValue(friendPlatformId, out var worlds))
            return;
        foreach (var (season, progress) in worlds)
            stageIds[Season.SeasonToWorldType(season.ToInt())] = progress.current_stage;
    }

    /// <summary>Fetches the friends' scores on a stage unless they are here.</summary>
    public void UpdateFriendStageScore(EWorldType world, int stageId, Callback? done = null)
    {
        if (HasFriendStageScores(world, stageId))
            done?.Invoke(true);
        else
            Server.Instance.stageExt_friend_score(OnAnswer, Season.WorldTypeToSeason(world), stageId);

        void OnAnswer(bool isSuccess)
        {
            if (isSuccess)
                TakeScores(world, stageId);
            done?.Invoke(isSuccess);
        }
    }

    /// <summary>
    /// The model keeps scores by stage number alone, so those of the other world may lie among them.
    /// The server knows a guest by another platform id than the device.
    /// </summary>
    void TakeScores(EWorldType world, int stageId)
    {
        if (!ServerModel.Instance.friend_score_set_set.TryGetValue($"{stageId}", out var scores))
            return;
        var table = TableOf(world, stageId);
        foreach (var (player, score) in scores)
            table[score.user_id == Me.Instance.UserId ? Me.Instance.PlatformId : player] = score;
        _answered.Add((world, stageId));
    }

    public bool HasFriendStageScores(EWorldType world, int stageId)
    {
        ForgetOthers();
        return _answered.Contains((world, stageId));
    }

    /// <summary>With the player's own, once it is known.</summary>
    public void GetFriendStageScores(EWorldType world, int stageId, out List<FriendScore> scores) =>
        scores = [.. TableOf(world, stageId).Values.Where(score => score.season == Season.WorldTypeToSeason(world))];

    public void UpdateMyStageScore(EWorldType world, int stageId, int score)
    {
        if (Me.Instance.PlatformId is { Length: > 0 } me)
            TableOf(world, stageId)[me] = new()
            {
                season = Season.WorldTypeToSeason(world),
                user_id = Me.Instance.UserId,
                score = $"{score}",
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
