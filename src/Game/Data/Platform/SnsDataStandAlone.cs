using System.Globalization;

namespace Zemvora2;

/// <summary>Playing without a platform: the device makes up a player, who stays the same, and there are no friends.</summary>
public sealed class SnsDataStandAlone : ISnsData
{
    const string GUEST_ID = "GUEST_ID",
        LOGIN_COMPLETE_FLAG = "OnLoginComplete_alone";

    public bool isGuest => true;

    /// <summary>The player has chosen to be a guest, and not logged out since.</summary>
    public bool isLogin => Prefs.GetInt(LOGIN_COMPLETE_FLAG) != 0;
    public SnsUser? userInfo { get; private set; }
    public IReadOnlyDictionary<string, SnsFriend> appFriends { get; } = new Dictionary<string, SnsFriend>();
    public IReadOnlyDictionary<string, SnsFriend> noAppFriends => appFriends;

    public void Init(Action<bool> callback) => callback(true);

    public void Login(Action<bool> callback)
    {
        var id = Prefs.GetText(GUEST_ID);
        // The server knows guests by the first word, and lets them keep their account when they join a platform.
        if (id.Length == 0)
            Prefs.SetText(
                GUEST_ID,
                id = string.Create(
                    CultureInfo.InvariantCulture,
                    $"guest-{Device.Id}_{Time.Clock.GetUtcNow().ToUnixTimeMilliseconds()}"
                )
            );
        Prefs.SetInt(LOGIN_COMPLETE_FLAG, 1);
        userInfo = new()
        {
            userId = id,
            nickName = "GUEST",
            countryIso = UserConfig.Instance.GetKey<string>(UserConfig.KEY_LANGUAGE) == "en" ? "US" : "KR",
        };
        callback(true);
    }

    /// <summary>The next login is the same guest again.</summary>
    public void Logout(Action<bool>? callback)
    {
        Prefs.SetInt(LOGIN_COMPLETE_FLAG, 0);
        userInfo = null;
        callback?.Invoke(true);
    }

    public void GetFriends(Action<bool> callback) => callback(true);

    public void SendLinkMessage(Action<bool> callback, string templateId, string receiverId, string executeUrl) =>
        callback(false);
}
