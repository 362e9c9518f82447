/*
 * Holds the state of cross-promotion for one player in a single instance, reached through static
 * members: settings, the service's tables in statics and the player's records in model. Init
 * clears what belonged to the former player, then fetches the tables and after them the records,
 * and FinishInit tells the caller how it went. Request hands its parsed replies to
 * ParseServerResponse, which updates the clock, the tables and the records before the callback of
 * that request runs. The setters go through Started and so have no effect before Init.
 */
using CrossPromotion.Server;
using CrossPromotion.Static;

namespace CrossPromotion;

/// <summary>
/// The one way to the cross-promotion service. A player takes up a promotion in its source app; the destination app reports
/// it complete; both announce it once, and the source pays. Before <see cref="Init"/> it knows nothing and keeps nothing.
/// </summary>
public sealed partial class Manager
{
    public delegate void InitCallback(bool isSuccess);
    public delegate void ShowCompletePopup(int[] promotionIds);

    /// <summary>False while a report of completions is on its way.</summary>
    public delegate void SessionCallback(bool isSettled);

    /// <summary>
    /// The first three mirror members of Status as plain numbers. The last is written into a
    /// record's ordinary value, in place of the progress counted there, once its reward has been
    /// shown.
    /// </summary>
    public const int USER_PROMO_REQUEST_SUCCESS_STATUS = (int)Status.progressing,
        USER_PROMO_COMPLETE_SUCCESS_STATUS = (int)Status.complete,
        USER_PROMO_CANCEL_STATUS = (int)Status.canceld,
        SHOWED_WAS_REWARDED_VALUE = 999;

    const string KEY_DATA = "data",
        KEY_STM = "_stm",
        KEY_XPROMOL_SET = "xpromo_set",
        LibraryVersion = "v2.0.1(01.12)";
    /// <summary>
    /// Seven days: 7 × 24 × 3,600 × 1,000 milliseconds.
    /// </summary>
    const double PictureLifeMilliseconds = 604_800_000;
    const int PicturesInMemory = 150,
        PicturesOnDisk = 350;

    InitCallback? OnInit;
    ShowCompletePopup? OnShowCompletePopup;
    SessionCallback? OnSessionCallback;
    Model model = new();
    Statics statics = new();
    /// <summary>
    /// Also serves as the sign that Init has run, since Started tests it for null.
    /// </summary>
    Request? _serverRequest;
    string? _platformId;
    int _appId = 6;
    string? _clientVersion;
    DEPLOY _deploy;
    ANDROID_MARKET _market;
    int _currentStage;
    string _countryCode = "";
    int _age;
    string? _tiersStr;
    string[]? _tiers;
    bool isInitDone;

    public static Manager Instance => Zemvora2.SingletonController.Get<Manager>();

    /// <summary>None until <see cref="Init"/> has run.</summary>
    static Manager? Started => Instance._serverRequest is null ? null : Instance;

    public static bool IsInitialized => Instance.isInitDone;
    public static DEPLOY Deploy => Instance._deploy;
    public static ANDROID_MARKET Market => Instance._market;
    public static int MyAppId => Instance._appId;
    public static string? ClientVersion => Instance._clientVersion;
    public static int Age => Instance._age;
    public static string CountryCode => Instance._countryCode;
    public static string[]? Tiers => Instance._tiers;

    /// <summary>A build for Apple's store follows the iPhone's rules, any other those of Android.</summary>
    public static bool IsIPhone => Zemvora2.KZMCommon.market.Equals("apple", StringComparison.OrdinalIgnoreCase);

    static Statics Tables => Instance.statics;
    static IEnumerable<UserPromo> Records => Instance.model.userPromoSet.Values;

    /// <summary>Starts over for a player: fetches the tables, then the records.</summary>
    public static void Init(
        InitCallback? onInit,
        DEPLOY deploy,
        string? platformId,
        int appId,
        string? clientVersion,
        string deviceId,
        ANDROID_MARKET market
    )
    {
        UrlImageLoader.it.Init(null, null, null, PictureLifeMilliseconds, PicturesInMemory, PicturesOnDisk);
        var manager = Instance;
        manager.OnInit = onInit;
        manager._deploy = deploy;
        manager._appId = appId;
        manager._platformId = platformId;
        manager._clientVersion = clientVersion;
        // On an Apple build the argument is ignored and the field keeps its value.
        if (!IsIPhone)
            manager._market = market;
        // Must precede the fetch below, whose replies fill the new tables and records.
        manager.ForgetPlayer();
        // A missing request object means that this is the first Init. The test has to stand before
        // the assignment below; otherwise the stored ids would never be loaded.
        if (manager._serverRequest is null)
            manager.LoadShowedPromos();
        manager._serverRequest = Zemvora2.NamedObject.FindOrCreate<Request>("XPromoServerRequestManager");
        // Empties the queue as well, so calls still waiting from an earlier Init are not sent.
        manager._serverRequest.Initialize(deviceId, ParseServerResponse);
        manager.GetStatics(manager.OnStaticsFetched);
        Log.Info($"[CrossPromotion] Initialized. {LibraryVersion}");
    }

