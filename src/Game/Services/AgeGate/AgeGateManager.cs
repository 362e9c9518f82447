using System.Globalization;
using KzmAgeGate.View;
using KzmGameService;
using Zemvora2;

namespace KzmAgeGate.Core;

/// <summary>
/// Asks a player once for their age; children need a guardian's consent. What the server keeps of the answer is what holds, and a
/// player who gave none is asked again at the next start.
/// </summary>
public sealed class AgeGateManager
{
    public delegate void OnShowPopupDelegate(bool isShown, SceneObject? popup);
    public delegate void OnHidePopupDelegate(EUserState state, int age);

    public sealed class PopupCustomParam : FreePopupPlace
    {
        /// <summary>Empty: the layout of the screen style.</summary>
        public string PrefabPath { get; set; } = "";
        public Camera? Camera { get; set; }
    }

    public const string VERSION = "1.0.8";
    const string SKEY_INPUT_STYLE = "INPUT_STYLE";
    const string DateFormat = "yyyyMMdd";

    /// <summary>By screen style. The game's frame stands upright in any window, so one layout serves both.</summary>
    static readonly string[] _popupPrefabPathes = ["PopupAgeGate_Vertical", "PopupAgeGate_Horizontal"];

    readonly Dictionary<(string, ERegulation), string> _regulatedKeys = [];
    EScreenStyle _screenStyle;
    AgeGate_MainView? _mainView;
    int _ageAtUpdate;

    public static AgeGateManager Instance => SingletonController.Get<AgeGateManager>();

    public ERegulation Regulation { get; private set; }
    public EUserState UserState { get; private set; }
    public DateTime? BirthDay { get; private set; }
    public DateTime? UpdatedAt { get; private set; }
    public int AppId { get; private set; } = -1;
    public string UserId { get; private set; } = "";

    public bool IsInited => Regulation != ERegulation.None;
    public bool IsUnaskedUser => UserState == EUserState.Unasked;
    public bool IsPassed => UserState == EUserState.Passed;
    public bool IsShownPopup => _mainView.Exists();
    public DateTime Now => TimeManager.serverTime;

    /// <summary>0 until the player has passed.</summary>
    public int Age
    {
        get
        {
            if (!IsPassed)
                return 0;
            return BirthDay is { } birthday ? CalcAge(birthday) : _ageAtUpdate + Math.Max(0, CalcAge(UpdatedAt ?? Now));
        }
    }

    /// <summary>The guardian's page.</summary>
    public string ConfirmUrl
    {
        get => field.IsNullOrEmpty() ? ApiSpec.GuardianUrl : field;
        set;
    } = "";

    /// <summary>The profile comes with the login.</summary>
    static bool HasProfile => ServerModel.Instance.user_id is not null;

    // --- the player's state --------------------------------------------------

    /// <summary>False while there is no profile.</summary>
    public bool Init(EScreenStyle screenStyle, int appId, string userId)
    {
        _screenStyle = screenStyle;
        AppId = appId;
        UserId = userId;
        return UpdateAgeFromServer();
    }

    public void SetRegulation(ERegulation regulation) => Regulation = regulation;

    public void Release()
    {
        Regulation = ERegulation.None;
        BirthDay = null;
        UpdatedAt = null;
    }

    /// <summary>Takes the state from the profile that the server sent last; false without one.</summary>
    public bool UpdateAgeFromServer()
    {
        if (!HasProfile)
            return false;
        var profile = ServerModel.Instance.user_profile;
        var updated = TimeManager.GetParseDate(profile.age_updated);
        var wasAsked = updated.Year > 1999;
        UpdatedAt = wasAsked ? updated : null;
        BirthDay = wasAsked ? TryParseBirthDay(profile.birthday) : null;
        _ageAtUpdate = profile.age.ToInt();
        UserState =
            !wasAsked ? EUserState.Unasked
            : _ageAtUpdate > 0 || BirthDay is not null ? EUserState.Passed
            : EUserState.Unsuccessful;
        return true;
    }

    /// <summary>In whole years; the birthday itself counts as reached.</summary>
    public int CalcAge(DateTime date)
    {
        var isStillToCome = Now.Month < date.Month || (Now.Month == date.Month && Now.Day < date.Day);
        return Now.Year - date.Year - (isStillToCome ? 1 : 0);
    }

