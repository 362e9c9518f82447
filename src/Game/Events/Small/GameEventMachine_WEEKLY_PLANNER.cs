namespace KZMGameEventMachine;

/// <summary>A look for the weekly planner.</summary>
public sealed class GameEventMachine_WEEKLY_PLANNER : BaseGameEventMachine;
