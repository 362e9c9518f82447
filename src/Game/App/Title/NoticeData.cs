namespace Zemvora2;

/// <summary>Whether the service is open, as a small file beside the game server tells before anything else is asked.</summary>
public sealed record NoticeData(
    string status = "",
    string msg = "",
    string store_url = "",
    string customer_center_url = ""
)
{
    public enum EStatus
    {
        none,
        yes,
        no,
    }

    public EStatus GetStatus() => status.Equals("yes", StringComparison.OrdinalIgnoreCase) ? EStatus.yes : EStatus.no;
}
