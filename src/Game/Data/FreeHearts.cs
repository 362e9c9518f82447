namespace Zemvora2;

/// <summary>Times in which a stage costs no heart: an event for all, or an item of the player's own. Each is zero when it doesn't run.</summary>
public static class FreeHearts
{
    public static bool IsHotTime =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_HOTTIME_HEART>() is { IsUsable: true };

    public static bool HasInfiniteHeart =>
        ServerModel.Instance.GetItem(EItemSubType.INFINITE_HEART)?.ExpiredAt > TimeManager.GetUtcNow();

    /// <summary>Of the longer one.</summary>
    public static TimeSpan RemainingTime => Longer(HotTimeLeft, ItemLeft);

    public static TimeSpan HotTimeLeft =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_HOTTIME_HEART>()
            is { IsUsable: true, gameEvent: { } run }
            ? Longer(run.EndAt - TimeManager.localServerTime, TimeSpan.Zero)
            : TimeSpan.Zero;

    public static TimeSpan ItemLeft =>
        ServerModel.Instance.GetItem(EItemSubType.INFINITE_HEART) is { count: > 0 } heart
            ? Longer(heart.ExpiredAt - TimeManager.GetUtcNow(), TimeSpan.Zero)
            : TimeSpan.Zero;

    static TimeSpan Longer(TimeSpan one, TimeSpan other) => one > other ? one : other;
}
