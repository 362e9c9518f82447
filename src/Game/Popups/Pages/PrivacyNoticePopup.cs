namespace Zemvora2;

/// <summary>A notice on personal data that came by mail. Confirming it takes it out of the mailbox.</summary>
public abstract class PrivacyNoticePopup : KzmPopup
{
    ClientDatas.Message? _message;

    public void SetInfo(ClientDatas.Message message) => _message = message;

    protected void Confirm() =>
        _message?.TryAccept(isAccepted =>
        {
            if (isAccepted)
                Close();
            else
                SimplePopup.Alert<SystemPopupManager>(
                    "TITLE_ALARM",
                    "E_YELKO_ERROR",
                    inCenterButtonClick: () => Close()
                );
        });
}
