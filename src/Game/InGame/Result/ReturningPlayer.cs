namespace Zemvora2;

/// <summary>Who comes back after a long time has the supporting friend in every stage, until one is cleared.</summary>
static class ReturningPlayer
{
    const string Key = "AWAKE_USER_STAGE_PLAYED";
    const int Helped = 1,
        HasCleared = 2;

    public static bool IsHelped => PlayerPrefsHelper.GetInt(Key, 0) == Helped;

    public static void BeginHelp() => PlayerPrefsHelper.SetInt(Key, Helped);

    public static void EndHelp()
    {
        if (IsHelped)
            PlayerPrefsHelper.SetInt(Key, HasCleared);
    }
}
