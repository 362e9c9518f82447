using KZMFramework;

namespace Zemvora2;

/// <summary>
/// A message with one button (an alert) or two (a confirm). Its action runs when it has closed. However that comes about, whoever asked
/// gets an answer: without a press it is the one that changes least, the alert's own or "no".
/// </summary>
public sealed partial class SimplePopup : KzmPopup
{
    public const string BT_YES = "POPUP_COMMON_BT_YES",
        BT_NO = "POPUP_COMMON_BT_NO",
        BT_OK = "POPUP_COMMON_BT_OK",
        BT_CLOSE = "POPUP_COMMON_BT_CLOSE";

    Action? _onYes,
        _answer;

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
                inCreationCallback?.Invoke(popup);
            },
            inReserve
        );

    /// <summary>Tells that the network is away.</summary>
    public static void AlertOffline(
        string inText,
        Action<SimplePopup>? inCreationCallback,
        Callback? inClosedCallback
    ) => Alert<SystemPopupManager>("TITLE_ALARM", inText, inCreationCallback, () => inClosedCallback?.Invoke([]));

    static void Show<T>(Action<SimplePopup> fill, bool reserve)
        where T : PopupStack
    {
        PopupStack stack =
            typeof(T) == typeof(SystemPopupManager) ? SystemPopupManager.Instance : PopupManager.Instance;
        if (reserve)
            stack.Reserve(fill);
        else
            stack.Show(fill);
    }

    static string Or(string? text, string key) => ExtensionMethod.IsNullOrEmpty(text) ? key : text!;

    public void SetAlertInfo(string? inTitle, string? inDesc, string inButtonText, Action? inCenterButtonCallback)
    {
        SetTexts(inTitle, inDesc, isAlert: true);
        TXT_center.Text = inButtonText.Locale();
        _answer = inCenterButtonCallback;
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
        (_onYes, _answer) = (inYesCallback, inNoCallback);
    }

    void SetTexts(string? title, string? text, bool isAlert)
    {
        TXT_txtTitle.Text = title.Locale();
        TXT_desc.Text = text.Locale();
        BTN_center.SetActive(isAlert);
        BTN_left.SetActive(!isAlert);
        BTN_right.SetActive(!isAlert);
    }

    protected override void PrevOpen()
    {
        base.PrevOpen();
        _callback += _ => _answer?.Invoke();
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_right)
            _answer = _onYes;
        Exit();
    }
}
