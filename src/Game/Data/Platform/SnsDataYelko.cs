/*
 * Connects the game to the Yelko SDK and turns the SDK's answers into the login flag, user, friend
 * tables and last error that the rest of the game reads. Init starts the SDK and reports whether
 * the player is already authorized; Login then signs in if needed and fetches the local user.
 * Answers to requests pass through small handlers that Succeed, Fail and FailLogin build around
 * the caller's callback. OnRefreshedLocalUser and OnRefreshedFriends copy the SDK's people into
 * the game's own types, which GetFriend and GetFriendState use.
 */
using KZMFramework;
using ServerStatics;

namespace Zemvora2;

/// <summary>The Yelko platform: the usual login, with friends and messages to them.</summary>
public sealed class SnsDataYelko() : SnsDataBase(Sns.Platform.YELKO)
{
    public const string FRIENDS_LOCAL_SAVE_FN = "SnsFriendsInfo.json";
    public const string USER_LOCAL_SAVE_FN = "LocalUser.json";
    public const string LOGIN_COMPLETE_FLAG = "OnLoginComplete";

    /// <summary>The SDK is started once in a run of the program.</summary>
    static bool _initDone;

    Sns.Callback? _initCallback;

    /// <summary>
    /// The flag is static and outlives an instance, so a reset of the app has to lower it before
    /// the next Init can start the SDK again.
    /// </summary>
    static SnsDataYelko() => App.Resetting += static () => _initDone = false;

    static YelkoSdk Sdk => YelkoSdk.Instance;
    static string LoginMarkPath => SnsFiles.PathOf("LoginSns");

    public override bool isFirstLogin => Prefs.GetInt(LOGIN_COMPLETE_FLAG) == 0;

    public override void Init(Sns.Callback? callback)
    {
        Log.Info("[YELKO] Init");
        _initCallback = callback;
        if (_initDone)
        {
            CheckAuthorization();
            return;
        }
        _initDone = true;
        Sdk.Init(CheckAuthorization, OnTokens);
    }

    void CheckAuthorization() =>
        Sdk.Authorized(isAuthorized =>
        {
            if (!isAuthorized)
                ClearCachedLogin();
            FinishInit(isAuthorized);
        });

    void OnTokens()
    {
        Log.Info("[YELKO] OnTokens");
        ClearCachedLogin();
        FinishInit(Sdk.HasValidTokenCache);
    }

    void FinishInit(bool isAuthorized)
    {
        // A false answer leaves an earlier login standing; only FailLogin and a completed Leave
        // lower the flag.
        isLogin |= isAuthorized;
        // The field is emptied before the call, so one Init gets one answer even if tokens arrive
        // later, and a callback that calls Init again doesn't lose its new callback.
        var callback = _initCallback;
        _initCallback = null;
        callback?.Invoke(isAuthorized);
    }

    public override void Login(Sns.Callback? callback)
    {
        Log.Info("[YELKO] Login");
        // A player who is already logged in skips the SDK's login. After a successful login the
        // callback still waits for the outcome of GetLocalUser.
        if (isLogin)
            GetLocalUser(callback);
        else
            Sdk.Login(OnLoginComplete, FailLogin(callback));

        void OnLoginComplete()
        {
            isLogin = true;
            Log.Info("[YELKO] OnLoginComplete");
            GetLocalUser(callback);
        }
    }

    public override void GetLocalUser(Sns.Callback? callback)
    {
        Log.Info("[YELKO] GetLocalUser");
        // A failure here counts as a failed login: FailLogin lowers isLogin, so the next Login
        // goes through the SDK again.
        Sdk.GetLocalUser(Succeed(callback, "[YELKO] OnLocalUserComplete"), FailLogin(callback));
    }

    public override void Logout(Sns.Callback? callback) => Leave("[YELKO] Logout", Sdk.Logout, callback);

    public override void Unregister(Sns.Callback? callback) => Leave("[YELKO] Unregister", Sdk.Unregister, callback);

    /// <summary>
    /// The mark on disk is zeroed before the request, so it stays zero even when the SDK refuses;
    /// isLogin and the cached answers change only on success.
    /// </summary>
    void Leave(string logLine, Action<Action, YelkoSdk.ErrorAnswer> request, Sns.Callback? callback)
    {
        SetLoginSns(0);
        Log.Info(logLine);
        request(OnComplete, Fail(callback));

        void OnComplete()
        {
            SetLoginSns(0);
            isLogin = false;
            ClearCachedLogin();
            callback?.Invoke(true);
        }
    }

    public override bool IsLoginSns() =>
        FileHelper.Exists(LoginMarkPath) && FileHelper.TryReadAllText(LoginMarkPath, out var mark) && mark.ToInt() != 0;

