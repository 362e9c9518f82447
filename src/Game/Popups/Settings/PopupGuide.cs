/*
 * Serves two purposes with one icon, title and text, chosen through SetInfo or by calling
 * OnUpdateScore or OnUnregister directly. In the deletion of an account, the Yes button opens a
 * second question, whose Yes runs Unregister; once the server confirms, an alert leads to the end
 * of the program.
 */
namespace Zemvora2;

/// <summary>Tells that results of an earlier run have arrived, or leads through the deletion of an account.</summary>
[Popup(PopupAttribute.LocalRoot + nameof(PopupGuide))]
public sealed partial class PopupGuide : KzmPopup
{
    public enum EGuideType
    {
        NONE,
        UPDATE_SCORE_SUCCESS,
        UPDATE_SCORE_FAIL,
        PUSH_AVAILABLE,
        UNSUPPORTED,
        UNREGISTER,
    }

    [GallerySample]
    internal static void ShowSample() => PopupManager.Instance.Show<PopupGuide>(static popup => popup.OnUpdateScore());

    public void SetInfo(EGuideType type)
    {
        // The other types change nothing on the popup.
        if (type == EGuideType.UNREGISTER)
            OnUnregister();
        else if (type == EGuideType.UPDATE_SCORE_SUCCESS)
            OnUpdateScore();
    }

    public void OnUpdateScore()
    {
        ABC_iconAni.GotoAndStop(0);
        TXT_txtTitle.Text = "POPUP_GUIDE_UPDATE_SCORE_SUCCESS_TITLE".Locale();
        TXT_txtDesc.Text = "POPUP_GUIDE_UPDATE_SCORE_SUCCESS_DESC".Locale();
        BTN_btnOK.SetActive(true);
    }

    public void OnUnregister()
    {
        ABC_iconAni.GotoAndStop(1);
        TXT_txtTitle.Text = "TITLE_UNREGISTER".Locale();
        TXT_txtDesc.Text = "POPUP_GUIDE_UNREGISTER".Locale();
        // Only switches its own two buttons on and does not touch BTN_btnOK, just as OnUpdateScore
        // leaves these two alone. Each relies on the other's buttons being off.
        BTN_btnNo.SetActive(true);
        BTN_btnYes.SetActive(true);
    }

    public override void OnButtonEvent(Button button)
    {
        // The popup stays open beneath the question, so a No there leads back here. The other
        // buttons close it.
        if (button == BTN_btnYes)
            SimplePopup.Confirm<PopupManager>(
                "TITLE_ALARM",
                "POPUP_UNREGISTER_QUESTION",
                SimplePopup.Loses,
                inYesCallback: Unregister
            );
        else
            Close();
    }

    static void Unregister()
    {
        var wait = SimpleLoading.Wait();
        Server.Instance.register_un(OnAnswer, ServerModel.Instance.user_info.platform_id);

        void OnAnswer(bool isSuccess)
        {
            // Comes before the result is looked at, so that the loading display ends after a
            // failure too. In that case the popup remains, and Yes can be pressed again.
            wait.Dispose();
            if (!isSuccess)
            {
                Log.Error("회원탈퇴 실패!");
                return;
            }
            // The account is gone at this point, so the alert's button quits instead of returning
            // to the game.
            SimplePopup.Alert<SystemPopupManager>(
                "TITLE_ALARM",
                "POPUP_UNREGISTER_SUCCESS",
                inCenterButtonClick: AppManager.Quit
            );
        }
    }
}
