using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.EObstacleType;

namespace Zemvora2.Tests;

/// <summary>Obstacles that act when they are hit, or when enough has happened around them.</summary>
public sealed class StruckObstacleTests
{
    const int Place = 50; // the third cell of the last row but one
    const string Above =
        ". . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / ";
    const string Match = "1 1 2 1 . . . .",
        FarMatch = ". . . . 1 1 2 1",
        Blast = "1 1 . 1v . . . .";

    static string Describe(TestBoard test)
    {
        var obstacles = test
            .Engine.obstacleLayer.Obstacles.OrderBy(static obstacle => obstacle.Index)
            .Select(static obstacle =>
                $"{obstacle.Index}:{obstacle.Type} {obstacle.Data switch
        {
            LockData padlock => padlock.chargeCount,
            SlotBoxData box => box.currChargeCount,
            WaterTankData tank => tank.chargeCount,
            FireworkData => ((ObstacleFirework)obstacle).HitCount,
            var data => data!.hp,
        }}"
            );
        var blocks = test
            .Board.blocksData.Where(static block => block?.Type > EBlockType.SPECIAL_BLIV_MAX)
            .GroupBy(static block => block!.Type)
            .Select(static group => $"{group.Count()} {group.Key}");
        return string.Join(", ", obstacles.Concat(blocks));
    }

    static TestBoard Play(EObstacleType kind, string fields, string lastRow)
    {
        var place = kind == WATER_TANK ? Place - 8 : Place;
        var entry = TestStage.Object(("index", place), ("type", (int)kind));
        foreach (var field in fields.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            entry[field.Split('=')[0]] = field.Split('=')[1];
        var test = new TestBoard(
            Above + lastRow,
            changes:
            [
                ("layer_obstacle", TestStage.Layer(0, (place, (int)kind))),
                ("obstacles", TestStage.Object(("obstacle", JsonNode.Array([entry])))),
            ]
        );
        foreach (var obstacle in test.Engine.obstacleLayer.Obstacles)
        foreach (var cell in IndexChecker.DefaultIndices)
            if (obstacle.Covers(cell))
                test.Board.RemoveBlock(cell, isCheckMission: false);
        return test;
    }

    [Theory] // the row below the obstacle, and what has become of it when the turn is over
    [InlineData(LOCK, "lockType=1 chargeCount=9", FarMatch, "50:LOCK 6")]
    [InlineData(LOCK, "lockType=2 chargeCount=9", FarMatch, "50:LOCK 9")]
    [InlineData(LOCK, "lockType=1 chargeCount=3", FarMatch, "")]
    [InlineData(BONFIRE, "hp=3", Match, "50:BONFIRE 4")]
    [InlineData(BONFIRE, "hp=3", FarMatch, "50:BONFIRE -1")]
    [InlineData(GERM, "create_count=3", Match, "3 BORTEKI")]
    [InlineData(GERM, "create_count=3", FarMatch, "50:GERM 1")]
    [InlineData(
        SPACE_PLANT,
        "",
        Match,
        "41:SPACE_PLANT_JAIL 1, 42:SPACE_PLANT_JAIL 1, 43:SPACE_PLANT_JAIL 1, 49:SPACE_PLANT_JAIL 1, 51:SPACE_PLANT_JAIL 1, 57:SPACE_PLANT_JAIL 1, 58:SPACE_PLANT_JAIL 1, 59:SPACE_PLANT_JAIL 1"
    )]
    [InlineData(SPACE_CAPSULE, "hp=2", Match, "50:SPACE_CAPSULE 2")]
    [InlineData(SPACE_CAPSULE, "hp=2", Blast, "50:SPACE_CAPSULE 1")]
    [InlineData(BILLIARD_BALL, "num=2 blockType=2", FarMatch, "1 BILLIARD_BALL")]
    [InlineData(CLOUD, "", Match, "50:CLOUD 1")]
    [InlineData(CLOUD, "", Blast, "50:CLOUD 1, 1 TRIGGER_WATER")]
    [InlineData(SNOW_MAN, "block_type=1 turn_count=4", Match, "50:SNOW_MAN 0, 1 TRIGGER_SNOW_BALL")]
    [InlineData(SNOW_MAN, "block_type=2 turn_count=4", Match, "50:SNOW_MAN 0")]
    [InlineData(RAINBOW_DICE, "block_types=1,2 floor=3", Match, "50:RAINBOW_DICE 2")]
    [InlineData(RAINBOW_DICE, "block_types=2,1 floor=3", Match, "50:RAINBOW_DICE 3")]
    [InlineData(FIREWORK, "block_type=1", Match, "50:FIREWORK 1")]
    [InlineData(WATER_TANK, "", Match, "42:WATER_TANK 1")]
    [InlineData(WATER_TANK, "", Blast, "42:WATER_TANK 3")]
    [InlineData(SLOT_BOX, "matchType=1 chargeCount=9 createType=3 createDir=3", FarMatch, "50:SLOT_BOX 6")]
    public void A_turn_makes_of_them(EObstacleType kind, string fields, string lastRow, string after)
    {
        using var test = Play(kind, fields, lastRow);

        test.Swap(lastRow == FarMatch ? "6,7>7,7" : "2,7>3,7", until: EGameFlow.FLOW_CHECK_MISSION);
        Assert.True(App.RunUntil(() => !test.Engine.IS_RUNNING, 30));

        Assert.Equal(after, Describe(test));
    }

    [Theory] // what the player's hammer makes of them
    [InlineData(GERM, "create_count=3", "3 BORTEKI")]
    [InlineData(SNOW_MAN, "block_type=1 turn_count=4", "50:SNOW_MAN 0, 1 TRIGGER_SNOW_BALL")]
    [InlineData(FIREWORK, "block_type=1", "50:FIREWORK 1")]
    [InlineData(SPACE_CAPSULE, "hp=2", "50:SPACE_CAPSULE 1")]
    [InlineData(CLOUD, "", "50:CLOUD 1, 1 TRIGGER_WATER")]
    public void An_item_reaches_them(EObstacleType kind, string fields, string after)
    {
        using var test = Play(kind, fields, FarMatch);
        var isOver = false;
        test.Engine.gameFlowController!.StepStarting += step => isOver |= step == EGameFlow.FLOW_COMPLETE;

        test.Engine.ActiveItemController!.UseItem(Place, EItemSubType.ACTIVE_CLICK_BLIV);

        Assert.True(App.RunUntil(() => isOver, 30));
        Assert.Equal(after, Describe(test));
    }

    [Theory]
    [InlineData(1, 7)]
    [InlineData(18, 14)]
    [InlineData(5, 0)] // no shape, no blast
    public void Two_random_blocks_set_a_ready_firework_off_at_once(int shape, int blasted)
    {
        using var test = Play(FIREWORK, $"block_type={shape}", FarMatch);
        var firework = (ObstacleFirework)test.Engine.obstacleLayer.Obstacles[0];
        firework.HitCount = 1;

        test.Engine.obstacleLayer.HitObstacle(Place, null, ERemoveBlockInfo.COMBINE_RANDOM_RANDOM, ECharacterType.NONE);

        Assert.Equal(0, firework.HitCount);
        Assert.Equal(blasted, IndexChecker.DefaultIndices.Count(test.Board.IsBlockExploding));
    }

    [Fact]
    public void Steam_shuts_cells_when_it_arrives_and_leaves_locked_only_what_a_box_holds()
    {
        const int jailed = 0,
            boxed = 1;
        using var test = Play(STEAM_MACHINE, $"direction=1 steam_index={jailed},{boxed}", FarMatch);
        var layer = test.Engine.obstacleLayer;
        var jail = layer.CreateObstacleHasData(ObstacleData.CreateObstacleData(JAIL, jailed, 1), true)!;
        var wood = layer.CreateObstacleHasData(ObstacleData.CreateObstacleData(WOOD, boxed, 1), true)!;
        var box = ObstacleData.CreateObstacleData<GlassBoxData>(GLASS_BOX, boxed, 1);
        layer.CreateObstacleHasData(box, true);
        box.SetLockedObj(wood);
        layer.ActionBeforeGameStart();

        Assert.True(App.RunUntil(() => !jail.IsActive, 3));
        for (var i = 0; i < 2; i++)
            layer.HitObstacle(Place, null, ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE, ECharacterType.NONE);
        Assert.True(layer.IsNeedExecute());
        Assert.True(App.RunUntil(() => layer.GetCount(STEAM) == 0, 3));

        Assert.True(jail.IsActive && test.Board.GetBlock(jailed)!.IsActive);
        Assert.False(wood.IsActive);
    }

    [Fact]
    public void A_dice_without_colours_is_left_out()
    {
        LoggedErrors.Expect("it has no colours");
        using var test = Play(RAINBOW_DICE, "floor=2", FarMatch);
        Assert.Empty(test.Engine.obstacleLayer.Obstacles);
    }

    [Fact]
    public void An_energy_lock_waits_for_every_key_and_the_blocks_for_its_burst()
    {
        using var test = Play(LOCK, "lockType=8 chargeCount=2", FarMatch);
        var layer = test.Engine.obstacleLayer;
        var (padlock, locks) = (layer.Obstacles[0], layer.GetHandler<EnergyLockHandler>()!);
        locks.SendCharge(0);
        App.Step();
        locks.SendCharge(7);

        Assert.True(layer.IsNeedExecute());
        test.PlayUntil(EGameFlow.FLOW_SLIDING_EXIST_BLOCK);

        Assert.False(padlock.Exists());
    }
}
