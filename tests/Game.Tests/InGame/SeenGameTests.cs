/*
 * Checks what a player would see, with IsHeadless switched off by the constructor and on again by
 * Dispose, as the flag is shared by the whole process. A Viewer hangs Eyes on the engine, which
 * call Look in each frame to follow the effects; Tell then lets the board rest, and writes the
 * effects since the last call and the looks that are new. RecordedGame plays a stage with this as
 * its witness and compares the text with a file. The other tests set up boards of their own and
 * read pictures through PicturesOf, or effects and figures directly.
 */
using System.Text;
using System.Text.RegularExpressions;
using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EObstacleType;

namespace Zemvora2.Tests;

/// <summary>
/// What the small stages showed a player when it was written down: an effect that gets lost, or a picture that no longer tells how things
/// stand, changes one of the files. They are kept like those of <see cref="RecordedGameTests"/>.
/// </summary>
public sealed partial class SeenGameTests : GameTest
{
    public SeenGameTests()
    {
        GalleryScene.OpenContent();
        App.IsHeadless = false;
    }

    public override void Dispose()
    {
        App.IsHeadless = true;
        base.Dispose();
    }

    public static TheoryData<string> Stages =>
        [.. TestStages.Names.Where(static stage => stage.StartsWith("mixed", StringComparison.Ordinal))];

    /// <summary>
    /// The lambda is called once for each play, and each gets a Viewer of its own: without a file
    /// Check plays twice, and the second text must not depend on what the first play saw.
    /// </summary>
    [Theory, MemberData(nameof(Stages))]
    public void A_game_looks_as_it_looked(string stage) =>
        RecordedGame.Check("Seen", stage, EItemSubType.ACTIVE_CLICK_BLIV, static () => new Viewer().Tell);

    [Fact]
    public void A_hammer_strikes_at_every_minion_and_once_at_the_king()
    {
        using var test = MinionTests.Play(
            STONE_MINION,
            "",
            changes:
            [
                ("layer_obstacle", TestStage.Layer(0, (16, (int)KING_MINION), (43, (int)STONE_MINION))),
                ("kingBlivInfo", TestStage.Object(("king_hp", 90))),
            ]
        );
        // The king on 16 and the stone minion on 43 come with the stage, the ice minion on 47 and
        // the hammer on 63 are added by hand. The hammer has a single hit point, so one hit sets
        // it off.
        var layer = test.Engine.obstacleLayer;
        layer.CreateObstacleHasData(ObstacleData.CreateObstacleData<IceMinionData>(ICE_MINION, 47, hp: 30), true);
        layer.CreateObstacleHasData(ObstacleData.CreateObstacleData<HammerData>(HAMMER, 63, hp: 1), true);
        layer.HitObstacle(63, null, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, ECharacterType.NONE);
        var blows = test
            .Engine.gameEffector.Object.Children.Where(static effect =>
                effect is { IsActive: true, Name: EInGameEffect.DB_HAMMER_ATTACK }
            )
            .Select(static effect => effect.Position2);
        // The effects are read in the order of the Children list, so the order of the blows
        // counts, with the king last. His place is read from his object and not worked out from
        // cell 16.
        Assert.Equal(
            [Coordinate.ToPosition(43), Coordinate.ToPosition(47), layer.GetSingleObstacle(16)!.Object.Position2],
            blows
        );
    }

    [Fact]
    public void A_thief_wears_the_number_of_its_moves_in_one_digit_or_two()
    {
        using var test = MinionTests.Play(LUPIN_MINION, "");
        var thief = test.Engine.obstacleLayer.Obstacles.Single();
        ((LupinMinionData)thief.Data!).stolenTurn = 8;
        List<string> numbers = [];
        for (var turn = 0; turn < 3; turn++)
        {
            test.Act(LUPIN_MINION);
            // Slots with nothing in them give null, which OfType drops, and an unused digit plays
            // n_none; what is left is joined, so 10 reads n_1n_0.
            var digits = thief.dragon_bone_object!.GetSlots().Select(static slot => slot.Child?.LastAnimation);
            numbers.Add(string.Concat(digits.OfType<string>().Where(static digit => digit != "n_none")));
        }
        Assert.Equal(["n_9", "n_1n_0", "n_1n_1"], numbers);
    }

