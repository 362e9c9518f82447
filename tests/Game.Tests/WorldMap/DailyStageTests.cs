/*
 * Plays the daily challenge through its popups and checks the stages drawn, the reward, the letter
 * for a reward left behind and the ways into and out of the challenge. The constructor brings the
 * player to the end of space, where the challenge opens, and every test goes on from there.
 * OpenChallenge and ClearFirstOfToday hold the common steps. Days are made to pass by moving Now,
 * and a request to the server then brings the new time into the game.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2.Tests;

/// <summary>The daily challenge, from the last stage of space to its gifts.</summary>
public sealed class DailyStageTests : GameTest
{
    static DailyStageManager Daily => DailyStageManager.Instance;

    public DailyStageTests()
    {
        // The table must be written before the map starts, so that the game finds it. Clearing the
        // last stage of space then brings the popup that opens the challenge, and the player is
        // left at rest on the map.
        WriteTable("daily_stage", """[{"id": 1, "stage_num": 3, "event_reward_group_id": 9001}]""");
        StartOnMap();
        Reach(Space.MaxStageId, EWorldType.SPACE);
        Clear(Space.MaxStageId, world: EWorldType.SPACE);
        SkipTo<PopupDailyStageOpen>();
        SkipToRest();
    }

    static PopupDailyStageChallenge OpenChallenge()
    {
        // Read before the press, because opening the challenge for the first time puts the detail
        // popup in front, which must be closed first.
        var isNew = !Daily.ShowedDetailPopup;
        Press("BTN_ShowDailyStagePopup");
        if (isNew)
            Press(Opened<PopupDailyStageDetail>().BTN_Close);
        var popup = Opened<PopupDailyStageChallenge>();
        Until(static () => !SimpleLoading.IsActive());
        return popup;
    }

    /// <param name="hours">How long the stage is played.</param>
    static DailyStage ClearFirstOfToday(int hours = 0)
    {
        Press(OpenChallenge().CLS_Stage_LIST[0].BTN_Play);
        var first = Daily.Stages[0];
        Assert.Contains($"{first.StageId}", TextOf(Opened<PopupStageReady>()));
        // The clock moves while the stage is already chosen but not yet won, so a long game can
        // begin on one day and end on the next.
        Now += TimeSpan.FromHours(hours);
        Clear(first.StageId, world: EWorldType.SPACE);
        SkipToRest();
        Map.JumpEpisode(WorldMap.WorldMapSceneMain.CurrentPlaceIn(EWorldType.SPACE));
        Pass(1);
        SkipToRest();
        return first;
    }

    [Fact]
    public void A_cleared_daily_stage_pays_once()
    {
        ClearFirstOfToday();
        var popup = OpenChallenge();
        var coins = Model.user_attr.coin;
        Press(popup.BTN_GetRewards);
        Press(Opened<PopupDailyStageReward>().BTN_Ok);
        Until(() => popup.CLS_Reward_LIST[0].DB_Item.GetPlayingLabel() == "open");
        Assert.Equal(coins + Daily.Stages[0].RewardItem.item_count, Model.user_attr.coin);
        Assert.False(popup.BTN_GetRewards.IsInteractable);
        Press(popup.BTN_Close);
        Rest();
        // The request goes straight to the server, past the disabled button, so the refusal is the
        // server's own.
        Assert.False(Ask(done => Server.Instance.dailystage_reward(done)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(15)] // from 9 in the morning until after midnight
    public void The_next_day_brings_other_stages_and_mails_what_was_left(int hours)
    {
        ClearFirstOfToday(hours);
        // Both are noted before the clock moves: the ids as a list of their own, since
        // Daily.Stages is about to be replaced by the new day's stages.
        var (yesterday, letters) = (
            Daily.Stages.Select(stage => stage.StageId).ToList(),
            MessageManager.Instance.TotalCount
        );
        // Together with the hours played this makes exactly one day: 0 + 24 or 15 + 9.
        Now += TimeSpan.FromHours(24 - hours);
        Ask(done => Server.Instance.userflag(done)); // brings the server's time
        SkipToRest();
        OpenChallenge();
        Assert.Equal([.. Enumerable.Repeat(DailyStage.EStatus.Ready, 3)], Daily.Stages.Select(stage => stage.Status));
        Assert.NotEqual(yesterday, Daily.Stages.Select(stage => stage.StageId));
        Assert.Equal(letters + 1, MessageManager.Instance.TotalCount);
    }

    [Fact]
    public void No_day_sends_the_player_back_to_a_lesson_or_the_easy_beginning()
    {
        var lessons = Statics
            .Instance.tutorial_pattern.Values.Where(static step => step.world_type == (int)EWorldType.SPACE)
            .Select(static step => step.stage_num);
        // Collects the stages of 30 days in one set, so a single bad draw on one of them is enough
        // to fail. With 20 stages to an episode, the lowest stage allowed is 21.
        HashSet<int> drawn = [];
        for (var day = 0; day < 30; day++)
        {
            Assert.True(Ask(static done => Server.Instance.dailystage(done)));
            drawn.UnionWith(Daily.Stages.Select(static stage => stage.StageId));
            Now += TimeSpan.FromDays(1);
        }
        Assert.Empty(drawn.Intersect(lessons));
        Assert.InRange(drawn.Min(), Stage.StageCountByEpisode + 1, Space.MaxStageId);
    }

    [Fact]
    public void A_finger_points_at_the_challenge_until_it_is_known()
    {
        Assert.True(IsPointedAt());
        OpenChallenge();
        Assert.False(IsPointedAt());
        // The finger must stay away after a restart too, so it is not enough for the open map to
        // remember that the challenge was seen.
        Restart(EWorldType.SPACE);
        Assert.False(IsPointedAt());

        static bool IsPointedAt() => Map.ScrollView._curWorldMapSeason._dailyStage.SDB_Finger.IsActiveAndEnabled;
    }

    [Fact]
    public void A_button_opens_the_stage_that_it_shows()
    {
        var popup = OpenChallenge();
        // Without the first stage the others move up: the button at index 1 now shows Stages[2]. A
        // button that used its own index would open Stages[1].
        Daily.Stages[0].Status = DailyStage.EStatus.None;
        popup.Refresh();
        Press(popup.CLS_Stage_LIST[1].BTN_Play);
        Assert.Contains($"{Daily.Stages[2].StageId}", TextOf(Opened<PopupStageReady>()));
    }

    [Fact]
    public void The_result_of_an_old_stage_leads_back_to_the_challenge()
    {
        // The argument is worked out first, so the stage is won as today's challenge and then
        // played again with one star. The result of this second game must offer the way back.
        Clear(ClearFirstOfToday().StageId, stars: 1, world: EWorldType.SPACE);
        Press(SkipTo<PopupStageClear>().BTN_ShowDailyStage);
        Press(SkipTo<PopupDailyStageChallenge>().BTN_ShowDetail);
        Opened<PopupDailyStageDetail>();
    }
}
