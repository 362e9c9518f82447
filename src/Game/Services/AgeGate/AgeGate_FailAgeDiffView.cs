/*
 * Shows a message with one button. Pressing it and going back both end in OnBackButton, which
 * invokes the callback that SetView stored, if there is one, and returns true.
 */
namespace KzmAgeGate.View;

/// <summary>Tells that the guardian is too little older than the child.</summary>
public sealed partial class AgeGate_FailAgeDiffView : AgeGate_BaseView
{
    Action? _onClosedCallback;

    Label FADV_TXT_OkCaption => FADV_BTN_Ok.Get<Label>()!;

    protected override void OnCreate()
    {
        FADV_TXT_Message.Text = Gate.GetLocale("POPUP_FAIL_AGEDIFF_MESSAGE");
        FADV_TXT_OkCaption.Text = Gate.GetLocale("POPUP_FAIL_AGEDIFF_BTN_OK");
    }

    public void SetView(Action onClosed) => _onClosedCallback = onClosed;

    public override void OnButtonEvent(Button button) => OnBackButton();

    public override bool OnBackButton()
    {
        _onClosedCallback?.Invoke();
        return true;
    }
}
