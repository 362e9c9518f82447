using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>A contest without a rule for points and without rewards; no calendar has it.</summary>
[GameEventKind(EGameEventId.RACING)]
public sealed class GameEventMachine_RACING : ContestGameEventMachineBase;
