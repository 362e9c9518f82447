/*
 * Puts up a message whose buttons carry the caller's actions. The static entry points pick a stack
 * and hand it a fill callback, which runs once the popup is made and before it opens; there
 * SetAlertInfo or SetConfirmInfo sets texts, buttons and actions. A pressed button puts its action
 * in the place of the closed callback and then exits, so the action runs as part of closing. The
 * UntilClosed methods build on this: their closed callback takes the Reply unless a button's
 * action has replaced it.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>
/// A message with one button (an alert) or two (a confirm). An action runs only for its button or the back key: a sequence
/// that must go on even when the popup is taken away waits for <see cref="AlertUntilClosed"/> or <see cref="ConfirmUntilClosed"/>.
/// </summary>
[Popup(PopupAttribute.LocalRoot + nameof(SimplePopup))]
public sealed partial class SimplePopup : KzmPopup
{
    public const string BT_YES = "POPUP_COMMON_BT_YES",
        BT_NO = "POPUP_COMMON_BT_NO",
        BT_OK = "POPUP_COMMON_BT_OK",
        BT_CLOSE = "POPUP_COMMON_BT_CLOSE";

    public enum EButtonType
    {
        Alert,
        Confirm,
    }

    const float BlurredDimAlpha = 0.88f;

    static readonly Color _spendOutline = Color.Parse("#8A4708"),
        _lossOutline = Color.Parse("#7F1531");

    public Action? OnLeftBtnClick { get; set; }
    public Action? OnRightBtnClick { get; set; }
    public Action? OnCenterClick { get; set; }
    public EButtonType alarmType { get; private set; }

    /// <summary>A message with one button, on the game's stack or, with <see cref="SystemPopupManager"/>, above everything.</summary>
    public static void Alert<T>(
        string? inTitle,
        string? inDescText,
        Action<SimplePopup>? inCreationCallback = null,
        Action? inCenterButtonClick = null,
        string? inButtonText = null,
        bool inReserve = false
    )
        where T : PopupStack =>
        Show<T>(
            popup =>
            {
                popup.SetAlertInfo(inTitle, inDescText, Or(inButtonText, BT_OK), inCenterButtonClick);
                // Runs after SetAlertInfo, which would otherwise overwrite what the callback sets,
                // such as OnCenterClick.
                inCreationCallback?.Invoke(popup);
            },
            inReserve
        );

    /// <summary>A question with two buttons.</summary>
    public static void Confirm<T>(
        string? inTitle,
        string? inText,
        Action<SimplePopup>? inCreationCallback = null,
        Action? inYesCallback = null,
        Action? inNoCallback = null,
        string? inYesButtonText = null,
        string? inNoButtonText = null,
        bool inReserve = false
    )
        where T : PopupStack =>
        Show<T>(
            popup =>
            {
                popup.SetConfirmInfo(
                    inTitle,
                    inText,
                    Or(inYesButtonText, BT_YES),
                    Or(inNoButtonText, BT_NO),
                    inYesCallback,
                    inNoCallback
                );
                // Spends and Loses fit this parameter: they recolour the yes button of a popup
                // that is already filled.
                inCreationCallback?.Invoke(popup);
            },
            inReserve
        );

    /// <summary>For a sequence, which goes on when the alert has closed in whatever way.</summary>
    public static Reply AlertUntilClosed<T>(
        string? inTitle,
        string? inDescText,
        string? inButtonText = null,
        Action<SimplePopup>? inCreationCallback = null
    )
        where T : PopupStack
    {
        var read = new Reply();
        // The button gets no action, so nothing replaces this closed callback, whether the button,
        // the back key or the stack closes the alert. It also runs when the popup can't be made.
        GetManager<T>()!.Show<SimplePopup>(Fill, _ => read.Take());
        return read;

        void Fill(SimplePopup popup)
        {
            popup.SetAlertInfo(inTitle, inDescText, Or(inButtonText, BT_OK), null);
            inCreationCallback?.Invoke(popup);
        }
    }

    /// <summary>For a sequence, which learns whether the player agreed. A question that is taken away counts as refused.</summary>
    public static Reply ConfirmUntilClosed<T>(
        string? inTitle,
        string? inText,
        string? inYesButtonText = null,
        string? inNoButtonText = null
    )
        where T : PopupStack
    {
        var answer = new Reply();
        // "Yes" replaces the closed callback with a plain Take, so Take(false) doesn't run after
        // it. "No" and the back key have no action, which leaves the closed callback to answer
        // false; so does a popup that can't be made.
        GetManager<T>()!
            .Show<SimplePopup>(
                popup =>
                    popup.SetConfirmInfo(
                        inTitle,
                        inText,
                        Or(inYesButtonText, BT_YES),
                        Or(inNoButtonText, BT_NO),
                        answer.Take,
                        null
                    ),
                _ => answer.Take(false)
            );
        return answer;
    }

    /// <summary>Tells that the network is away. The blurred dim is a darker one.</summary>
    public static void AlertOffline(
        string inText,
        Action<SimplePopup>? inCreationCallback,
        Callback? inClosedCallback,
        bool inIsUseBlurDimmed = false
    ) =>
        SystemPopupManager.Instance.Show<SimplePopup>(
            popup =>
            {
                popup.SetAlertInfo("TITLE_ALARM", inText, BT_OK, null);
                if (inIsUseBlurDimmed)
                {
                    popup.dimmedAlpha = BlurredDimAlpha;
                    // The stack settled its dark layers while making the popup, before this
                    // callback ran, so a changed alpha needs another ShowDimmed.
                    popup.ShowDimmed();
                }
                inCreationCallback?.Invoke(popup);
            },
            inClosedCallback
        );

    /// <summary>
    /// Compares the exact type: anything but the two named classes, PopupStack itself included,
    /// gives null. The UntilClosed methods rely on T being one of the two.
    /// </summary>
    public static PopupStack? GetManager<T>()
        where T : PopupStack =>
        typeof(T) == typeof(SystemPopupManager) ? SystemPopupManager.Instance
        : typeof(T) == typeof(PopupManager) ? PopupManager.Instance
        : null;

    static void Show<T>(Action<SimplePopup> fill, bool reserve)
        where T : PopupStack
    {
        // A reserved message waits for the popup that is on top now, and shows at once if the
        // stack is empty.
        if (reserve)
            GetManager<T>()?.Reserve(fill);
        else
            GetManager<T>()?.Show(fill);
    }

    /// <summary>
    /// The result is still a key, since the setters pass it through Locale.
    /// </summary>
    static string Or(string? text, string key) => ExtensionMethod.IsNullOrEmpty(text) ? key : text!;

    public void SetAlertInfo(string? inTitle, string? inDesc, string inButtonText, Action? inCenterButtonCallback)
    {
        SetTexts(inTitle, inDesc, isAlert: true);
        TXT_center.Text = inButtonText.Locale();
        // Null is allowed: the button then only closes, and the closed callback given to Show
        // stays in force.
        OnCenterClick = inCenterButtonCallback;
    }

    public void SetConfirmInfo(
        string? inTitle,
        string? inText,
        string inYesButtonText,
        string inNoButtonText,
        Action? inYesCallback,
        Action? inNoCallback
    )
    {
        SetTexts(inTitle, inText, isAlert: false);
        TXT_right.Text = inYesButtonText.Locale();
        TXT_left.Text = inNoButtonText.Locale();
        OnRightBtnClick = inYesCallback;
        OnLeftBtnClick = inNoCallback;
    }

    /// <summary>For a question whose "yes" costs coins or rubies.</summary>
    public static void Spends(SimplePopup popup) => popup.DressYes("button_orange", _spendOutline);

    /// <summary>For a question whose "yes" loses something.</summary>
    public static void Loses(SimplePopup popup) => popup.DressYes("button_red", _lossOutline);

    /// <summary>
    /// Needs two sprites for each picture: "button_red" also loads "button_red_pressed".
    /// </summary>
    void DressYes(string picture, Color outline)
    {
        BTN_right.Get<Image>()!.Sprite = Assets.Sprite(picture);
        BTN_right.PressedSprite = Assets.Sprite(picture + "_pressed");
        TXT_right.OutlineColor = outline;
    }

    void SetTexts(string? title, string? text, bool isAlert)
    {
        alarmType = isAlert ? EButtonType.Alert : EButtonType.Confirm;
        TXT_txtTitle.Text = title.Locale();
        TXT_desc.Text = text.Locale();
        BTN_center.SetActive(isAlert);
        BTN_left.SetActive(!isAlert);
        BTN_right.SetActive(!isAlert);
    }

    public override void OnButtonEvent(Button button)
    {
        // The action must be in place before Exit, because closing is what runs it.
        if (button == BTN_left)
            RunWhenClosed(OnLeftBtnClick);
        else if (button == BTN_right)
            RunWhenClosed(OnRightBtnClick);
        else if (button == BTN_center)
            RunWhenClosed(OnCenterClick);
        Exit();
    }

    /// <summary>The key is an alert's button, and a confirm's "no", which runs before the popup closes.</summary>
    public override bool OnCloseBackButton()
    {
        if (!isBackButtonUsable || !TakesInput)
            return false;
        // Only an alert with an action takes the first branch. An alert without one finds both
        // actions null and just closes; a confirm runs its "no" directly, so its closed callback
        // is kept and still runs.
        if (OnCenterClick is not null)
            RunWhenClosed(OnCenterClick);
        else
            OnLeftBtnClick?.Invoke();
        Exit();
        return true;
    }

    /// <summary>
    /// Replaces the closed callback rather than adding to it: a caller that passes both a button
    /// action and a closed callback gets only the action when that button is pressed. A null action
    /// changes nothing.
    /// </summary>
    void RunWhenClosed(Action? action)
    {
        if (action is not null)
            _callback = _ => action();
    }

    [GallerySample]
    internal static void ShowSample() => Alert<PopupManager>("TITLE_ALARM", "STAGE_DAMAGED");
}