    [Fact]
    public void Slot_boxes_show_how_many_specials_they_make_also_when_they_share_the_blocks()
    {
        const string full = "matchType=1 chargeCount=0 createType=3 createDir=3";
        using var test = new TestBoard(
            "_ _ / . .",
            changes: MoverTests.Obstacles((0, SLOT_BOX, full), (1, SLOT_BOX, full))
        );
        // The two blocks are not shared alike in every turn, so the answers of twelve turns go
        // into a set: one block for each box, or both for the first.
        HashSet<string> seen = [];
        for (var turn = 0; turn < 12; turn++)
        {
            foreach (var cell in (int[])[8, 9])
                test.Board.ChangeBlockType(cell, EBlockType.NORMAL);
            test.Act(SLOT_BOX);
            var numbers = test.Engine.obstacleLayer.Obstacles.Select(static box =>
                box.dragon_bone_object!.Figure.Slot("selected_number")!.Child!.LastAnimation
            );
            seen.Add($"{string.Join(' ', numbers)}: {test.Board.blocksData.Count(InGameTypeHelper.IsCircleBliv)}");
        }
        Assert.Equal(["s_1 s_1: 2", "s_2 s_0: 2"], seen.Order());
    }

    [Fact]
    public void Water_ripples_only_where_the_stage_wants_it_and_the_way_it_runs()
    {
        (int Shape, string Ripples, string RunsOn)[] tiles =
        [
            (1, "true", "true"),
            (1, "true", "false"),
            (1, "false", "true"),
            (2, "true", "false"),
            (5, "true", "true"),
        ];
        const int water = (int)EBoardType.WATERWAY;
        var records = tiles.Select(
            static (tile, cell) =>
                TestStage.Object(
                    ("index", cell),
                    ("type", water),
                    ("shape", tile.Shape),
                    ("effect_OnOff_Option", tile.Ripples),
                    ("effect_dir_Option", tile.RunsOn)
                )
        );
        using var test = new TestBoard(
            ". . . . . / . . . . .",
            changes:
            [
                ("layer_board", TestStage.Layer(1, [.. tiles.Select(static (_, cell) => (cell, water))])),
                ("boards", TestStage.Object(("board", JsonNode.Array(records)))),
            ]
        );
        var ripples =
            from effect in test.Engine.boardLayer.Object.Children
            where effect.Name == EInGameEffect.DB_WATER_WAY_FLOW
            let cell = Coordinate.ToIndex(effect.Position2.X, effect.Position2.Y)
            let shape = effect.Get<Figure>()!.Slot("water_way_shape")!.Child!.LastAnimation
            select $"{cell}: {shape} {effect.Scale.X} {effect.Scale.Y}";
        // Cell 2 has its ripples off and is missing from the list. Where RunsOn is false the
        // picture is mirrored: shape 1 on cell 1 by its X scale, shape 2 on cell 3 by its Y scale.
        Assert.Equal(["0: shape_1 1 1", "1: shape_1 -1 1", "3: shape_2 1 -1", "4: shape_5 1 1"], ripples);
    }

    [Theory] // its colour, and its strength, level, number or moves
    [InlineData(EBlockType.NORMAL, 2, 0, "block_02_normal")]
    [InlineData(EBlockType.SPECIAL_BLIV_STRIPE_H, 3, 0, "BlockSpecialBliv goggles_solpa_c")]
    [InlineData(EBlockType.SPECIAL_BLIV_STRIPE_V, 3, 0, "BlockSpecialBliv goggles_solpa")]
    [InlineData(EBlockType.SPECIAL_BLIV_CIRCLE, 6, 0, "BlockSpecialBliv wixa_c")]
    [InlineData(
        EBlockType.STEEL_BLOCK_NORMAL,
        5,
        0,
        "BlockSteel normal glasses=empty faces=uve_normal eyes=e_5 eletric=unnamed"
    )]
    [InlineData(
        EBlockType.STEEL_BLOCK_STRIPE_H,
        5,
        0,
        "BlockSteel horizontal glasses=uve_stripe faces=uve_normal eyes=e_5 eletric=unnamed"
    )]
    [InlineData(
        EBlockType.STEEL_BLOCK_STRIPE_V,
        5,
        0,
        "BlockSteel vertical glasses=uve_stripe faces=uve_normal eyes=e_5 eletric=unnamed"
    )]
    [InlineData(
        EBlockType.STEEL_BLOCK_CIRCLE,
        1,
        0,
        "BlockSteel circle glasses=tirpo_circle faces=tirpo_normal eyes=e_1 eletric=unnamed"
    )]
    [InlineData(EBlockType.MATCHABLE_GEMSTONE, -1, 1, "gem_stone_02")]
    [InlineData(EBlockType.MATCHABLE_SPACESHIP, -1, 2, "space_ship_03")]
    [InlineData(EBlockType.METEOLITE, -1, 4, "meteolite_04")]
    [InlineData(EBlockType.METEOLITE, -1, 51, "meteolite_01")]
    [InlineData(EBlockType.ADD_TURN, 2, 5, "turn_2, turn_plus, turn_num_5")]
    [InlineData(
        EBlockType.BILLIARD_BALL,
        4,
        7,
        "BlockBilliardBall idle number_inactive=n7_ ball_active=ketrab number_active=n7_"
    )]
    [InlineData(
        EBlockType.TRIGGER_SNOW_BALL,
        -1,
        0,
        "BlockSnowBall layer tens_place_num=none unit_place_num=none single_place_num=end"
    )]
    [InlineData(
        EBlockType.TRIGGER_SNOW_BALL,
        -1,
        7,
        "BlockSnowBall layer tens_place_num=none unit_place_num=none single_place_num=n_7"
    )]
    [InlineData(
        EBlockType.TRIGGER_SNOW_BALL,
        -1,
        42,
        "BlockSnowBall layer tens_place_num=n_4 unit_place_num=n_2 single_place_num=none"
    )]
    public void A_block_shows_what_it_is(EBlockType type, int colour, int condition, string looks)
    {
        using var test = new TestBoard(". . . / . . .");
        // What condition means depends on the type: a gemstone of 1 shows picture 02 and a
        // spaceship of 2 shows 03, but a meteolite of 4 shows 04 and one of 51 shows 01. A
        // snowball of 7 uses its single digit, one of 42 the tens and units.
        var block = test.Board.CreateBlock(0, type, (ECharacterType)colour, condition)!;
        Assert.Equal(looks, string.Join(", ", Viewer.PicturesOf(block.Object)));
    }

