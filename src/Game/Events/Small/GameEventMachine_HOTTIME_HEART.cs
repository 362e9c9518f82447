using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>While it runs, stages cost no heart.</summary>
[GameEventKind(EGameEventId.HOTTIME_HEART)]
public sealed class GameEventMachine_HOTTIME_HEART : BaseGameEventMachine;
