using KzmFootPrint;
using KzmPopupManager;
using static KzmFootPrint.EFootPrintNormalStep;

namespace Zemvora2;

/// <summary>The title: takes the steps of a start one after another, under a gauge, and then offers the two worlds.</summary>
public sealed partial class TitleSceneMain : KzmUI, IPopupEventListener
{
    /// <summary>A step's name is also the key of its text. The step log hears when it is done.</summary>
    sealed record Procedure(Func<IEnumerator> Run, EFootPrintNormalStep? Done = null, bool IsOnlyOnce = false)
    {
        public string Name => Run.Method.Name;
    }

    /// <summary>What has to be done once in a run of the program is done.</summary>
    static bool _isInitialized;

    static TitleSceneMain() => App.Resetting += static () => _isInitialized = false;

    PopupManager _popups = null!;

    /// <summary>No start has come to its end in this run of the program.</summary>
    public static bool IsFirstPass => !_isInitialized;

    /// <summary>All steps are taken, and the player can choose a world.</summary>
    public bool IsReady { get; private set; }

    Procedure[] AllProcedures =>
        [
            new(PROC_INIT_PLUGINS, IsOnlyOnce: true),
            new(PROC_INIT_SYSTEM, IsOnlyOnce: true),
            new(PROC_CHECK_NOTICE),
            new(PROC_AGREE_TERMS),
            new(PROC_WAIT_FOR_ONLINE),
            new(PROC_LOGIN_SNS, SnsLoginEnd),
            new(PROC_LOGIN_GAMESERVER, GameServerLogin),
            new(PROC_FCM_SUBSCRIBE, FCM),
            new(PROC_UPDATE_INAPP_PRODUCTS, IsOnlyOnce: true),
            new(PROC_INIT_CONTROLLERS, InitControllers),
            new(PROC_UPDATE_LOCALE, UpdateLocale),
            new(PROC_UPDATE_SNS, UpdateSNSFriends),
            new(PROC_UPDATE_GAMEDATA, UpdateGameData),
            new(PROC_DOWNLOAD_CDN_DATA, DownloadCDN),
            new(PROC_AGE_GATE),
            new(PROC_SHOW_WORLD_BUTTON),
        ];

    protected override void OnCreate()
    {
        Get<Canvas>()!.Camera = Camera.Main;
        SimpleLoading.Hide(true);
        SimpleLoading.Reveal(seconds: 0.2f);
        InitAnalytics();
        _popups = PopupManager.Instance;
        _popups.AddListener(this);
        VersionLog.Instance.Init();
        if (IsFirstPass)
            InitLogCollector();
    }

    protected override void OnStart() => Run(Co_initialize());

    protected override void OnDestroy()
    {
        _popups.RemoveListener(this);
        _overlay?.Dispose();
        DownloadManager.Instance.Clear();
    }

    IEnumerator Co_initialize()
    {
        GB_guageBar.SetGauge(0, animated: false);
        if (IsFirstPass)
            yield return null;
        InitFootPrint();
        SetBlock(true, force: false);
        Procedure[] procedures = [.. AllProcedures.Where(static procedure => IsFirstPass || !procedure.IsOnlyOnce)];
        ServerModel.Instance.Initialze();
        Run(Co_ReportPreload());

        foreach (var (number, procedure) in procedures.Index())
        {
            UpdateLoadingInfo(number, procedures.Length, procedure.Name.Locale());
            var step = Run(procedure.Run());
            yield return step.Settled;
            if (step.Error is not null)
            {
                yield return Tell("E_UNKNOWN_GOTO_TITLE");
                yield return Co_StartAnew();
            }
            if (procedure.Done is { } done)
                FootPrint.Instance.PrintNormal(done);
        }
        _isInitialized = true;
        yield return Wait.For(static () => ServerModel.Instance.serverTime != DateTime.MinValue);
        SetBlock(false, force: true);
        IsReady = true;
    }

    static IEnumerator Co_ReportPreload()
    {
        yield return null;
        FootPrint.Instance.PrintNormal(ResourcePreload);
    }

    /// <summary>The gauge shows what is done, so it is never full.</summary>
    public void UpdateLoadingInfo(int inStep, int inMaxSteps, string inMessage)
    {
        var isCounted = inStep != 0 && inMaxSteps != 0;
        TXT_gaugeBar.Text = isCounted ? $"{inMessage} ({inStep + 1}/{inMaxSteps})" : inMessage;
        GB_guageBar.SetGauge(isCounted ? (float)inStep / inMaxSteps : 0, animated: true);
        Log.Info($"[TitleSceneMain::UpdateLoadingInfo] {TXT_gaugeBar.Text}");
    }

    /// <summary>Tells something above all else; a sequence that waits for it goes on when the player has read it.</summary>
    static Reply Tell(string text, string? button = null, string title = "TITLE_ALARM") =>
        SimplePopup.AlertUntilClosed<SystemPopupManager>(title, text, button);

    /// <summary>The same with a question; the answer is whether the player agreed.</summary>
    static Reply Ask(string text, string? yes = null, string? no = null, string title = "TITLE_ALARM") =>
        SimplePopup.ConfirmUntilClosed<SystemPopupManager>(title, text, yes, no);

    /// <summary>Sends a request until it succeeds: nothing goes on without its answer.</summary>
    static IEnumerator Co_Send(Action<Callback> request)
    {
        for (; ; )
        {
            var reply = new Reply();
            request(reply.Take);
            yield return reply;
            if (reply.IsSuccess)
                yield break;
            // Mostly the player has been told already; then the next attempt waits only until that has been read.
            if (PopupManager.Instance.IsQuiet)
                yield return Tell("ALERT_NETWORK_ERROR_RETRY", "BTN_RETRY");
            else
                yield return Wait.For(static () => PopupManager.Instance.IsQuiet);
        }
    }

    /// <summary>The title comes again, and this start doesn't go on.</summary>
    static IEnumerator Co_StartAnew()
    {
        AppManager.GotoTitleScene(isLogout: false);
        yield return Wait.For(static () => false);
    }

    /// <summary>The program is about to end, and the start doesn't go on.</summary>
    static IEnumerator Co_Quit()
    {
        AppManager.Quit();
        yield return Wait.For(static () => false);
    }
}
