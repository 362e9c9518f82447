using ServerDatas;

namespace KzmGameService;

/// <summary>The player's model, as the requests see it.</summary>
public interface IServerData
{
    /// <summary>None before the login.</summary>
    string? user_id { get; }

    /// <summary>What went wrong with the last request; none when it went well.</summary>
    Error? error { get; set; }

    /// <summary>Takes over an answer. False when it is none.</summary>
    bool ParseServerResponse(string json);
}
