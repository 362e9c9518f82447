using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Triggers;
using static Zemvora2.EObstacleType;

namespace Zemvora2.Tests;

/// <summary>What a board shows to whom it is drawn: numbers, splinters, faces and marks.</summary>
public sealed class BoardLooksTests : GameTest
{
    const int Place = 9;
    const string Board = ". . . / . . . / . . .";

    public BoardLooksTests()
    {
        GalleryScene.OpenContent();
        App.IsHeadless = false;
    }

    public override void Dispose()
    {
        App.IsHeadless = true;
        base.Dispose();
    }

    static Obstacle Put(TestBoard test, ObstacleData data) =>
        test.Engine.obstacleLayer.CreateObstacleHasData(data, isAddList: true)!;

    static void Hit(TestBoard test, ERemoveBlockInfo kind = ERemoveBlockInfo.MATCH_SINGLE_THREE) =>
        test.Engine.obstacleLayer.HitObstacle(Place, [], kind, ECharacterType.NONE);

    [Theory] // how many layers there were, and the splinters
    [InlineData(EWorldType.ISLAND, 5, EInGameEffect.SA_EXPLODE_WOOD_THICK)]
    [InlineData(EWorldType.ISLAND, 4, EInGameEffect.SA_EXPLODE_WOOD)]
    [InlineData(EWorldType.ISLAND, 1, EInGameEffect.SA_DESTROY_WOOD)]
    [InlineData(EWorldType.SPACE, 5, EInGameEffect.DB_EXPLODE_SPACE_WOOD)]
    [InlineData(EWorldType.SPACE, 1, EInGameEffect.DB_EXPLODE_SPACE_WOOD)]
    public void Wood_splinters_by_its_thickness(EWorldType world, int layers, string splinters)
    {
        using var test = new TestBoard(Board);
        GeneralDataManager.it.currentWorldMapType = (int)world;
        Put(test, ObstacleData.CreateObstacleData(WOOD, Place, layers));
        Hit(test);
        var effect = Assert.Single(test.Engine.gameEffector.Object.Children, static effect => effect.IsActive);
        Assert.Equal((splinters, Coordinate.ToPosition(Place)), (effect.Name, effect.Position2));
    }

    [Theory] // how many layers there were, and the pieces
    [InlineData(3, "sa_explode_ice_1")]
    [InlineData(4, "sa_explode_ice_2")]
    public void Thick_ice_below_a_match_breaks_into_larger_pieces(int layers, string pieces)
    {
        using var test = new TestBoard(
            "1 1 2 1 . / . . . . .",
            changes: ("layer_board", TestStage.Layer(1, (0, (int)EBoardType.ICE_TILE + layers - 1)))
        );
        test.Swap("2,0>3,0", until: EGameFlow.FLOW_EXPLODE_DONE);
        Assert.Contains(
            (pieces, Coordinate.ToPosition(0)),
            test.Engine.gameEffector.Object.Children.Select(static effect => (effect.Name, effect.Position2))
        );
    }

    [Fact]
    public void The_number_over_a_minion_is_what_it_has_lost_and_its_gauge_what_is_left()
    {
        using var test = new TestBoard(Board);
        var minion = Put(test, ObstacleData.CreateObstacleData<StoneMinionData>(STONE_MINION, Place, hp: 30));
        Hit(test);
        Hit(test, ERemoveBlockInfo.EXPLODE_LIGHTNING);
        test.Engine.obstacleLayer.CheckActionInExplodeDoneStep();

        var number = Assert.Single(
            test.Engine.Object.AllInChildren<KZMBitmapFont>(),
            static number => number.IsActiveAndEnabled
        );
        Assert.Equal(("damage_", "8"), (number.prefix, number.text));
        var gauge = Assert.Single(minion.Object.AllInChildren<MinionGauge>());
        var bar = gauge.Object.Find("Bar")!.Get<SpriteView>()!;
        Assert.True(gauge.Object.IsActive);
        Assert.Equal(60 * 22 / 30f, bar.Size!.Value.X);
    }

    [Theory]
    [InlineData(JAIL)]
    [InlineData(VINE)]
    [InlineData(SPIDER_WEB_1)]
    [InlineData(ICE_1)]
    [InlineData(WATER)]
    [InlineData(SPACE_PLANT_JAIL)]
    public void A_block_looks_caught_until_what_holds_it_has_gone(EObstacleType kind)
    {
        using var test = new TestBoard(Board);
        var block = test.Board.GetBlock(Place)!;
        string Face() =>
            block.Object.AllInChildren<SpriteView>().First(static view => view.Sprite is not null).Sprite!.Name;
        var free = Face();
        Put(test, ObstacleData.CreateObstacleData(kind, Place, hp: 1));
        block.SetBlockState(EBlockState.CATCH);
        Assert.NotEqual(free, Face());

        Hit(test);

        Assert.True(App.RunUntil(() => !test.Engine.obstacleLayer.IsExist(Place), 2));
        Assert.Equal((free, true), (Face(), block.IsActive));
    }

    [Theory]
    [InlineData(EMainGoalType.GOAL_ENERGY, "energy")]
    [InlineData(EMainGoalType.GOAL_WATER, "water")]
    [InlineData(EMainGoalType.GOAL_SNOW_BALL, "snow")]
    public void The_marks_below_the_board_show_what_is_to_leave_there(EMainGoalType goal, string sign)
    {
        using var test = new TestBoard(
            Board,
            changes:
            [
                (
                    "triggers",
                    TestStage.Object(("trigger", TestStage.Object(("type", 102), ("index", 280)))) // below the first column
                ),
                ("goal", TestStage.Goal((int)goal, 3)),
            ]
        );
        var mark = Assert.IsType<TriggerEndPoint>(Assert.Single(test.Engine.triggerLayer.GetTriggerList()));
        Assert.Equal(["play", sign], mark.Object.AllInChildren<Figure>().Select(static figure => figure.LastAnimation));
    }
}
