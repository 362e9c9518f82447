namespace Zemvora2;

/// <summary>Small values that belong to one player: whoever else plays on this device has their own.</summary>
public static class PlayerPrefsHelper
{
    const string AccountKey = "PREFIX_OF_ACCOUNT_";

    /// <summary>Somebody has come into the game on this device.</summary>
    public static bool HasAccount => Prefs.HasAny(AccountKey);

    public static string GetUniqueKey() => $"{Sns.Instance?.userInfo?.userId}_";

    static string Own(string key) => GetUniqueKey() + key;

    /// <summary>
    /// A guest who joins a platform keeps the account under another platform id: the values come along. An account that had this id
    /// before was deleted, and leaves nothing to the new one.
    /// </summary>
    public static void FollowAccount(string userId)
    {
        var accountKey = AccountKey + userId;
        var before = Prefs.GetText(accountKey);
        if (before == GetUniqueKey())
            return;
        if (Prefs.KeysOf(AccountKey).Any(static account => Prefs.GetText(account) == GetUniqueKey()))
            Forget();
        if (before.Length > 0)
            Prefs.Rename(before, GetUniqueKey());
        Prefs.SetText(accountKey, GetUniqueKey());
    }

    static void Forget()
    {
        var accounts = Prefs.KeysOf(AccountKey).Where(static account => Prefs.GetText(account) == GetUniqueKey());
        foreach (var key in accounts.Concat(Prefs.KeysOf(GetUniqueKey())))
            Prefs.Delete(key);
    }

    public static bool HasKey(string key) => Prefs.Has(Own(key));

    public static void DeleteKey(string key) => Prefs.Delete(Own(key));

    public static int GetInt(string key, int missing = 0) => Prefs.GetInt(Own(key), missing);

    public static void SetInt(string key, int value) => Prefs.SetInt(Own(key), value);

    public static float GetFloat(string key, float missing = 0) => Prefs.GetFloat(Own(key), missing);

    public static void SetFloat(string key, float value) => Prefs.SetFloat(Own(key), value);

    public static string GetString(string key, string missing = "") => Prefs.GetText(Own(key), missing);

    public static void SetString(string key, string value) => Prefs.SetText(Own(key), value);
}
