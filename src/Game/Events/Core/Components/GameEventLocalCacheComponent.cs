using System.Globalization;
using Zemvora2;

namespace KZMGameEventMachine;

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
