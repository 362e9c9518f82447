using KzmAgeGate.View;
using KZMVYQ;
using Zemvora2.WorldMap;

namespace Zemvora2;

/// <summary>Answers for a player who only wants to get on: for tests, and for whoever wants to look at a screen.</summary>
public static class Autopilot
{
    /// <summary>The popup that the player has to deal with first, on either stack.</summary>
    public static KzmPopup? TopPopup => SystemPopupManager.Instance.topPopup ?? PopupManager.Instance.topPopup;

    public static TitleSceneMain? Title => SceneManager.FindFirst<TitleSceneMain>();

    // The popups that belong to no stack, while they show.
    public static AgeGate_InputView? AgeQuestion =>
        SceneManager.FindFirst<AgeGate_InputView>() is { IsActiveAndEnabled: true } view ? view : null;
    public static PopupPublicNotification? PublicNotice =>
        SceneManager.FindFirst<PopupPublicNotification>() is { IsVisible: true } popup ? popup : null;

    public static bool AreWorldsOffered =>
        Title is { IsReady: true }
        && !SimpleLoading.IsActive()
        && !ServerRequestManager.Instance.IsWaitingForServerResponse;

    public static bool IsMapAtRest =>
        WorldMapSceneMain.Instance is { ScrollView.LockedTouch: false }
        && PopupManager.Instance.IsQuiet
        && !SimpleLoading.IsActive();

    /// <summary>Answers what the title asks in this frame. False when an alert tells that something has gone wrong.</summary>
    public static bool AnswerTitle(Sns.Platform platform)
    {
        switch (TopPopup)
        {
            case null when Title is { OBJ_login.ActiveSelf: true } title:
                (platform == Sns.Platform.YELKO ? title.BTN_yelkoLogin : title.BTN_guestLogin).Click();
                break;
            case null when AgeQuestion is { } gate:
                gate.IV_INP_Age.Text = "25";
                gate.IV_BTN_Ok.Click();
                break;
            case null when PublicNotice is { } notice:
                notice.BTN_Close.Click();
                break;
            case null or { TakesInput: false } or PopupExpansionProgress:
                break;
            case SimplePopup { BTN_center.IsActiveAndEnabled: true }:
                return false;
            case SimplePopup question:
                question.BTN_right.Click();
                break;
            case PopupAgreementsScreen terms:
                terms.BTN_btnAgreeAll.Click();
                break;
            case PopupExpansionScreen download:
                download.BTN_btnOk.Click();
                break;
            case var other:
                other.Close();
                break;
        }
        return true;
    }

    /// <summary>Closes the popup on top, if it takes input by now.</summary>
    public static void SkipPopup()
    {
        if (TopPopup is { TakesInput: true } popup)
            popup.Exit();
    }

    /// <summary>The guide into space and the news of its episodes don't come.</summary>
    public static void SkipGuide()
    {
        PlayerPrefsHelper.SetInt("WORLDMAP_SPACE_TUTORIAL", (int)WorldMapTutorial.EStatus.DONE);
        PlayerPrefsHelper.SetInt(
            PopupEpisodeOpen.CACHE_KEY + StageManager.Instance.GetSeason(EWorldType.SPACE).MaxEpisodeId,
            1
        );
    }

    /// <summary>The components of this kind that show below an object.</summary>
    public static IEnumerable<T> Shown<T>(SceneObject top)
        where T : Behaviour =>
        top.Tree().Where(static item => item.IsActive).Select(static item => item.Get<T>()).OfType<T>();

    /// <summary>What the player can reach: the store's sheet or the popup on top, or the scene when there is none.</summary>
    public static IEnumerable<T> InFront<T>()
        where T : Behaviour =>
        SceneManager.FindFirst<StandIns.StoreSheet>() is { } sheet ? Shown<T>(sheet.Object)
        : TopPopup is { } popup ? Shown<T>(popup.Object)
        : SceneManager.AllRoots().SelectMany(Shown<T>);

    /// <summary>The middle of a control in the design frame; none when it is off the screen.</summary>
    public static Vector2? PlaceOf(Touchable control)
    {
        if (control.Object.Rect is not { } rect)
            return null;
        var middle = control.Object.ToWorld((rect.Min + rect.Max) / 2);
        var place = control.Object.GetInParents<Canvas>()?.ToFrame(middle) ?? Camera.Main?.ToFrame(middle) ?? middle;
        return place == Vector2.Clamp(place, Vector2.Zero, Camera.Frame) ? place : null;
    }

    /// <summary>All texts that a view shows, with " | " between them.</summary>
    public static string TextOf(Behaviour view) =>
        string.Join(
            " | ",
            Shown<Label>(view.Object).Select(static label => label.Text).Where(static text => text != "")
        );

    /// <summary>Where the game stands, in a line.</summary>
    public static string Describe()
    {
        var popup = TopPopup is { } top ? $"{top.GetType().Name} \"{TextOf(top)}\"" : "none";
        var failure = ServerModel.Instance.error is { } error
            ? $"; last request: {error.api} {error.code} {error.msg}"
            : "";
        return $"Scene: {SceneManager.Current.Name}; popup: {popup}; loading: {SimpleLoading.IsActive()}{failure}";
    }
}
