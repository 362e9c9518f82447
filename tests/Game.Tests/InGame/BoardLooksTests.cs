/*
 * Draws boards with the headless mode off and inspects the resulting scene objects: effects,
 * numbers, sprites and figures. Most tests build a three by three TestBoard, put or hit something
 * on its centre cell and read names, positions or animations from the effector or the object
 * itself. The headless flag is shared by the whole app, so the constructor clears it before a
 * board is made and Dispose sets it again. Expected looks are compared by asset name, so renaming
 * a picture or animation breaks these tests.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Triggers;
using static Zemvora2.EObstacleType;

namespace Zemvora2.Tests;

/// <summary>What a board shows to whom it is drawn: numbers, splinters, faces and marks.</summary>
public sealed class BoardLooksTests : GameTest
{
    /// <summary>
    /// The centre of the board: rows are eight cells apart, so row 1, column 1 gives 8 + 1 = 9.
    /// </summary>
    const int Place = 9;
    const string Board = ". . . / . . . / . . .";

    public BoardLooksTests()
    {
        GalleryScene.OpenContent();
        App.IsHeadless = false;
    }

    public override void Dispose()
    {
        // The flag outlives this instance, so without this line later tests would go on drawing.
        App.IsHeadless = true;
        base.Dispose();
    }

    static Obstacle Put(TestBoard test, ObstacleData data) =>
        test.Engine.obstacleLayer.CreateObstacleHasData(data, isAddList: true)!;

    /// <summary>
    /// Names the cell and not the obstacle, so Put must have filled Place first.
    /// </summary>
    static void Hit(TestBoard test, ERemoveBlockInfo kind = ERemoveBlockInfo.MATCH_SINGLE_THREE) =>
        test.Engine.obstacleLayer.HitObstacle(Place, [], kind, ECharacterType.NONE);

    /// <summary>
    /// Fails when two numbers show at once, so a test that displays several must let each one
    /// vanish before the next.
    /// </summary>
    static KZMBitmapFont ShownNumber(TestBoard test) =>
        Assert.Single(test.Engine.Object.AllInChildren<KZMBitmapFont>(), static number => number.IsActiveAndEnabled);

    [Theory] // how many layers there were, and the splinters
    [InlineData(EWorldType.ISLAND, 5, EInGameEffect.SA_EXPLODE_WOOD_THICK)]
    [InlineData(EWorldType.ISLAND, 4, EInGameEffect.SA_EXPLODE_WOOD)]
    [InlineData(EWorldType.ISLAND, 1, EInGameEffect.SA_DESTROY_WOOD)]
    [InlineData(EWorldType.SPACE, 5, EInGameEffect.DB_EXPLODE_SPACE_WOOD)]
    [InlineData(EWorldType.SPACE, 1, EInGameEffect.DB_EXPLODE_SPACE_WOOD)]
    public void Wood_splinters_by_its_thickness(EWorldType world, int layers, string splinters)
    {
        using var test = new TestBoard(Board);
        // The world picks the set of splinters, so it has to be set before the hit. On the island
        // the effect changes with thickness; in space 5 layers and 1 layer look alike.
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
        // The swap turns 1 1 2 1 into 1 1 1 2, which matches the first three cells and hits the
        // ice below cell 0. Stopping when the explosion is done catches the pieces while they are
        // still there.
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
        // Both hits come before this step, and their damage appears as one sum: 8 lost of 30,
        // which leaves 22.
        test.Engine.obstacleLayer.CheckActionInExplodeDoneStep();

        var number = ShownNumber(test);
        Assert.Equal(("damage_", "8"), (number.prefix, number.text));
        var gauge = Assert.Single(minion.Object.AllInChildren<MinionGauge>());
        var bar = gauge.Object.Find("Bar")!.Get<SpriteView>()!;
        Assert.True(gauge.Object.IsActive);
        // Position2 is the middle of the bar, so half the width is taken off to find its left
        // edge. With 22 of 30 left the width is 60 * 22 / 30 = 44, and the left edge stays at -30,
        // so the bar shrinks from the right.
        var (left, width) = (bar.Object.Position2.X - bar.Size!.Value.X / 2, bar.Size.Value.X);
        Assert.Equal((-30, 60 * 22 / 30f), (left, width));
        minion.SetLock(true);
        Assert.False(gauge.Object.IsActive);
    }

    [Fact]
    public void The_digits_over_the_board_tell_whose_number_it_is()
    {
        using var test = new TestBoard(Board);
        var effects = test.Engine.gameEffector;
        string DigitsOf(Action show)
        {
            show();
            var digits = ShownNumber(test).prefix;
            // Waits until the number has gone, or ShownNumber would find two at the next call.
            Pass(1);
            return digits;
        }
        Assert.Equal("damage_", DigitsOf(() => effects.DisplayMinionDamageAnimation(Place, 3)));
        Assert.Equal("heal_", DigitsOf(() => effects.DisplayMinionHealAnimation(Place, 3)));
        // Steps through the enum by value, so a colour added between these two is tested as well
        // and needs its own digits, named like "score_tirpo_".
        for (var colour = ECharacterType.TIRPO; colour <= ECharacterType.WIXA; colour++)
            Assert.Equal(
                $"score_{colour}_".ToLowerInvariant(),
                DigitsOf(() => effects.DisplayScoreAnimation(Place, colour, 100))
            );
    }

    [Theory] // a padlock, what is still to go, and the digits on it
    [InlineData(LOCK, 12, "n_1 n_2")]
    [InlineData(LOCK, 10, "n_1 n_0")]
    [InlineData(LOCK, 9, "n_9")]
    [InlineData(ENERGY_LOCK, 12, "n_1 n_2")]
    [InlineData(ENERGY_LOCK, 10, "n_1 n_0")]
    [InlineData(ENERGY_LOCK, 9, "n_9")]
    [InlineData(ENERGY_LOCK, 0, "end")]
    public void A_padlock_wears_the_number_that_is_still_to_go(EObstacleType kind, int count, string digits)
    {
        using var test = new TestBoard(Board);
        // Starts one above the expected count, because the ReduceCount below takes one off; a
        // count of 0 thus begins at 1 and ends open.
        var data = ObstacleData.CreateObstacleData<LockData>(kind, Place, hp: 1);
        (data.chargeCount, data.lockType) = (count + 1, 1);
        // Called once the fields are set and before the obstacle is created from the data.
        data.BindCustomData();
        var padlock = (ObstacleLock)Put(test, data);
        padlock.ReduceCount(1, test.Engine.gameEffector);
        Pass(1);
        var number = padlock.Object.Find("Number")!.Get<Figure>()!;
        // Slots without a child yield null, which OfType drops.
        var shown = number.Slots.Select(static slot => slot.Child?.LastAnimation).OfType<string>();
        // Animations ending in "none" are blank places, so 9 reads "n_9" and 12 reads "n_1 n_2".
        Assert.Equal(digits, string.Join(' ', shown.Where(static digit => !digit.EndsWith("none"))));
    }

    [Theory] // a block, and what it shows under lock
    [InlineData(EBlockType.SPECIAL_BLIV_STRIPE_H, "block_01_stripe")]
    [InlineData(EBlockType.SPECIAL_BLIV_STRIPE_V, "block_01_stripe_v")]
    [InlineData(EBlockType.SPECIAL_BLIV_CIRCLE, "block_01_circle")]
    [InlineData(EBlockType.SPECIAL_BLIV_RANDOM, "locked")]
    [InlineData(EBlockType.TRIGGER_ENERGY, "block_energy")]
    public void A_special_block_stands_still_under_lock_and_wakes_up_after_it(EBlockType type, string still)
    {
        using var test = new TestBoard(Board);
        // The centre already holds a block, which must go before another is created there; the
        // removal is not to count towards the mission.
        test.Board.RemoveBlock(Place, isCheckMission: false);
        var block = test.Board.CreateBlock(Place, type, ECharacterType.TIRPO)!;
        Pass(2); // it has appeared
        // An active figure speaks for the block through its last animation; without one, the first
        // view that has a sprite gives the name. This lets blocks drawn either way share one test.
        string Look() =>
            block.Object.AllInChildren<Figure>().FirstOrDefault(static figure => figure.IsActiveAndEnabled)
                is { } figure
                ? figure.LastAnimation
                : block.Object.AllInChildren<SpriteView>().First(static view => view.Sprite is not null).Sprite!.Name;
        // Taken after the appearance has played, so that it is the normal look the block must
        // return to once unlocked.
        var awake = Look();
        block.SetLock(true);
        Assert.Equal(still, Look());
        block.SetLock(false);
        Assert.Equal(awake, Look());
    }

    [Theory]
    [InlineData(EBlockType.TRIGGER_ENERGY, "energy")]
    [InlineData(EBlockType.TRIGGER_WATER, "water")]
    [InlineData(EBlockType.TRIGGER_SNOW_BALL, "snow_ball")]
    [InlineData(EBlockType.MATCHABLE_GEMSTONE, "gem")]
    [InlineData(EBlockType.MATCHABLE_SPACESHIP, "ship")]
    [InlineData(EBlockType.SPECIAL_BLIV_RANDOM, "c_8_p")]
    [InlineData(EBlockType.SPECIAL_BLIV_CIRCLE, "c_2_p")]
    [InlineData(EBlockType.NORMAL, "c_2")]
    public void What_leaves_the_board_flies_to_its_goal_as_itself(EBlockType type, string look)
    {
        using var test = new TestBoard(Board);
        test.Board.RemoveBlock(Place, isCheckMission: false);
        var (block, effects) = (test.Board.CreateBlock(Place, type, ECharacterType.VANU)!, test.Engine.gameEffector);
        effects.DisplayMissionCountingEffect(block, 0, static _ => { });
        // Long enough for the flight to have begun and short enough that the picture is still on
        // its way.
        Pass(0.1);
        var looks = effects.Object.Children.Where(static shown => shown.IsActive).SelectMany(LooksOf);
        Assert.Contains(look, looks);

        // A figure reports the animations in its slots. A sprite's name loses what stands before
        // the last "::" and its five-character frame ending, so "x::c_2_0000" becomes "c_2".
        static IEnumerable<string?> LooksOf(SceneObject shown) =>
            shown.Get<Figure>() is { } figure
                ? figure.Slots.Select(static slot => slot.Child?.LastAnimation)
                : [shown.Get<SpriteView>()?.Sprite?.Name.Split("::")[^1][..^"_0000".Length]];
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(3)]
    public void What_counts_flies_to_the_icon_of_its_own_goal(int goal)
    {
        using var test = new TestBoard(Board);
        var (effects, bar) = (test.Engine.gameEffector, new Bar());
        effects.Targets = bar;
        var arrivals = 0;
        // The callback runs on arrival and counts the pictures standing exactly on the icon of
        // this goal. Icons are 100 apart, so goal 3 lies at 300, 900, and a flight to a neighbour
        // would leave the count at 0.
        effects.DisplayMissionCountingEffect(
            test.Board.GetBlock(Place)!,
            goal,
            _ => arrivals += effects.Object.Children.Count(shown => shown.Position2 == bar.GetSubIconPos(goal))
        );
        Assert.True(App.RunUntil(() => arrivals == 1, 3));
    }

    /// <summary>The icons of the goals stand side by side.</summary>
    sealed class Bar : IFlightTargets
    {
        public Vector2 MissionIconPos => GetSubIconPos(0);
        public Vector2 GetTurnBGPos => default;
        public Vector2 TextMove1WorldPos => default;

        public Vector2 GetSubIconPos(int order) => new(100 * order, 900);
    }

    [Theory] // how its two bullets are turned and mirrored: the picture flies to the right
    [InlineData(false, "0 -1, 0 1")]
    [InlineData(true, "90 -1, 90 1")]
    public void A_stripe_shoots_along_its_line_to_both_sides(bool isVertical, string bullets)
    {
        using var test = new TestBoard(Board);
        var effects = test.Engine.gameEffector;
        effects.DisplayStripeBulletEffect(Place, "play", isVertical, range: 1);
        var start = Coordinate.ToPosition(Place);
        Pass(0.1);
        var flying = effects.Object.Children.Where(static shown => shown.IsActive).ToList();
        // A vertical stripe keeps both bullets on the starting X. A horizontal one must have left
        // it, which is why some time passes before this check.
        Assert.All(flying, bullet => Assert.Equal(isVertical, bullet.Position2.X == start.X));
        // The texts are sorted, so the order in which the two bullets are created does not matter.
        // A scale of -1 mirrors the one that flies the opposite way.
        Assert.Equal(bullets, string.Join(", ", flying.Select(static one => $"{one.Rotation} {one.Scale.X}").Order()));
    }

    /// <summary>
    /// Cell 8 is one to the left of 9 and takes a quarter turn; cell 17 is 9 + 8, one row below,
    /// and takes a half turn. Unturned, the picture therefore points up.
    /// </summary>
    [Theory] // a cell to the left, and one below
    [InlineData(8, 90)]
    [InlineData(17, 180)]
    public void What_is_thrown_points_to_where_it_flies(int target, int degrees)
    {
        using var test = new TestBoard(Board);
        var effects = test.Engine.gameEffector;
        effects.Throw(
            EInGameEffect.DB_KEY_FIRE,
            "go",
            Coordinate.ToPosition(Place),
            target,
            static () => { },
            turned: true
        );
        var thrown = Assert.Single(effects.Object.Children, static shown => shown.IsActive);
        // Adding 360 before the remainder makes -180 and 180 count as the same direction.
        Assert.Equal(degrees, (thrown.Rotation + 360) % 360, tolerance: 0.1);
    }

    [Fact]
    public void Nothing_that_was_done_to_an_effect_shows_at_its_next_use()
    {
        using var test = new TestBoard(Board);
        DragonBonesAnimation Show() =>
            test.Engine.gameEffector.GetBoneEffect(EInGameEffect.DB_WAIT_CHANGE_BLIV, Coordinate.ToPosition(Place));
        // Changes turn, place, size, speed and colour, so that a reset which forgets one of them
        // is noticed.
        var used = Show();
        (used.Object.Rotation, used.Object.Position2) = (90, Vector2.Zero);
        used.Object.SetScale(3);
        (used.Figure.Speed, used.Figure.Color) = (2, Color.Black);
        used.Hide();

        var again = Show();
        // Proves that the hidden effect was really reused; with a fresh one the checks below would
        // pass without showing anything.
        Assert.Same(used, again);
        Assert.Equal(
            (0, Coordinate.ToPosition(Place), Vector2.One),
            (again.Object.Rotation, again.Object.Position2, again.Object.Scale)
        );
        Assert.Equal((1, Color.White), (again.Figure.Speed, again.Figure.Color));
    }

    [Theory] // a belt's shape, and where its picture, which runs to the right, is turned
    [InlineData(1, 90)]
    [InlineData(2, -90)]
    [InlineData(3, 0)]
    [InlineData(4, 180)]
    public void A_belt_runs_as_what_it_is(int shape, float degrees)
    {
        // Both kinds of belt must turn their picture by the same rule for a given shape.
        foreach (var kind in (EBoardType[])[EBoardType.CONVEYOR_BELT, EBoardType.CONVEYOR_BELT_CIRCULAR])
        {
            var look = TileLook.Of(new BoardData { type = (int)kind, shape = shape })!;
            Assert.Equal((degrees, 6), (look.Degrees, look.Frames.Count));
            // The picture's name without its last two characters, and a frame's name without
            // "anim_", must agree at the start, so the frames belong to the picture of the belt at
            // rest.
            Assert.All(look.Frames, frame => Assert.StartsWith(look.Picture[..^2], frame.Replace("anim_", "")));
        }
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
        // Read before anything holds the block; the comparison at the end needs this untouched
        // look.
        var free = Face();
        Put(test, ObstacleData.CreateObstacleData(kind, Place, hp: 1));
        // The caught state is set here by hand, so the test does not depend on the obstacle
        // setting it.
        block.SetBlockState(EBlockState.CATCH);
        Assert.NotEqual(free, Face());

        Hit(test);

        // The obstacle has one hit point, so a single hit removes it, but it may take a moment to
        // leave the layer.
        Assert.True(App.RunUntil(() => !test.Engine.obstacleLayer.IsExist(Place), 2));
        // The block must outlive the hit that freed it and wear its old face again.
        Assert.Equal((free, true), (Face(), block.IsActive));
    }

    [Theory]
    [InlineData(EMainGoalType.GOAL_ENERGY, "energy")]
    [InlineData(EMainGoalType.GOAL_WATER, "water")]
    [InlineData(EMainGoalType.GOAL_SNOW_BALL, "snow")]
    public void The_marks_below_the_board_show_what_is_to_leave_there(EMainGoalType goal, string sign)
    {
        // The trigger is the same in all three cases and just the goal differs, so the sign on the
        // mark must be derived from the goal.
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
        // The order counts: the mark's own figure comes first and plays "play", the sign follows
        // it.
        Assert.Equal(["play", sign], mark.Object.AllInChildren<Figure>().Select(static figure => figure.LastAnimation));
    }
}
