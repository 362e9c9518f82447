namespace KZMGameEventMachine;

/// <summary>Asks for the event's own state when the player comes to the map.</summary>
public sealed class GameEventCustomInfoComponent : GameEventBaseComponent
{
    /// <summary>Adds the event's calls to the batch that fetches the groups.</summary>
    public Action<List<JsonNode>>? OnGetInfoBatch { get; set; }
}
