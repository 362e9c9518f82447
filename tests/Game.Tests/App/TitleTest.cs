using System.Reflection;
using GameServer;
using KzmAgeGate;

namespace Zemvora2.Tests;

/// <summary>The program as it starts, with the built content and the real server in memory.</summary>
public abstract class TitleTest : UiTest
{
    readonly List<string> _steps = [];

    protected readonly LocalServer _server;

    /// <summary>What the gauge of the title has told.</summary>
    protected IReadOnlyList<string> Steps => _steps;

    protected TitleTest()
    {
        Time.Clock.Simulate(new(2025, 1, 1, 0, 0, 0, TimeSpan.Zero));
        _server = Task.Run(static () =>
            LocalServer.Start(
                new()
                {
                    ContentFolder = BuiltContent.Folder,
                    LogError = line => Log.Error("Server: " + line),
                    Port = null,
                    Clock = Time.Clock,
                }
            )
        ).Result;
        GameScenes.Register();
        Web.InMemory = _server.Send;
        Log.Written += NoteStep;
    }

    public override void Dispose()
    {
        Log.Written -= NoteStep;
        SceneManager.Register("Empty", static () => { });
        Load("Empty");
        Online.ForgetPlayer();
        Web.InMemory = null;
        Assets.CloseAll();
        base.Dispose();
    }

    protected void ForgetSteps() => _steps.Clear();

    void NoteStep(LogLevel level, string text, string place)
    {
        if (text.Contains("UpdateLoadingInfo"))
            _steps.Add(text);
    }

    static void Load(string scene)
    {
        var load = SceneManager.LoadAsync(scene);
        Online.Until(() => load.IsDone);
    }

    /// <summary>Begins as a program does that was just started on the same folder.</summary>
    protected void Start()
    {
        Online.ForgetPlayer();
        typeof(TitleSceneMain)
            .GetField("s_isInitialized", BindingFlags.Static | BindingFlags.NonPublic)!
            .SetValue(null, false);
        _steps.Clear();
        Load(nameof(ESceneType.TitleScene));
        Online.Until(static () => SceneManager.FindFirst<TitleSceneMain>() is not null);
    }

    protected static TitleSceneMain Title => SceneManager.FindFirst<TitleSceneMain>()!;

    protected static T Next<T>(PopupStack? stack = null)
        where T : KzmPopup
    {
        Online.Until(() => (stack ?? Popups).topPopup is T { TakesInput: true });
        return (T)(stack ?? Popups).topPopup!;
    }

    protected static void Answer(Func<SimplePopup, Button> button) =>
        button(Next<SimplePopup>(SystemPopupManager.Instance)).Click();

    /// <summary>Goes on until the worlds can be chosen; nothing may be asked on the way.</summary>
    protected static void ComeToTheWorlds() =>
        Online.Until(static () =>
        {
            Assert.True(
                Popups.HasNoPopup && SystemPopupManager.Instance.HasNoPopup,
                $"{Popups.topPopup ?? SystemPopupManager.Instance.topPopup} asks something"
            );
            return Title is { } title && title.OBJ_selectButton.ActiveSelf && !SimpleLoading.IsActive();
        });

    protected static void AgreeAndLogIn()
    {
        Next<PopupAuthorizationScreen>().GetInChildren<Button>()!.Click();
        Next<PopupAgreementsScreen>().BTN_btnAgreeAll.Click();
        Online.Until(static () => Title.OBJ_login.ActiveSelf);
        Title.BTN_guestLogin.Click();
        Answer(static popup => popup.BTN_right);
    }

    protected static void DownloadAndTellAge()
    {
        Next<PopupExpansionScreen>().BTN_btnOk.Click();
        var gate = Next<PopupAgeGate>();
        gate.INP_Age.Text = "25";
        Pass(0.05);
        gate.BTN_Ok.Click();
        Online.Until(static () => Popups.HasNoPopup);
        ComeToTheWorlds();
    }
}
