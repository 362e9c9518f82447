using Zemvora2.Managers;
using static ServerDatas.Friend;

namespace Zemvora2.ClientDatas;

/// <summary>A friend: who they are on the platform, what the server knows of them, and how far they have come.</summary>
public sealed partial class Friend(string platformId)
{
    const string UnknownName = "...";

    ServerDatas.Friend? _appFriend;
    ServerDatas.UserProfile? _profile;

    public string PlatformId => platformId;

    /// <summary>-1 for those who don't play.</summary>
    public int UserId => _appFriend?.user_id.ToInt() is > 0 and var id ? id : -1;

    SnsFriend? SnsFriend => Sns.Instance?.GetFriend(platformId);
    public string Nickname => SnsFriend?.nickname ?? UnknownName;
    public string ProfileImageUrl => SnsFriend?.profileImageUrl ?? "";

    /// <summary>Takes no messages; so does a friend whom the platform doesn't know.</summary>
    public bool MessageBlocked => SnsFriend?.messageBlocked ?? true;

    /// <summary>The friend's greeting.</summary>
    public string MyWorld => _profile?.my_word ?? "";
    public bool HasProfile => _profile is not null;

    public EFriendStatus Status => _appFriend?.Status ?? EFriendStatus.NONE;
    public bool IsSleep => _appFriend?.IsSleepUser == true;
    public bool IsDeepSleep => _appFriend?.IsDeepSleepUser == true;

    /// <summary>Of both worlds. It only grows: an older number may come from a cache.</summary>
    public int StarCount { get; private set; }
    public int StarLevel => StarLevelHelper.GetLevel(StarCount);

    public int FriendshipPoint
    {
        get => FriendshipPointManager.Instance[platformId];
        set => FriendshipPointManager.Instance[platformId] = value;
    }

    internal void Set(ServerDatas.Friend record) => _appFriend = record;

    internal void Set(ServerDatas.UserProfile record) => _profile = record;

    /// <summary>True when it is more than before.</summary>
    internal bool SetStarCount(int count)
    {
        if (count <= StarCount)
            return false;
        StarCount = count;
        return true;
    }

    /// <summary>In local server time.</summary>
    public DateTime GetEndAtLastRequestCooltime(ELastRequestTimeStyle kind) =>
        _appFriend?.GetEndAtLastRequestCooltime(kind) ?? TimeManager.localServerTime;

    /// <summary>The friend may be asked or sent something of that kind again.</summary>
    public bool CheckAvailableTime(ELastRequestTimeStyle kind) => _appFriend?.CheckAvailableRequestTime(kind) == true;
}
