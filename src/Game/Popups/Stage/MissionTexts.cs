using System.Globalization;
using static Zemvora2.ESubGoalType;

namespace Zemvora2;

/// <summary>The played stage's goal in words.</summary>
public static class MissionTexts
{
    /// <summary>What to do.</summary>
    public static string Goal() =>
        StageDataManager.it.GetGoalInfo() is { } goal
            ? Text("STAGE_MISSION_DESC", goal, BlockGoalIn([(ESubGoalType)goal.gSubMission1]))
            : "";

    /// <summary>What was not done.</summary>
    public static string Missed() =>
        StageDataManager.it.GetGoalInfo() is { } goal
            ? Text("MISSION_FAIL_MSG", goal, BlockGoalIn(goal.SubMissions.Select(static sub => sub.Goal)))
            : "";

    /// <summary>Blocks with a text of their own: specials, two specials together, gem stones and ships.</summary>
    static ESubGoalType BlockGoalIn(IEnumerable<ESubGoalType> goals) =>
        goals
            .Select(static goal =>
                goal switch
                {
                    >= SUB_GOAL_RANDOM_SINGLE and <= SUB_GOAL_CIRCLE_SINGLE => SUB_GOAL_RANDOM_SINGLE,
                    >= SUB_GOAL_STRIPE_STRIPE and <= SUB_GOAL_RANDOM_RANDOM => SUB_GOAL_STRIPE_STRIPE,
                    SUB_GOAL_GEMSTONE or SUB_GOAL_SPACESHIP => goal,
                    _ => SUB_GOAL_NONE,
                }
            )
            .Where(static goal => goal != SUB_GOAL_NONE)
            .Order()
            .FirstOrDefault();

    static string Text(string start, GoalPatternInfo goal, ESubGoalType blockGoal)
    {
        var key = $"{start}_{goal.gMainType}";
        return goal.MainGoal switch
        {
            EMainGoalType.GOAL_SCORE => key.Locale(goal.gScore_Star1.ToString("#,##0", CultureInfo.InvariantCulture)),
            EMainGoalType.GOAL_WOOD => $"{key}_{GeneralDataManager.it.currentWorldMapType}".Locale(),
            EMainGoalType.GOAL_BLOCK when blockGoal != SUB_GOAL_NONE => $"{key}_{(int)blockGoal}".Locale(),
            _ => key.Locale(),
        };
    }
}
