using System.Runtime.CompilerServices;
using System.Xml.Linq;
using static Zemvora2.EMainGoalType;

namespace Zemvora2.Tests;

/// <summary>The game finds a goal's picture by its place in a set; the sets name what each place shows.</summary>
public sealed class GoalIconTests
{
    static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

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
            var shown = labels[place].Replace("_space", "");
            Assert.EndsWith(shown, $"{goal}".ToLowerInvariant());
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
            var name = $"{goal}"["SUB_GOAL_".Length..].Replace("_SINGLE", "").Replace("_", "").ToLowerInvariant();
            if (!labels.Contains(name))
                continue;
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
}
