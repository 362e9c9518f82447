/*
 * Checks the rewards for stars: the list of stages with its pay buttons, the gauge of the star
 * level, the popup for a new level and the strip that shows all levels. Tests clear stages from
 * the map, let the popups that follow pass with SkipToRest, and then open the achievement popup.
 * Rows reads the visible cells of that popup, so it works only while the popup is on top.
 */
using Zemvora2.Popup.Achievement;

namespace Zemvora2.Tests;

public sealed class AchievementTests : GameTest
{
    /// <summary>
    /// Collected anew at each use, because the cells change after a press. An index is a position
    /// in the list as it stands now, so keep no row across a press that rebuilds it.
    /// </summary>
    static List<AchievementListItem> Rows =>
        [.. Opened<PopupAchievement>()._tableView.GetEnabledTableViewCell.Values.Select(line => line[0])];

    static bool IsShown(Image star) => star.IsActiveAndEnabled;

    void OpenAfterThreeStars()
    {
        StartOnMap();
        Clear(1);
        SkipToRest();
        Assert.Equal("1", TextOf(Map.BottomUI.TXT_AchievementCount));
        Press("BTN_achievement");
    }

    /// <summary>
    /// Stage 1 has its three stars, stage 2 is open with none and stage 3 is locked. Once paid, the
    /// first row offers a challenge that leads to stage 2.
    /// </summary>
    [Fact]
    public void Three_stars_pay_once_and_the_stage_moves_behind_the_button()
    {
        OpenAfterThreeStars();
        var coins = Model.user_attr.coin;
        Assert.True(Rows[2].CLS_AchievementBox.IMG_Locked.IsActiveAndEnabled);
        Assert.Equal([3, 0], Rows[..2].Select(static row => row.CLS_AchievementBox.IMG_Star_LIST.Count(IsShown)));
        Press(Rows[0].CLS_AchievementBox.BTN_GetReward);
        Until(static () => Rows[0].CLS_AchievementBox.BTN_Challenge.IsActiveAndEnabled);
        Assert.False(RewardManager.Instance.GetRewards("mission/stage/rwd/1", out _));

        Press(Rows[0].CLS_AchievementBox.BTN_Challenge);
        var ready = Opened<PopupStageReady>();
        Assert.Equal("TITLE_STAGE".Locale(2), ready.TXT_Title.Text);
        ready.Exit();

        // The last row is first the button that unfolds the paid stages, and after the press it is
        // a paid stage itself.
        Press(Rows[^1].CLS_ButtonBox.BTN_ShowRewardedList);
        Until(static () => Rows[^1].CLS_AchievementBox.IMG_Rewarded.IsActiveAndEnabled);
        Press("BTN_btnClose");
        Rest();
        Assert.False(Map.BottomUI.TXT_AchievementCount.IsActiveAndEnabled);

        // Asks the server for the same reward again, past the buttons. After the restart the coins
        // come from the server's account and must have grown by one reward only; the last check
        // makes sure that this reward is not zero.
        Server.Instance.stageExt_star_mission(null, 1, 1);
        Restart();
        Assert.Equal(coins + Island.GetStage(1)!.Star3RewardItem.item_count, Model.user_attr.coin);
        Assert.True(Model.user_attr.coin > coins);
    }