    public static DateTime? TryParseBirthDay(string? text) =>
        DateTime.TryParseExact(text, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            ? date
            : null;

    /// <summary>Tells the server. An age without a birthday counts from today; no answer is an age of 0.</summary>
    internal void Save(int age, DateTime? birthday, Callback done)
    {
        if (!HasProfile)
        {
            done(false);
            return;
        }
        // Nobody is given a birthday that most years lack.
        if (birthday is null && age > 0)
            birthday = (Now is { Month: 2, Day: 29 } ? Now.AddDays(-1) : Now).AddYears(-age);
        Server.Instance.userProfile_update_age(done, Math.Max(0, age), birthday?.ToString(DateFormat));
    }

    // --- the table "age_gate" ------------------------------------------------

    public EAgeInputStyle AgeInputStyle => (EAgeInputStyle)(GetStaticData(SKEY_INPUT_STYLE)?.ToInt() ?? 0);

    /// <summary>Whoever is younger needs a guardian, and sees no adverts.</summary>
    public int BasisAge => GetRegulatedAge("BASIS_AGE", "LimitAge", missing: 15, unregulated: 15);

    /// <summary>The least number of years by which the guardian is older.</summary>
    public int NokAgeDiff => GetRegulatedAge("NOK_AGE_DIFF", "NokAgeMinDiff", missing: 15, unregulated: 18);
    public int AdultAge => GetRegulatedAge("ADULT_AGE", "AdultAge", missing: 19, unregulated: 18);
    public int MaxAge => int.TryParse(GetStaticData("MAX_AGE")?.value, out var age) ? age : 99;

    /// <summary>The table names the keys of all texts.</summary>
    public string GetLocale(string key, params object?[] args) => GetStaticData(key)?.value.Locale(args) ?? key;

    int GetRegulatedAge(string key, string name, int missing, int unregulated)
    {
        if (IsInited)
            return GetStaticData(RegulatedKey(key))?.ToInt() ?? missing;
        Warn(name, "Not yet initialized.");
        return unregulated;
    }

    /// <summary>Each is put together once: the map asks every second whether the player may see adverts.</summary>
    string RegulatedKey(string key)
    {
        if (!_regulatedKeys.TryGetValue((key, Regulation), out var regulated))
            _regulatedKeys[(key, Regulation)] = regulated = $"{key}_{Regulation}";
        return regulated;
    }

    static ServerStatics.AgeGate? GetStaticData(string key)
    {
        if (!Statics.Instance.age_gate.TryGetValue(key, out var row))
            Warn("GetStaticData", $"Do not found StaticData. key: {key}");
        return row;
    }

    static void Warn(string member, string text) =>
        Log.Warning($"<color=#ffff00>[AgeGateManager.{member}]</color> {text}");

    // --- the popup -----------------------------------------------------------

    /// <summary>Asks. onHide always comes, with what the server then holds.</summary>
    public void ShowPopup(
        OnShowPopupDelegate? onShow,
        OnHidePopupDelegate? onHide,
        PopupCustomParam? customParam = null
    )
    {
        if (!IsInited)
            Log.Error("[AgeGateManager.ShowPopup] Must initialize to AgeGateManager first.");
        if (!IsInited || CreatePopup(customParam?.PrefabPath, Log.Error) is not { } view)
        {
            onShow?.Invoke(false, null);
            onHide?.Invoke(EUserState.Unsuccessful, 0);
            return;
        }
        view.Show(isSaved => Finish(isSaved, OnFinished), customParam);
        onShow?.Invoke(true, view.Object);

        void OnFinished(bool isSaved) =>
            onHide?.Invoke(isSaved ? UserState : EUserState.Unsuccessful, isSaved ? Age : 0);
    }

    /// <summary>onClosed learns only whether there was a popup.</summary>
    public void ShowPopup(Action<bool>? onClosed, Vector2 position, string? prefabPath = null)
    {
        if (CreatePopup(prefabPath, Log.Warning) is not { } view)
        {
            onClosed?.Invoke(false);
            return;
        }
        view.OBJ_views.Position2 = position;
        view.Show(isSaved => Finish(isSaved, _ => onClosed?.Invoke(true)));
    }

    public IEnumerator ShowPopupWithEnumerator(Action<bool>? onClosed, Vector2 position, string? prefabPath = null)
    {
        var closed = new Reply();
        ShowPopup(closed.Take, position, prefabPath);
        yield return closed;
        onClosed?.Invoke(closed.IsSuccess);
    }

    /// <summary>Closes an open popup as one that got no answer.</summary>
    public void HidePopup()
    {
        if (_mainView.Exists())
            _mainView.Hide();
    }

    public bool OnBackButton() => _mainView.Exists() && _mainView.OnBackButton();

    /// <summary>None while one is open already.</summary>
    AgeGate_MainView? CreatePopup(string? prefabPath, Action<string> complain)
    {
        if (IsShownPopup)
            return null;
        var path = prefabPath.IsNullOrEmpty() ? _popupPrefabPathes[(int)_screenStyle] : prefabPath;
        if (!_popupPrefabPathes.Contains(path) || !Layout.Exists(typeof(AgeGate_MainView)))
        {
            complain("[AgeGateManager.ShowPopup] Failed to load prefab.");
            return null;
        }
        _mainView = (AgeGate_MainView?)FreePopupPlace.TryCreate(typeof(AgeGate_MainView));
        if (_mainView is null)
            complain("[AgeGateManager.ShowPopup] Failed to instantiate PopupObject.");
        return _mainView;
    }

    void Finish(bool isSaved, Action<bool> finished)
    {
        _mainView?.Object.Destroy();
        _mainView = null;
        if (!isSaved)
        {
            finished(false);
            return;
        }
        Server.Instance.userProfile(_ =>
        {
            UpdateAgeFromServer();
            finished(true);
        });
    }
}
