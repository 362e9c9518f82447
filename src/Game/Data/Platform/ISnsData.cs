namespace Zemvora2;

/// <summary>What the game asks of a platform. A callback comes once, with whether it went well.</summary>
public interface ISnsData
{
    /// <summary>Friends who could be invited, by platform id.</summary>
    Dictionary<string, SnsFriend> noAppFriends { get; set; }

    /// <summary>Friends who play, by platform id.</summary>
    Dictionary<string, SnsFriend> appFriends { get; set; }

    /// <summary>Those who play, then the others; none before the friends were fetched.</summary>
    string[]? allFriendsIds { get; set; }

    /// <summary>Why the last failed operation failed.</summary>
    string? error { get; set; }

    /// <summary>None before the login.</summary>
    SnsUser? userInfo { get; set; }
    CoreInfo? coreInfo { get; set; }
    bool isGuest { get; }
    bool isLogin { get; set; }
    bool isFirstLogin { get; }
    Sns.Platform CurrPlatform { get; set; }

    /// <summary>Takes the user from this device's files; true when there was one.</summary>
    bool LoadLocalUser();

    /// <summary>Finds out whether the player is still logged in.</summary>
    void Init(Sns.Callback? callback);
    void Login(Sns.Callback? callback);
    void Logout(Sns.Callback? callback);

    /// <summary>Cuts the tie between the platform's account and the game.</summary>
    void Unregister(Sns.Callback? callback);
    bool IsLoginSns();
    void SetLoginSns(int value);
    void GetLocalUser(Sns.Callback? callback);
    void GetFriends(Sns.Callback? callback);

    /// <summary>A message to a friend from one of the platform's templates, with a link back into the game.</summary>
    void SendLinkMessage(
        Sns.Callback? callback,
        string templateId,
        string receiverId,
        string imagePath,
        string executeUrl,
        Dictionary<string, string>? metaInfo
    );
    void PostToYelkoStroy(Sns.Callback? callback, string message, string imagePath, string executeUrl);
    void ShowMessageBlockDialog(Sns.Callback? callback);

    // The platform hands over its answers through these three, before it reports that it is done.
    void SetCoreInfoFromJSON(JsonNode answer);
    void OnRefreshedLocalUser(JsonNode answer);
    void OnRefreshedFriends(JsonNode answer);

    /// <summary>Compares the friends with a list of platform ids, of which the removed ones remain. True when there is a difference.</summary>
    bool GetFriendState(List<string>? friendList, out string[]? added, out string[]? removed);
    SnsFriend? GetFriend(string? platformId);
}
