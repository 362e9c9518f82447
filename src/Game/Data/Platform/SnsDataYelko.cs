using KZMFramework;

namespace Zemvora2;

/// <summary>
/// The Yelko platform, played by a file "yelko.json" in the data folder: {"user": {"id", "nickname", "picture"}, "friends": [{"id",
/// "nickname", "picture", "plays", "blocked"}]}. Without it the platform knows nobody, and the player is a guest.
/// </summary>
public sealed class SnsDataYelko : ISnsData
{
    const string LOGIN_COMPLETE_FLAG = "OnLoginComplete";
    const double AnswerSeconds = 0.1;

    readonly Dictionary<string, SnsFriend> _appFriends = [],
        _noAppFriends = [];
    readonly JsonNode _platform =
        FileHelper.Exists(FilePath)
        && FileHelper.TryReadAllText(FilePath, out var text)
        && JsonNode.TryParse(text, out var platform)
            ? platform
            : JsonNode.Null;

    static string FilePath => $"{PathManager.localSavePath}/yelko.json";

    /// <summary>There is a platform on this machine.</summary>
    public static bool IsAvailable => FileHelper.Exists(FilePath);

    public bool isGuest => false;
    public bool isLogin { get; private set; }
    public SnsUser? userInfo { get; private set; }
    public IReadOnlyDictionary<string, SnsFriend> appFriends => _appFriends;
    public IReadOnlyDictionary<string, SnsFriend> noAppFriends => _noAppFriends;

    bool IsReachable => _platform["user"].Has("id");

    public void Init(Action<bool> callback) =>
        Answer(callback, () => isLogin = IsReachable && Prefs.GetInt(LOGIN_COMPLETE_FLAG) != 0);

    public void Login(Action<bool> callback) =>
        Answer(
            callback,
            () =>
            {
                isLogin = IsReachable;
                if (!isLogin)
                    return false;
                var user = _platform["user"];
                userInfo = new()
                {
                    userId = user["id"].Value,
                    nickName = Text(user, "nickname"),
                    profileImageUrl = Text(user, "picture"),
                    countryIso = "KR",
                };
                Prefs.SetInt(LOGIN_COMPLETE_FLAG, 1);
                return true;
            }
        );

    public void Logout(Action<bool>? callback) =>
        Answer(
            callback,
            () =>
            {
                Prefs.SetInt(LOGIN_COMPLETE_FLAG, 0);
                (isLogin, userInfo) = (false, null);
                return true;
            }
        );

    public void GetFriends(Action<bool> callback) =>
        Answer(
            callback,
            () =>
            {
                _appFriends.Clear();
                _noAppFriends.Clear();
                foreach (var friend in _platform["friends"].Items.Where(friend => friend.Has("id")))
                    (friend["plays"].AsBool ? _appFriends : _noAppFriends)[friend["id"].Value] = new()
                    {
                        userid = friend["id"].Value,
                        nickname = Text(friend, "nickname"),
                        profileImageUrl = Text(friend, "picture"),
                        messageBlocked = friend["blocked"].AsBool,
                    };
                return isLogin;
            }
        );

    public void SendLinkMessage(Action<bool> callback, string templateId, string receiverId, string executeUrl) =>
        Answer(callback, () => isLogin);

    static string Text(JsonNode node, string key) => node.TryGet(key, out var value) ? value.Value : "";

    /// <summary>A platform takes a moment.</summary>
    static void Answer(Action<bool>? callback, Func<bool> work) =>
        DelayedCall.Do(
            AnswerSeconds,
            () =>
            {
                var isSuccess = work();
                callback?.Invoke(isSuccess);
            }
        );
}
