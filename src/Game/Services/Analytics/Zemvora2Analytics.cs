/*
 * Creates logs in families, each bound to a range of event names and a list of allowed parameters;
 * CreateLog alone neither checks nor fills anything. A family's factory checks the name, adds the
 * player's data with SetPlayer and, except for social logs, the progress with SetProgress; the
 * caller may add more and ends with SendLog. UpdateFrom, UpdateCurrentCash and UpdateLoginPastDays
 * keep values in static fields or Prefs, so they must run before the logs that use them.
 * UpdateVirtualCurrency instead compares balances and sends the differences as standard events.
 */
using System.Runtime.CompilerServices;
using ServerStatics;
using static Zemvora2.KzmVYQAnalytics.ParamsName;

namespace Zemvora2;

/// <summary>
/// Builds the game's analytics logs, filled with what is known of the player:
/// <c>Zemvora2Analytics.CreatePaymentLog(EventName.PCSHPOPN).SetFrom().SendLog()</c>.
/// </summary>
public sealed class Zemvora2Analytics : KzmVYQAnalytics
{
    public sealed record VirtualCurrencyData(long Cash, long Coin, long Heart);

    public const string USER_ID_KEY = "KzmVYQAnalytics.UserId";
    public const string CREATED_KEY = "KzmVYQAnalytics.Created";

    /// <summary>
    /// Base of the other lists. SetParameter drops text for a name missing from a log's list, with
    /// only a log line, so a new parameter has to be added here or in its family's list as well as
    /// being set.
    /// </summary>
    static readonly ParamsName[] _playerParams =
    [
        uid,
        cohort,
        lastdate,
        paidcash,
        season,
        lv,
        cash,
        country,
        created,
        loginpastdays,
    ];
    static readonly ParamsName[] _paymentParams = [.. _playerParams, ParamsName.from, price, itempck, evnt, pid];
    static readonly ParamsName[] _ingameParams = [.. _playerParams, igplaytm, leftturn, playingseason, playinglv];
    /// <summary>
    /// Also allows the parameters of a played stage, though CreateSocialLog fills in only the
    /// player's data.
    /// </summary>
    static readonly ParamsName[] _socialParams = [.. _ingameParams, ParamsName.from, evnt];

    static readonly HashSet<EventName> _sentRetentionEventDatas = [];
    static long _perviousCash;
    static string _from = "";
    static VirtualCurrencyData? _vc_Cur;

    static Zemvora2Analytics() =>
        App.Resetting += static () =>
        {
            _sentRetentionEventDatas.Clear();
            _perviousCash = 0;
            _from = "";
            _vc_Cur = null;
        };

    Zemvora2Analytics(EventName name)
        : base(name) { }

    static ServerModel Model => ServerModel.Instance;

    /// <summary>How sources begin: "island" or "space".</summary>
    public static string WorldName =>
        ((EWorldType)GeneralDataManager.it.currentWorldMapType).ToString().ToLowerInvariant();

    // --- the four families ---------------------------------------------------

    public static Zemvora2Analytics CreateLog(EventName name) => new(name);

    public static Zemvora2Analytics CreatePaymentLog(EventName name)
    {
        CheckFamily(name, EventName.PCSHPOPN, EventName.PCOFRBUY);
        return CreateLog(name).SetPlayer(_paymentParams).SetProgress();
    }

    /// <summary>Each counts once in a run of the program; a second one stays empty and so is never sent.</summary>
    public static Zemvora2Analytics CreateRetentionLog(EventName name)
    {
        CheckFamily(name, EventName.RTAPPINT, EventName.RTAPPEND);
        // A name counts as used when its log is created, whether or not that log is sent, until
        // App.Resetting clears the set. The bare log for a repeat has no uid, which is why SendLog
        // doesn't queue it.
        return _sentRetentionEventDatas.Add(name)
            ? CreateLog(name).SetPlayer(_playerParams).SetProgress()
            : CreateLog(name);
    }

