namespace GameServer;

/// <summary>Codes of refused requests. The table error_msgs says what the player sees for each.</summary>
public enum ErrorCode
{
    DamagedRequest = 1001,
    UnknownPlayer = 1002,
    BadRequest = 1003,
    ServerFault = 1004,
    UnknownCall = 1005,
    DiskFull = 1006,
    NotEnoughRubies = 1101,
    NotEnoughCoins = 1102,
    NotEnoughItems = 1103,
    NoHeart = 1104,
    NothingToClaim = 1105,
    EventClosed = 1130,
}

/// <summary>Ends a request without changing anything. The message is for the log.</summary>
sealed class Refusal(ErrorCode code, string message) : Exception(message)
{
    public ErrorCode Code => code;
}
