using ServerDatas;
using Zemvora2.Managers;

namespace Zemvora2;

// Who is playing: on the platform, and at the game server.
public sealed partial class TitleSceneMain
{
    Button? _pressedLogin;

    /// <summary>A player who has logged in before is known; anyone else chooses how.</summary>
    IEnumerator PROC_LOGIN_SNS()
    {
        foreach (var platform in (Sns.Platform[])[Sns.Platform.YELKO, Sns.Platform.STANDALONE])
        {
            Sns.SetPlatform(platform);
            var init = new Reply();
            Sns.Instance!.Init(init.Take);
            yield return init;
            if (!Sns.Instance.isLogin)
                continue;
            var login = new Reply();
            Sns.Instance.Login(login.Take);
            yield return login;
            if (login.IsSuccess)
                yield break;
        }
        yield return Co_ChooseLogin();
    }

    IEnumerator Co_ChooseLogin()
    {
        for (; ; )
        {
            _pressedLogin = null;
            ShowLoginButtons(true);
            yield return Wait.For(() => _pressedLogin is not null);
            var isGuest = _pressedLogin == BTN_guestLogin;
            if (isGuest)
            {
                var isSure = Ask("CONFIRM_GUEST_LOGIN_CONTENT");
                yield return isSure;
                if (!isSure.IsSuccess)
                    continue;
            }
            ShowLoginButtons(false);
            Sns.SetPlatform(isGuest ? Sns.Platform.STANDALONE : Sns.Platform.YELKO);
            var login = new Reply();
            Sns.Instance!.Login(login.Take);
            yield return login;
            if (login.IsSuccess)
            {
                KzmVYQAnalytics.SendSignUp(isGuest ? "GUEST" : "YELKO");
                yield break;
            }
            yield return Tell("E_LOGIN_FAILED");
        }
    }

    void ShowLoginButtons(bool isShown)
    {
        _isBusy = !isShown;
        OBJ_login.SetActive(isShown);
        BTN_yelkoLogin.SetActive(SnsDataYelko.IsAvailable);
    }

    IEnumerator PROC_LOGIN_GAMESERVER()
    {
        RewardManager.Instance.Init();
        yield return Co_Send(static done => Server.Instance.init(done, Statics.Instance.GetVersions()));
        yield return Co_CheckAccount();
        StartPlayerServices();
    }

    /// <summary>An account can be banned, about to be deleted, or at home on another device. What the player decides is told to the server, which then is asked again.</summary>
    IEnumerator Co_CheckAccount()
    {
        for (; ; )
        {
            var account = ServerModel.Instance.user_info;
            if (account.status == UserInfo.STATUS_BANNED)
            {
                yield return Tell("E_USER_BANNED");
                yield return Co_Quit();
            }
            var isLeaving = account.status == UserInfo.STATUS_DELETION;
            if (!isLeaving && (Sns.Instance!.isGuest || account.device_id == Device.Id))
                yield break;
            if (isLeaving || !account.device_id.IsNullOrEmpty())
            {
                var stays = Ask(
                    isLeaving
                        ? "ALERT_DELETE_PROGRESS_USER_DESC".Locale(
                            TimeManager.GetYYYYMMDD(TimeManager.GetParseDate(account.updated), inLocale: true)
                        )
                        : "E_CHANGED_DEVICE"
                );
                yield return stays;
                if (!stays.IsSuccess)
                {
                    if (isLeaving)
                        Sns.Instance!.Logout();
                    yield return Co_Quit();
                }
            }
            yield return Co_Send(Server.Instance.init_re);
        }
    }

    IEnumerator PROC_UPDATE_INAPP_PRODUCTS()
    {
        // Nobody waits for what was paid earlier and comes only now.
        PaymentManager.Instance.ProcessUnfinishedPayment(static hasArrived =>
        {
            if (hasArrived)
                SimplePopup.Alert<SystemPopupManager>("TITLE_ALARM", "E_PAYMENT_VALIDATION");
        });
        var reply = new Reply();
        Server.Instance.payment_payment_stat(reply.Take);
        yield return reply;
    }
}
