namespace Zemvora2;

/// <summary>The social platform that the player comes through, or the guest's stand-in for one.</summary>
public static class Sns
{
    public enum Platform
    {
        STANDALONE,
        YELKO,
    }

    /// <summary>None before the title has chosen.</summary>
    public static ISnsData? Instance { get; private set; }

    static Sns() => App.Resetting += static () => Instance = null;

    /// <summary>Begins afresh, also with the same platform as before.</summary>
    public static void SetPlatform(Platform platform) =>
        Instance = platform == Platform.YELKO ? new SnsDataYelko() : new SnsDataStandAlone();
}

/// <summary>What the game asks of a platform. Every callback comes once, with whether it went well.</summary>
public interface ISnsData
{
    bool isGuest { get; }
    bool isLogin { get; }

    /// <summary>None before the login.</summary>
    SnsUser? userInfo { get; }

    /// <summary>Friends who play, by platform id.</summary>
    IReadOnlyDictionary<string, SnsFriend> appFriends { get; }

    /// <summary>Friends who could be invited.</summary>
    IReadOnlyDictionary<string, SnsFriend> noAppFriends { get; }

    /// <summary>Finds out whether the player is still logged in.</summary>
    void Init(Action<bool> callback);
    void Login(Action<bool> callback);
    void Logout(Action<bool>? callback = null);

    /// <summary>Fetches the friends.</summary>
    void GetFriends(Action<bool> callback);

    /// <summary>A message to a friend from one of the platform's templates, with a link back into the game.</summary>
    void SendLinkMessage(Action<bool> callback, string templateId, string receiverId, string executeUrl);

    SnsFriend? GetFriend(string platformId) =>
        appFriends.GetValueOrDefault(platformId) ?? noAppFriends.GetValueOrDefault(platformId);

    /// <summary>Compares the friends with a list of platform ids; true when there is a difference.</summary>
    bool GetFriendState(IReadOnlyCollection<string> known, out string[] added, out string[] removed)
    {
        string[] friends = [.. appFriends.Keys, .. noAppFriends.Keys];
        added = [.. friends.Except(known)];
        removed = [.. known.Except(friends)];
        return added.Length + removed.Length > 0;
    }
}

/// <summary>The player on the platform.</summary>
public sealed class SnsUser
{
    public string userId { get; init; } = "";
    public string nickName
    {
        get;
        init => field = Nickname.Filter(value);
    } = "";
    public string profileImageUrl { get; init; } = "";
    public string countryIso { get; init; } = "";
}

public sealed class SnsFriend
{
    public string userid { get; init; } = "";
    public string nickname
    {
        get;
        init => field = Nickname.Filter(value);
    } = "";
    public string profileImageUrl { get; init; } = "";

    /// <summary>They want no messages from the platform.</summary>
    public bool messageBlocked { get; init; }
}

static class Nickname
{
    /// <summary>The game's fonts have Latin and Korean letters; without any the name is three dots.</summary>
    public static string Filter(string name) =>
        string.Concat(
            name.Where(letter =>
                letter
                    is < '\u0080'
                        or >= '\u1100'
                        and <= '\u11FF'
                        or >= '\u3130'
                        and <= '\u318F'
                        or >= '\uAC00'
                        and <= '\uD7AF'
            )
        )
            is { Length: > 0 } shown
            ? shown
            : "...";
}
