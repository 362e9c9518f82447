namespace KzmGameService;

/// <summary>A record that is read from JSON and written as JSON.</summary>
public interface IServerModelData
{
    void DecodeFromJson(JsonNode node);
    JsonNode EncodeAsJson();
}

/// <summary>A record that knows under which key of the model it lives, and tells when the game changes it.</summary>
public interface IServerModelDataMessage
{
    /// <summary>The model or one of its collections has taken the record in.</summary>
    bool DirtyFlag { get; }
    void ClearDirtyFlag();
    void SetDirtyFlagMessage(string? message);
    void SendDirtyFlagMessage(Hashtable? data);
}
