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

    public void SetInfo(EGuideType type)
    {
        var isLeaving = type == EGuideType.UNREGISTER;
        TXT_txtTitle.Text = (isLeaving ? "TITLE_UNREGISTER" : "POPUP_GUIDE_UPDATE_SCORE_SUCCESS_TITLE").Locale();
        TXT_txtDesc.Text = (isLeaving ? "POPUP_GUIDE_UNREGISTER" : "POPUP_GUIDE_UPDATE_SCORE_SUCCESS_DESC").Locale();
        IMG_icon.Sprite = Assets.Sprite(isLeaving ? "toy_tirpo_sad" : "toy_solpa_joy");
        BTN_btnYes.SetActive(isLeaving);
        BTN_btnNo.SetActive(isLeaving);
        BTN_btnOK.SetActive(!isLeaving);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnYes)
            SimplePopup.Confirm<PopupManager>("TITLE_ALARM", "POPUP_UNREGISTER_QUESTION", inYesCallback: Unregister);
        else
            Exit();
    }

    static void Unregister()
    {
        var wait = SimpleLoading.Wait();
        Server.Instance.register_un(
            isSuccess =>
            {
                wait.Dispose();
                if (isSuccess)
                    SimplePopup.Alert<SystemPopupManager>(
                        "TITLE_ALARM",
                        "POPUP_UNREGISTER_SUCCESS",
                        inCenterButtonClick: AppManager.Quit
                    );
                else
                    SimplePopup.Alert<PopupManager>("TITLE_ALARM", "ALERT_NETWORK_ERROR_RETRY");
            },
            ServerModel.Instance.user_info.platform_id
        );
    }
}
