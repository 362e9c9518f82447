/*
 * Drives the API console and the ad test scene through their toggles, buttons and inputs, and
 * judges them by the output text and the logged errors. A tab is described in a chain: Begin opens
 * it, SetDataParam and SetDataAction fill it, End closes it, and UpdateUI refreshes what is shown.
 * Mistakes in the chain are logged instead of thrown, which is why one fact compares the whole
 * list of errors in order.
 */
using Corvialta;
using Zemvora2.DevTools;
using Zemvora2.StandIns;

namespace Zemvora2.Tests;

/// <summary>The API console, and the ad test scene that uses it.</summary>
public sealed class ApiConsoleTests : ToolTest
{
    /// <summary>
    /// Looked up at each use, so a scene with the console must be open first.
    /// </summary>
    static ApiTestEditor Console => SceneManager.FindFirst<ApiTestEditor>()!;
    static string Output => Console.TXT_output.Text;

    [Fact]
    public void A_wrongly_described_tab_is_refused_and_the_chain_goes_on()
    {
        GalleryScene.Prepare();
        // The short prefix fits both "[TestEditor]" and "[TabData]" messages.
        LoggedErrors.Expect("[T");

        ApiTestEditor
            .Begin("a")
            .DataBegin("b")
            .SetDataParam("k", "1", "")
            .SetDataParam("k", "2", "")
            .SetDataParam("", "", "");
        Console.SetDataAction("k", () => { }).SetDataAction("k", () => { }).SetDataAction("x", null).End().End();
        // "a" was finished above, so it can't be begun again. No tab is open then, and the two
        // calls that follow are refused as well.
        ApiTestEditor.Begin("a").SetDataParam("p", "", "").SetDataAction("p", () => { });
        ApiTestEditor.Begin(null).SetDataParam("p", "", "");

        string[] refusals =
        [
            "[TestEditor][TabDataBegin][id: a] tab data to write is already began.",
            "[TabData][SetParam][id: a] key is already exist.",
            "[TabData][SetParam][id: a] key is null.",
            "[TabData][SetAction][id: a] key is already exist.",
            "[TabData][SetAction][id: a] action is null.",
            "[TestEditor][TabDataBegin][id: a] tab data already exists.",
            "[TestEditor][SetParam] tab data is null. need to begin.",
            "[TestEditor][SetAction] tab data is null. need to begin.",
            "[TabData][Creation][id: ] id is null.",
            "[TabData][SetParam][id: ] id is null.",
        ];
        Assert.Equal(refusals, Errors);
        Console.OnClickTab("a");
        // The first "k" keeps its value despite the refused duplicate. Keys are case-sensitive,
        // and an unknown one reads as empty text.
        Assert.Equal(("1", ""), (ApiTestEditor.GetInputText("k"), ApiTestEditor.GetInputText("K")));
    }

    [Fact]
    public void An_action_that_throws_leaves_the_console_usable_and_an_update_closes_the_tab()
    {
        GalleryScene.Prepare();
        LoggedErrors.Expect("broken");
        ApiTestEditor
            .Begin("tab")
            .SetDataParam("name", "Ann", "")
            .SetDataAction("throw", () => throw new InvalidOperationException("broken"))
            .SetDataAction("greet", () => ApiTestEditor.Log(ApiTestEditor.GetInputText("name")))
            .End();
        ApiTestEditor.UpdateUI();
        Named<Toggle>("tab").IsOn = true;

        Press("throw");
        Press("greet");
        Press("greet");
        Pass(0.1);
        // Two presses of greet leave a single "Ann", so output doesn't pile up from press to
        // press.
        Assert.Equal("\nAnn", Output);
        Assert.Equal(
            (200, 100, 200),
            (Console.SR_tabs.ContentSize, Console.SR_inputs.ContentSize, Console.SR_buttons.ContentSize)
        );

        // A second update resets everything: the output, the typed input and the chosen tab.
        ApiTestEditor.UpdateUI();
        Pass(0.1);
        Assert.Equal(("", "", false), (Output, ApiTestEditor.GetInputText("name"), Named<Toggle>("tab").IsOn));
    }

    [Theory]
    [InlineData("리워드 비디오", "[OnRewardedVideoReceivedRewardEvent] adUnitId: a,b, label: reward, amout: 1")]
    [InlineData("인터스티셜", "광고 보기 시작")]
    public void An_advert_shows_once_it_is_loaded(string tab, string expected)
    {
        Open<Test>("AdTest");
        Named<Toggle>(tab).IsOn = true;
        Autopilot.InFront<InputField>().Single().Text = "a,b";

        // Pressing show before load must only report that there is no advert.
        Press("광고 보기");
        Assert.Equal("\n광고가 없음", Output);
        Press("광고 로드하기");
        Assert.EndsWith("광고 로드하기 끝", Output);
        Press("광고 보기");
        Assert.NotNull(SceneManager.FindFirst<AdvertClip>());
        // The reward is reported some time after the clip appears, so the text is awaited rather
        // than checked at once.
        Until(() => Output.Contains(expected));
    }

    [Fact]
    public void The_ad_scene_shows_the_log_asks_for_consent_and_waits_for_its_SDK()
    {
        var scene = Open<Test>("AdTest");
        Log.Warning("careful");
        Until(() => Output.Contains("[Warning]condition: careful\nstacktrace:null\n"));

        var isDone = false;
        Finish(scene.InitializeGDPR(() => isDone = true));
        Assert.Contains("Consent", AnswerAlert());
        Assert.True(isDone);

        // A new SDK object has not been initialised, so loading is refused with a request to do
        // that first.
        scene.Sdk = new LocalAdSdk();
        Named<Toggle>("인터스티셜").IsOn = true;
        Press("광고 로드하기");
        Assert.Equal("\n광고 SDK를 먼저 초기화해 주세요.", Output);
    }
}
