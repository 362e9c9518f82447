/*
 * Runs a shortened start-up when it is created, and opens a popup for each button that has one.
 * Co_Procedure takes its steps one after the other: the request manager and the server, then the
 * static tables, then the stage manager. The buttons lead to OnBtnClick, which can also be called
 * without this page.
 */
using KzmGameService;
using Zemvora2.Managers;
using static Zemvora2.PopupCashShop;

namespace Zemvora2.DevTools;

/// <summary>Opens popups with only the least of the title's start-up behind them.</summary>
public sealed partial class PopupTestBtn : KzmUI
{
    const string TestPlatformId = "popup_test",
        TestDeviceId = "test";

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_bone)
            PopupManager.Instance.Show<PopupTest>();
        else
            OnBtnClick(BTN_numbered.IndexOf(button));
    }

    public static void OnBtnClick(int number)
    {
        // The number is the button's place in the list, from 0. Any number without a case, such as
        // 3, or the -1 of a button outside the list, opens nothing.
        switch (number)
        {
            case 0:
                ShowShop(EShopState.RUBY);
                break;
            case 1:
                ShowShop(EShopState.COIN);
                break;
            case 2:
                ShowShop(EShopState.HEART);
                break;
            case 4:
                PopupManager.Instance.Show<PopupStageReady>();
                break;
        }
    }

    protected override void OnCreate() => Run(Co_Procedure());

    /// <summary>
    /// The tab is set in the callback that is handed the shop, as Show itself takes no tab.
    /// </summary>
    static void ShowShop(EShopState tab) => PopupManager.Instance.Show<PopupCashShop>(shop => shop.SetInfo(tab));

    static IEnumerator Co_Procedure()
    {
        yield return Co_Init();
        yield return Co_Locale();
        yield return Co_StageManagerInit();
    }

    /// <summary>Doesn't wait for the server's answer.</summary>
    static IEnumerator Co_Init()
    {
        CorvialtaNativeExtension.Instance.Initialize();
        ServerRequestManager.Instance.Initialize(Statics.Instance, ServerModel.Instance, EDeploy.DEV, EMarketKey.a, "");
        // Turns true only on a successful answer, so a failed one looks the same as none.
        var isAnswered = false;
        Server.Instance.init(
            isSuccess => isAnswered = isSuccess,
            v_s: JsonNode.Parse("""{"0":"0"}"""),
            v_a: "2.0.0",
            platform_id: TestPlatformId,
            access_token: null,
            os: "a",
            device_id: TestDeviceId,
            device_name: "ko",
            ca: null,
            lang: null,
            country: null,
            osver: null,
            push_agree: false
        );
        // An if and not a loop: without a success by now it gives up one frame, then the start-up
        // goes on either way.
        if (!isAnswered)
            yield return null;
    }

    static IEnumerator Co_Locale()
    {
        Statics.Instance.Restore();
        yield return null;
    }

    static IEnumerator Co_StageManagerInit()
    {
        StageManager.Instance.Init();
        yield return null;
    }
}
