/*
 * Turns the SDK's events into a status, log entries and an end for the advert that is being shown.
 * Handlers set the status on _video or _interstitial and then schedule the end, which runs
 * EndSeconds later through DelayRequestRewardVideo or DelayRequestInterstitial. Videos and
 * interstitials differ in what counts: a video needs the reward event, an interstitial only has to
 * appear.
 */
using System.Runtime.CompilerServices;

namespace KZMAds;

// What the SDK's events mean for the advert on screen.
public abstract partial class KZMAdMediation : IAdSdkListener
{
    /// <summary>Between an event and the end that it brings.</summary>
    const double EndSeconds = 0.1;

    public void OnSdkInitializedEvent(string adUnitId)
    {
        LogEvent(adUnitId);
        _initialized = true;
    }

    public virtual void OnRewardedVideoLoadedEvent(string adUnitId) => LogEvent(adUnitId);

    public virtual void OnRewardedVideoFailedEvent(string adUnitId, string error)
    {
        LogEvent(adUnitId, error);
        SendFailure(EAdsType.REWARD_VIDEO, EFailReason.LOAD_FAILED);
        // Only when somebody waits for a video is the failure also treated as a close, which ends
        // the wait and logs CLOSED as well. Otherwise the failure is only reported.
        if (_video is not null)
            OnRewardedVideoClosedEvent(adUnitId);
    }

    public virtual void OnRewardedVideoExpiredEvent(string adUnitId) => LogEvent(adUnitId);

    public virtual void OnRewardedVideoShownEvent(string adUnitId) => LogEvent(adUnitId);

    public virtual void OnRewardedVideoClickedEvent(string adUnitId) => LogEvent(adUnitId);

    public virtual void OnRewardedVideoFailedToPlayEvent(string adUnitId, string error)
    {
        LogEvent(adUnitId, error);
        SendFailure(EAdsType.REWARD_VIDEO, EFailReason.PLAY_FAILED);
        EndVideoSoon();
    }

    public virtual void OnRewardedVideoReceivedRewardEvent(string adUnitId, string label, float amount)
    {
        LogEvent(adUnitId);
        // Marks the video without ending it; the end follows from the close event. Without a
        // current video nothing is marked, but the reward is still logged.
        _video?.Status = EAdStatus.SHOWN;
        SendLogToServerV2(EAdsType.REWARD_VIDEO, _placementId, ELogStateV2.REWARDED);
    }

    public virtual void OnRewardedVideoClosedEvent(string adUnitId)
    {
        LogEvent(adUnitId);
        EndVideoSoon();
        SendLogToServerV2(EAdsType.REWARD_VIDEO, _placementId, ELogStateV2.CLOSED);
    }

    public virtual void OnRewardedVideoLeavingApplicationEvent(string adUnitId) => LogEvent(adUnitId);

    public virtual void OnInterstitialLoadedEvent(string adUnitId)
    {
        LogEvent(adUnitId);
        _interstitialLoaded = true;
    }

    public virtual void OnInterstitialFailedEvent(string adUnitId, string error)
    {
        LogEvent(adUnitId, error);
        SendFailure(EAdsType.INTERSTITIAL, EFailReason.LOAD_FAILED);
        // Unlike the video's handler, this schedules an end even when no interstitial is waiting,
        // so null may be passed on.
        EndInterstitialSoon();
    }

    /// <summary>An interstitial counts as soon as it shows; whoever asked for it goes on behind it.</summary>
    public virtual void OnInterstitialShownEvent(string adUnitId)
    {
        LogEvent(adUnitId);
        CountInterstitial(ELogStateV2.CLOSED);
    }

    public virtual void OnInterstitialDismissedEvent(string adUnitId)
    {
        LogEvent(adUnitId);
        CountInterstitial(ELogStateV2.REWARDED);
    }

    public virtual void OnInterstitialExpiredEvent(string adUnitId)
    {
        LogEvent(adUnitId);
        EndInterstitialSoon();
    }

    public virtual void OnImpressionTrackedEvent(string adUnitId, AdImpression impression)
    {
        LogEvent(adUnitId);
        // One field serves both kinds of advert, and each impression replaces the one before.
        _impressionData = impression;
    }

    /// <summary>
    /// Runs at the showing and again at the dismissal, and by then the advert may be gone, hence
    /// the null check. The state chooses only the log entry: CLOSED for the showing, REWARDED for
    /// the dismissal.
    /// </summary>
    void CountInterstitial(ELogStateV2 state)
    {
        // The loaded advert is used up once it shows, so another must load before this is true
        // again.
        _interstitialLoaded = false;
        _interstitial?.Status = EAdStatus.SHOWN;
        SendLogToServerV2(EAdsType.INTERSTITIAL, _interstitialPlacementId, state);
        EndInterstitialSoon();
    }

    void EndVideoSoon()
    {
        // Taken now, not when the delay is over, so that the end applies to the video this event
        // found, even if _video has changed by then. One video can be ended twice, as when a close
        // follows a failure to play.
        var video = _video;
        DelayedCall(EndSeconds, () => DelayRequestRewardVideo(video));
    }

    void EndInterstitialSoon()
    {
        var interstitial = _interstitial;
        DelayedCall(EndSeconds, () => DelayRequestInterstitial(interstitial));
    }

    /// <summary>
    /// The compiler fills in the calling method's name, so handlers must call this directly;
    /// through a helper, the log would show the helper's name. TrimEnd removes the space left by an
    /// empty error.
    /// </summary>
    void LogEvent(string adUnitId, string error = "", [CallerMemberName] string name = "") =>
        Log($"{name}: {adUnitId} {error}".TrimEnd());
}
