using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>A time in which the server calls back players who were away. The game only counts it among the events in play.</summary>
[GameEventKind(EGameEventId.AWAKE_UP_DORMANCY_USER)]
public sealed class GameEventMachine_AWAKE_UP_DORMANCY_USER : BaseGameEventMachine;
