namespace Zemvora2.Tests;

/// <summary>The title, with its questions answered one by one.</summary>
public abstract class TitleTest : GameTest
{
    readonly List<string> _steps = [];

    /// <summary>What the gauge of the title has told.</summary>
    protected IReadOnlyList<string> Steps => _steps;

    protected TitleTest() => Log.Written += NoteStep;

    public override void Dispose()
    {
        Log.Written -= NoteStep;
        base.Dispose();
    }

    protected void ForgetSteps() => _steps.Clear();

    void NoteStep(LogLevel level, string text, string place)
    {
        if (text.Contains("UpdateLoadingInfo"))
            _steps.Add(text);
    }

    /// <summary>Begins as a program does that was just started on the same folder.</summary>
    protected void Start()
    {
        _steps.Clear();
        Launch();
    }

    protected static void Answer(Func<SimplePopup, Button> button) =>
        button(Opened<SimplePopup>(SystemPopupManager.Instance)).Click();

    /// <summary>Goes on until the worlds can be chosen; nothing may be asked on the way but how to log in.</summary>
    protected static void ComeToTheWorlds() =>
        Until(static () =>
        {
            if (Title is { OBJ_login.ActiveSelf: true })
                LogInAsGuest();
            Assert.True(
                Popups.HasNoPopup && SystemPopupManager.Instance.HasNoPopup,
                $"{Popups.topPopup ?? SystemPopupManager.Instance.topPopup} asks something"
            );
            return Autopilot.AreWorldsOffered;
        });

    protected static void AgreeAndLogIn()
    {
        Opened<PopupAuthorizationScreen>().TOG_check.IsOn = true;
        Opened<PopupAgreementsScreen>().BTN_btnAgreeAll.Click();
        LogInAsGuest();
    }

    protected static void LogInAsGuest()
    {
        Press("BTN_guestLogin");
        AnswerAlert();
    }

    protected static void DownloadAndTellAge()
    {
        Opened<PopupExpansionScreen>().BTN_btnOk.Click();
        TellAge(25);
        ComeToTheWorlds();
    }
}
