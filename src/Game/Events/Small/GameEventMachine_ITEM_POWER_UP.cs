namespace KZMGameEventMachine;

/// <summary>While it runs, some items do more.</summary>
public sealed class GameEventMachine_ITEM_POWER_UP : BaseGameEventMachine;
