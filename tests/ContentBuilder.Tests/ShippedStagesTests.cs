/*
 * Checks the shipped stages as a whole: each kind, goal and ring-shaped path must occur in enough
 * of them, and no two boards may share an outline. All stage files are parsed once into a static
 * list, which the tests only read. NamesIn turns a stage into the set of names it uses, and the
 * counts build on that. Other test classes use ContentFolder and StagesWithSpaceships too.
 */
using Zemvora2;

namespace ContentBuilder.Tests;

/// <summary>Whatever the board can do, a player meets: once to learn it, and at least once more.</summary>
public sealed class ShippedStagesTests
{
    const int Enough = 2;

    /// <summary>Kinds that stages bring without naming them, each with what makes it.</summary>
    static readonly Dictionary<string, string> MadeBy = new()
    {
        ["alien_jail"] = "alien_minion",
        ["borteki"] = "germ",
        ["carpet_tile"] = "carpet_roller",
        ["fake_ninja"] = "ninja_minion",
        ["ice_1"] = "ice_minion",
        ["ice_2"] = "ice_minion",
        ["octopus_arm"] = "octopus_minion",
        ["snow_ball"] = "snow_man",
        ["space_plant_jail"] = "space_plant",
        ["steam"] = "steam_machine",
        ["stone"] = "stone_minion",
        ["turtle_tile"] = "turtle",
        ["vine"] = "vine_minion",
        ["water_cover"] = "water_minion",
        ["weed"] = "weed_minion",
    };

    /// <summary>Blocks and floor that stage files may hold and that do nothing. Of obstacles their traits say it.</summary>
    static readonly string[] Idle =
    [
        "absorb_water",
        "carpet_flow",
        "coin",
        "floor",
        "increase_ice_1",
        "increase_ice_2",
        "increase_ice_3",
        "lottery",
        "seed",
        "treasure_key",
    ];

    /// <summary>A colour makes no kind of its own: the first one stands for all.</summary>
    static readonly string[] OtherColours =
    [
        .. StageKinds.Toys[2..].SelectMany(toy => new[] { toy, $"rainbow_{toy}" }),
    ];

    /// <summary>
    /// These are added to the kinds by hand and are found as words in the rules of a stage.
    /// </summary>
    static readonly string[] Features = ["blackhole", "group", "ice_creator", "protector", "warp"];

    static readonly List<StageSource> Stages =
    [
        .. Directory
            .EnumerateFiles(Path.Combine(ContentFolder().FullName, "stages"), "0*.txt", SearchOption.AllDirectories)
            .Select(file => new StageSource(file)),
    ];

    [Fact]
    public void Every_kind_of_obstacle_floor_and_block_is_in_two_stages()
    {
        // NamesIn gives each name once for a stage, so this counts stages and not occurrences: ten
        // boxes on one board are one use.
        var uses = Stages.SelectMany(NamesIn).CountBy(name => name).ToDictionary();
        var made = StageKinds.Names.Where(name => !StageKinds.Has(StageKinds.Find(name)!, EObstacleTrait.Unmade));
        var kinds = made.Except(Idle).Except(OtherColours).Concat(Features);

        // A kind that something else makes is judged by its maker alone: ice_1 and ice_2 both take
        // the count of ice_minion. A name that no stage uses counts as 0.
        var rare = kinds.Where(kind => uses.GetValueOrDefault(MadeBy.GetValueOrDefault(kind, kind)) < Enough);

        Assert.True(!rare.Any(), $"Too rare: {string.Join(", ", rare)}");
    }

    [Theory]
    [InlineData("water")]
    [InlineData("belt")]
    public void Paths_come_as_rings_in_two_stages(string floor)
    {
        var rings = Stages.Count(stage => stage.Rules["path"].Any(IsRing));

        Assert.True(rings >= Enough, $"Only {rings} of them");

        // A ring ends on the cell where it starts, so the first two characters equal the last two.
        // "a1-h1" is none, as a1 differs from h1.
        bool IsRing(TextLine path) =>
            path.Words is [_, var kind, var cells] && kind == floor && cells[..2] == cells[^2..];
    }

    [Fact]
    public void Every_goal_is_that_of_two_stages()
    {
        // Goals that no stage can have are left out, or they would be reported as too rare.
        var goals = Enum.GetValues<EMainGoalType>().Except(StageSource.Unreachable);

        var rare = goals.Where(goal => Stages.Count(stage => stage.Goal == goal) < Enough);

        Assert.True(!rare.Any(), $"Too rare: {string.Join(", ", rare)}");
    }

    [Fact]
    public void Every_board_has_an_outline_of_its_own()
    {
        // The outline is one character for each cell, in the order of the cells, and ignores what
        // lies on them. Boards that differ only in their blocks are thus alike.
        var shared = Stages
            .GroupBy(static stage => string.Concat(stage.Cells.Select(static cell => cell.Exists ? '.' : '-')))
            .Where(static alike => alike.Count() > 1)
            .Select(static alike =>
                string.Join(" and ", alike.Select(static stage => $"{stage.World}:{stage.Number}"))
            );

        Assert.True(!shared.Any(), $"Alike: {string.Join(", ", shared)}");
    }

    /// <summary>What lies on the board, and every word of the rules, which name what comes later.</summary>
    static IEnumerable<string> NamesIn(StageSource stage)
    {
        var things = stage.Cells.SelectMany(cell =>
            new[] { cell.Block, cell.Floor, cell.Obstacle, cell.Held, cell.Hidden }
        );
        // The goal is left out because asking for a thing doesn't put it on the board.
        var rules = stage.Rules.Where(rule => rule.Key != "goal").SelectMany(rule => rule);
        // "step1_type=ice_minion,bull_minion" gives three words, so kinds that are named only in a
        // setting count too. Words that are no kinds do no harm, since only known names are looked
        // up.
        var words = rules.SelectMany(rule => rule.Words).SelectMany(word => word.Split('=', ','));
        return things.OfType<StageThing>().Select(thing => thing.Kind.Name).Concat(words).Distinct();
    }

    /// <summary>
    /// The numbers are sorted because the texts are compared with them in order.
    /// </summary>
    internal static IEnumerable<int> StagesWithSpaceships() =>
        Stages
            .Where(stage => NamesIn(stage).Any(name => name.Contains("spaceship")))
            .Select(stage => stage.Number)
            .Order();

    /// <summary>
    /// Climbs from the folder of the test binaries until one holds content/stages, so it doesn't
    /// depend on the working directory. At the root Parent is null, and it throws.
    /// </summary>
    internal static DirectoryInfo ContentFolder()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(folder.FullName, "content", "stages")))
            folder = folder.Parent ?? throw new DirectoryNotFoundException("The tests lie outside the repository");
        return new(Path.Combine(folder.FullName, "content"));
    }
}
