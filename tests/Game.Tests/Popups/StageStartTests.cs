using KZMAds;
using Zemvora2.ClientDatas;

namespace Zemvora2.Tests;

public sealed class StageStartTests : GameTest
{
    const int Moves = (int)EItemSubType.ADD_3TURNS;

    static PopupStageReady OpenReady(int stage)
    {
        Popups.Show<PopupStageReady>(param: KZMCommon.Hash("p1", EWorldType.ISLAND, "p2", stage));
        return Opened<PopupStageReady>();
    }

    static void AssertPlaysWithOnePayment()
    {
        Until(static () => Scene == ESceneType.InGameScene && !SimpleLoading.IsActive());
        Assert.Equal((4, 2), (Me.Instance.HeartCount, Model.GetItemCount(Moves)));
        var turns = GameInfo.INDEX_REMAIN_TURN;
        Until(() => GameInfo.INDEX_REMAIN_TURN == turns + 3);
    }

    [Fact]
    public void No_press_during_a_start_changes_what_was_paid_for()
    {
        StartOnMap(stage: 10);
        var ready = OpenReady(10);
        Press(ready._items[0].BTN_Self);

        Press(ready.BTN_Start);
        Until(() =>
        {
            if (!ready.IsAlive)
                return true;
            foreach (var button in ready.Object.AllInChildren<Button>().ToList())
                button.Click();
            Assert.False(ready.OnCloseBackButton());
            Assert.Same(ready, TopPopup);
            return false;
        });

        AssertPlaysWithOnePayment();
    }

    [Theory]
    [InlineData(10)]
    [InlineData(9)]
    public void A_booster_of_a_start_without_answer_comes_along_and_is_paid_once(int secondStage)
    {
        StartOnMap(stage: 10);
        var ready = OpenReady(10);
        Press(ready._items[0].BTN_Self);
        Network.LoseAnswerOnce("batch");
        Press(ready.BTN_Start);
        Opened<SimplePopup>();
        Press(SkipTo<PopupStageReady>().BTN_Close);
        Rest();

        ready = OpenReady(secondStage);
        Press(ready._items[0].BTN_Self);
        Press(ready.BTN_Start);

        AssertPlaysWithOnePayment();
    }

    [Fact]
    public void The_card_recommends_a_booster_until_one_is_chosen_and_then_sells_more()
    {
        StartOnMap(stage: 20);
        var ready = OpenReady(19);
        Assert.True(ready.CLS_RemainingItemDetail.OBJ_self.IsActive);

        Press(ready._items[0].BTN_Self);
        Assert.Equal("900", ready.CLS_ItemDetail.TXT_Price.Text);
        Press(ready.CLS_ItemDetail.BTN_TryBuy);
        Opened<PopupBuyItem>().Exit();

        Press(Opened<PopupStageReady>()._items[0].BTN_Self);
        Assert.True(ready.CLS_RemainingItemDetail.OBJ_self.IsActive);
    }

    [Fact]
    public void A_film_before_the_stage_brings_a_booster()
    {
        StartOnMap(stage: 30);
        Until(static () => AdsManager.Instance.IsRewardVideoLoaded());
        var ready = OpenReady(30);

        Press(ready.BTN_Ads);

        Opened<PopupAdsReward>();
        Assert.Equal("4", ready._items[0].TXT_Count.Text);
    }

    [Fact]
    public void Only_a_better_result_gives_the_heart_back()
    {
        StartOnMap(stage: 10);
        foreach (var (stars, heartsBack) in new[] { (1, 1), (1, 0), (2, 1) })
        {
            Assert.True(Ask(static done => Server.Instance.userAttr_heart_decr(done, 1, true)));
            var hearts = Me.Instance.HeartCount;

            Clear(10, stars);
            SkipTo<PopupStageClear>();

            Assert.Equal(hearts + heartsBack, Me.Instance.HeartCount);
            SkipToRest();
        }
    }
}
