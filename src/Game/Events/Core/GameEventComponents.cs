using System.Globalization;
using KZMComponent;
using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>A part of an event's machine.</summary>
public abstract class GameEventBaseComponent : Component
{
    protected BaseGameEventMachine Machine => (BaseGameEventMachine)componentSystem!;

    public EGameEventId EventId => Machine.gameEventId;

    /// <summary>The event's run; none when there was none yet.</summary>
    public GameEvent? GameEvent => Machine.gameEvent;

    /// <summary>How the event stands in the server's sets.</summary>
    protected string ServerKey => EventId.ConvertToStrId();

    /// <summary>The player's entry in a contest; it may be of an earlier season.</summary>
    public ServerDatas.ContestInfo? ContestInfo => ServerModel.Instance.contest_info_set.GetValueOrDefault(ServerKey);
}

/// <summary>Small values that this device keeps for the player and one season of the event. Without a run nothing is kept.</summary>
public sealed class GameEventLocalCacheComponent : GameEventBaseComponent
{
    string? CacheKey(string key) =>
        GameEvent is { } row
            ? string.Create(
                CultureInfo.InvariantCulture,
                $"{ServerModel.Instance.user_profile.id}_{EventId}_{row.season}_{key}"
            )
            : null;

    public int Get(string key, int missing) =>
        CacheKey(key) is { } own ? PlayerPrefsHelper.GetInt(own, missing) : missing;

    public string Get(string key, string missing) =>
        CacheKey(key) is { } own ? PlayerPrefsHelper.GetString(own, missing) : missing;

    public void Set(string key, int value)
    {
        if (CacheKey(key) is { } own)
            PlayerPrefsHelper.SetInt(own, value);
    }

    public void Set(string key, string value)
    {
        if (CacheKey(key) is { } own)
            PlayerPrefsHelper.SetString(own, value);
    }
}

/// <summary>Whether the player takes part in a contest.</summary>
public sealed class GameEventJoinComponent : GameEventBaseComponent
{
    public bool IsJoined => GameEvent is { } row && ContestInfo is { } entry && entry.season.ToInt() == row.season;
}

/// <summary>Says whether a reward for coming today waits, and under which reason.</summary>
public sealed class GameEventAttendanceComponent(Func<bool> hasReward, string rewardReason = "")
    : GameEventBaseComponent
{
    public bool HasAttandanceReward => hasReward();
    public string RewardReason => rewardReason;
}

/// <summary>Asks for the event's own state when the player comes to the map.</summary>
public sealed class GameEventCustomInfoComponent(Action<List<JsonNode>> onGetInfoBatch) : GameEventBaseComponent
{
    public void OnGetInfoBatch(List<JsonNode> batch) => onGetInfoBatch(batch);
}

/// <summary>Says whether something in the event waits for the player.</summary>
public sealed class GameEventEmphasisComponent(Func<bool> condition) : GameEventBaseComponent
{
    public bool HasEmphasisCondition => condition();
}

/// <summary>For offers that can be bought once a season.</summary>
public sealed class GameEventSeasonDataComponent : GameEventBaseComponent
{
    public bool CheckPurchasable =>
        !ServerModel.Instance.event_info_set.TryGetValue(ServerKey, out var bought)
        || bought.season.ToInt() != GameEvent?.season;
}
