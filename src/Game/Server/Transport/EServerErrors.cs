namespace KzmGameService;

/// <summary>The codes of failures that the game finds itself. Like the server's, they have rows in the table error_msgs.</summary>
public enum EServerErrors
{
    /// <summary>No answer came, or one of the network's.</summary>
    NETWORK_ERROR = -9999,

    /// <summary>An answer came that makes no sense.</summary>
    DAMAGED_ANSWER = -8888,
}
