using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>While it runs, the pond is baited for everybody.</summary>
[GameEventKind(
    EGameEventId.HOTTIME_FISHING_KING_FREEBAIT,
    Start = typeof(PopupGameEventStart_HOTTIME_FISHING_KING_FREEBAIT)
)]
public sealed class GameEventMachine_HOTTIME_FISHING_KING_FREEBAIT : HotTimeContestGameEventMachineBase;
