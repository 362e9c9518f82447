/*
 * Keeps one attribution SDK behind static methods that forward to a singleton. Initialize passes
 * the SDK a configuration with onInitFinished as its listener, and that method records the
 * outcome. Until a start has succeeded, SetRegisteredTime and ChangeUserId do nothing and don't
 * keep their ids for later.
 */
using Zemvora2.StandIns;

namespace Zemvora2;

/// <summary>Starts the install-attribution SDK, and tells it who is playing once it runs.</summary>
public sealed class AttributionHelper
{
    Action<bool>? _callback;
    bool _initialized;

    public IAttributionSdk Sdk { get; set; } = new LocalAttributionSdk();

    public static AttributionHelper Instance => SingletonController.Get<AttributionHelper>();

    public static void Initialize(string appKey, bool test, Action<bool>? callback) =>
        Instance._Initialze(appKey, null, test, callback);

    /// <summary>After a start that succeeded it does nothing, and the callback isn't called.</summary>
    public static void Initialize(string appKey, string? userId, bool test, Action<bool>? callback) =>
        Instance._Initialze(appKey, userId, test, callback);

    public static void SetRegisteredTime(string userId, string timeStamp)
    {
        if (Instance._initialized)
            Instance.Sdk.AddExtraUserId($"{userId}_{timeStamp}");
    }

    public static void ChangeUserId(string userId)
    {
        if (Instance._initialized)
            Instance.Sdk.ChangeUserId(userId);
    }

    void _Initialze(string appKey, string? userId, bool test, Action<bool>? callback)
    {
        if (_initialized)
            return;
        _callback = callback;
        Sdk.Initialize(appKey, new(userId, test, onInitFinished));
    }

    public void onInitFinished(bool success)
    {
        // A failed start leaves this false, so Initialize can be tried again.
        _initialized = success;
        // Cleared before the call, so that a callback which starts the SDK again can store a new
        // one without losing it.
        var callback = _callback;
        _callback = null;
        callback?.Invoke(success);
    }
}
