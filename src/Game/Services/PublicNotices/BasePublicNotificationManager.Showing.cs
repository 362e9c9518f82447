/*
 * Shows the queued notices one after another in a single popup, and opens the apps or store pages
 * they lead to. ShowNotification creates the popup, hands it its callbacks and runs Co_ShowPopup,
 * which shows the head of the queue, waits until it is closed and takes it off. Reset has to fill
 * the queue and set the market first. OnBackButton and OnAway only hide the popup; the running
 * step then moves on to the next notice.
 */
using Zemvora2;
using Zemvora2.StandIns;

namespace KZMVYQ;

// Showing the queue, and opening the apps that notices lead to.
public abstract partial class BasePublicNotificationManager
{
    /// <summary>A frame that took longer means that the app has opened.</summary>
    const double AppOpensSeconds = 5;

    /// <summary>
    /// The order counts: OpenOnAndroid takes the first of these stores that has an address for the
    /// app. The list also decides which markets go the Android way at all.
    /// </summary>
    static readonly EMarket[] _androidStores = [EMarket.GOOGLE, EMarket.ONESTORE, EMarket.GALAXY];

    BasePopupPublicNotification? _popup;
    Step? _showing;
    Step? _opening;

    public IAppLauncher Launcher { get; set; } = new NoOtherApps();

    /// <summary>done comes when all are closed. While some are being shown the call does nothing, and done doesn't come.</summary>
    public void ShowNotification<T>(Action? done, PopupCustomParam? param = null)
        where T : BasePopupPublicNotification
    {
        if (_showing is { IsDone: false })
            return;
        param ??= new();
        // The layout chosen here is written back into the caller's param. With an empty queue, or
        // when the popup can't be made, done comes at once and the queue stays as it was.
        _popup = _queue.Count > 0 ? CreatePopup<T>(param.CustomPrefab ??= typeof(T)) : null;
        if (_popup is null)
        {
            done?.Invoke();
            return;
        }
        _popup.InitPopup(
            param,
            CheckXPromo,
            OpenXPromo,
            OpenAppOrMarket,
            SetIgnoreVisibleToday,
            OnPlayButtonSfx,
            OnPlayPopupSfx
        );
        _showing = Run(Co_ShowPopup(_popup, done));
    }

    static T? CreatePopup<T>(Type layout)
        where T : BasePopupPublicNotification
    {
        if (!Layout.Exists(layout))
        {
            Log.Error("[PublicNotificationManager.ShowNotification] Failed to load PopupPrefab.");
            return null;
        }
        if (FreePopupPlace.TryCreate(layout) is not { } view)
        {
            Log.Error("[PublicNotificationManager.ShowNotification] Failed to instantiate Popup.");
            return null;
        }
        if (view is T popup)
            return popup;
        Log.Error("[PublicNotificationManager.ShowNotification] Not found PopupPublicNotification.");
        // The view already exists by now, so it has to be destroyed or it would be left behind
        // without an owner.
        view.Object.Destroy();
        return null;
    }

    IEnumerator Co_ShowPopup(BasePopupPublicNotification popup, Action? done)
    {
        // The notice stays at the head of the queue while it is shown and is taken off only
        // afterwards. If the popup is destroyed meanwhile, its notice is taken off too and the
        // rest remain queued.
        while (popup.IsAlive && PickPublicNotificationData() is { } notice)
        {
            var closed = new Reply();
            popup.Show(notice, closed.Take, immediately: false);
            // A popup that is destroyed may never report its closing, so its end is watched as
            // well; otherwise this wait could last for ever.
            yield return Wait.For(() => closed.IsDone || !popup.IsAlive);
            NextPublicNotificaionData();
        }
        // Both fields are cleared before done, so that done may call ShowNotification again: a
        // step still held here would turn that call away, and a later RemovePopup would destroy
        // the new popup.
        _showing = null;
        RemovePopup();
        done?.Invoke();
    }

    void RemovePopup()
    {
        _popup?.Object.Destroy();
        _popup = null;
    }

    public bool OnBackButton()
    {
        if (_popup is not { IsAlive: true, IsVisible: true })
            return false;
        _popup.Hide(immediately: false);
        return true;
    }

    /// <summary>The player is back from where a notice led.</summary>
    protected override void OnAway(bool away)
    {
        if (away || _popup is not { IsAlive: true, IsConfirmButtonClicked: true })
            return;
        // Stopped before the popup hides, so that an opening still under way doesn't send the
        // returned player off to a store.
        CancelOpeningAppOrMarket();
        _popup.Hide(immediately: false);
    }

    // --- other apps ----------------------------------------------------------

    public PublicNotificationAppData? GetAppData(int appId) => Array.Find(_marketApps, app => app.app_id == appId);

    /// <summary>Starts the app, or else shows it in its store.</summary>
    public void OpenAppOrMarket(int appId, Action? done) => _opening = Run(Co_OpenAppOrMarket(appId, done));

    public void CancelOpeningAppOrMarket() => _opening?.Stop();

    IEnumerator Co_OpenAppOrMarket(int appId, Action? done)
    {
        // Another market, such as UNKNOWN, opens nothing, but done still comes. _marketApps holds
        // only rows of the market given to the last Reset.
        if (_androidStores.Contains(_lastResetMarket))
            OpenOnAndroid(Array.FindAll(_marketApps, app => app.app_id == appId));
        else if (_lastResetMarket == EMarket.APPLE && GetAppData(appId) is { } app)
            yield return Co_OpenOnApple(app);
        done?.Invoke();
    }

    void OpenOnAndroid(PublicNotificationAppData[] apps)
    {
        // Exists stops at the first row whose app starts; the store comes only when none does.
        if (Array.Exists(apps, TryOpenApp))
            return;
        var storePage = _androidStores
            .Select(store => Array.Find(apps, app => app.market == store)?.marketUrl)
            .FirstOrDefault(static page => !string.IsNullOrEmpty(page));
        if (storePage is not null)
            Browser.Open(storePage);
    }

    bool TryOpenApp(PublicNotificationAppData app)
    {
        try
        {
            return Launcher.TryLaunch(app.open_scheme);
        }
        catch (Exception error)
        {
            // A launch that throws counts as not started, so the store page still gets its turn.
            Log.Error($"[KZMVYQ.PublicNotification.TryOpenApp_Andorid] {error.Message}");
            return false;
        }
    }

    static IEnumerator Co_OpenOnApple(PublicNotificationAppData app)
    {
        var start = Time.Clock.GetTimestamp();
        _ = Device.OpenAddress(app.open_scheme);
        yield return null;
        // The time is measured across one frame. After 0.02 seconds the app is taken as not opened
        // and the store page follows; after 7 seconds nothing more is opened.
        if (Time.Clock.GetElapsedTime(start).TotalSeconds < AppOpensSeconds)
            Browser.Open($"{app.marketUrl}?ct=xpromo_app_{app.app_id}");
        yield return null;
    }
}
