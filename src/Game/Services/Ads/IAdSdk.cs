/*
 * Separates the game from the ad SDK: commands go out through IAdSdk, and their outcome comes back
 * later through IAdSdkListener, which KZMAdMediation implements. Initialize comes first and is
 * answered by OnSdkInitializedEvent; after that an advert is requested, reported as loaded or
 * failed, and shown. The records carry the settings for the start and the facts about a seen
 * advert.
 */
namespace KZMAds;

/// <summary>What the game needs of an ad-mediation SDK. Requests and shows may throw.</summary>
public interface IAdSdk
{
    IAdSdkListener? Listener { get; set; }
    bool IsInitialized { get; }

    void Initialize(AdSdkConfiguration configuration);
    void LoadRewardedVideoPlugins(IReadOnlyList<string> adUnitIds);
    void LoadInterstitialPlugins(IReadOnlyList<string> adUnitIds);

    /// <summary>
    /// Returns nothing: success or failure arrives as OnRewardedVideoLoadedEvent or
    /// OnRewardedVideoFailedEvent, unless the call itself throws.
    /// </summary>
    void RequestRewardedVideo(string adUnitId);
    /// <summary>
    /// A loaded video can expire, so an earlier loaded event is no proof that one is still there.
    /// </summary>
    bool HasRewardedVideo(string adUnitId);
    void ShowRewardedVideo(string adUnitId);

    void RequestInterstitialAd(string adUnitId);
    bool IsInterstitialReady(string adUnitId);
    void ShowInterstitialAd(string adUnitId);
}

/// <summary>The SDK's events, on the main thread.</summary>
public interface IAdSdkListener
{
    void OnSdkInitializedEvent(string adUnitId);

    void OnRewardedVideoLoadedEvent(string adUnitId);
    void OnRewardedVideoFailedEvent(string adUnitId, string error);
    void OnRewardedVideoExpiredEvent(string adUnitId);
    void OnRewardedVideoShownEvent(string adUnitId);
    void OnRewardedVideoClickedEvent(string adUnitId);
    void OnRewardedVideoFailedToPlayEvent(string adUnitId, string error);
    /// <summary>
    /// This event, not the shown one, makes KZMAdMediation mark the video as SHOWN, upon which
    /// AdsManager asks the server for the reward. The label and amount are not used there.
    /// </summary>
    void OnRewardedVideoReceivedRewardEvent(string adUnitId, string label, float amount);
    /// <summary>
    /// Comes with or without a reward before it, so closing alone does not mean that the video was
    /// watched.
    /// </summary>
    void OnRewardedVideoClosedEvent(string adUnitId);
    void OnRewardedVideoLeavingApplicationEvent(string adUnitId);

    void OnInterstitialLoadedEvent(string adUnitId);
    void OnInterstitialFailedEvent(string adUnitId, string error);
    /// <summary>
    /// Interstitials have no reward event; KZMAdMediation takes this one as proof that the advert
    /// was seen.
    /// </summary>
    void OnInterstitialShownEvent(string adUnitId);
    void OnInterstitialDismissedEvent(string adUnitId);
    void OnInterstitialExpiredEvent(string adUnitId);

    void OnImpressionTrackedEvent(string adUnitId, AdImpression impression);
}

public sealed record AdSdkConfiguration(
    string AdUnitId,
    bool IsLogging,
    bool AllowLegitimateInterest,
    IReadOnlyList<MediatedNetwork> MediatedNetworks
);

/// <summary>
/// Record equality compares the dictionary by reference, so two networks with equal settings in
/// separate dictionaries are not equal.
/// </summary>
public sealed record MediatedNetwork(string Name, IReadOnlyDictionary<string, string> Configuration);

/// <summary>What the SDK knows of an advert that was seen.</summary>
public sealed record AdImpression
{
    public string? AdUnitId { get; init; }
    public string? AdUnitName { get; init; }
    public string? AdUnitFormat { get; init; }
    public string? ImpressionId { get; init; }
    public string? Currency { get; init; }
    /// <summary>
    /// Null means that no revenue is known, which differs from a revenue of 0.
    /// </summary>
    public double? PublisherRevenue { get; init; }
    public string? AdGroupId { get; init; }
    public string? AdGroupName { get; init; }
    public string? AdGroupType { get; init; }
    public int? AdGroupPriority { get; init; }
    public string? Country { get; init; }
    public string? Precision { get; init; }
    public string? NetworkName { get; init; }
    public string? NetworkPlacementId { get; init; }
    public string? Json { get; init; }
}
