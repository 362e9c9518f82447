namespace ServerDatas;

/// <summary>What an error code means to the player: a text, and what follows.</summary>
public sealed record ErrorMsgs(int code, string msg, int type)
{
    public enum Type
    {
        NONE = 0,
        PASS = 1,
        SHOWPOPUP_RETRY = 2,
        SHOWPOPUP_CONFIRM = 3,
        GOTO_TITLE = 4,
        EXIT_GAME = 5,
        MIN_CLIENT_UPDATE = 6,
        BLACK_LIST_USER = 7,
        INVALID_DEVICE_ID = 8,
        SHOWINDICATOR = 9,
        HEART_FULL = 10,
        INSPECTION = 11,
    }
}
