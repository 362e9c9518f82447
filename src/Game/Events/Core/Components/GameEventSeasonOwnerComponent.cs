namespace KZMGameEventMachine;

/// <summary>To which contest a hot time belongs.</summary>
public sealed class GameEventSeasonOwnerComponent : GameEventBaseComponent
{
    public const string OWNER_KEY = "owner";

    /// <summary>The contest's kind; -1 for none.</summary>
    public int GetOwnerEventId() =>
        GameEvent is { } row && row.ETCJson.TryGet(OWNER_KEY, out var owner) ? owner.AsInt : -1;
}
