namespace KzmGameService;

/// <summary>The stores by which a server is chosen.</summary>
public enum EMarket
{
    NONE = 0,
    google = 1,
    apple = 2,
    onestore = 3,
}