    public static Zemvora2Analytics CreateIngameLog(EventName name)
    {
        CheckFamily(name, EventName.IGPLYWIN, EventName.IGPLYCAN);
        return CreateLog(name)
            .SetPlayer(_ingameParams)
            .Set(leftturn, GameInfo.INDEX_REMAIN_TURN)
            .Set(igplaytm, (long)GeneralDataManager.it.gamePlayTime)
            .Set(playingseason, GeneralDataManager.it.currentWorldMapType)
            .Set(playinglv, GeneralDataManager.it.lastPlayedStageIdx)
            .SetProgress();
    }

    public static Zemvora2Analytics CreateSocialLog(EventName name)
    {
        CheckFamily(name, EventName.SCMSGWKU, EventName.SCMSGPST);
        return CreateLog(name).SetPlayer(_socialParams);
    }

    /// <summary>
    /// Compares positions in EventName, so a family's members must stay next to each other and a
    /// new one must go between its first and last. CreatePaymentLog accepts the six from PCSHPOPN
    /// to PCOFRBUY and throws for RTAPPINT. The compiler fills in factory with the name of the
    /// calling method.
    /// </summary>
    static void CheckFamily(EventName name, EventName first, EventName last, [CallerMemberName] string factory = "")
    {
        if (name < first || name > last)
            throw new ArgumentException($"<color=#ffff00>[Zemvora3Login::{factory}] Invailed Log: </color>");
    }

    /// <summary>The purchase of a product (PCSHPSEL) or an offer (PCOFRSEL) begins.</summary>
    public static void SendChosen(EventName name, Payment payment)
    {
        // Taken before the purchase changes the balance, so that SendBought can report the rubies
        // the player had when choosing.
        UpdateCurrentCash();
        CreatePaymentLog(name).SetFrom().SetPaymentData(payment).SendLog();
    }

    /// <summary>That purchase has succeeded (PCSHPBUY, PCOFRBUY).</summary>
    public static void SendBought(EventName name, Payment payment) =>
        CreatePaymentLog(name).SetFrom().SetPaymentData(payment).SetPreviousCashData().SendLog();

    // --- parameters ----------------------------------------------------------

    /// <summary>The source that <see cref="UpdateFrom"/> remembered.</summary>
    public Zemvora2Analytics SetFrom() => SetFrom(_from);

    /// <summary>
    /// Goes through Set, so an empty source leaves the parameter out.
    /// </summary>
    public Zemvora2Analytics SetFrom(string source) => Set(ParamsName.from, source);

    /// <summary>
    /// Uses SetParameter directly, so a field without a value is sent as empty text and not left
    /// out as Set would do.
    /// </summary>
    public Zemvora2Analytics SetPaymentData(Payment payment)
    {
        SetParameter(pid, Text(payment.id));
        SetParameter(price, Text(payment.price));
        SetParameter(itempck, Text(payment.item_package_id));
        SetParameter(evnt, Text(payment.event_id));
        return this;
    }

    /// <summary>The rubies that <see cref="UpdateCurrentCash"/> remembered, in place of the present ones.</summary>
    public Zemvora2Analytics SetPreviousCashData() => Set(cash, _perviousCash);

    Zemvora2Analytics SetPlayer(ParamsName[] allowed)
    {
        // Has to come before the first Set, since a log without a list lets every parameter
        // through.
        SetEnableParameters(allowed);
        var attr = Model.user_attr;
        // Tier 0 can be a real tier: only together with the last_updated value given here does it
        // count as unknown, and then cohort is left out.
        var hasTier = Model.tier_info is not { tier: 0, last_updated: "" };
        Set(uid, GetUserId());
        Set(cohort, hasTier ? Model.tier_info.tier : null);
        // Divides by 1000 and cuts off the fraction: 1700000000999 becomes 1700000000. Without a
        // last payment the parameter is left out.
        Set(lastdate, attr.last_paid.IsNullOrEmpty() ? null : (long)(attr.last_paid.ToDouble() / 1000));
        Set(paidcash, attr.pay_total);
        Set(cash, attr.cash);
        Set(country, Sns.Instance?.userInfo?.countryIso);
        Set(created, GetCreated());
        return Set(loginpastdays, GetLoginPastDays());
    }

