namespace Zemvora2;

/// <summary>Playing without a platform: the device makes up a player, who stays the same, and there are no friends.</summary>
public sealed class SnsDataStandAlone() : SnsDataBase(Sns.Platform.STANDALONE)
{
    public const string USER_LOCAL_SAVE_FN = "LocalUser_alone";
    public const string LOGIN_COMPLETE_FLAG = "OnLoginComplete_alone";

    const string GUEST_ID = "GUEST_ID";
    const int DeviceIdLetters = 10;

    const string C_userId = "user_id",
        C_nickName = "nickname",
        C_profileImageUrl = "profile_image_url",
        C_hashedTalkUserId = "hashed_platform_user_id",
        C_messageBlocked = "message_blocked",
        C_verified = "verified",
        C_countryIso = "country_iso";

    public override bool isGuest => true;
    public override bool isFirstLogin => Prefs.GetInt(LOGIN_COMPLETE_FLAG) == 0;

    public override void Init(Sns.Callback? callback)
    {
        isLogin = true;
        callback?.Invoke(true);
    }

    /// <summary>A guest whose file can't be written gets no answer: the game server's login makes the user then.</summary>
    public override void Login(Sns.Callback? callback)
    {
        SaveLocalUserWithPlatformId(TakeGuestId());
        Prefs.SetInt(LOGIN_COMPLETE_FLAG, 1);
        if (LoadLocalUser())
            callback?.Invoke(true);
    }

    /// <summary>The next login is the same guest again.</summary>
    public override void Logout(Sns.Callback? callback)
    {
        ClearCachedLogin();
        callback?.Invoke(true);
    }

    public override void Unregister(Sns.Callback? callback) => Logout(callback);

    public override void GetLocalUser(Sns.Callback? callback) => callback?.Invoke(true);

    public override void GetFriends(Sns.Callback? callback) => callback?.Invoke(true);

    public override void SendLinkMessage(
        Sns.Callback? callback,
        string templateId,
        string receiverId,
        string imagePath,
        string executeUrl,
        Dictionary<string, string>? metaInfo
    ) => callback?.Invoke(false);

    public override void PostToYelkoStroy(
        Sns.Callback? callback,
        string message,
        string imagePath,
        string executeUrl
    ) => callback?.Invoke(false);

    public override void ShowMessageBlockDialog(Sns.Callback? callback) => callback?.Invoke(false);

    public override bool LoadLocalUser()
    {
        if (SnsFiles.Load(USER_LOCAL_SAVE_FN) is not { } user)
            return false;
        SetLocalUserFromJSON(user);
        return !userInfo!.userId.IsNullOrEmpty();
    }

    public void SaveLocalUserWithPlatformId(string guestId)
    {
        var user = JsonNode.Object();
        user[C_userId] = guestId;
        user[C_nickName] = Nickname.Guest;
        user[C_profileImageUrl] = "";
        user[C_hashedTalkUserId] = Nickname.Guest;
        user[C_messageBlocked] = true;
        user[C_verified] = true;
        user[C_countryIso] = Device.Language == "Korean" ? "KR" : "US";
        Log.Info("[STANDALONE] SaveLocalUser"); // the id is all that the server asks of a guest, so the log doesn't tell it
        SnsFiles.Save(USER_LOCAL_SAVE_FN, user);
    }

    /// <summary>The server knows a guest by the device's letters in the id, and lets them keep the account when they join a platform.</summary>
    string TakeGuestId()
    {
        if (Prefs.GetText(GUEST_ID) is { Length: > 0 } stored)
            return stored;
        var devicePart = $"{Device.GraphicsId}{Device.Id[..DeviceIdLetters]}";
        if (!isFirstLogin)
            return devicePart;
        // The server's clock is known only after the login that follows.
        var now = TimeManager.GetUnixTimeStamp(Time.Clock.GetLocalNow().DateTime);
        var id = $"{devicePart}_{now:0}";
        Prefs.SetText(GUEST_ID, id);
        return id;
    }

    void SetLocalUserFromJSON(JsonNode user)
    {
        userInfo ??= new();
        userInfo.userId = user.TextOf(C_userId);
        userInfo.nickName = user.TextOf(C_nickName);
        userInfo.profileImageUrl = user.TextOf(C_profileImageUrl);
        userInfo.hashedTalkUserId = user.TextOf(C_hashedTalkUserId);
        userInfo.countryIso = user.TextOf(C_countryIso);
        userInfo.messageBlocked = user[C_messageBlocked].AsBool;
        userInfo.verified = user[C_verified].AsBool;
    }

    static void ClearCachedLogin()
    {
        Prefs.SetInt(LOGIN_COMPLETE_FLAG, 0);
        SnsFiles.Delete(USER_LOCAL_SAVE_FN);
    }
}
