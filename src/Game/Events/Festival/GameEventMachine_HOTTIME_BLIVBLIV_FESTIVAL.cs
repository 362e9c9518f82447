using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>While it runs, a stage's points in the festival are multiplied.</summary>
[GameEventKind(EGameEventId.HOTTIME_BLIVBLIV_FESTIVAL, Start = typeof(PopupGameEventStart_HOTTIME_BLIVBLIV_FESTIVAL))]
public sealed class GameEventMachine_HOTTIME_BLIVBLIV_FESTIVAL : HotTimeContestGameEventMachineBase
{
    /// <summary>None outside the hot time.</summary>
    public static GameEventMachine_HOTTIME_BLIVBLIV_FESTIVAL? Running =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_HOTTIME_BLIVBLIV_FESTIVAL>()
            is { State: EGameEventState.Run } hotTime
            ? hotTime
            : null;
}
