namespace CrossPromotion.Server;

/// <summary>Where in the game a promotion was taken up.</summary>
public enum Path
{
    Banner_Shop = 1,
    TreasurePopup_Normal = 2,
    Notice = 3,
    Banner_Quit = 4,
    TreasurePopup_SpecialOffer = 5,
    Auto = 6,
    ETC = 9,
}

public enum RequestType
{
    None = 0,
    Normal = 1,
    Badge = 2,
    SpOffer = 3,
    Change_Normal_To_SpOffer = 4,
}

public enum Status
{
    none = 0,
    progressing = 1,
    complete = 2,
    canceld = 3,
}

/// <summary>Why a request failed: what the service says, or a code of the transport.</summary>
public sealed class Error
{
    public const string WebError = "-9999",
        NoUsableReply = "-8888";

    public string code = "";
    public string msg = "";
    public string data = "";
    public string api = "";
}
