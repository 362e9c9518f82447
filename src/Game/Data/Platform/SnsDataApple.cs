namespace Zemvora2;

/// <summary>A sign-in service that this machine doesn't offer: nothing selects it, and it never answers.</summary>
public sealed class SnsDataApple() : SnsDataBase(Sns.Platform.APPLE)
{
    /// <summary>What a login would ask to know of the player.</summary>
    public enum ELoginRequest
    {
        ID,
        ID_Name,
        ID_Email,
        ID_Name_Email,
    }

    public static bool IsUpperOSVersion(int majorVersion) => false;

    public override void Login(Sns.Callback? callback) => Log.Info("[APPLE] Login");

    public void CheckAccount(Action<bool, int, JsonNode> callback) { }

    public void OnLoginError(int status, string message) { }

    public override bool GetFriendState(List<string>? friendList, out string[]? added, out string[]? removed)
    {
        (added, removed) = (new string[4], new string[4]);
        return false;
    }
}