    /// <summary>
    /// Each stage brings 3 stars, and the gauge counts from the end of the level before. With 3
    /// stars, level 1 shows 3 of 4 and lacks 1. With 6, level 2 shows 6 - 4 = 2 of 9 - 4 = 5 and
    /// lacks 3. With 9, the last level is reached, and the gauge stays full at 5/5 instead of
    /// starting towards 9999.
    /// </summary>
    [Fact]
    public void The_gauge_counts_the_stars_within_a_level_and_is_full_at_the_last()
    {
        WriteTable(
            "star_level",
            """[{"id": 1, "level": 1, "exp": 4}, {"id": 2, "level": 2, "exp": 9}, {"id": 3, "level": 3, "exp": 9999}]"""
        );
        StartOnMap();
        foreach (
            var (stage, level, gauge, needed) in new[]
            {
                (1, "1", "3/4", "x1"),
                (2, "2", "2/5", "x3"),
                (3, "3", "5/5", ""),
            }
        )
        {
            Clear(stage);
            SkipToRest();
            Press("BTN_achievement");
            var popup = Opened<PopupAchievement>();
            var isLast = needed.Length == 0;
            Assert.Equal((level, gauge), (popup.TXT_CoinBonus.Text, popup.TXT_ExpGauge.Text));
            Assert.Equal((!isLast, isLast), (popup.OBJ_needed.IsActive, popup.TXT_allDone.IsActiveAndEnabled));
            if (!isLast)
                Assert.Equal(needed, popup.TXT_NeedExp.Text);
            Press("BTN_btnClose");
            Rest();
        }
    }

    [Fact]
    public void A_new_star_level_is_celebrated_and_a_review_is_asked_for_once()
    {
        StartOnMap(stage: 11);
        Statics.Instance.systems["review_platforms"] = new() { value = "google" }; // as once there is a store
        Clear(11);
        SkipToRest();
        ClientDatas.StarLevelHelper.IsLevelUp = true; // only the report of a played stage finds that out
        Clear(12);
        var levelUp = SkipTo<PopupAchievementLevelUp>();
        Assert.Equal("2", levelUp.TXT_level.Text);
        Assert.NotEqual(levelUp.AIMG_fromLevelIcon.Image.Sprite, levelUp.AIMG_destLevelIcon.Image.Sprite);
        Press("BTN_btnBoast");
        Press(Opened<PopupReview>().BTN_NextTime);
        SkipToRest();

        Clear(13);
        // Stops at rest or at either popup, whichever comes first, so the check below fails if the
        // review or the celebration comes a second time.
        SkipPopupsUntil(static () => IsAtRest || TopPopup is PopupReview or PopupAchievementLevelUp);
        Assert.True(IsAtRest);
    }

    /// <summary>
    /// One step is the cell plus the gap between cells. From level 1, a pull of 1.7 steps snaps to
    /// 2 and lands on level 3. Another last - 4 steps lead to the level before the last: with 10
    /// levels, 3 + 6 = 9. One press on the right button then reaches the end, where that button
    /// goes dead.
    /// </summary>
    [Fact]
    public void The_strip_of_levels_stops_at_its_ends_and_snaps_to_the_nearest_level()
    {
        OpenAfterThreeStars();
        Press(Opened<PopupAchievement>().BTN_ShowMedalInfo);
        var popup = Opened<PopupAchievementStarLevel>();
        var strip = popup._tableView;
        strip.MoveToLeft();
        Pass(0.3);
        Assert.Equal(StarLevelLooks.NameOf(1), popup.TXT_Name.Text);
        Assert.Equal((false, true), (popup.BTN_ScrollToLeft.IsInteractable, popup.BTN_ScrollToRight.IsInteractable));

        var (start, cell) = (strip.Scroll.Location, strip.currentCellsize + strip.spaceBetweenLines);
        strip.Scroll.Location += 1.7f * cell;
        Pass(0.5);
        Assert.Equal(StarLevelLooks.NameOf(3), popup.TXT_Name.Text);
        Assert.Equal(start + 2 * cell, strip.Scroll.Location, 0.5f);
        Assert.True(popup.BTN_ScrollToLeft.IsInteractable);

        var last = Statics.Instance.star_level.Count;
        strip.Scroll.Location += (last - 4) * cell;
        Pass(0.5);
        Assert.True(popup.BTN_ScrollToRight.IsInteractable);
        Press(popup.BTN_ScrollToRight);
        Pass(0.3);
        Assert.Equal(StarLevelLooks.NameOf(last), popup.TXT_Name.Text);
        Assert.Equal((true, false), (popup.BTN_ScrollToLeft.IsInteractable, popup.BTN_ScrollToRight.IsInteractable));
    }
}
