namespace KZMGameEventMachine;

/// <summary>Keys in the "etc" object of an event's row. Both are seconds, counted back.</summary>
public static class GameEventMachineKey
{
    /// <summary>From the reward time back to the last moment to join.</summary>
    public const string ATTENDANCE_END_AT = "attendance_end_at";

    /// <summary>From the row's end back to the reward time.</summary>
    public const string REWARD_AT = "reward_at";
}