    [Theory]
    [InlineData('g', "gem_stone_02")]
    [InlineData('s', "space_ship_02")]
    public void Three_that_grow_into_one_look_their_new_size(char kind, string look)
    {
        using var test = new TestBoard($"{kind}1 {kind}1 . {kind}1 / . . . .");
        test.Swap("3,0>2,0");
        var blocks = test.Board.blocksData.OfType<Block>();
        // The whole board is searched, so it does not matter where the grown one lies at the end
        // of the turn.
        Assert.Contains(look, blocks.SelectMany(static block => Viewer.PicturesOf(block.Object)));
    }

    /// <summary>What stages say of obstacles that look different by it. The others have one look for each level.</summary>
    static readonly Dictionary<EObstacleType, string[]> _fieldsThatShow = new()
    {
        [LOCK] = ["lockType=1 chargeCount=12", "lockType=6 chargeCount=9", "lockType=7 chargeCount=1"],
        [ENERGY_LOCK] = ["chargeCount=12", "chargeCount=9"],
        [SPACE_CAPSULE] = ["hp=1", "hp=2", "hp=3"],
        [BILLIARD_BALL] = ["num=1 blockType=2", "num=12 blockType=6"],
        [SNOW_MAN] = ["block_type=1 turn_count=4", "block_type=6 turn_count=4"],
        [RAINBOW_DICE] = ["block_types=1,2 floor=1", "block_types=6,2 floor=3"],
        [FIREWORK] = ["block_type=1", "block_type=2", "block_type=18"],
        [SLOT_BOX] =
        [
            "matchType=1 chargeCount=9 createType=3 createDir=1",
            "matchType=6 chargeCount=12 createType=3 createDir=3",
        ],
        [LAZER] = ["direction=1", "direction=2", "direction=3", "direction=4"],
        [PIPE] = ["direction=0", "direction=1", "direction=2", "direction=3"],
        [WATERWAY_GATE] = ["position_type=1 direction=1", "position_type=2 activity_type=1 direction=2"],
        [CONVEYOR_GATE] = ["position_type=1 direction=1", "position_type=2 activity_type=1 direction=2"],
        [WARP_CONVEYOR_GATE] =
        [
            "position_type=1 activity_type=2 direction=1 order=0",
            "position_type=2 activity_type=2 direction=2 order=5",
        ],
    };

