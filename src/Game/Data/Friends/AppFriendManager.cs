/*
 * Keeps one Friend per platform id and feeds it from the platform's list, the server model and a
 * local cache of star counts. The set is empty until Init fills it; after that, model updates pass
 * friend records, stages and profiles on to the friends they belong to. Stage updates and profile
 * answers also write grown star counts back to the cache. Release ends the listening and empties
 * the set, and Init begins with it, so a repeated Init doesn't listen twice.
 */
using KzmGameService;
using R3;
using Zemvora2.ClientDatas;

namespace Zemvora2.Managers;

/// <summary>The player's friends, joined from what the platform and the server say of them.</summary>
public sealed class AppFriendManager
{
    public const string StarCountCacheKey = "AppFriend_SCCK";
    public const bool UseStarCountCacheEncode = true;
    const string _JNN_STARCOUNTS = "scs";

    readonly ColorLog _colorLog = new("AppFriendManager", "ffff33");
    readonly OrderedDictionary<string, Friend> _friendSet = [];
    IDisposable? _serverModelDispatchListener;

    public static AppFriendManager Instance => SingletonController.Get<AppFriendManager>();

    static ServerModel Model => ServerModel.Instance;

    public int FriendCount => _friendSet.Count;

    /// <summary>By platform id, in the order in which they were first seen.</summary>
    public IEnumerable<Friend> Friends => _friendSet.Values;

    /// <summary>Those who play by the word of both the platform and the server, in the server's order.</summary>
    public IEnumerable<Friend> PlayingFriends =>
        Model
            .friend_set.Where(entry =>
                entry.Value.UserData is not null && Sns.Instance!.appFriends.ContainsKey(entry.Key)
            )
            .Select(entry => GetFriend(entry.Key))
            .OfType<Friend>();

    /// <summary>The friends' stars were known at the start.</summary>
    public bool HasStarLevelCache { get; private set; }

    public void Init()
    {
        _colorLog.Active = false;
        Release();
        foreach (var (id, friend) in Sns.Instance?.appFriends ?? [])
            GetOrAdd(id).Set(friend);
        TakeServerFriends();
        // Comes after both lists, because cached counts reach only friends who are already in the
        // set.
        LoadStarCounts();
        _serverModelDispatchListener = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Subscribe(key =>
            {
                if (key == KzmServerModel.EServerModelUpdateEventKey.friend_set)
                    TakeServerFriends();
                else if (key == KzmServerModel.EServerModelUpdateEventKey.friend_stage_set_set)
                    TakeStages();
                else if (key == KzmServerModel.EServerModelUpdateEventKey.user_profile_set)
                    TakeProfiles();
            });
    }

    public void Release()
    {
        _serverModelDispatchListener?.Dispose();
        _friendSet.Clear();
        HasStarLevelCache = false;
    }

    public Friend? GetFriend(string platformId) => _friendSet.GetValueOrDefault(platformId);

    /// <summary>
    /// Friends who don't play all share the id -1, so without the test for a positive id the first
    /// of them would be found for it.
    /// </summary>
    public Friend? GetFriendWithUserId(int userId) =>
        userId > 0 ? _friendSet.Values.FirstOrDefault(friend => friend.UserId == userId) : null;

    /// <summary>Fetches the profiles that are not here yet.</summary>
    public void UpdateAllFriendProfiles(Action? done = null)
    {
        var missing = _friendSet
            .Values.Where(friend => !friend.HasProfile && friend.UserId != -1)
            .Select(friend => $"{friend.UserId}")
            .ToList();
        if (missing.Count == 0)
            done?.Invoke();
        else
            Server.Instance.userProfile_multi(OnAnswer, string.Join(',', missing));

        // Runs done after a failure too. The profiles themselves arrive through TakeProfiles, when
        // the model reports them.
        void OnAnswer(bool isSuccess)
        {
            done?.Invoke();
            SaveStarCounts();
        }
    }

    /// <summary>
    /// Both sources add their friends through here, so someone known to both gets a single entry.
    /// </summary>
    Friend GetOrAdd(string platformId)
    {
        if (!_friendSet.TryGetValue(platformId, out var friend))
            _friendSet[platformId] = friend = new(platformId);
        return friend;
    }

    void TakeServerFriends()
    {
        foreach (var (id, record) in Model.friend_set)
            GetOrAdd(id).Set(id, record);
    }

    void TakeProfiles()
    {
        foreach (var (userId, record) in Model.user_profile_set)
            GetFriendWithUserId(userId.ToInt())?.Set(record);
    }

    void TakeStages()
    {
        foreach (var (id, worlds) in Model.friend_stage_set_set)
            GetFriend(id)?.Set(worlds);
        SaveStarCounts();
    }

    void LoadStarCounts()
    {
        if (
            LocalCacheHelper.Load(StarCountCacheKey, UseStarCountCacheEncode) is not { } cache
            || !cache.TryGet(_JNN_STARCOUNTS, out var counts)
        )
            return;
        HasStarLevelCache = true;
        // A count only raises a friend's stars: with 12 cached, a later 9 from the server leaves
        // 12 and a 15 makes it 15. Loading 12 over 0 also marks the friend as changed, so the next
        // save writes even if nothing new has come.
        foreach (var (id, count) in counts.Members)
            GetFriend(id)?.SetStarCount(count.AsInt);
    }

    void SaveStarCounts()
    {
        // One grown count is enough to write them all, since the new document holds every friend
        // now in the set. Clearing each mark below keeps the next call from writing the same
        // again.
        if (!Friends.Any(friend => friend.ChangedStarCount))
            return;
        var (cache, counts) = (JsonNode.Object(), JsonNode.Object());
        foreach (var (id, friend) in _friendSet)
        {
            counts[id] = friend.StarCount;
            friend.OnAppliedChangedStarCount();
        }
        cache[_JNN_STARCOUNTS] = counts;
        LocalCacheHelper.Save(StarCountCacheKey, cache, UseStarCountCacheEncode);
    }
}
