/*
 * Plays the map scene and compares what its top bar, its bottom bar and the list of episodes show
 * with the player's data. A test starts the map, changes the data through a server response, a
 * server request or a direct write to the model, and then reads labels, badges and opened popups.
 * Where a press pays something, the balance is read before it, so that the difference can be
 * checked. The last test needs no map and calls a static check directly.
 */
using Zemvora2.WorldMap;
using Zemvora2.WorldMap.Navigation;
using Zemvora2.WorldMap.TopUI;

namespace Zemvora2.Tests;

/// <summary>The bars above and below the map, and the list of episodes.</summary>
public sealed class BarTests : GameTest
{
    [Fact]
    public void Endless_hearts_count_down_and_give_way_to_the_number()
    {
        StartOnMap();
        var hearts = Map.TopUI._heart;
        // The expiry is given in Unix milliseconds, 90 seconds ahead. One minute and some seconds
        // are then left, and the check on "01:" leaves the seconds open.
        var end = Now.AddSeconds(90).ToUnixTimeMilliseconds();
        Model.ParseServerResponse(0, $$"""{"data": {"item_set": {"26": {"count": 1, "expire_at": "{{end}}"} } } }""");
        Assert.Equal(HeartView.EHeartState.INFINITE_ITEM, HeartView.State);
        Assert.True(hearts.SDB_heart.IsActiveAndEnabled);
        Assert.StartsWith("01:", hearts.TXT_RemainTime.Text);

        // Goes 3 seconds beyond the end, so that the countdown is over and the plain count with
        // MAX has come back.
        Pass(93);
        Assert.False(hearts.SDB_heart.IsActiveAndEnabled);
        Assert.Equal(("5", "MAX"), (hearts.TXT_amount.Text, hearts.TXT_RemainTime.Text));
    }

    [Theory] // minutes of the player's own, beside the event's 114
    [InlineData(20.5, "114:")]
    [InlineData(200.5, "200:")]
    public void Of_two_times_of_endless_hearts_the_longer_one_counts_down(double minutes, string shown)
    {
        StartOnMap(events: [EGameEventId.HOTTIME_HEART]);
        // The half minute keeps the shown minute steady: 200.5 minutes less the second that passes
        // below is about 200:29, still 200. With 20.5 the event's time is the longer one and wins.
        var end = Now.AddMinutes(minutes).ToUnixTimeMilliseconds();
        Model.ParseServerResponse(0, $$"""{"data": {"item_set": {"26": {"count": 1, "expire_at": "{{end}}"} } } }""");
        Pass(1);
        Assert.StartsWith(shown, Map.TopUI._heart.TXT_RemainTime.Text);
    }

    [Fact]
    public void The_balances_tell_what_there_is_and_lead_to_more_of_it()
    {
        StartOnMap();
        Assert.True(Ask(static done => Server.Instance.userAttr_heart_decr(done, 1, change_heart_last: true)));
        Pass(2);
        var bar = Map.TopUI;
        Assert.Equal("4", bar._heart.TXT_amount.Text);
        // With one heart of five gone the refill timer runs. The pattern accepts 14:50 to 14:59,
        // so a few seconds more or less do not matter.
        Assert.Matches("^14:5[0-9]$", bar._heart.TXT_RemainTime.Text);
        Assert.Equal(("5,000", "100"), (bar._coin.TXT_amount.Text, bar._cash.TXT_amount.Text));

        // The index of a button is also the index of its page, so both arrays must keep the same
        // order. Comparing the active indexes with [i] also proves that no second page is open.
        foreach (var (i, button) in ((Button[])[bar._heart.BTN_self, bar._coin.BTN_self, bar._cash.BTN_self]).Index())
        {
            Press(button);
            var shop = Opened<PopupCashShop>();
            SceneObject[] pages = [shop.OBJ_shopHeart, shop.OBJ_shopCoin, shop.OBJ_shopRuby];
            Assert.Equal([i], pages.Index().Where(static page => page.Item.IsActive).Select(static page => page.Index));
            shop.Exit();
            Rest();
        }
    }