    /// <summary>
    /// Age, country, tiers, listeners and the announced ids survive this; only tables, records,
    /// stage and waiting goals go.
    /// </summary>
    void ForgetPlayer()
    {
        model = new();
        statics = new();
        _currentStage = 0;
        foreach (var waiting in userPromoSetByType.Values)
            waiting.Clear();
    }

    /// <summary>
    /// The tables have to come first: the address of getAllUserPromo depends on a system value in
    /// them, and the weights of completed promotions are summed by looking up those promotions.
    /// </summary>
    void OnStaticsFetched(bool isSuccess)
    {
        if (isSuccess)
            GetAllUserPromo(FinishInit);
        else
            FinishInit(false);
    }

    void FinishInit(bool isSuccess)
    {
        // Set before the callback, so that a listener already sees the right IsInitialized.
        isInitDone = isSuccess;
        OnInit?.Invoke(isSuccess);
    }

    /// <summary>Takes the time, the tables and the records out of any reply.</summary>
    public static bool ParseServerResponse(JsonNode? reply)
    {
        // A false answer makes Request record the reply as unusable and report failure to the
        // caller.
        if (reply is null)
            return false;
        if (reply.TryGet(KEY_STM, out var stamp))
        {
            // The clock goes first, because the records parsed below are checked for expiry
            // against the service's time.
            TimeManager.serverTimeStamp = stamp.AsDouble;
            TimeManager.OnServerTmChanged();
        }
        if (reply[KEY_DATA] is { IsObject: true } data)
        {
            // Tables before records: Model.Parse looks up promotions and weights in them while it
            // sums.
            Tables.Parse(data, save: true);
            Instance.model.Parse(data[KEY_XPROMOL_SET]);
        }
        // A reply without data is accepted too; whether it tells of an error is settled in
        // Request.
        return true;
    }

    // --- the player ------------------------------------------------------------

    public static void SetAge(int age) => Started?._age = age;

    /// <summary>
    /// Stored in lower case, "US" as "us"; null and empty both become an empty text.
    /// </summary>
    public static void SetCountryCode(string? code) =>
        Started?._countryCode = Util.IsNullOrEmpty(code) ? "" : code.ToLowerInvariant();

    /// <summary>Tiers joined by commas.</summary>
    public static void SetTiers(string? tiers)
    {
        // No tiers are kept as null and not as an empty array. Parts are not trimmed, so "a, b"
        // gives "a" and " b".
        if (Util.IsNullOrEmpty(tiers))
        {
            Started?._tiers = null;
            return;
        }
        Started?._tiersStr = tiers;
        Started?._tiers = tiers.Split(',');
    }

    /// <summary>
    /// Replaces the former listener, so there is only one at a time. Before Init the call has no
    /// effect.
    /// </summary>
    public static void AddListener_ShowCompletePopup(ShowCompletePopup listener) =>
        Started?.OnShowCompletePopup = listener;

    public static void AddListener_SessionCallback(SessionCallback listener) => Started?.OnSessionCallback = listener;

    // --- lookups ---------------------------------------------------------------

    public static Xpromo? GetXpromo(int id) => Tables.GetXpromo(id);

    public static Xpromo? GetXpromo(string id) => Tables.GetXpromo(id);

    public static Static.App? GetXpromoApp(int appId) => Tables.GetApp(appId);

    public static Systems? GetSystemValue(string key) => Tables.GetSystem(key);

    /// <summary>The key itself when there is no such text.</summary>
    public static string GetUIText(string key) => Tables.GetUiText(key) is { } row ? Util.Translate(row.text) : key;

    /// <summary>
    /// Reads the index by promotion, which leaves out records that had expired when the last
    /// records were parsed. The lookups by record id below still find those.
    /// </summary>
    public static UserPromo? GetUserPromo(int promotionId) =>
        Instance.model.userPromoSetByXPromoID.GetValueOrDefault(promotionId);

    public static UserPromo? GetUserPromoWithUserPromoId(int id) => Instance.model.GetUserPromo(id);

    public static UserPromo? GetUserPromoWithUserPromoId(string id) => Instance.model.GetUserPromo(id);

    public static AppWeights? GetAppWeight(Xpromo? promotion)
    {
        if (promotion is null)
            return null;
        // Weights are stored per app and type, and the type is compared as text; without a
        // matching row the result is null.
        var type = AppWeights.GetAppWeightType(promotion).ToString();
        return Tables.Weights.FirstOrDefault(row => row.app_id == promotion.dest_app_id && row.type == type);
    }

    /// <summary>-1, 0 or 1 as the client is older than the target, the same or newer.</summary>
    public static int CompareVersion(string? target)
    {
        // The target is tested first, so an empty target gives 1 even when the client's version is
        // unknown. The overload with two versions gives 0 for two empty ones.
        if (Util.IsNullOrEmpty(target))
            return 1;
        return Util.IsNullOrEmpty(ClientVersion) ? 0 : CompareVersion(ClientVersion, target);
    }

    /// <summary>An empty version comes before all others.</summary>
    public static int CompareVersion(string? l, string? r)
    {
        if (Util.IsNullOrEmpty(l))
            return Util.IsNullOrEmpty(r) ? 0 : -1;
        if (Util.IsNullOrEmpty(r))
            return 1;
        return Zemvora2.KZMCommon.CompareParts(l, r);
    }
}