    public override void SetLoginSns(int value) => FileHelper.WriteAllText(LoginMarkPath, $"{value}");

    public override void GetFriends(Sns.Callback? callback) => Sdk.GetFriends(Succeed(callback), Fail(callback));

    public override void SendLinkMessage(
        Sns.Callback? callback,
        string templateId,
        string receiverId,
        string imagePath,
        string executeUrl,
        Dictionary<string, string>? metaInfo
    )
    {
        var message = new YelkoSdk.LinkMessage(templateId, receiverId, imagePath, executeUrl, metaInfo ?? []);
        Sdk.SendLinkMessage(message, Succeed(callback, "[YELKO] OnSendImageMessageComplete!"), OnError);

        // When CheckError returns true, its alert decides what happens to the callback, so nothing
        // more may be done here. Otherwise the raw code is shown outside service builds and the
        // callback gets false.
        void OnError(string status, string text)
        {
            error = ParseErrorMsg(status, text);
            if (CheckError(status, text, callback))
                return;
            if (!KzmBuildSettings.IsService)
                showAlertErrorMessage(status, text);
            callback?.Invoke(false);
        }
    }

    public override void PostToYelkoStroy(
        Sns.Callback? callback,
        string message,
        string imagePath,
        string executeUrl
    ) => Sdk.PostToStory(message, imagePath, executeUrl, Succeed(callback), Fail(callback));

    public override void ShowMessageBlockDialog(Sns.Callback? callback) =>
        Sdk.ShowMessageBlockDialog(Succeed(callback), Fail(callback));

    public override void SetCoreInfoFromJSON(JsonNode answer)
    {
        coreInfo = new(answer.TextOf("Country"), answer.TextOf("Carrier"));
        Log.Info($"[YELKO] SetCoreInfoFromJSON : {coreInfo.country}:{coreInfo.carrier}");
    }

    // The answers name people, so the log only tells that they arrived.
    public override void OnRefreshedLocalUser(JsonNode answer)
    {
        Log.Info("[YELKO] OnRefreshedLocalUser");
        // Only the first answer creates the user; later refreshes keep the object as long as
        // userInfo isn't null.
        userInfo ??= CreateSnsUser(Sdk.User);
        if (KzmBuildSettings.IsDev)
            SaveLocalUser(answer);
    }

    public override void OnRefreshedFriends(JsonNode answer)
    {
        Log.Info("[YELKO] OnRefreshedFriends");
        RefreshFriends();
        if (KzmBuildSettings.IsDev)
            SaveJsonNode(FRIENDS_LOCAL_SAVE_FN, answer);
    }

    /// <summary>
    /// Rebuilds both tables and the id list from the SDK. With 2 AppFriends and 3 OtherFriends, all
    /// with different ids, allFriendsIds holds 5 ids, those of appFriends first.
    /// </summary>
    void RefreshFriends()
    {
        Log.Info($"[Sns Data Yelko ] RefreshFriends {Sdk.AppFriends.Count} {Sdk.OtherFriends.Count}");
        Fill(appFriends, Sdk.AppFriends);
        Fill(noAppFriends, Sdk.OtherFriends);
        allFriendsIds = [.. appFriends.Keys, .. noAppFriends.Keys];
        Log.Info($"[Sns Data Yelko ] RefreshFriends {allFriendsIds.Length}");

        static void Fill(Dictionary<string, SnsFriend> table, IEnumerable<YelkoPerson> people)
        {
            table.Clear();
            // TryAdd keeps the first person under an id and skips a repeat, where Add would throw.
            foreach (var person in people)
                table.TryAdd(person.Id, CreateSnsFriend(person));
        }
    }

    /// <summary>
    /// Compares the caller's list with the ids from RefreshFriends. With allFriendsIds A, B, C and
    /// a list of B, D, added becomes A, C, the list shrinks to D, removed becomes D, and the result
    /// is true as 2 + 1 &gt; 0. A null list skips the comparison: the whole id list is handed out
    /// as added, removed is null and the result is true.
    /// </summary>
    public override bool GetFriendState(List<string>? friendList, out string[]? added, out string[]? removed)
    {
        if (friendList is null)
        {
            (added, removed) = (allFriendsIds, null);
            return true;
        }
        if (allFriendsIds is null)
            return base.GetFriendState(friendList, out added, out removed);
        added = [.. allFriendsIds.Except(friendList)];
        // This changes the caller's own list, which ends up with only the removed ids. It has to
        // come after added is worked out, or B in the example would count as new.
        friendList.RemoveAll(allFriendsIds.Contains);
        removed = [.. friendList];
        return added.Length + removed.Length > 0;
    }

