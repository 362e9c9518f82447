using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>A look for the weekly planner.</summary>
[GameEventKind(EGameEventId.WEEKLY_PLANNER)]
public sealed class GameEventMachine_WEEKLY_PLANNER : BaseGameEventMachine;
