/*
 * Presses Escape in the shop, on the map and in a stage, and checks what closes or which question
 * appears. PressBack lets half a second pass after the key, so assertions see the settled state.
 */
using Zemvora2.ClientDatas;
using Zemvora2.StandIns;

namespace Zemvora2.Tests;

public sealed class BackKeyTests : ShopTest
{
    static void PressBack()
    {
        Input.Press(Key.Escape);
        Pass(0.5);
    }

    /// <summary>
    /// Three layers are peeled off in turn: the store sheet, the cash shop beneath it, and then the
    /// bare map, where the quit question comes. Answering no must leave the program running.
    /// </summary>
    [Fact]
    public void Each_press_closes_what_is_on_top_and_the_last_asks_whether_to_quit()
    {
        LoggedErrors.Expect("루비 구매 실패!");
        StartOnMap();
        UseStore();
        Press(OpenShop(EItemType.RUBY).GetInChildren<ShopRubyCell>()!.BTN_btnBuy);
        AnswerAlert();
        Sheet();

        PressBack();
        Assert.Null(SceneManager.FindFirst<StoreSheet>());
        Opened<PopupCashShop>();
        PressBack();
        Rest();
        PressBack();
        Assert.Contains("POPUP_GAME_EXIT_DESC".Locale(), AnswerAlert(yes: false));
        Rest();
        Assert.False(App.IsQuitting);
    }

    /// <summary>
    /// Free hearts drop the heart warning from the question; a roulette event doesn't.
    /// </summary>
    [Theory]
    [InlineData(EGameEventId.HOTTIME_HEART, false)]
    [InlineData(EGameEventId.ROULETTE, true)]
    public void In_a_stage_it_warns_of_the_lost_heart_unless_hearts_are_free_or_it_is_won(
        EGameEventId kind,
        bool isHeartLost
    )
    {
        StartOnMap(stage: 3, events: [kind]);
        Map.ShowCurrentStageReadyPopup();
        Press(Opened<PopupStageReady>().BTN_Start);
        Until(static () => SceneManager.FindFirst<GameEngine>() is { IS_TOUCHABLE: true });
        PressBack();
        var question = AnswerAlert(yes: false);
        Assert.Contains("POPUP_GAME_EXIT_DESC".Locale(), question);
        Assert.Equal(isHeartLost, question.Contains("POPUP_GAME_EXIT_HEART".Locale()));

        var stage = SceneManager.FindFirst<GameEngine>()!;
        // The mission is marked as complete by hand, so the same key must now ask without the
        // heart warning. The question stays open during the change to the map, and PopupStageClear
        // has to wait until it is answered.
        stage.gameFlowController!.isMissionComplete = true;
        PressBack();
        stage.SkipLastBliv();
        Until(static () => Scene == ESceneType.WorldMapScene);
        Pass(2);
        Assert.True(PopupManager.Instance.IsQuiet, "the result came below the open question");
        Assert.DoesNotContain("POPUP_GAME_EXIT_HEART".Locale(), AnswerAlert(yes: false));
        Opened<PopupStageClear>();
    }
}
