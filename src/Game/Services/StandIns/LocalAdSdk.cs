/*
 * Runs the whole course of an advert locally, so that the code behind IAdSdkListener works without
 * a network. A request puts the ad unit into a set and reports it as loaded; showing takes it out
 * again, plays the clip and reports it as shown, and the clip's end decides the closing events.
 * Load events are raised inside the request itself, so Listener must be set before.
 */
using KZMAds;

namespace Zemvora2.StandIns;

/// <summary>Adverts without a network: every request loads at once, and what shows is an <see cref="AdvertClip"/>.</summary>
public sealed class LocalAdSdk : IAdSdk
{
    public sealed record Reward(string Label, int Amount);

    /// <summary>
    /// The same reward is listed for a loaded video and paid out after it, for every ad unit.
    /// </summary>
    static readonly Reward _reward = new("reward", 1);

    readonly HashSet<string> _videos = [];
    readonly HashSet<string> _interstitials = [];

    public IAdSdkListener? Listener { get; set; }
    public bool IsInitialized { get; private set; }

    /// <summary>Whether the rules on consent apply where the player is; this SDK can't tell.</summary>
    public bool? IsGdprApplicable { get; set; }
    public bool IsConsentDialogReady { get; private set; }

    public void LoadConsentDialog() => IsConsentDialogReady = true;

    public void ShowConsentDialog()
    {
        // One load is good for one showing; the dialog has to be loaded again for the next.
        IsConsentDialogReady = false;
        SimplePopup.Alert<SystemPopupManager>("Consent", "These adverts collect no data.");
    }

    public void Initialize(AdSdkConfiguration configuration)
    {
        // Set before the event, so a listener that asks finds the SDK ready.
        IsInitialized = true;
        Listener?.OnSdkInitializedEvent(configuration.AdUnitId);
    }

    // The clip needs no network's plug-in.
    public void LoadRewardedVideoPlugins(IReadOnlyList<string> adUnitIds) { }

    public void LoadInterstitialPlugins(IReadOnlyList<string> adUnitIds) { }

    public void RequestRewardedVideo(string adUnitId)
    {
        // Added before the event, so a listener may show the video from inside it. Two requests
        // for one ad unit still allow only one showing.
        _videos.Add(adUnitId);
        Listener?.OnRewardedVideoLoadedEvent(adUnitId);
    }

    public bool HasRewardedVideo(string adUnitId) => _videos.Contains(adUnitId);

    public IReadOnlyList<Reward> GetAvailableRewards(string adUnitId) => HasRewardedVideo(adUnitId) ? [_reward] : [];

    public void ShowRewardedVideo(string adUnitId)
    {
        // Remove both checks that the video is loaded and uses it up, so a second showing needs a
        // new request.
        if (!_videos.Remove(adUnitId))
            throw new InvalidOperationException($"No video is loaded for {adUnitId}");
        // The clip ends in a later frame or on a button, never inside Play, so the shown and
        // impression events come before those of its end.
        AdvertClip.Play(isRewarded: true, end => OnVideoEnded(adUnitId, end));
        Listener?.OnRewardedVideoShownEvent(adUnitId);
        TrackImpression(adUnitId, "Rewarded Video");
    }

    void OnVideoEnded(string adUnitId, AdvertClip.End end)
    {
        if (end == AdvertClip.End.Failed)
        {
            Listener?.OnRewardedVideoFailedToPlayEvent(adUnitId, "The clip was made to fail");
            return;
        }
        // A watched clip gives the reward first and then the closed event; one closed early gives
        // only the closed event. A failed one has returned above with neither.
        if (end == AdvertClip.End.Watched)
            Listener?.OnRewardedVideoReceivedRewardEvent(adUnitId, _reward.Label, _reward.Amount);
        Listener?.OnRewardedVideoClosedEvent(adUnitId);
    }

    public void RequestInterstitialAd(string adUnitId)
    {
        _interstitials.Add(adUnitId);
        Listener?.OnInterstitialLoadedEvent(adUnitId);
    }

    public bool IsInterstitialReady(string adUnitId) => _interstitials.Contains(adUnitId);

    public void ShowInterstitialAd(string adUnitId)
    {
        if (!_interstitials.Remove(adUnitId))
            throw new InvalidOperationException($"No interstitial is loaded for {adUnitId}");
        AdvertClip.Play(isRewarded: false, end => OnInterstitialEnded(adUnitId, end));
        Listener?.OnInterstitialShownEvent(adUnitId);
        TrackImpression(adUnitId, "Fullscreen");
    }

    void OnInterstitialEnded(string adUnitId, AdvertClip.End end)
    {
        // With no reward at stake, a clip watched to the end and one closed early are both
        // reported as dismissed.
        if (end == AdvertClip.End.Failed)
            Listener?.OnInterstitialFailedEvent(adUnitId, "The clip was made to fail");
        else
            Listener?.OnInterstitialDismissedEvent(adUnitId);
    }

    void TrackImpression(string adUnitId, string format) =>
        Listener?.OnImpressionTrackedEvent(
            adUnitId,
            new()
            {
                AdUnitId = adUnitId,
                AdUnitName = adUnitId,
                AdUnitFormat = format,
                AdGroupName = "house",
                NetworkName = "local",
            }
        );
}
