/*
 * Loads the notices, keeps their file in the preferences and queues those that fit the player.
 * Initialize comes first, then LoadData, and Reset once done has come; only then is there a queue
 * to show. CoLoadData fills _notices and _apps from the stored text, and Reset filters them into
 * _queue and _marketApps. Both Initialize and a load empty all four, so Reset is needed again
 * after either.
 */
using KzmGameService;
using Zemvora2;

namespace KZMVYQ;

/// <summary>
/// The maker's notices to the players of all its games, from a service of their own: a stamp, and a file that is fetched only when
/// the stamp has changed. Without the service there are none.
/// </summary>
public abstract partial class BasePublicNotificationManager : Behaviour
{
    public const string VERSION_KEY = "PUBLIC_NOTIFICATION_VERSION";
    public const string DATA_KEY = "PUBLIC_NOTIFICATION_DATA";
    public const string UNVISIBLE_TODAY_KEY = "PUBLIC_NOTIFICATION_UNVISIBLE_TODAY";
    public const string ALL = "all";
    /// <summary>
    /// A notice with this app id passes Reset's check on the app whatever game is asking.
    /// </summary>
    public const int ALL_APP_ID = 999;

    /// <summary>
    /// Ordered, because Reset's sort keeps notices of equal order as they stand here, which is as
    /// they stand in the file.
    /// </summary>
    readonly OrderedDictionary<int, PublicNotificationData> _notices = [];
    readonly OrderedDictionary<int, PublicNotificationAppData> _apps = [];
    Queue<PublicNotificationData> _queue = [];
    PublicNotificationAppData[] _marketApps = [];
    /// <summary>
    /// Set only by a Reset that was given tiers; opening an app later goes by it.
    /// </summary>
    EMarket _lastResetMarket;

    /// <summary>When each notice was last put off for the day, by its id.</summary>
    JsonNode _ignored = JsonNode.Object();

    static string VERSION_URL => ApiSpec.NoticeUrl + "version.json";
    static string DATA_URL => ApiSpec.NoticeUrl + "static.json";

    public Func<DateTime>? GetCurrentDateTime { get; private set; }
    public Func<int, bool>? CheckXPromo { get; private set; }
    public Action<int, Action>? OpenXPromo { get; private set; }
    public Action? OnPlayButtonSfx { get; set; }
    public Action? OnPlayPopupSfx { get; set; }

    /// <summary>The game's frame stands upright in any window, so one layout serves both.</summary>
    public EScreenOrientation ScreenOrientation { get; set; }
    public bool logEnable { get; set; }

    /// <summary>The callback gets none when the download fails.</summary>
    protected abstract IEnumerator CoDownloadData(
        Action<Engine.WebAnswer?> callback,
        string url,
        int timeOutSeconds,
        EWebRequestHeaderType headerType
    );

    public void Initialize(Func<DateTime> getCurrentTime, Func<int, bool>? checkXPromo, Action<int, Action>? openXPromo)
    {
        ClearTables();
        GetCurrentDateTime = getCurrentTime;
        CheckXPromo = checkXPromo;
        OpenXPromo = openXPromo;
    }

    void ClearTables()
    {
        _notices.Clear();
        _apps.Clear();
        _queue.Clear();
        _marketApps = [];
    }

    // --- loading -------------------------------------------------------------

    /// <summary>done comes whatever happens.</summary>
    public void LoadData(Action? done, EDeploy deploy, int timeOutSeconds)
    {
        StopSteps();
        // The load empties the queue, so a popup still showing from it is removed too.
        RemovePopup();
        var isReadable = JsonNode.TryParse(Prefs.GetText(UNVISIBLE_TODAY_KEY), out var ignored) && ignored.IsObject;
        _ignored = isReadable ? ignored : JsonNode.Object();
        Run(LoadAndReport());

        IEnumerator LoadAndReport()
        {
            yield return Run(CoLoadData(deploy, timeOutSeconds)).Settled;
            // When a download fails, CoLoadData leaves early and done still comes, with the tables
            // empty.
            done?.Invoke();
        }
    }

    /// <summary>Only what could be read is kept, so a damaged file spoils no later start.</summary>
    IEnumerator CoLoadData(EDeploy deploy, int timeOutSeconds)
    {
        ClearTables();
        // Shared with the callback in Download, which overwrites it each time, with null on
        // failure. Each null check therefore speaks of the download just before it.
        JsonNode? file = null;
        yield return Download(VERSION_URL, "version");
        if (file is null)
            yield break;
        // A missing stamp counts as "0", the same as nothing stored. With "5" stored, "6" fetches
        // the data and "5" doesn't; with nothing stored, "0" fetches nothing.
        var stamp = file.TextOf("updated") ?? "0";
        if (stamp != Prefs.GetText(VERSION_KEY, "0"))
        {
            yield return Download(DATA_URL, "public notification data");
            if (file is null)
                yield break;
            // The data is stored before the stamp. If the app ends between the two, the old stamp
            // makes the next start fetch again; the other way round, old data would pass for new.
            Prefs.SetText(DATA_KEY, file.ToString());
            Prefs.SetText(VERSION_KEY, stamp);
        }
        // Fresh or kept, the data is read back from the preferences, so both cases take the same
        // path.
        if (JsonNode.TryParse(Prefs.GetText(DATA_KEY), out var data))
            Fill(data);

        IEnumerator Download(string url, string name) =>
            CoDownloadData(
                answer => file = ReadFile(answer, name),
                VariantOf(url, deploy),
                timeOutSeconds,
                EWebRequestHeaderType.JSON
            );
    }

