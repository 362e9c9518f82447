/*
 * Gives the members of a platform neutral defaults, so that a subclass overrides only what it
 * supports. Login alone has no default. The other methods that take a callback have empty bodies
 * and never invoke it, so a platform whose callers wait for an answer must override them, even if
 * only to report a result at once.
 */
namespace Zemvora2;

/// <summary>A platform that has no friends and can do nothing; each real one overrides what it offers.</summary>
public abstract class SnsDataBase(Sns.Platform platform) : ISnsData
{
    /// <summary>
    /// Starts empty, not null, so lookups work before any fetch; allFriendsIds starts as null
    /// instead, which tells "not fetched" from "no friends".
    /// </summary>
    public Dictionary<string, SnsFriend> noAppFriends { get; set; } = [];
    public Dictionary<string, SnsFriend> appFriends { get; set; } = [];
    public string[]? allFriendsIds { get; set; }
    public string? error { get; set; }
    public SnsUser? userInfo { get; set; }
    public CoreInfo? coreInfo { get; set; }
    public virtual bool isGuest => false;
    public bool isLogin { get; set; }
    public virtual bool isFirstLogin => false;
    public Sns.Platform CurrPlatform { get; set; } = platform;

    public virtual bool LoadLocalUser() => false;

    public virtual void Init(Sns.Callback? callback) { }

    public abstract void Login(Sns.Callback? callback);

    public virtual void Logout(Sns.Callback? callback) { }

    public virtual void Unregister(Sns.Callback? callback) { }

    public virtual bool IsLoginSns() => false;

    public virtual void SetLoginSns(int value) { }

    public virtual void GetLocalUser(Sns.Callback? callback) { }

    public virtual void GetFriends(Sns.Callback? callback) { }

    public virtual void SendLinkMessage(
        Sns.Callback? callback,
        string templateId,
        string receiverId,
        string imagePath,
        string executeUrl,
        Dictionary<string, string>? metaInfo
    ) { }

    public virtual void PostToYelkoStroy(
        Sns.Callback? callback,
        string message,
        string imagePath,
        string executeUrl
    ) { }

    public virtual void ShowMessageBlockDialog(Sns.Callback? callback) { }

    public virtual void SetCoreInfoFromJSON(JsonNode answer) { }

    public virtual void OnRefreshedLocalUser(JsonNode answer) { }

    public virtual void OnRefreshedFriends(JsonNode answer) { }

    public virtual bool GetFriendState(List<string>? friendList, out string[]? added, out string[]? removed)
    {
        (added, removed) = (null, null);
        // False stands for no difference, and the arrays are null here, not empty, so a caller has
        // to check before reading them.
        return false;
    }

    public virtual SnsFriend? GetFriend(string? platformId) => null;
}
