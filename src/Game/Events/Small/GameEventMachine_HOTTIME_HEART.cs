namespace KZMGameEventMachine;

/// <summary>While it runs, stages cost no heart.</summary>
public sealed class GameEventMachine_HOTTIME_HEART : BaseGameEventMachine;
