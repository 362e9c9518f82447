using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>While it runs, some items do more.</summary>
[GameEventKind(EGameEventId.ITEM_POWER_UP)]
public sealed class GameEventMachine_ITEM_POWER_UP : BaseGameEventMachine;
