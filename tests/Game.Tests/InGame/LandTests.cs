/*
 * Opens stages of both worlds and checks two children of the stage's manager object: the picture
 * on Background, and whether Near is shown. Both are found by name with Single, so a missing or
 * doubled child fails the test too.
 */
namespace Zemvora2.Tests;

/// <summary>What lies behind the board.</summary>
public sealed class LandTests : WatchedStageTest
{
    [Theory]
    [InlineData(EWorldType.ISLAND, 20, "stage_background_1::island_0000")]
    [InlineData(EWorldType.ISLAND, 31, "stage_background_2::island_qep_0001")]
    [InlineData(EWorldType.SPACE, 60, "stage_background_3::space_black_hole_0003")]
    [InlineData(EWorldType.SPACE, 61, "stage_background_4::space_0002")]
    public void A_stage_shows_the_land_of_its_episode(EWorldType world, int stage, string picture)
    {
        StartOnMap();
        Open(world, stage);

        var background = Manager.Object.Children.Single(static child => child.Name == "Background");
        // The sprite's name joins set and frame. Stages 60 and 61 of space are neighbours with
        // different pictures, so the change falls exactly between them.
        Assert.Equal(picture, background.Get<SpriteView>()!.Sprite!.Name);
    }

    [Theory] // where blocks leave the board below its sides
    [InlineData(EWorldType.ISLAND, 10, true)]
    [InlineData(EWorldType.ISLAND, 11, false)]
    [InlineData(EWorldType.SPACE, 26, false)]
    [InlineData(EWorldType.SPACE, 48, true)]
    public void What_stands_before_the_board_makes_way_for_exits(EWorldType world, int stage, bool isShown)
    {
        StartOnMap();
        Open(world, stage);

        var near = Manager.Object.Children.Single(static child => child.Name == "Near");
        Assert.Equal(isShown, near.IsActive);
    }
}
