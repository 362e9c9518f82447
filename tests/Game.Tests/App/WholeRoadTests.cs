/*
 * Plays the game from a first start to the third stage, then starts again and compares what the
 * player owns. The two waiting helpers do the steering: FollowTheGuide clicks through the tutorial
 * until a condition holds, and ComeTo closes popups until the wanted stage is offered. Both act
 * inside the condition given to Until, so their clicks are repeated on every poll.
 */
using Zemvora2.ClientDatas;
using Zemvora2.WorldMap;

namespace Zemvora2.Tests;

/// <summary>Everything in one go, played for real: from an empty folder to the third stage, and the next day.</summary>
public sealed class WholeRoadTests : TitleTest
{
    [Fact]
    public void A_new_player_comes_to_the_third_stage_and_finds_everything_again()
    {
        Start();
        AgreeAndLogIn();
        DownloadAndTellAge();
        Title.BTN_btnIsland.Click();
        Opened<PopupSpaceTutorial>().BTN_start.Click();
        FollowTheGuide(static () => Scene == ESceneType.InGameScene);
        WatchedStageTest.Win();
        Opened<PopupStageClear>().BTN_NextStage.Click();
        FollowTheGuide(static () => Popups.topPopup is PopupSpaceReward { TakesInput: true });
        Opened<PopupSpaceReward>().BTN_ok.Click();

        ComeTo(stage: 2);
        Opened<PopupStageReady>().BTN_Start.Click();
        Until(static () => Scene == ESceneType.InGameScene);
        WatchedStageTest.Win();
        Opened<PopupStageClear>().BTN_NextStage.Click();
        Assert.Equal("2", SkipTo<PopupAchievementLevelUp>().TXT_level.Text);
        ComeTo(stage: 3);
        // Taken before the new start, so that it can be compared with what is loaded afterwards.
        var before = Belongings();
        Assert.Equal(3, before.Stage);

        Start();
        ComeToTheWorlds();
        Title.BTN_btnSpace.Click();
        Until(static () => Scene == ESceneType.WorldMapScene);
        Assert.Equal(before, Belongings());
    }

    /// <summary>
    /// A tuple compares by value, so one Assert.Equal covers all five. Stage 2 must exist, or
    /// GetStage(2)! fails.
    /// </summary>
    static (int Stage, int Stars, int Score, long Coins, long Hearts) Belongings() =>
        (
            Space.CurrentStageId,
            Space.TotalStarCount,
            Space.GetStage(2)!.Score,
            Me.Instance.GetMoney(EItemType.COIN),
            Me.Instance.HeartCount
        );

    static void FollowTheGuide(Func<bool> isThere) =>
        Until(() =>
        {
            // Asked before any click, so that nothing more is pressed once the goal is reached.
            if (isThere())
                return true;
            if (WorldMapSceneMain.Instance?.GetInChildren<WorldMapTutorial>() is not { } guide)
                return false;
            guide.BTN_touch.Click();
            guide.BTN_switchWorld.Click();
            return false;
        });

    /// <summary>The stage's own popup follows the last result; what else greets the player on the way is closed.</summary>
    static void ComeTo(int stage) =>
        Until(() =>
        {
            if (Popups.topPopup is not { TakesInput: true } popup)
                return false;
            // A ready popup with another title is left open and the wait goes on; it is not closed
            // like the others.
            if (popup is PopupStageReady ready)
                return ready.TXT_Title.Text == "TITLE_STAGE".Locale(stage);
            popup.Exit();
            return false;
        });
}
