/*
 * Reads unit ids and keys from a settings file, starts the ad SDK with them and describes two
 * console tabs, one for rewarded videos and one for interstitials. A press on a tab's button first
 * checks that the SDK is initialized, then takes the unit id from the open tab's input and passes
 * it to a request or show method. What the SDK answers arrives through its listener. Until the
 * object is destroyed, the app's log is copied to the console too.
 */
using KZMAds;
using Zemvora2.StandIns;

namespace Zemvora2.DevTools;

/// <summary>Tries the ad SDK by hand, apart from the game's ad manager, in two tabs of the API console.</summary>
public sealed class Test : Behaviour
{
    const string UnitKey = "ad_unit_id",
        LoadAction = "광고 로드하기",
        ShowAction = "광고 보기";

    /// <summary>
    /// Read while the component is constructed, before OnCreate, so a missing file throws there.
    /// </summary>
    readonly JsonNode _settings = JsonNode.Parse(
        File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "settings", "AdTest.json"))
    );

    public LocalAdSdk Sdk { get; set; } = new();

    string[] VideoUnits => [.. _settings["rewardedVideoAdUnits"].Items.Select(unit => unit.Value)];
    string[] InterstitialUnits => [.. _settings["interstitialAdUnits"].Items.Select(unit => unit.Value)];

    public static void Build() => new SceneObject(nameof(Test)).Add<Test>();

    /// <summary>Asks for consent where the rules apply, or may. The scene doesn't do so by itself.</summary>
    public IEnumerator InitializeGDPR(Action callback)
    {
        if (Sdk.IsGdprApplicable != false)
        {
            Sdk.LoadConsentDialog();
            // The callback is held back until the dialog has loaded, because it can't be shown
            // earlier.
            yield return Wait.For(() => Sdk.IsConsentDialogReady);
            Sdk.ShowConsentDialog();
        }
        callback();
    }

    protected override void OnCreate()
    {
        // The listener is set before the SDK starts, so that events raised during the start reach
        // it too.
        Sdk.Listener = new AdEventPrinter();
        Log.Written += OnLogWritten;
        InitializeSdk(VideoUnits.FirstOrDefault(""));
        DescribeTab("리워드 비디오", VideoUnits, Sdk.RequestRewardedVideo, ShowVideo);
        DescribeTab("인터스티셜", InterstitialUnits, Sdk.RequestInterstitialAd, ShowInterstitial);
        ApiTestEditor.UpdateUI();
    }

    /// <summary>
    /// OnCreate added this handler to a static event, which would keep calling it after the object
    /// is gone.
    /// </summary>
    protected override void OnDestroy() => Log.Written -= OnLogWritten;

    // The log is written from any thread.
    static void OnLogWritten(LogLevel level, string message, string stackTrace) =>
        MainThread.Post(() =>
            ApiTestEditor.Log($"[{level}]condition: {OrNull(message)}\nstacktrace:{OrNull(stackTrace)}\n")
        );

    static string OrNull(string? text) => string.IsNullOrEmpty(text) ? "null" : text;

    void InitializeSdk(string adUnitId)
    {
        Dictionary<string, string> first = new() { ["sdkKey"] = _settings["sdkKey"].Value };
        Dictionary<string, string> second = new()
        {
            ["appid"] = _settings["appId"].Value,
            ["contentUrl"] = _settings["contentUrl"].Value,
            ["testDevices"] = _settings["testDeviceId"].Value,
        };
        MediatedNetwork[] networks = [new("First", first), new("Second", second)];
        Sdk.Initialize(new(adUnitId, IsLogging: true, AllowLegitimateInterest: true, networks));
        Sdk.LoadRewardedVideoPlugins(VideoUnits);
        Sdk.LoadInterstitialPlugins(InterstitialUnits);
    }

    /// <summary>
    /// With units a and b the input begins as "a,b". The buttons pass the input's text on as it
    /// stands, without splitting it.
    /// </summary>
    void DescribeTab(string title, string[] units, Action<string> request, Action<string> show) =>
        ApiTestEditor
            .Begin(title)
            .SetDataParam(UnitKey, string.Join(',', units), UnitKey)
            .SetDataAction(LoadAction, () => WithUnit(unit => Load(request, unit)))
            .SetDataAction(ShowAction, () => WithUnit(show))
            .End();

    /// <summary>
    /// The input is read at the moment of the press, so an edited id counts without describing the
    /// tab again.
    /// </summary>
    void WithUnit(Action<string> action)
    {
        if (Sdk.IsInitialized)
            action(ApiTestEditor.GetInputText(UnitKey));
        else
            ApiTestEditor.Log("광고 SDK를 먼저 초기화해 주세요.");
    }

    /// <summary>
    /// The closing line tells that the request call has returned, not that an ad has loaded.
    /// </summary>
    static void Load(Action<string> request, string unit)
    {
        ApiTestEditor.Log("광고 로드하기");
        request(unit);
        ApiTestEditor.Log("광고 로드하기 끝");
    }

    void ShowVideo(string unit)
    {
        if (!Sdk.HasRewardedVideo(unit))
        {
            ApiTestEditor.Log("광고가 없음");
            return;
        }
        ApiTestEditor.Log("광고 리스트: " + string.Join(", ", Sdk.GetAvailableRewards(unit)));
        ApiTestEditor.Log("광고 보기 시작");
        Sdk.ShowRewardedVideo(unit);
    }

    void ShowInterstitial(string unit)
    {
        if (!Sdk.IsInterstitialReady(unit))
        {
            ApiTestEditor.Log("광고가 없음");
            return;
        }
        ApiTestEditor.Log("광고 보기 시작");
        Sdk.ShowInterstitialAd(unit);
    }
}
