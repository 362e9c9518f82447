/*
 * Runs an advert from SDK start to the report of its end. Initialize registers the listener,
 * starts the SDK and leaves a coroutine to load the plug-ins and make the first forced requests.
 * After that RequestRewardedVideo and RequestInterstitialAd load, limited by a counter that a
 * forced request or a show resets. A show puts a new Showing into _video or _interstitial and
 * mutes the sound; the two DelayRequest methods compare that object with the field, give the sound
 * back, request the next advert and run the caller's callback. Initialize has to come first, since
 * requests and shows are refused until IsInitialized is true.
 */
using KzmGameService;

namespace KZMAds;

/// <summary>
/// Wraps the ad SDK: keeps one video and one interstitial loaded, shows them and reports how they ended. What it needs of the game
/// comes through its abstract members.
/// </summary>
public abstract partial class KZMAdMediation(IAdSdk sdk)
{
    public enum EAdsType
    {
        UNKNOWN,
        REWARD_VIDEO,
        INTERSTITIAL,
    }

    /// <summary>How a show ended. UNKNOWN: closed without a reward.</summary>
    public enum EAdStatus
    {
        UNKNOWN,
        NO_INITIALIZED,
        NO_LOADED,
        ALREADY_PLAYED,
        SHOWN,
    }

    /// <summary>An advert on screen. Each kind has its own, so that trouble with one never ends the other.</summary>
    sealed class Showing(Action<EAdStatus>? closeCallBack)
    {
        /// <summary>
        /// Starts as UNKNOWN, so an end that sets nothing reports a close without a reward. It has
        /// to be set before Close, which passes on the value of that moment.
        /// </summary>
        public EAdStatus Status { get; set; }

        public void Close() => closeCallBack?.Invoke(Status);
    }

    /// <summary>Load requests between two forced ones.</summary>
    public const int REWARD_VIDEO_REQUEST_COUNT_MAX = 3;
    public const int INTERSTITIAL_REQUEST_CONT_MAX = 3;

    /// <summary>In the records of what belongs to no placement.</summary>
    const int NoPlacement = -1;
    /// <summary>
    /// The pause between loading the plug-ins and the first requests.
    /// </summary>
    const double FirstRequestSeconds = 1;

    /// <summary>
    /// Null while no video is on screen. Ends are matched by reference, so two shows with the same
    /// callback still count as different.
    /// </summary>
    Showing? _video;
    Showing? _interstitial;
    /// <summary>
    /// Not enough alone: IsInitialized also asks the SDK for its own flag. Initialize clears this
    /// one and does not set it.
    /// </summary>
    bool _initialized;
    /// <summary>
    /// Initialize leaves this as it is, so a repeated start does not subscribe the log handler
    /// twice.
    /// </summary>
    bool _callbackInitialized;
    int _rewardVideoRequestCount;
    int _interstitialRequestCount;
    /// <summary>
    /// Has to hold together with the SDK's own readiness before an interstitial counts as loaded.
    /// </summary>
    bool _interstitialLoaded;

    protected int _placementId;
    protected int _interstitialPlacementId;

    // --- what the game provides ----------------------------------------------

    protected abstract bool GetLogUsable();
    protected abstract bool IsOnline();
    public abstract int GetAdTier();
    protected abstract DateTime GetServerTime();
    protected abstract void SetMuteSoundState();
    protected abstract void ReturnToPrevSoundState();

    /// <summary>With isBatch nothing is sent, and the result is the entry for a batch.</summary>
    public abstract JsonNode SendLogToServer(string message, bool isBatch = false);
    public abstract JsonNode SendLogToServerV2(
        EAdsType adsType,
        int placement,
        ELogStateV2 state,
        bool isBatch = false
    );
    /// <summary>
    /// An empty id leaves the plug-ins of this kind unloaded; when both ids are empty, the SDK is
    /// not started.
    /// </summary>
    protected abstract string GetRewardVideoUnitId();
    protected abstract string GetInterstitialAdUnitId();
    public abstract int GetInterstitialDelaySec();
    /// <summary>
    /// With zero or less the interstitial is shown within the call to ShowInterstitial itself.
    /// </summary>
    protected abstract int GetInterstitialLoadingDelaySec();
    protected abstract void ShowLoading();
    protected abstract void HideLoading();

    // --- start ---------------------------------------------------------------

    public bool IsInitialized() => _initialized && sdk.IsInitialized;

    public virtual void Initialize()
    {
        if (IsInitialized())
        {
            Log("Initialize: the SDK runs already.");
            return;
        }
        _initialized = false;
        _interstitialLoaded = false;
        _rewardVideoRequestCount = 0;
        _interstitialRequestCount = 0;
        // The listener has to be in place before the SDK starts, or events raised during the start
        // would be lost.
        InitSdkCallback();
        InitializeSdk();
    }

    protected virtual void InitSdkCallback()
    {
        if (_callbackInitialized)
            return;
        _callbackInitialized = true;
        sdk.Listener = this;
        // Only a debugger reads what is passed on.
        if (System.Diagnostics.Debugger.IsAttached)
            Engine.Log.Written += OnLogMessageReceived;
    }

