using Zemvora2.WorldMap.WorldMapScroll;

namespace Zemvora2.Tests;

/// <summary>What lies where on the map, and what shows as it is moved.</summary>
public sealed class MapGeometryTests : MapTest
{
    const float Part = 500;

    static WorldMapScrollView View => Map.ScrollView;

    static string Shown() =>
        string.Join(
            ' ',
            View._curWorldMapSeason.Items.SelectMany(static item => item.StageViews)
                .Where(static stage => stage.IsActiveAndEnabled)
                .Select(static stage => stage.StageId)
                .Order()
                .Chunk(5)
                .Select(static part => part[0])
        );

    [Theory] // the stage to show → how far from the middle it may be for others to show whole, and the first stages of parts that show
    [InlineData(1, 370, "1 6")]
    [InlineData(8, 270, "6 11")]
    [InlineData(20, 270, "16 21")]
    [InlineData(21, 270, "16 21")]
    [InlineData(40, 1, "31 36")] // not cleared yet, so not the end of the road
    public void A_stage_comes_near_the_middle(int stage, float farthest, string parts)
    {
        Arrive(From(ESceneType.WorldMapScene, stage: stage));
        var middle = View.Bottom + View.ViewHeight / 2;
        Assert.InRange(View.PlaceOf(Island.GetStage(stage)!).Y, middle - farthest, middle + farthest);
        Assert.Contains(parts, Shown());
    }

    [Fact]
    public void Every_stage_shows_up_once_on_the_way_to_the_end()
    {
        Arrive(From(ESceneType.WorldMapScene));
        var seen = new HashSet<int>();
        for (View.Bottom = 0; View._scrollRect.Location > 0; View.Bottom += 90)
            foreach (
                var stage in View
                    ._curWorldMapSeason.Items.SelectMany(static item => item.StageViews)
                    .Where(static stage => stage.IsActiveAndEnabled)
            )
            {
                seen.Add(stage.StageId);
                Assert.Equal(
                    View.PlaceOf(Island.GetStage(stage.StageId)!).Y,
                    View.OBJ_world.ToLocal(stage.Object.WorldPosition2).Y,
                    tolerance: 0.1f
                );
            }
        Assert.Equal(Enumerable.Range(1, 40), seen.Order());
        Assert.True(View._curWorldMapSeason.RT_end.Anchored.Y + Part <= View.Bottom + View.ViewHeight + 1);
    }

    [Fact]
    public void Whoever_has_cleared_it_all_sees_the_end_of_the_road()
    {
        Reach(40);
        Clear(40);
        Opened<PopupStageClear>().BTN_GotoWorldMap.Click();
        Until(static () => Popups.topPopup is not PopupStageClear);
        Until(static () =>
        {
            (Popups.topPopup as PopupAllClearIsland)?.BTN_ok.Click();
            return IsAtRest;
        });
        Assert.Equal(0, View._scrollRect.Location, tolerance: 1);
        Assert.Equal("ALL_STAGE_CLEAR_ISLAND".Locale(), View._curWorldMapSeason._dailyStage.TXT_Title.Text);
        Press("BTN_GoSpaceWorld");
        Until(static () => WorldMap.WorldMapSceneMain.WorldType == EWorldType.SPACE);
        Rest();
    }

    [Theory] // the player's place among so many → the first rank that shows beside the player
    [InlineData(0, 5, 0)]
    [InlineData(2, 5, 1)]
    [InlineData(4, 5, 2)]
    [InlineData(1, 2, 0)]
    [InlineData(-1, 5, 0)]
    public void The_ranking_shows_those_around_the_player(int me, int count, int first) =>
        Assert.Equal(first, BottomRanking.FirstRow(BottomRanking.EFriendSortingType.MYRANK, me, count));

    [Theory] // the rank, its badge and the number on it: the best three have medals
    [InlineData(3, 2, "")]
    [InlineData(4, 3, "4")]
    public void The_ranking_gives_three_medals(int rank, int badge, string number)
    {
        var row = Layout.Create<BotRankingBox>();
        row.SetInfo(new() { user_id = "7", score = "100" }, rank);
        Assert.Equal((badge, number), (row.ABC_ranking.currentLabel, row.TXT_ranking.Text));
    }
}
