/*
 * Shows the date and the text that fits the player's choice. PopupSetting opens it once the server
 * has accepted the change.
 */
namespace Zemvora2;

/// <summary>Confirms, with the date, that the player has agreed to push messages or taken that back.</summary>
public sealed partial class PopupPushAgreement : KzmPopup
{
    public enum EMode
    {
        NONE,
        PUSH_AGREE,
        PUSH_DISAGREE,
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupPushAgreement>(static popup => popup.SetInfo(EMode.PUSH_AGREE));

    public void SetInfo(EMode mode)
    {
        // NONE leaves both texts as they are.
        if (mode is not (EMode.PUSH_AGREE or EMode.PUSH_DISAGREE))
            return;
        var text = mode == EMode.PUSH_AGREE ? "POPUP_PUSHAGREEMENT_AGREE" : "POPUP_PUSHAGREEMENT_DISAGREE";
        // The date is that of the moment of showing, read from TimeManager; the server's answer is
        // not consulted for it.
        TXT_txtUpdateDate.Text = TimeManager.GetYYYYMMDD(TimeManager.localServerTime, inLocale: true);
        TXT_contents.Text = text.Locale();
    }

    public override void OnButtonEvent(Button button) => Close();
}
