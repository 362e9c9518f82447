namespace KzmGameService;

/// <summary>The states of an account.</summary>
public static class EUserStatus
{
    public const int NORMAL = 1,
        UNREGISTERED = 6,
        BLOCKED = 9;
}