    void InitializeSdk()
    {
        // One id is enough to start the SDK, and the video's goes first. LoadPlugins later treats
        // each kind on its own.
        var unit = GetRewardVideoUnitId() is { Length: > 0 } video ? video : GetInterstitialAdUnitId();
        if (unit.Length == 0)
        {
            Log("InitializeSdk: there is no ad unit.");
            return;
        }
        var network = new MediatedNetwork(
            "AdMob",
            new Dictionary<string, string> { ["contentUrl"] = ApiSpec.ServerUrl }
        );
        sdk.Initialize(new(unit, IsLogging: !KzmBuildSettings.IsService, AllowLegitimateInterest: true, [network]));
        StepRunner.Start(LoadPlugins());
    }

    IEnumerator LoadPlugins()
    {
        // Looks again at each step until the SDK reports that it runs, since plug-ins are loaded
        // only after that.
        while (!sdk.IsInitialized)
            yield return null;
        if (GetRewardVideoUnitId() is { Length: > 0 } video)
        {
            Engine.Log.Info($"[KZMAdMediation] Loading the video plug-ins of {video}");
            sdk.LoadRewardedVideoPlugins([video]);
        }
        if (GetInterstitialAdUnitId() is { Length: > 0 } interstitial)
        {
            Engine.Log.Info($"[KZMAdMediation] Loading the interstitial plug-ins of {interstitial}");
            sdk.LoadInterstitialPlugins([interstitial]);
        }
        yield return Wait.RealSeconds(FirstRequestSeconds);
        // Forced, so the counters start afresh whatever was requested during the wait.
        RequestAds(force: true);
    }

    // --- loading -------------------------------------------------------------

    public bool IsRewardVideoLoaded() => IsOnline() && IsInitialized() && sdk.HasRewardedVideo(GetRewardVideoUnitId());

    /// <summary>
    /// Offline this is false even for an advert that the SDK holds ready.
    /// </summary>
    public bool IsInterstitalLoaded()
    {
        var isReady = _interstitialLoaded && sdk.IsInterstitialReady(GetInterstitialAdUnitId());
        return IsOnline() && IsInitialized() && isReady;
    }

    public void RequestAds(bool force)
    {
        RequestRewardedVideo(force);
        RequestInterstitialAd(force);
    }

    public void CheckRewardVideoLoaded(bool force)
    {
        // Unlike a direct request, this stays silent before the start instead of writing a log
        // line.
        if (IsInitialized())
            RequestRewardedVideo(force);
    }

    public virtual void RequestRewardedVideo(bool force)
    {
        if (!IsRequestDue(nameof(RequestRewardedVideo), IsRewardVideoLoaded()))
            return;
        // A forced request sets the counter to 0 and then counts itself as 1. Unforced ones may
        // follow as 2 and 3; the next finds 3 and is dropped until a forced request or a show
        // resets the counter. The limit keeps repeated failures from requesting without end.
        if (force)
            _rewardVideoRequestCount = 0;
        if (_rewardVideoRequestCount >= REWARD_VIDEO_REQUEST_COUNT_MAX)
            return;
        _rewardVideoRequestCount++;
        Log($"RequestRewardedVideo: request {_rewardVideoRequestCount}.");
        // LOADED is recorded as the request goes out, before the SDK has answered.
        SendLogToServerV2(EAdsType.REWARD_VIDEO, NoPlacement, ELogStateV2.LOADED);
        TryCall(() => sdk.RequestRewardedVideo(GetRewardVideoUnitId()));
    }

    public void RequestInterstitialAd(bool force)
    {
        if (!IsRequestDue(nameof(RequestInterstitialAd), IsInterstitalLoaded()))
            return;
        if (force)
            _interstitialRequestCount = 0;
        if (_interstitialRequestCount >= INTERSTITIAL_REQUEST_CONT_MAX)
        {
            Log("RequestInterstitialAd: the request fill count is full.");
            return;
        }
        _interstitialRequestCount++;
        Log($"RequestInterstitialAd: request {_interstitialRequestCount}.");
        SendLogToServerV2(EAdsType.INTERSTITIAL, NoPlacement, ELogStateV2.LOADED);
        // The result is ignored: a call that throws is logged by TryCall and still uses up one of
        // the counted requests.
        TryCall(() => sdk.RequestInterstitialAd(GetInterstitialAdUnitId()));
    }

    /// <summary>
    /// The caller works out isLoaded first; this adds the check of the SDK and logs which of the
    /// two stood in the way.
    /// </summary>
    bool IsRequestDue(string request, bool isLoaded)
    {
        if (!IsInitialized())
            Log($"{request}: the SDK is not initialised.");
        else if (isLoaded)
            Log($"{request}: one is loaded already.");
        return IsInitialized() && !isLoaded;
    }

    // --- showing -------------------------------------------------------------