    /// <summary>
    /// The entry in appFriends wins when both tables hold the id; a null, empty or unknown id gives
    /// null.
    /// </summary>
    public override SnsFriend? GetFriend(string? platformId) =>
        platformId is null || platformId.IsNullOrEmpty()
            ? null
            : appFriends.GetValueOrDefault(platformId) ?? noAppFriends.GetValueOrDefault(platformId);

    public static SnsUser CreateSnsUser(YelkoPerson user) =>
        new()
        {
            userId = user.Id,
            nickName = user.Nickname,
            profileImageUrl = user.Picture,
            hashedTalkUserId = user.HashedId,
            countryIso = user.Country,
            messageBlocked = user.BlocksMessages,
            verified = user.IsVerified,
        };

    public static SnsFriend CreateSnsFriend(YelkoPerson friend) =>
        new()
        {
            nickname = friend.Nickname,
            userid = friend.Id,
            profileImageUrl = friend.Picture,
            messageBlocked = friend.BlocksMessages,
            supportedDevice = friend.HasSupportedDevice,
        };

    public static string ParseErrorMsg(string status, string message) => $"Status : {status}\nMessage : {message}";

    public static void showAlertErrorMessage(string code, string msg) => YelkoSdk.ShowAlert($"code:{code}\nmsg:{msg}");

    /// <summary>True when the table of errors knows the status and its alert has taken over.</summary>
    public static bool CheckError(string status, string message, Sns.Callback? callback)
    {
        var isNumber = int.TryParse(status, out var code);
        if (!isNumber || Statics.Instance.error_msgs.GetValueOrDefault(code) is not { } row)
            return false;
        // Only the confirm popup passes false to the callback; the branches that go to the title,
        // quit or open the store don't call it. A type not listed gives null, so no alert appears
        // and the caller handles the error itself.
        Action? afterAlert = (ErrorMsgs.Type)row.type switch
        {
            ErrorMsgs.Type.SHOWPOPUP_CONFIRM => () => callback?.Invoke(false),
            ErrorMsgs.Type.GOTO_TITLE or ErrorMsgs.Type.INVALID_DEVICE_ID => () =>
                AppManager.GotoTitleScene(isLogout: false),
            ErrorMsgs.Type.EXIT_GAME or ErrorMsgs.Type.BLACK_LIST_USER => AppManager.Quit,
            ErrorMsgs.Type.MIN_CLIENT_UPDATE => LeaveForTheStore,
            _ => null,
        };
        if (afterAlert is null)
            return false;
        Log.Warning($"[YELKO] {status} {message}");
        SimplePopup.Alert<SystemPopupManager>("TITLE_ALARM", row.msg, inCenterButtonClick: afterAlert);
        return true;

        static void LeaveForTheStore()
        {
            Browser.Open(KZMCommon.marketUrl, then: AppManager.Quit);
        }
    }

    static Action Succeed(Sns.Callback? callback, string? logLine = null) =>
        () =>
        {
            if (logLine is not null)
                Log.Info(logLine);
            callback?.Invoke(true);
        };

    YelkoSdk.ErrorAnswer Fail(Sns.Callback? callback) =>
        (status, message) =>
        {
            error = ParseErrorMsg(status, message);
            callback?.Invoke(false);
        };

    /// <summary>
    /// The login state is put back before Fail runs the callback, so a callback that reads isLogin
    /// or starts a new Login finds the player logged out.
    /// </summary>
    YelkoSdk.ErrorAnswer FailLogin(Sns.Callback? callback) =>
        (status, message) =>
        {
            isLogin = false;
            ClearCachedLogin();
            Fail(callback)(status, message);
        };

    // Development builds keep the platform's answers for a developer to read; the game never does.
    static void SaveLocalUser(JsonNode answer)
    {
        Log.Info("[YELKO] SaveLocalUser");
        Prefs.SetInt(LOGIN_COMPLETE_FLAG, 1);
        SaveJsonNode(USER_LOCAL_SAVE_FN, answer);
    }

    /// <summary>
    /// Writes two copies: readable text under the key's own name and, through SnsFiles, a
    /// compressed one named by the key's MD5.
    /// </summary>
    static void SaveJsonNode(string key, JsonNode answer)
    {
        Log.Info("[YELKO] SaveJsonNode");
        FileHelper.WriteAllText(SnsFiles.PathOf(key), answer.ToString());
        SnsFiles.Save(key, answer);
    }

    static void ClearCachedLogin()
    {
        if (!KzmBuildSettings.IsDev)
            return;
        SnsFiles.Delete(USER_LOCAL_SAVE_FN);
        SnsFiles.Delete(FRIENDS_LOCAL_SAVE_FN);
    }
}
