namespace GameServer;

partial class Player
{
    public string PlatformId { get; set; } = "";
    public string DeviceId { get; set; } = "";

    /// <summary>The last login was a guest's. A member who logs out and goes on as one keeps the account, without what is the platform's.</summary>
    public bool PlaysAsGuest { get; set; }

    public AccountStatus Status { get; set; } = AccountStatus.Normal;
    public long Created { get; set; }
    public long Updated { get; set; }
}

enum AccountStatus
{
    Normal = 1,
    DeletionRequested = 6,
    Banned = 9,
}
