namespace Zemvora2;

/// <summary>Times in which a stage costs no heart: an event for all, or an item of the player's own.</summary>
public static class FreeHearts
{
    public static bool IsHotTime =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_HOTTIME_HEART>() is { IsUsable: true };

    public static bool HasInfiniteHeart =>
        ServerModel.Instance.GetItem(EItemSubType.INFINITE_HEART)?.ExpiredAt > TimeManager.GetUtcNow();

    /// <summary>Of the longer one; zero when hearts are needed.</summary>
    public static TimeSpan RemainingTime
    {
        get
        {
            var hotTime = GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_HOTTIME_HEART>()
                is { IsUsable: true, gameEvent: { } run }
                ? run.EndAt - TimeManager.localServerTime
                : TimeSpan.Zero;
            var item = ServerModel.Instance.GetItem(EItemSubType.INFINITE_HEART) is { count: > 0 } heart
                ? heart.ExpiredAt - TimeManager.GetUtcNow()
                : TimeSpan.Zero;
            var longer = hotTime > item ? hotTime : item;
            return longer > TimeSpan.Zero ? longer : TimeSpan.Zero;
        }
    }
}
