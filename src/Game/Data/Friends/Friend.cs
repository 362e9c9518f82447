using Zemvora2.Managers;
using static ServerDatas.Friend;

namespace Zemvora2.ClientDatas;

/// <summary>A friend: who they are on the platform, what the server knows of them, and how far they have come.</summary>
public sealed partial class Friend(string platformId)
{
    const string _emptyNickname = "...";

    ServerDatas.UserProfile? _profile;
    ServerDatas.Friend? _appFriend;

    /// <summary>By season number.</summary>
    IReadOnlyDictionary<string, ServerDatas.FriendStage>? _stageInfoSet;

    public string PlatformId => platformId;

    /// <summary>-1 for those who don't play.</summary>
    public int UserId => _appFriend?.user_id.ToInt() is > 0 and var id ? id : -1;

    public SnsFriend? SnsFriend => Sns.Instance?.GetFriend(platformId);
    public string Nickname => SnsFriend?.nickname ?? _emptyNickname;
    public string ProfileImageUrl => SnsFriend?.profileImageUrl ?? "";

    /// <summary>Takes no messages; so does a friend whom the platform doesn't know.</summary>
    public bool MessageBlocked => SnsFriend?.messageBlocked ?? true;

    /// <summary>Takes no messages on the platform, or none within the game.</summary>
    public bool BlocksAnyMessages => MessageBlocked || SnsMsgSender.IsBlockedMsg(_appFriend?.UserData);

    /// <summary>The friend's greeting.</summary>
    public string MyWorld => _profile?.my_word ?? "";
    public bool HasProfile => _profile is not null;
    public bool HasStageInfo => _stageInfoSet is not null;

    public EFriendStatus Status => _appFriend?.Status ?? EFriendStatus.NONE;
    public bool IsSleep => _appFriend?.IsSleepUser == true;
    public bool IsDeepSleep => _appFriend?.IsDeepSleepUser == true;
    public bool IsDeny => _appFriend?.IsDeny == true;

    /// <summary>Of both worlds. It only grows: an older number may come from a cache.</summary>
    public int StarCount { get; private set; }
    public int StarLevel => StarLevelHelper.GetLevel(StarCount);

    /// <summary>The stars have grown since <see cref="OnAppliedChangedStarCount"/>.</summary>
    public bool ChangedStarCount { get; private set; }

    public int FriendshipPoint
    {
        get => FriendshipPointManager.Instance[platformId];
        set => FriendshipPointManager.Instance[platformId] = value;
    }

    public void IncreaseFriendshipPoint(int amount) => FriendshipPoint += amount;

    public void Set(string recordId, ServerDatas.Friend? record)
    {
        if (record is not null && recordId == platformId)
            _appFriend = record;
    }

    /// <summary>Keeps nothing: the platform's friend is looked up at each use, so that it is never out of date.</summary>
    public void Set(SnsFriend friend) { }

    public void Set(ServerDatas.UserProfile record) => _profile = record;

    public void Set(IReadOnlyDictionary<string, ServerDatas.FriendStage> worlds)
    {
        _stageInfoSet = worlds;
        SetStarCount(worlds.Values.Sum(world => world.StarCount));
    }

    public void SetStarCount(int count)
    {
        if (count <= StarCount)
            return;
        StarCount = count;
        ChangedStarCount = true;
    }

    public void OnAppliedChangedStarCount() => ChangedStarCount = false;

    public int GetCollectStarCount(int season) => _stageInfoSet?.GetValueOrDefault($"{season}")?.StarCount ?? 0;

    public int CollectStarCount(EWorldType world) => GetCollectStarCount(Season.WorldTypeToSeason(world));

    public int GetCollectStarCountAllSeasons() =>
        CollectStarCount(EWorldType.ISLAND) + CollectStarCount(EWorldType.SPACE);

    /// <summary>In local server time.</summary>
    public DateTime GetLastRequestUpdateTime(ELastRequestTimeStyle kind) =>
        _appFriend?.GetLastRequestTime(kind) ?? TimeManager.localServerTime;

    /// <summary>In local server time.</summary>
    public DateTime GetEndAtLastRequestCooltime(ELastRequestTimeStyle kind) =>
        _appFriend?.GetEndAtLastRequestCooltime(kind) ?? TimeManager.localServerTime;

    /// <summary>The friend may be asked or sent something of that kind again.</summary>
    public bool CheckAvailableTime(ELastRequestTimeStyle kind) => _appFriend?.CheckAvailableRequestTime(kind) == true;

    /// <summary>Fetches the profile unless it is here; it arrives through the <see cref="AppFriendManager"/>.</summary>
    public void UpdateProfile(Action? done)
    {
        if (HasProfile || _appFriend is null)
            done?.Invoke();
        else
            Server.Instance.userProfile_multi(_ => done?.Invoke(), _appFriend.user_id);
    }
}