    [Fact]
    public void Coins_that_a_popup_has_brought_are_counted_up_in_five_steps()
    {
        StartOnMap();
        // Ten coins in five steps are 2 a step. The samples fall at 0.1, 0.3, 0.5, 0.7, 0.9 and
        // 1.1 seconds, so the first still shows the old 5,000 and the last the full 5,010.
        Model.user_attr.coin += 10;
        Map.TopUI.UpdateAllMoneys(withDirecting: true);
        List<string> shown = [];
        for (var step = 0; step < 6; step++)
        {
            Pass(step == 0 ? 0.1 : 0.2);
            shown.Add(Map.TopUI._coin.TXT_amount.Text);
        }
        Assert.Equal(["5,000", "5,002", "5,004", "5,006", "5,008", "5,010"], shown);
    }

    [Fact]
    public void An_episode_with_all_stars_pays_from_the_list_and_its_badge_goes()
    {
        StartOnMap();
        // Three stars on 20 stages make the 60 that an episode asks for. They are sent to the
        // server for both seasons, without playing.
        for (var stage = 1; stage <= 20; stage++)
        {
            var result = new ServerDatas.Stage { star_cnt = "3", score = "100" };
            foreach (var season in (int[])[1, 2])
                Assert.True(Ask(done => Server.Instance.stageExt_attr_set(done, season, stage, result.EncodeAsJson())));
        }
        Assert.False(Map.BottomUI.TXT_NaviCount.IsActiveAndEnabled); // the island has no such reward
        Press("BTN_ShowEpisodeNavi");
        Pass(1);
        var island = Map
            .NaviUI.Object.AllInChildren<EpisodeNaviItemView>()
            .Single(static row => row.TXT_Episode.Text == "EPISODE 1");
        Assert.Equal((true, false), (island.TXT_Complete.IsActiveAndEnabled, island.BTN_GetReward.IsActiveAndEnabled));
        Press(island._btnSelf);
        Until(static () => !Map.NaviUI.IsShown);
        Rest();
        // The switch leads to the other season, where the same stars do earn a reward, so the
        // badge counts 1.
        Press("BTN_switch");
        Pass(1);
        SkipToRest();
        Assert.Equal("1", Map.BottomUI.TXT_NaviCount.Text);

        Press("BTN_ShowEpisodeNavi");
        Pass(1);
        var rows = Map.NaviUI.Object.AllInChildren<EpisodeNaviItemView>().ToList();
        Assert.Equal(
            ["EPISODE 1"],
            rows.Where(static row => !row.OBJ_Locked.IsActive).Select(static row => row.TXT_Episode.Text)
        );
        var row = rows.Single(static row => row.TXT_Episode.Text == "EPISODE 1");
        Assert.Equal("EPISODE 1 | 수정 달 | 1-20 | x100 | 받기", TextOf(row));
        Assert.Equal(
            "EPISODE 2 | 사탕 성운 | 21-40 | x100 | 0/60",
            TextOf(rows.Single(static row => row.TXT_Episode.Text == "EPISODE 2"))
        );
        var rubies = Model.user_attr.cash;
        Press(row.BTN_GetReward);
        Opened<PopupReward>();
        Assert.Equal(rubies + Space.GetEpisode(1)!.StarReward.item_count, Model.user_attr.cash);
        // The row was found before the press, so it must have changed its caption in place,
        // without the list being opened again.
        Assert.Equal("EPISODE 1 | 수정 달 | 1-20 | x100 | 받았어요", TextOf(row));
        Assert.False(Map.BottomUI.TXT_NaviCount.IsActiveAndEnabled);

        Opened<PopupReward>().Exit();
        Press(row._btnSelf);
        Until(static () => !Map.NaviUI.IsShown);
        Rest();
        Assert.True(Map.ScrollView.GetStageView(20)!.IsActiveAndEnabled);
    }

    [Theory] // the server's stage and episode → the episode that it should have, or 0
    [InlineData(20, 1, 0)]
    [InlineData(20, 2, 1)]
    [InlineData(21, 1, 0)]
    [InlineData(21, 2, 0)]
    [InlineData(21, 3, 1)]
    [InlineData(22, 1, 2)]
    public void An_episode_must_go_with_its_stage(int stage, int episode, int corrected)
    {
        var info = new ServerDatas.StageInfo
        {
            season = "1",
            current_stage = stage,
            current_episode = episode,
        };
        // A corrected value of 0 stands for a valid pair: the check returns true and gives 0.
        // Stage 21 passes with episode 1 as well as with 2, but with 3 it falls back to 1, while
        // stage 22 with episode 1 is moved to 2.
        Assert.Equal((corrected == 0, corrected), (WorldMapSceneMain.CheckValidEpisode(info, out var found), found));
    }
}