    /// <summary>Whoever waits for an advert will not hear of its end.</summary>
    public void InitCallBack()
    {
        // An end that still carries the old Showing no longer matches the field, so its callback
        // is not run.
        _video = null;
        _interstitial = null;
    }

    /// <summary>True when the SDK was asked to play.</summary>
    public bool ShowRewardVideo(int placement, Action<EAdStatus>? closeCallBack)
    {
        // Drops an earlier video even if this call then fails; its callback will not run.
        _video = null;
        if (!IsInitialized())
        {
            Log("ShowRewardVideo: the SDK is not initialised.");
            closeCallBack?.Invoke(EAdStatus.NO_INITIALIZED);
            return false;
        }
        // Asks the SDK directly instead of IsRewardVideoLoaded, so a loaded video can also be
        // shown offline.
        if (!sdk.HasRewardedVideo(GetRewardVideoUnitId()))
        {
            Log("ShowRewardVideo: no video is loaded.");
            // Forced, because the counter may already be at its limit and the player is waiting
            // for a video now.
            RequestRewardedVideo(force: true);
            closeCallBack?.Invoke(EAdStatus.NO_LOADED);
            return false;
        }
        Log($"ShowRewardVideo: placement {placement}.");
        SetMuteSoundState();
        // Kept in a local as well, because the field may be cleared or replaced before the SDK
        // call returns.
        var video = _video = new(closeCallBack);
        _rewardVideoRequestCount = 0;
        SendLogToServerV2(EAdsType.REWARD_VIDEO, placement, ELogStateV2.STARTED);
        if (!TryCall(() => sdk.ShowRewardedVideo(GetRewardVideoUnitId())))
        {
            // The status goes in before the end is run, because that end calls the callback.
            video.Status = EAdStatus.NO_LOADED;
            DelayRequestRewardVideo(video);
        }
        // Also reached when the SDK threw; the callback has then already run with NO_LOADED.
        return true;
    }

    public void ShowInterstitial(int placement, Action<EAdStatus>? closeCallBack)
    {
        _interstitial = null;
        if (!IsInitialized())
        {
            closeCallBack?.Invoke(EAdStatus.NO_INITIALIZED);
            return;
        }
        if (!IsInterstitalLoaded())
        {
            Log("ShowInterstitial: none is loaded.");
            RequestInterstitialAd(force: true);
            closeCallBack?.Invoke(EAdStatus.NO_LOADED);
            return;
        }
        SetMuteSoundState();
        var interstitial = _interstitial = new(closeCallBack);
        _interstitialRequestCount = 0;
        // The Showing travels with the delayed call, so a failure then ends this show and not a
        // later one.
        DelayedCall(GetInterstitialLoadingDelaySec(), () => _ShowInterstitialAd(placement, interstitial));
    }

    void _ShowInterstitialAd(int placement, Showing interstitial)
    {
        SendLogToServerV2(EAdsType.INTERSTITIAL, placement, ELogStateV2.STARTED);
        if (TryCall(() => sdk.ShowInterstitialAd(GetInterstitialAdUnitId())))
            return;
        interstitial.Status = EAdStatus.NO_LOADED;
        DelayRequestInterstitial(interstitial);
    }

    /// <summary>The end of a video. It runs once, however many events report it.</summary>
    void DelayRequestRewardVideo(Showing? video)
    {
        // A second report of the same video finds the field cleared and stops here. Null passes
        // while no video is on screen, and then only restores the sound and requests the next.
        if (video != _video)
            return;
        // Cleared first, since GiveBackToGame looks at the field. Close comes last, because its
        // callback may start another show, which clearing the field afterwards would wipe out.
        _video = null;
        GiveBackToGame();
        RequestRewardedVideo(force: false);
        video?.Close();
    }

    /// <summary>The end of an interstitial, or of an attempt to load one.</summary>
    void DelayRequestInterstitial(Showing? interstitial)
    {
        // Null stands for a failed load: nobody is called back, and only the next request follows.
        if (interstitial is not null && interstitial == _interstitial)
        {
            _interstitial = null;
            GiveBackToGame();
            interstitial.Close();
        }
        // Unforced, so a chain of failing loads stops at the request limit.
        RequestInterstitialAd(force: false);
    }

    void GiveBackToGame()
    {
        HideLoading();
        // The sound stays muted while an advert of the other kind is still on screen.
        if (_video is null && _interstitial is null)
            ReturnToPrevSoundState();
    }

    /// <summary>
    /// Keeps exceptions of the SDK away from the game; false tells a show to end itself.
    /// </summary>
    static bool TryCall(Action call)
    {
        try
        {
            call();
            return true;
        }
        catch (Exception error)
        {
            Engine.Log.Exception(error, "The ad SDK failed");
            return false;
        }
    }

    /// <summary>In real time, since play stands still behind an advert.</summary>
    static void DelayedCall(double seconds, Action callback)
    {
        if (seconds <= 0)
            callback();
        else
            StepRunner.Start(Later());

        IEnumerator Later()
        {
            yield return Wait.RealSeconds(seconds);
            callback();
        }
    }
}
