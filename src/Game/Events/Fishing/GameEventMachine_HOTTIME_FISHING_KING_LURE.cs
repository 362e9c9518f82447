using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>While it runs, the lures of a stage are multiplied.</summary>
[GameEventKind(EGameEventId.HOTTIME_FISHING_KING_LURE, Start = typeof(PopupGameEventStart_HOTTIME_FISHING_KING_LURE))]
public sealed class GameEventMachine_HOTTIME_FISHING_KING_LURE : HotTimeContestGameEventMachineBase;
