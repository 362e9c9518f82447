namespace GameServer;

partial class Player
{
    public string PlatformId { get; set; } = "";
    public string DeviceId { get; set; } = "";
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
