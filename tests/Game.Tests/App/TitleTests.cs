using System.Net;
using System.Reflection;
using GameServer;
using KzmAgeGate;

namespace Zemvora2.Tests;

/// <summary>The way from an empty folder to the two worlds, with the built content and the real server in memory.</summary>
public sealed class TitleTests : UiTest
{
    readonly LocalServer _server;
    readonly List<string> _steps = [];

    public TitleTests()
    {
        Time.Clock.Simulate(new(2025, 1, 1, 0, 0, 0, TimeSpan.Zero));
        _server = Task.Run(static () => LocalServer.Start(new() { ContentFolder = BuiltContent.Folder, Port = null, Clock = Time.Clock })).Result;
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

    void NoteStep(LogLevel level, string text, string place)
    {
        if (text.Contains("UpdateLoadingInfo")) _steps.Add(text);
    }

    static void Load(string scene)
    {
        var load = SceneManager.LoadAsync(scene);
        Online.Until(() => load.IsDone);
    }

    /// <summary>Begins as a program does that was just started on the same folder.</summary>
    void Start()
    {
        Online.ForgetPlayer();
        typeof(TitleSceneMain).GetField("s_isInitialized", BindingFlags.Static | BindingFlags.NonPublic)!.SetValue(null, false);
        _steps.Clear();
        Load(nameof(ESceneType.TitleScene));
        Online.Until(static () => SceneManager.FindFirst<TitleSceneMain>() is not null);
    }

    static TitleSceneMain Title => SceneManager.FindFirst<TitleSceneMain>()!;

    static T Next<T>(PopupStack? stack = null) where T : KzmPopup
    {
        Online.Until(() => (stack ?? Popups).topPopup is T { TakesInput: true });
        return (T)(stack ?? Popups).topPopup!;
    }

    static void Answer(Func<SimplePopup, Button> button) => button(Next<SimplePopup>(SystemPopupManager.Instance)).Click();

    /// <summary>Goes on until the worlds can be chosen; nothing may be asked on the way.</summary>
    static void ComeToTheWorlds() => Online.Until(static () =>
    {
        Assert.True(Popups.HasNoPopup && SystemPopupManager.Instance.HasNoPopup, $"{Popups.topPopup ?? SystemPopupManager.Instance.topPopup} asks something");
        return Title is { } title && title.OBJ_selectButton.ActiveSelf && !SimpleLoading.IsActive();
    });

    static void AgreeAndLogIn()
    {
        Next<PopupAuthorizationScreen>().GetInChildren<Button>()!.Click();
        Next<PopupAgreementsScreen>().BTN_btnAgreeAll.Click();
        Online.Until(static () => Title.OBJ_login.ActiveSelf);
        Title.BTN_guestLogin.Click();
        Answer(static popup => popup.BTN_right);
    }

    [Fact]
    public void A_new_player_comes_to_the_worlds_and_is_asked_nothing_twice()
    {
        Start();
        AgreeAndLogIn();
        Next<PopupExpansionScreen>().BTN_btnOk.Click();
        var gate = Next<PopupAgeGate>();
        gate.INP_Age.Text = "25";
        Pass(0.05);
        gate.BTN_Ok.Click();
        Online.Until(static () => Popups.HasNoPopup);
        ComeToTheWorlds();
        Assert.EndsWith("(16/16)", _steps[^1]);
        Assert.Equal(25, AgeGateManager.Instance.Age);

        _steps.Clear();
        AppManager.GotoTitleScene(isLogout: false);
        Online.Until(() => _steps.Count > 0);
        ComeToTheWorlds();
        Assert.EndsWith("(13/13)", _steps[^1]);

        Start();
        ComeToTheWorlds();
        Assert.Equal(16, _steps.Count);

        Title.BTN_btnSpace.Click();
        Title.BTN_btnIsland.Click();
        Online.Until(static () => KzmSceneManager.Instance.CurrSceneType == ESceneType.WorldMapScene);
        Assert.Equal(EWorldType.SPACE, WorldMap.WorldMapSceneMain.WorldType);
    }

    [Fact]
    public void What_goes_wrong_on_the_way_is_told_and_tried_again()
    {
        var (isAway, cuts) = (true, 1);
        List<string> lost = ["/init/v1", "/batch/v1"];
        Web.InMemory = async (request, cancel) =>
        {
            if (isAway || lost.Remove(request.RequestUri!.AbsolutePath)) throw new HttpRequestException("Nobody answers");
            var answer = await _server.Send(request, cancel);
            if (!request.RequestUri!.AbsolutePath.StartsWith("/cdn/popup", StringComparison.Ordinal) || cuts-- <= 0) return answer;
            var whole = await answer.Content.ReadAsByteArrayAsync(cancel);
            answer.Content = new ByteArrayContent(whole[..100]) { Headers = { ContentLength = whole.Length } };
            return answer;
        };

        Start();
        Answer(popup => { isAway = false; return popup.BTN_right; }); // no server
        AgreeAndLogIn();
        for (var request = 0; request < 2; request++)
        {
            Next<SimplePopup>().BTN_center.Click(); // no answer
            Online.Until(static () => Popups.HasNoPopup);
        }
        Next<PopupExpansionScreen>().BTN_btnOk.Click();
        Answer(static popup => popup.BTN_center); // half a file
        Next<PopupAgeGate>().Close();
        Online.Until(static () => Popups.HasNoPopup);
        ComeToTheWorlds();

        // Something breaks a file. The question about the age is still open.
        Assets.CloseAll();
        foreach (var other in (string[])["icon_1", "icon_2_temp", "icon_set_1"]) File.WriteAllText($"{Device.DataFolder}/{other}", "");
        File.WriteAllText(Statics.Instance.cdn_url.GetCdnDataPath("icon")!, "broken");
        Start();
        Answer(static popup => popup.BTN_center);
        Next<PopupExpansionScreen>().BTN_btnOk.Click();
        Next<PopupAgeGate>().OnCloseBackButton();
        Assert.Equal(["icon_set_1"], Directory.GetFiles(Device.DataFolder, "icon_*").Select(Path.GetFileName).Except([Path.GetFileName(Statics.Instance.cdn_url.GetCdnDataPath("icon"))])); // no old version
        Online.Until(static () => Popups.HasNoPopup);
        ComeToTheWorlds();
    }
}