    /// <summary>
    /// In STAGE version.json becomes version_stage.json, in DEV version_dev.json; SERVICE and
    /// UNKNOWN take the address as it is.
    /// </summary>
    static string VariantOf(string url, EDeploy deploy) =>
        deploy switch
        {
            EDeploy.STAGE => url.Replace(".json", "_stage.json"),
            EDeploy.DEV => url.Replace(".json", "_dev.json"),
            _ => url,
        };

    static JsonNode? ReadFile(Engine.WebAnswer? answer, string name)
    {
        if (answer is null || answer.Body.Length == 0)
            Log.Error($"[public notification] {name} text is null or empty!");
        else if (JsonNode.TryParse(answer.Text, out var file) && file.IsObject)
            return file;
        else
            Log.Error($"[public notification] {name} text is no JSON object!");
        return null;
    }

    /// <summary>Of two rows with one id the first holds. A notice with an unreadable date is left out, or it would show too early.</summary>
    void Fill(JsonNode data)
    {
        var notices = data["notification"].Items.Select(static row => new PublicNotificationData(row));
        // Dates are checked before the id is taken, so a row with unreadable dates doesn't block a
        // later good row with the same id.
        foreach (var notice in notices.Where(static notice => notice.HasReadableDates))
            _notices.TryAdd(notice.id, notice);
        // The key is the row's own id, not app_id, so one app can have a row for each store.
        foreach (var app in data["app_data"].Items.Select(static row => new PublicNotificationAppData(row)))
            _apps.TryAdd(app.id, app);
        if (logEnable)
            Log.Info($"[public notification] {_notices.Count} notices, {_apps.Count} apps");
    }

    // --- choosing ------------------------------------------------------------

    /// <summary>Queues what this player is to see at a placement.</summary>
    public void Reset(
        EMarket market,
        string clientVersion,
        IReadOnlyCollection<string>? tiers,
        int age,
        int appId,
        int placement,
        string countryCode
    )
    {
        // Leaving here keeps the queue, the market and the apps of the Reset before.
        if (tiers is not { Count: > 0 })
        {
            Log.Error("[PublicNotificationManager.Reset] Tiers is null or empty.");
            return;
        }
        _lastResetMarket = market;
        // Without a clock now is the earliest date. No day lies before it, so
        // IsPublicNotificationVisible refuses each notice and the queue ends up empty.
        var now = GetCurrentDateTime?.Invoke() ?? DateTime.MinValue;
        var version = PublicNotificationCommon.ParseVersion(clientVersion);
        // ParseTexts put the notices' codes and tiers in lower case and the sets compare exactly,
        // so the player's values must be lowered too.
        var country = countryCode.ToLowerInvariant();
        // "all" joins the player's own tiers, so that a notice for "all" overlaps with them
        // whatever they are.
        string[] playerTiers = [ALL, .. tiers.Select(static tier => tier.ToLowerInvariant())];
        // A notice must pass every check. Dates and versions include both ends: 1.2.3, as 1002003,
        // still fits a max_ver of 1.2.3. The lowest order comes first.
        _queue = new(
            _notices
                .Values.Where(notice => notice.placement == placement)
                .Where(notice => notice.markets.Overlaps([EMarket.ALL, market]))
                .Where(notice => IsPublicNotificationVisible(notice.id, now))
                .Where(notice => notice.appId == ALL_APP_ID || notice.appId == appId)
                .Where(notice => notice.startDate <= now && now <= notice.endDate)
                .Where(notice => notice.minVer <= version && version <= notice.maxVer)
                .Where(notice => age >= notice.minAge)
                .Where(notice => notice.incCountryCodes.Overlaps([ALL, country]))
                .Where(notice => !notice.excCountryCodes.Contains(country))
                .Where(notice => notice.tiers.Overlaps(playerTiers))
                .OrderBy(static notice => notice.order)
        );
        _marketApps = [.. _apps.Values.Where(app => app.market == market)];
    }

    public PublicNotificationData? PickPublicNotificationData() => _queue.TryPeek(out var head) ? head : null;

    public void NextPublicNotificaionData() => _queue.TryDequeue(out _);

    /// <summary>
    /// Days are compared, not hours: a notice put off on Monday at 23:50 may show again on Tuesday
    /// at 00:10, but not later on Monday.
    /// </summary>
    public bool IsPublicNotificationVisible(int id, DateTime now) =>
        TimeManager.GetParseDate(_ignored.TextOf($"{id}")).Date < now.Date;

    public void SetIgnoreVisibleToday(int id)
    {
        if (GetCurrentDateTime is null)
        {
            Log.Error("[PublicNotificationManager.SetIgnoreVisibleToday] There is no clock; Initialize comes first.");
            return;
        }
        // This doesn't touch the queue; the next Reset leaves the notice out. The whole list is
        // saved at once, and LoadData reads it back.
        _ignored[$"{id}"] = $"{GetCurrentDateTime()}";
        Prefs.SetText(UNVISIBLE_TODAY_KEY, _ignored.ToString());
    }
}
