/*
 * Checks that the places GoalIcons computes for goals match the labels of the frames in the art
 * sets, and that the picture of the minion goal is built from the minions of the loaded stage.
 * LabelsOf reads a set file from the content folder, and the position of a frame there is the
 * place that the first two tests compare. The first test also sets the world in
 * GeneralDataManager, which outlives the test. The last one loads a stage before it asks
 * MinionGoalPicture for the figures.
 */
using System.Runtime.CompilerServices;
using System.Xml.Linq;
using static Zemvora2.EMainGoalType;

namespace Zemvora2.Tests;

/// <summary>The game finds a goal's picture by its place in a set; the sets name what each place shows.</summary>
public sealed class GoalIconTests
{
    /// <summary>
    /// The compiler fills in the path of this source file because LabelsOf passes no argument, so
    /// the sets are found relative to the sources and not to the build output.
    /// </summary>
    static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    /// <summary>
    /// Document order is kept, since the index into this array is compared with the place in the
    /// set; a frame without a label makes the load fail.
    /// </summary>
    static string[] LabelsOf(string set) =>
        [
            .. XDocument
                .Load(Path.Combine(Here(), $"../../../content/art/ingame/{set}.set.xml"))
                .Root!.Elements()
                .Select(static frame => frame.Attribute("label")!.Value),
        ];

    [Theory] // energy on the island and water fill a picture of their own in the bar; no stage asks for moles
    [InlineData("hud_goal_icons", EWorldType.ISLAND, new[] { GOAL_ENERGY, GOAL_WATER })]
    [InlineData("hud_goal_icons", EWorldType.SPACE, new[] { GOAL_WATER })]
    [InlineData("goal_icons", EWorldType.ISLAND, new[] { GOAL_MOLE })]
    [InlineData("goal_icons", EWorldType.SPACE, new[] { GOAL_MOLE })]
    public void A_goal_has_its_own_picture(string set, EWorldType world, EMainGoalType[] others)
    {
        GeneralDataManager.it.currentWorldMapType = (int)world;
        var labels = LabelsOf(set);
        var goals = Enum.GetValues<EMainGoalType>()
            .Except([GOAL_NONE, GOAL_SCORE, GOAL_BLOCK, GOAL_STEEL_BLOCK, GOAL_TOTAL, .. others]);
        foreach (var goal in goals)
        {
            var place = set.StartsWith("hud")
                ? GoalIcons.GetMissionIndex(goal)
                : GoalIcons.GetMainMissionIconIndex(goal);
            // The goal's name in lower case has to end with the label, so the prefix GOAL_ does no
            // harm, and a label with _space counts as the plain one.
            var shown = labels[place].Replace("_space", "");
            Assert.EndsWith(shown, $"{goal}".ToLowerInvariant());
            // A variant for space must be chosen exactly when the world is space and the set has
            // one; otherwise the plain frame must be.
            var hasOwnInSpace = world == EWorldType.SPACE && labels.Contains(shown + "_space");
            Assert.Equal(hasOwnInSpace, labels[place] == shown + "_space");
        }
    }

    [Theory]
    [InlineData("hud_sub_goal_icons")]
    [InlineData("sub_goal_icons")]
    public void A_kind_of_block_has_its_own_picture(string set)
    {
        var labels = LabelsOf(set).Select(static label => label.Replace("_", "")).ToList();
        foreach (var goal in Enum.GetValues<ESubGoalType>())
        {
            // SUB_GOAL_RANDOM_SINGLE becomes "random". _SINGLE has to go before the underscores
            // do, or it would no longer be found.
            var name = $"{goal}"["SUB_GOAL_".Length..].Replace("_SINGLE", "").Replace("_", "").ToLowerInvariant();
            if (!labels.Contains(name))
                continue;
            // Steel colours lie above the marker at the distance of their plain colour, so marker
            // + 3 is asked for as value 3 together with GOAL_STEEL_BLOCK.
            var isSteelColour = goal > ESubGoalType.SUB_GOAL_STEEL_NORMAL_START;
            var (main, asked) = isSteelColour
                ? (GOAL_STEEL_BLOCK, goal - (int)ESubGoalType.SUB_GOAL_STEEL_NORMAL_START)
                : (GOAL_BLOCK, goal);
            var place = set.StartsWith("hud")
                ? GoalIcons.GetSubMissionIndex(main, asked)
                : GoalIcons.GetSubMissionIconIndex(main, asked);
            Assert.Equal(name, labels[place]);
        }
    }

    [Theory] // the stage's minions, and whom the goal shows, the foremost last
    [InlineData("bull ice bull stone ice bull frog stone ice bull", "stone ice bull")]
    [InlineData("ice bull bull", "ice bull")]
    [InlineData("ice", "ice")]
    [InlineData("", "")]
    public void The_goal_of_minions_shows_those_of_the_stage(string minions, string shown)
    {
        static EObstacleType KindOf(string name) => Enum.Parse<EObstacleType>($"{name}_MINION", ignoreCase: true);
        var kinds = minions.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(KindOf).ToArray();
        // The position in the list is the cell, both here and in the layer below, so that each
        // entry belongs to the obstacle standing there.
        var entries = kinds.Select(static (kind, cell) => TestStage.Object(("index", cell), ("type", (int)kind)));
        TestStage.Load(
            ("layer_obstacle", TestStage.Layer(0, [.. kinds.Select(static (kind, cell) => (cell, (int)kind))])),
            ("obstacles", TestStage.Object(("obstacle", JsonNode.Array(entries))))
        );
        var icon = new SceneObject("icon").Add<AbcSprites>();

        MinionGoalPicture.ShowOn(icon, GOAL_MINION);
        var group = icon.Object.Children.SelectMany(static group => group.Children);
        // In the first case bull stands four times, ice three, stone twice and frog once: the
        // three most frequent are shown, the most frequent last.
        Assert.Equal(shown, string.Join(' ', group.Select(static one => one.Name.Replace("_minion", ""))));
        Assert.Equal(shown == "", icon.CurrentImage.IsEnabled); // else the general picture

        // The same icon is used again, so the general picture must come back after minions have
        // replaced it.
        MinionGoalPicture.ShowOn(icon, GOAL_KING);
        Assert.True(icon.CurrentImage.IsEnabled);
        icon.Object.Destroy();
    }
}