    Zemvora2Analytics SetProgress()
    {
        var world = (EWorldType)GeneralDataManager.it.currentWorldMapType;
        // In other worlds the log goes out without season and lv.
        if (world is not (EWorldType.ISLAND or EWorldType.SPACE))
            return this;
        return Set(season, (int)world).Set(lv, StageManager.Instance.GetSeason(world).CurrentStageId);
    }

    /// <summary>What is unknown or empty is left out.</summary>
    Zemvora2Analytics Set(ParamsName name, object? value)
    {
        // Text turns null into empty text, so one test covers both. A zero becomes "0" and is
        // sent.
        if (Text(value) is { Length: > 0 } text)
            SetParameter(name, text);
        return this;
    }

    /// <summary>
    /// Before a login the stored id stands in, so that early logs can carry a uid and aren't
    /// dropped. This class reads USER_ID_KEY but doesn't write it.
    /// </summary>
    public static string GetUserId() => Model.user_id ?? Prefs.GetText(USER_ID_KEY);

    /// <summary>When the account was made, in seconds. It is kept for the time before the next login.</summary>
    static string GetCreated()
    {
        if (Model.user_id is not null)
        {
            // A date before 1970 would give a negative number and is stored as 0.
            var seconds = (TimeManager.GetParseDate(Model.user_info.created) - KZMCommon.Time1970).TotalSeconds;
            Prefs.SetText(CREATED_KEY, Text((long)Math.Max(0, seconds)));
        }
        return Prefs.GetText(CREATED_KEY);
    }

    /// <summary>Days between this login and the one before; none at the first.</summary>
    public static int? GetLoginPastDays() =>
        GetUserId().Length > 0 && Prefs.Has(DaysKey) ? Prefs.GetInt(DaysKey) : null;

    /// <summary>
    /// The id in the key keeps the counts of several players on one device apart.
    /// </summary>
    static string DaysKey => "KzmVYQAnalytics.LoginPastDays.userId=" + GetUserId();

    // --- what is remembered between logs -------------------------------------

    /// <summary>Remembers the screen that leads the player to a purchase.</summary>
    public static void UpdateFrom(string inFrom, bool withSeason = true) =>
        _from = withSeason ? WorldName + inFrom : inFrom;

    public static void UpdateCurrentCash() => _perviousCash = Model.user_attr.cash;

    /// <summary>Once at each login.</summary>
    public static void UpdateLoginPastDays()
    {
        var lastKey = "KzmVYQAnalytics.PastLoginDateTime.userId=" + GetUserId();
        var now = TimeManager.localServerTime;
        // Counts calendar days, not hours: logins at 23:50 and at 00:10 the next day are 1 day
        // apart, and two on one day give 0. A clock that went back also gives 0. At a first login
        // nothing is stored, so GetLoginPastDays returns null and the parameter is left out.
        if (Prefs.Has(lastKey) && TimeManager.TryParseDate(Prefs.GetText(lastKey), out var last))
            Prefs.SetInt(DaysKey, Math.Max(0, (now.Date - last.Date).Days));
        // Written after the comparison; before it, the gap would come out as 0.
        Prefs.SetText(lastKey, $"{now}");
    }

    /// <summary>Reports what was earned and spent since the last call.</summary>
    public static void UpdateVirtualCurrency(long inCash, long inCoin, long inHeart)
    {
        // The first call only sets the starting balances, because there is nothing to compare them
        // with; otherwise the whole balance would be reported as earned.
        var old = _vc_Cur;
        _vc_Cur = new(inCash, inCoin, inHeart);
        if (old is null)
            return;
        SendChange(EItemType.RUBY, inCash - old.Cash);
        SendChange(EItemType.COIN, inCoin - old.Coin);
        SendChange(EItemType.HEART, inHeart - old.Heart);
    }

    /// <summary>
    /// The sign picks the event and the amount is sent as positive: rubies going from 100 to 70
    /// give -30, reported as 30 spent. No change sends nothing.
    /// </summary>
    static void SendChange(EItemType currency, long change)
    {
        if (change > 0)
            SendEarnVirtualCurrency("0", Text((int)currency), change);
        else if (change < 0)
            SendSpendVirtualCurrency("0", Text((int)currency), -change);
    }
}
