namespace CrossPromotion;

/// <summary>Opens an app where nothing tells whether it is installed: when the game simply goes on, its store page follows.</summary>
public sealed class OpenUrlHelper : Behaviour
{
    /// <summary>A frame that took longer means that the app has opened.</summary>
    static readonly TimeSpan _appOpens = TimeSpan.FromSeconds(5);

    public static void OpenUrl(string appUrl, string storeUrl)
    {
        var helper = new SceneObject(nameof(OpenUrlHelper)).Add(new OpenUrlHelper());
        helper.Run(helper.Co_Open(appUrl, storeUrl));
    }

    IEnumerator Co_Open(string appUrl, string storeUrl)
    {
        _ = Device.OpenAddress(appUrl);
        var opened = Time.Clock.GetTimestamp();
        yield return null;
        if (Time.Clock.GetElapsedTime(opened) < _appOpens)
            Zemvora2.Browser.Open(storeUrl);
        yield return null;
        Object.Destroy();
    }
}
