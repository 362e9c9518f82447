namespace KZMGameEventMachine;

/// <summary>Asks for the event's own state when the player comes to the map.</summary>
public sealed class GameEventCustomInfoComponent(Action<List<JsonNode>> onGetInfoBatch) : GameEventBaseComponent
{
    public void OnGetInfoBatch(List<JsonNode> batch) => onGetInfoBatch(batch);
}
