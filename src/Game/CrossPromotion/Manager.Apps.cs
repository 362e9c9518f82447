/*
 * Opens a promoted app on the device or, failing that, its page in the store. GoToApp is the way
 * in: an iPhone gets both addresses through OpenUrlHelper, while other devices try the app's
 * package, then its package from the other market, then the browser.
 */
namespace CrossPromotion;

// Opening a promoted app, or its page in the store.
public sealed partial class Manager
{
    public Zemvora2.IAppLauncher Launcher { get; set; } = new Zemvora2.StandIns.NoOtherApps();

    /// <summary>Tells the store who sends the player.</summary>
    static string Referrer => $"xpromo_app_{MyAppId}";

    /// <summary>
    /// The referrer joins with "&amp;", so it needs an address that already has a query: one ending
    /// in "?id=abc" becomes "?id=abc&amp;referrer=xpromo_app_7" for app 7. An unknown app gives
    /// null.
    /// </summary>
    public static string? GetMarketUrl_AOS(int appId) =>
        (Market, GetXpromoApp(appId)) switch
        {
            (ANDROID_MARKET.ONE_STORE, { } app) => app.onestore_url,
            (ANDROID_MARKET.GOOGLE, { } app) when app.google_url.Contains("?id=") =>
                $"{app.google_url}&referrer={Referrer}",
            (ANDROID_MARKET.GOOGLE, { } app) => app.google_url,
            _ => null,
        };

    public static string? GetPackageId(int appId, bool isAnotherMarket)
    {
        if (GetXpromoApp(appId) is not { } app || !Enum.IsDefined(Market))
            return null;
        return isAnotherMarket ? app.onestore_packageId : app.packageId;
    }

    public static void GoToApp(int appId)
    {
        if (IsIPhone)
        {
            Instance.OpenURL_IOS(appId);
            return;
        }
        // The page is found first: without one, not even an installed app is launched.
        var storePage = GetMarketUrl_AOS(appId);
        if (Util.IsNullOrEmpty(storePage))
            return;
        if (!Instance.TryLaunch(GetPackageId(appId, isAnotherMarket: false)) && !Instance.ExecAnotherMarketApp(appId))
            Zemvora2.Browser.Open(storePage);
    }

    public bool ExecAnotherMarketApp(int appId) => TryLaunch(GetPackageId(appId, isAnotherMarket: true));

    public void OpenURL_IOS(int appId)
    {
        if (statics.GetApp(appId) is { } app)
            OpenUrlHelper.OpenUrl(app.exec_url, $"{app.apple_url}?ct={Referrer}");
    }

    bool TryLaunch(string? package)
    {
        try
        {
            return !Util.IsNullOrEmpty(package) && Launcher.TryLaunch(package);
        }
        catch (Exception error)
        {
            // A launcher that throws counts as not launched, so GoToApp goes on to its next
            // choice.
            Log.Info("[exception]" + error.Message);
            return false;
        }
    }
}
