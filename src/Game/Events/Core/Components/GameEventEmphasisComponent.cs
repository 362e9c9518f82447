namespace KZMGameEventMachine;

/// <summary>Says whether something in the event waits for the player.</summary>
public sealed class GameEventEmphasisComponent(Func<bool>? checkEmphasisCondition) : GameEventBaseComponent
{
    public bool HasEmphasisCondition => checkEmphasisCondition?.Invoke() ?? false;
}
