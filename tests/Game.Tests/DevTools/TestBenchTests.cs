/*
 * Presses the buttons of the test bench by name and reads the answers from its output text, the
 * analytics file, the crash file or the log. The constructor opens the scene, so each test starts
 * on a fresh bench. PressAll walks through menus and actions alike, and the services' answers are
 * waited for where they come late.
 */
using Zemvora2.DevTools;
using Zemvora2.StandIns;

namespace Zemvora2.Tests;

/// <summary>Every button of the on-screen bench.</summary>
public sealed class TestBenchTests : ToolTest
{
    readonly Main _bench;

    public TestBenchTests() => _bench = Open<Main>("TestBench");

    static string Output => SceneManager.FindFirst<OutputText>()!.text.Text;

    static void PressAll(params string[] names)
    {
        foreach (var name in names)
        {
            // A menu entry and an action on its page can share a name, as in "결제|결제"; Last takes
            // the later of the two.
            Autopilot.InFront<Button>().Last(button => button.Name == name).Click();
            Pass(0.7);
        }
    }

    /// <summary>
    /// The first string holds the buttons in order, parted by "|". The rows for purchases differ in
    /// the data filled in, and the receipt must show it: product 1 with inapp, 2 with nocnsm, 3
    /// with subs. Without that data the placeholder goes out as the product, and the purchase
    /// fails.
    /// </summary>
    [Theory]
    [InlineData("Yelko|친구목록", "[SnsDataYelko] onFriendsError")]
    [InlineData(
        "Yelko|로그인|친구목록",
        "Login Complete\n[SnsDataYelko] onFriendsComplete\n[SnsDataYelko] onFriendsComplete : friends Info : ( userid : "
    )]
    [InlineData("상품 정보|테스트 데이터 입력|상품 정보 조회", "isSuccess True\n<< productSet >>\n{")]
    [InlineData("결제|결제", "Try to buy... [상품 id]\nisSuccess False\n<< purchase >>\n")]
    [InlineData("결제|테스트 데이터 입력 - Consumable|결제|BTN_storeBuy", "1;normal;inapp")]
    [InlineData("결제|테스트 데이터 입력 - Non-Consumable|결제|BTN_storeBuy", "2;normal;nocnsm")]
    [InlineData("결제|테스트 데이터 입력 - 구독 상품|결제|BTN_storeBuy", "3;normal;subs")]
    [InlineData("Fcm|Init|Subscribe|UnSubscribe", "****\ndependencyStatus : Available\nOnSubscribe\nOnUnSubscribe")]
    public void A_service_answers_on_the_screen(string buttons, string expected)
    {
        PressAll(buttons.Split('|'));
        Until(() => Output.Contains(expected));
    }

    [Fact]
    public void Analytics_events_reach_the_client_and_the_level_counts_up()
    {
        string[] events =
        [
            "login",
            "sign_up",
            "earn_virtual_currency",
            "spend_virtual_currency",
            "tutorial_begin",
            "tutorial_complete",
            "level_up",
            "level_up",
        ];
        PressAll(["Analytics", "Init Analytics", .. events]);

        var sent = File.ReadAllLines(AnalyticsFile.FilePath).Select(line => JsonNode.Parse(line)).ToList();
        // The file holds one JSON object per line. Comparing the whole list also proves that
        // starting the service sends no event of its own.
        Assert.Equal(events, sent.Select(line => line["event"].Value));
        // The level is counted by the bench: the second "level_up" carries 2.
        Assert.Equal("2", sent[^1]["parameters"]["level"].Value);
        Assert.EndsWith(string.Join('\n', events), Output);
    }

    [Fact]
    public void A_tool_names_its_build_as_every_scene_does() =>
        Assert.Contains($"{Corvialta.KzmBuildSettings.Deploy}", SceneManager.FindFirst<WaterMark>()!.TXT_Text.Text);

    [Fact]
    public void Crashes_go_to_the_reporter_and_events_to_the_log()
    {
        var (ends, reports) = (0, 0);
        // Replaced before the crash button is pressed, so that a crash is counted here and doesn't
        // end the test process.
        CrashReporter.Instance.EndProcess = _ => ends++;
        CrashReporter.Instance.Recorded += _ => reports++;

        var log = LogOf(() =>
            PressAll("Crash", "Rise Crash", "Custom Exepction", "이벤트", "이름만 보내기", "이름과 정보 보내기")
        );

        // Both crash buttons were pressed, yet together they give one end and one report.
        Assert.Equal((1, 1), (ends, reports));
        Assert.Equal("crash reason", JsonNode.Parse(File.ReadAllText(CrashReporter.FilePath))["reason"].Value);
        Assert.Contains("이벤트를 보냅니다", log);
    }

    [Fact]
    public void A_parameter_is_what_was_typed_else_the_placeholder_else_the_default()
    {
        Assert.Equal("Init Complete\nOnAuthorized Complete", Output);
        PressAll("결제");
        Named<InputFieldBlock>("티켓 id").text = "42";

        Assert.Equal("상품 id", TextOf(Named<InputFieldBlock>("상품 id")));
        // Opening the page has cleared the greeting that was checked above.
        Assert.Equal("", Output);
        // Field 1 holds the typed 42. Index 4 yields no value, so the given default 7 comes back.
        Assert.Equal((42, 7), (_bench.GetParamAsInt(1), _bench.GetParamAsInt(4, 7)));
        Assert.Equal(
            ("상품 id", "d"),
            (_bench.GetParamAsString(0, "d"), _bench.GetParamAsString(0, "d", usePlaceholder: false))
        );
        // Field 0 is empty, so its placeholder is parsed, and that isn't a number.
        Assert.Throws<FormatException>(() => _bench.GetParamAsInt(0));
        Input.Press(Key.Escape);
        Until(static () => App.IsQuitting);
    }
}
