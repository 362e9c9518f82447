/*
 * Turns the rewarded-video callbacks of the ad SDK into lines of the API console. Each of these
 * handlers hands its unit id, and any details it has, to one private method, which puts the
 * event's name in front and logs the result. The callbacks for the SDK's start, for interstitials
 * and for impressions have empty bodies, so they leave no line here.
 */
using System.Runtime.CompilerServices;
using KZMAds;

namespace Zemvora2.DevTools;

/// <summary>Writes the events of rewarded videos to the API console, and lets the others pass.</summary>
sealed class AdEventPrinter : IAdSdkListener
{
    public void OnRewardedVideoLoadedEvent(string adUnitId) => Print(adUnitId);

    public void OnRewardedVideoFailedEvent(string adUnitId, string error) => Print(adUnitId, $", errorMsg: {error}");

    public void OnRewardedVideoExpiredEvent(string adUnitId) => Print(adUnitId);

    public void OnRewardedVideoShownEvent(string adUnitId) => Print(adUnitId);

    public void OnRewardedVideoClickedEvent(string adUnitId) => Print(adUnitId);

    public void OnRewardedVideoFailedToPlayEvent(string adUnitId, string error) =>
        Print(adUnitId, $", errorMsg: {error}");

    public void OnRewardedVideoReceivedRewardEvent(string adUnitId, string label, float amount) =>
        Print(adUnitId, $", label: {label}, amout: {amount}");

    public void OnRewardedVideoClosedEvent(string adUnitId) => Print(adUnitId);

    public void OnRewardedVideoLeavingApplicationEvent(string adUnitId) => Print(adUnitId);

    public void OnSdkInitializedEvent(string adUnitId) { }

    public void OnInterstitialLoadedEvent(string adUnitId) { }

    public void OnInterstitialFailedEvent(string adUnitId, string error) { }

    public void OnInterstitialShownEvent(string adUnitId) { }

    public void OnInterstitialDismissedEvent(string adUnitId) { }

    public void OnInterstitialExpiredEvent(string adUnitId) { }

    public void OnImpressionTrackedEvent(string adUnitId, AdImpression impression) { }

    /// <summary>
    /// The compiler fills eventName with the name of the calling method, so callers leave it out,
    /// and renaming a handler changes the printed text. Details follow the id directly and
    /// therefore bring their own leading comma: a failed load of unit "a" gives
    /// "[OnRewardedVideoFailedEvent] adUnitId: a, errorMsg: …".
    /// </summary>
    static void Print(string adUnitId, string details = "", [CallerMemberName] string eventName = "") =>
        ApiTestEditor.Log($"[{eventName}] adUnitId: {adUnitId}{details}");
}