    [Fact]
    public void An_obstacle_shows_what_it_is()
    {
        List<string> lines = [];
        void Add(string what, IEnumerable<Obstacle> obstacles)
        {
            var looks = obstacles.Select(static one =>
                $"{string.Join(", ", Viewer.PicturesOf(one.Object))}{(one.Object.Rotation == 0 ? "" : $" @{one.Object.Rotation:0}")}"
            );
            lines.Add($"{what}: {string.Join(", ", looks)}");
        }
        // The codes of a row are played from its first level on, so a row of 3 levels gives first,
        // first+1 and first+2. A kind with an entry in _fieldsThatShow is played once for each of
        // its texts, the others once with no fields.
        foreach (var (first, row) in ObstacleTraits.Rows.Where(static row => !row.Key.Has(EObstacleTrait.Unmade)))
        foreach (var kind in Enumerable.Range((int)first, row.Levels).Select(static code => (EObstacleType)code))
        foreach (var fields in _fieldsThatShow.GetValueOrDefault(kind, [""]))
        {
            using var test = StruckObstacleTests.Play(kind, fields, ". . . . . . . .");
            Add($"{kind} {fields}", test.Engine.obstacleLayer.Obstacles);
        }

        var mandus = TestStage.Goal((int)EMainGoalType.GOAL_QEP_MANDU, 0);
        using var stage = StruckObstacleTests.Play(WOOD, "", ". . . . . . . .", ("goal", mandus));
        var wood = stage.Engine.obstacleLayer.Obstacles[0];
        Add("WOOD among mandus", [wood]);
        RecordedScreenTests.Check("every obstacle", lines);
    }

    [Fact]
    public void Ice_looks_thicker_when_it_is()
    {
        using var test = MinionTests.Play(ICE_MINION, "");
        List<string?> looks = [];
        for (var turn = 0; turn < 3; turn++)
        {
            // Cell 44 is looked at after each act: the second thickens the ice, and the third
            // leaves the picture at 2.
            test.Act(ICE_MINION);
            looks.Add(test.Engine.obstacleLayer.GetSingleObstacle(44)!.Object.Get<SpriteView>()!.Sprite!.Name);
        }
        Assert.Equal(["obstacle_ice_1", "obstacle_ice_2", "obstacle_ice_2"], looks);
    }

    /// <summary>Plain blocks tell nothing, and so do the bubbles of the last bonus, which fly where chance sends them.</summary>
    [GeneratedRegex("^block_0._normal$|^db_last_bliv")]
    private static partial Regex Dull();

    /// <summary>Watches a game frame by frame.</summary>
    sealed class Viewer
    {
        /// <summary>By then all that a turn has set off is over, however long an artist lets it last. The hint comes later.</summary>
        const double SecondsToRest = 2;

        /// <summary>An effect as it was seen last: what it played, where it began and stood, and how far its figure had come.</summary>
        readonly record struct Sight(string Name, int From, Vector2 Place, double Seconds)
        {
            /// <summary>No effect leaps so far from one frame to the next.</summary>
            const float Leap = 60;

            /// <summary>
            /// Worked out from the last place seen, whereas From stays as it was at the first
            /// sight; the two differ when the effect has crossed into another cell.
            /// </summary>
            public int To => Coordinate.ToIndex(Place.X, Place.Y);

            /// <summary>The pool hands an effect that has ended out again, even in the same frame.</summary>
            public bool IsAnother(Sight next) =>
                next.Name != Name || next.Seconds < Seconds && Vector2.Distance(next.Place, Place) > Leap;
        }

        /// <summary>Effects by what they play, with the cell of each, or the first and the last one of its way.</summary>
        readonly List<(string Name, string Place)> _effects = [];
        /// <summary>
        /// Effects not yet written down, by their pooled object. An entry leaves through Note
        /// alone, so an effect still running when Tell returns is told by a later call.
        /// </summary>
        readonly Dictionary<SceneObject, Sight> _shown = [];
        /// <summary>
        /// Empty at first, so the first call of Tell writes the whole board; later calls write just
        /// what differs from this set. A look that has gone is not written.
        /// </summary>
        HashSet<(string, string)> _looks = [];
        GameEngine? _engine;

        /// <summary>All effects since the last time, and what of the board looks different now.</summary>
        public string Tell(GameEngine engine)
        {
            // Each game has its own engine, so a new one gets its own Eyes, once. _engine has to
            // be set before frames run, as Look reads it; effects left from the former engine are
            // not among the new one's children and are noted at the first look.
            if (_engine != engine)
                engine.Object.Add(new Eyes { Look = Look });
            _engine = engine;
            // The condition is never true, so the full two seconds run. Look collects effects in
            // these frames too, and the board is read only when they are over.
            App.RunUntil(static () => false, SecondsToRest);
            var looks = LooksOf(engine).ToHashSet();
            var text = Write("effect", _effects) + Write("look", looks.Except(_looks));
            _looks = looks;
            _effects.Clear();
            return text;
        }

        static string Write(string title, IEnumerable<(string Name, string Place)> seen)
        {
            var text = new StringBuilder();
            // The same effect on the same cell is written once, however often it came. Kinds and
            // places are sorted as text, so 12 stands before 3, and the order in time does not
            // show.
            var kinds = seen.Distinct()
                .Where(static thing => !Dull().IsMatch(thing.Name))
                .GroupBy(static thing => thing.Name, static thing => thing.Place)
                .OrderBy(static kind => kind.Key, StringComparer.Ordinal);
            foreach (var kind in kinds)
                text.Append($"  {title} {kind.Key}: {string.Join(' ', kind.Order(StringComparer.Ordinal))}\n");
            return text.ToString();
        }

