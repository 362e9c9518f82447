namespace KZMGameEventMachine;

/// <summary>By how much a hot time multiplies.</summary>
public sealed class GameEventMultipleComponent : GameEventBaseComponent
{
    public const string MULTIPLE_KEY = "multiple";

    public float GetMulitple() =>
        GameEvent is { } row && row.ETCJson.TryGet(MULTIPLE_KEY, out var multiple) ? multiple.AsFloat : 1;
}
