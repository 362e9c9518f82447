namespace Zemvora2;

/// <summary>Tells how long personal data is kept.</summary>
public sealed partial class PopupPrivacyInfo : PrivacyNoticePopup
{
    public override void OnButtonEvent(Button button) => Confirm();
}