        void Look()
        {
            var effects = _engine!.gameEffector.Object.Children.Where(static effect => effect.IsActive).ToHashSet();
            // Made into a list first, as Note takes entries out of _shown during the loop.
            foreach (var effect in _shown.Keys.Except(effects).ToList())
                Note(effect);
            foreach (var effect in effects)
            {
                var name = NameOf(effect);
                if (name == "")
                    continue;
                var place = effect.Position2;
                // Without a figure the time is 0 and can't run backwards, so such an effect is
                // taken for another only when its number changes.
                var seen = new Sight(
                    name,
                    Coordinate.ToIndex(place.X, place.Y),
                    place,
                    effect.Get<Figure>()?.ShownSeconds ?? 0
                );
                // The same object may by now carry a new effect. Note then writes the old one and
                // takes it out, so that the line below finds no entry and the new one starts with
                // its own cell as From.
                if (_shown.TryGetValue(effect, out var before) && before.IsAnother(seen))
                    Note(effect);
                // Seen first on cell 3 and then on 4 and 5, an effect keeps 3 as From and is
                // written as 3>5.
                _shown[effect] = _shown.TryGetValue(effect, out var same) ? seen with { From = same.From } : seen;
            }
        }

        /// <summary>A figure by what it plays, with the number that it shows; else a number alone.</summary>
        static string NameOf(SceneObject effect)
        {
            var number = effect.GetInChildren<KZMBitmapFont>() is { } digits ? digits.prefix + digits.text : "";
            // A figure without a number leaves a blank at the end, which TrimEnd takes off. With
            // neither figure nor number the name is empty, and Look skips the effect.
            return effect.Get<Figure>() is { } figure ? $"{effect.Name} {LabelsOf(figure)} {number}".TrimEnd() : number;
        }

        void Note(SceneObject effect)
        {
            // The effect must be in _shown, and both callers have just found it there; otherwise
            // an effect without a name would be written.
            _shown.Remove(effect, out var seen);
            _effects.Add((seen.Name, seen.From == seen.To ? $"{seen.To}" : $"{seen.From}>{seen.To}"));
        }

        static IEnumerable<(string, string)> LooksOf(GameEngine engine)
        {
            IEnumerable<TileObject> things =
            [
                .. engine.blockBoard!.blocksData.OfType<Block>(),
                .. engine.obstacleLayer.Obstacles,
                .. engine.boardLayer.BoardTiles.Where(static tile => tile.Type != EBoardType.EXIST),
            ];
            foreach (var thing in things)
            foreach (var picture in PicturesOf(thing.Object))
                yield return (picture, $"{thing.Index}");
        }

        /// <summary>Pictures by name, and figures by what they and the figures in them play.</summary>
        public static IEnumerable<string> PicturesOf(SceneObject item)
        {
            if (!item.IsActive)
                yield break;
            // A figure ends the descent: its slots tell what it shows, so its children are not
            // visited.
            if (item.Get<Figure>() is { } figure)
            {
                yield return $"{figure.Source} {LabelsOf(figure)}";
                yield break;
            }
            if (item.Get<SpriteView>() is { IsEnabled: true, Sprite: { } picture })
                yield return item.Rotation == 0 ? picture.Name : $"{picture.Name}@{item.Rotation:0}";
            // Parts that are tile objects themselves are passed over; otherwise a block or an
            // obstacle hung under another would count as part of its look.
            foreach (var part in item.Children.Where(static part => part.Get<TileObject>() is null))
            foreach (var name in PicturesOf(part))
                yield return name;
        }

        /// <summary>
        /// The figure's own animation comes first, then each slot whose child has played something,
        /// as in normal eyes=e_5.
        /// </summary>
        static string LabelsOf(Figure figure) =>
            string.Join(
                ' ',
                figure
                    .Slots.Where(static slot => slot.Child is { LastAnimation.Length: > 0 })
                    .Select(static slot => $"{slot.Name}={slot.Child!.LastAnimation}")
                    .Prepend(figure.LastAnimation)
            );
    }

    sealed class Eyes : Behaviour
    {
        /// <summary>
        /// Has to be set when the object is made, because OnFrame calls it without asking for null.
        /// </summary>
        public Action? Look { get; init; }

        protected override void OnFrame() => Look!();
    }
}
