using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>Small values that this device keeps for the player and one season of the event. Without a row nothing is kept.</summary>
public sealed class GameEventLocalCacheComponent : GameEventBaseComponent
{
    public const string KEY_REWARD_FX_STATE = "rwd_fx_state";

    bool CanKeep => IsLive && GameEvent is not null;

    /// <summary>How far the reward of this season has come on its way to the player's eyes.</summary>
    public EGameEventRewardFxState RewardFxState
    {
        get => (EGameEventRewardFxState)Get(KEY_REWARD_FX_STATE, 0);
        set => Set(KEY_REWARD_FX_STATE, (int)value);
    }

    public string CacheKey(string key) => $"{ServerModel.Instance.user_profile.id}_{EventId}_{GameEvent?.season}_{key}";

    public bool Has(string key) => CanKeep && PlayerPrefsHelper.HasKey(CacheKey(key));

    public bool Get(string key, bool missing) => Get(key, missing ? 1 : 0) == 1;

    public int Get(string key, int missing) => CanKeep ? PlayerPrefsHelper.GetInt(CacheKey(key), missing) : missing;

    public float Get(string key, float missing) =>
        CanKeep ? PlayerPrefsHelper.GetFloat(CacheKey(key), missing) : missing;

    public string Get(string key, string missing) =>
        CanKeep ? PlayerPrefsHelper.GetString(CacheKey(key), missing) : missing;

    public void Set(string key, bool value) => Set(key, value ? 1 : 0);

    public void Set(string key, int value)
    {
        if (CanKeep)
            PlayerPrefsHelper.SetInt(CacheKey(key), value);
    }

    public void Set(string key, float value)
    {
        if (CanKeep)
            PlayerPrefsHelper.SetFloat(CacheKey(key), value);
    }

    public void Set(string key, string value)
    {
        if (CanKeep)
            PlayerPrefsHelper.SetString(CacheKey(key), value);
    }

    public void Delete(string key)
    {
        if (CanKeep)
            PlayerPrefsHelper.DeleteKey(CacheKey(key));
    }
}

/// <summary>Whether the reward popup of a contest was shown in this season.</summary>
public enum EGameEventRewardFxState
{
    None,
    NotSeenYet,
    Showed,
}
