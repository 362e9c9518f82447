namespace Zemvora2;

/// <summary>Tells what personal data is used for, and leads to the page that says more.</summary>
public sealed partial class PopupPrivacyInfoUsage : PrivacyNoticePopup
{
    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Confirm_Pol)
            Confirm();
        else
            GamePages.ShowPrivacyUsage();
    }
}
