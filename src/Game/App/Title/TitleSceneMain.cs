using KzmFootPrint;
using static KzmFootPrint.EFootPrintNormalStep;

namespace Zemvora2;

/// <summary>The title: takes the steps of a start one after another, under a gauge, and then offers the two worlds.</summary>
public sealed partial class TitleSceneMain : KzmUI
{
    /// <summary>A step's name is also the key of its text.</summary>
    sealed record Procedure(Func<IEnumerator> Run, EFootPrintNormalStep? Done = null, bool IsOnlyOnce = false)
    {
        public string Name => Run.Method.Name;
    }

    const double GaugeSeconds = 0.4;

    /// <summary>What has to be done once in a run of the program is done.</summary>
    static bool s_isInitialized;

    static TitleSceneMain() => App.Resetting += static () => s_isInitialized = false;

    Procedure[] _procedures = [];
    Tween? _gauge;
    IDisposable? _wait;

    /// <summary>The player can only wait.</summary>
    bool _isBusy = true;

    protected override void OnCreate()
    {
        Get<Canvas>()!.Camera = Camera.Main;
        SimpleLoading.Hide(true);
        InitAnalytics();
        SimpleLoading.Reveal(seconds: 0.2f);
        ServerModel.Instance.Initialze();
        _procedures =
        [
            new(PROC_INIT_PLUGINS, IsOnlyOnce: true),
            new(PROC_INIT_SYSTEM, ResourcePreload, IsOnlyOnce: true),
            new(PROC_CHECK_NOTICE),
            new(PROC_AGREE_TERMS),
            new(PROC_WAIT_FOR_ONLINE, SnsLoginBegin),
            new(PROC_LOGIN_SNS, SnsLoginEnd),
            new(PROC_LOGIN_GAMESERVER, GameServerLogin),
            new(PROC_FCM_SUBSCRIBE, FCM),
            new(PROC_UPDATE_INAPP_PRODUCTS, IsOnlyOnce: true),
            new(PROC_INIT_CONTROLLERS, InitControllers),
            new(PROC_UPDATE_LOCALE, UpdateLocale),
            new(PROC_UPDATE_SNS, UpdateSNSFriends),
            new(PROC_UPDATE_GAMEDATA, UpdateGameData),
            new(PROC_DOWNLOAD_CDN_DATA, DownloadCDN),
            new(PROC_AGE_GATE, AgeGate),
            new(PROC_SHOW_WORLD_BUTTON),
        ];
        if (s_isInitialized)
            _procedures = [.. _procedures.Where(static procedure => !procedure.IsOnlyOnce)];
    }

    protected override void OnStart() => Run(Co_initialize());

    IEnumerator Co_initialize()
    {
        InitFootPrint();
        foreach (var (number, procedure) in _procedures.Index())
        {
            UpdateLoadingInfo(number, _procedures.Length, procedure.Name.Locale());
            var step = Run(procedure.Run());
            yield return step.Settled;
            if (step.Error is not null)
            {
                yield return Tell("E_UNKNOWN_GOTO_TITLE");
                AppManager.GotoTitleScene(isLogout: false);
                yield break;
            }
            if (procedure.Done is { } done)
                FootPrint.Instance.PrintNormal(done);
        }
        s_isInitialized = true;
        _isBusy = false;
    }

    /// <summary>The gauge shows what is done, so it is never full.</summary>
    void UpdateLoadingInfo(int inStep, int inMaxSteps, string inMessage)
    {
        TXT_gaugeBar.Text = inStep == 0 ? inMessage : $"{inMessage} ({inStep + 1}/{inMaxSteps})";
        _gauge?.Kill();
        _gauge = GB_guageBar.FillTo((float)inStep / inMaxSteps, GaugeSeconds).Ease(Eases.OutQuad);
        Log.Info($"[TitleSceneMain::UpdateLoadingInfo] {TXT_gaugeBar.Text}");
    }

    /// <summary>The overlay gives way to whatever wants an answer.</summary>
    protected override void OnFrame()
    {
        var waits = _isBusy && !PopupManager.Instance.IsShowing() && !SystemPopupManager.Instance.IsShowing();
        if (waits == _wait is not null)
            return;
        _wait?.Dispose();
        _wait = waits ? SimpleLoading.Wait() : null;
        OBJ_guageBar.SetActive(_isBusy);
    }

    /// <summary>Tells something above all else; a sequence that waits for it goes on when the player has read it.</summary>
    static Reply Tell(string text, string? button = null, string title = "TITLE_ALARM") =>
        SimplePopup.AlertUntilClosed<SystemPopupManager>(title, text, button);

    /// <summary>The same with a question; the answer is whether the player agreed.</summary>
    static Reply Ask(string text, string? yes = null, string? no = null, string title = "TITLE_ALARM") =>
        SimplePopup.ConfirmUntilClosed<SystemPopupManager>(title, text, yes, no);

    /// <summary>Sends a request until it succeeds: nothing goes on without its answer.</summary>
    static IEnumerator Co_Send(Action<Action<bool>> request)
    {
        for (; ; )
        {
            var reply = new Reply();
            request(reply.Take);
            yield return reply;
            if (reply.IsSuccess)
                yield break;
            // Mostly the player has been told already; then the next attempt waits only until that has been read.
            if (PopupManager.Instance is { HasNoPopup: true, HasNoLoadedPopup: true })
                yield return Tell("ALERT_NETWORK_ERROR_RETRY", "BTN_RETRY");
            else
                yield return Wait.For(static () =>
                    PopupManager.Instance is { HasNoPopup: true, HasNoLoadedPopup: true }
                );
        }
    }

    /// <summary>The program is about to end, and the start doesn't go on.</summary>
    static IEnumerator Co_Quit()
    {
        AppManager.Quit();
        yield return Wait.For(static () => false);
    }
}
