/*
 * Clears the last stage of one world or both and follows the popups to the rest of the map,
 * checking the feast, the rubies and the alerts on the way. EndWorld does the playing; the tests
 * then skip or collect what comes up.
 */
namespace Zemvora2.Tests;

/// <summary>The last stages of both worlds, and what they bring.</summary>
public sealed class WorldsEndTests : GameTest
{
    public WorldsEndTests() => HoldsAllEvents = true;

    [Theory]
    [InlineData(EWorldType.ISLAND, EWorldType.SPACE)]
    [InlineData(EWorldType.SPACE, EWorldType.ISLAND)]
    public void Whichever_world_is_the_second_ends_in_the_feast(EWorldType first, EWorldType second)
    {
        StartOnMap();
        EndWorld(first);
        // Stops at the feast as well as at rest, so the assertion after it fails if the feast
        // already comes after the first world.
        SkipPopupsUntil(static () => TopPopup is PopupAllStagesClear || IsAtRest);
        Assert.True(IsAtRest);

        // Counted after the first world, so the 350 below are what the second one alone brings.
        var rubies = Model.user_attr.cash;
        EndWorld(second);
        var feast = SkipTo<PopupAllStagesClear>();
        Assert.Contains($"{Island.MaxStageId + Space.MaxStageId}", TextOf(feast));
        Assert.Contains("30,000", TextOf(feast));
        Assert.Equal(rubies + 350, Model.user_attr.cash);
        Press(feast.BTN_ok);
        SkipToRest();
    }

    [Fact]
    public void Who_has_cleared_space_learns_where_each_contest_still_pays_most()
    {
        StartOnMap(
            events:
            [
                EGameEventId.BAKERY,
                EGameEventId.GACHA,
                EGameEventId.WONDER,
                EGameEventId.FISHING_KING,
                EGameEventId.CANDY_FACTORY,
            ]
        );
        List<string> told = [];
        EndWorld(EWorldType.SPACE);
        SkipPopupsUntil(() =>
        {
            // The same alert is seen on many passes, so a text is added only if it differs from
            // the last one told.
            if (TopPopup is SimplePopup { TakesInput: true } alert && told.LastOrDefault() != alert.TXT_desc.Text)
                told.Add(alert.TXT_desc.Text);
            return IsAtRest;
        });
        // The candy factory runs too but has no alert here. The order counts, as the lists are
        // compared item by item.
        string[] contests = ["BAKERY", "GACHA", "WONDERLAND", "FISHINGEVENT"];
        Assert.Equal(contests.Select(static contest => $"{contest}_ALERT_SPACE_ALL_CLEAR".Locale(4, 20)), told);
    }

    /// <summary>
    /// Reach has to come first: it brings the player to the last stage, which Clear then wins.
    /// </summary>
    static void EndWorld(EWorldType world)
    {
        var last = StageManager.Instance.GetSeason(world).MaxStageId;
        Reach(last, world);
        Clear(last, world: world);
    }

    [Fact]
    public void Each_world_says_how_many_rubies_it_gives()
    {
        StartOnMap();
        Popups.Show<PopupDailyStageOpen>();
        Assert.Contains("50", TextOf(Opened<PopupDailyStageOpen>()));
        Popups.Clear();
        Popups.Show<PopupAllClearIsland>();
        var island = Opened<PopupAllClearIsland>();
        // One popup shows three rewards in turn, each after a click on OK: the first names 50, the
        // second shows the extra line, the third does neither.
        for (var reward = 1; reward <= 3; reward++)
        {
            Until(() => island.TXT_reward.IsActiveAndEnabled);
            Assert.Equal(reward == 1, island.TXT_reward.Text.Contains("50"));
            Assert.Equal(reward == 2, island.TXT_info.IsActiveAndEnabled); // how long more hearts take
            island.BTN_ok.Click();
        }
        Until(static () => TopPopup is null);
    }
}
