using ServerDatas;

namespace KzmGameService;

/// <summary>The player's model, as the requests see it.</summary>
public interface IServerData
{
    /// <summary>None before the login.</summary>
    string? user_id { get; set; }

    /// <summary>The server has accepted the last offline package.</summary>
    bool offlineSuccess { get; }

    /// <summary>What went wrong with the last request; none when it went well.</summary>
    Error? error { get; set; }

    /// <summary>Takes over an answer. False when it is none.</summary>
    bool ParseServerResponse(int api, string jsonText);

    /// <summary>What the game has changed by itself and not reported yet.</summary>
    IOfflineData GetOfflineData();

    void RemoveOfflineData();

    void DoAfterOfflineDataUpdated();
}
