/*
 * Fills the goal slots of a stage in one of three ways: a picture per sub mission, the score for
 * the first star, or one main goal. The public methods differ only in where the numbers come from,
 * the stage's plan or the running game's counters in GameInfo, and all end in the same Show.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>The chosen stage's goals as pictures with numbers, or the score of its first star.</summary>
public sealed partial class StageGoals : KzmUI
{
    const string MainIcons = "goal_icons",
        SubIcons = "sub_goal_icons";

    /// <summary>Before the board is laid out. A goal without a number wants whatever the board will hold of its kind.</summary>
    public void ShowPlanned(GoalPatternInfo goal) =>
        Show(
            goal,
            mainCount: goal.gGoalCount > 0 ? $"x{goal.gGoalCount}" : "READY_GOAL_ALL".Locale(),
            subCounts: [.. goal.SubMissions.Select(static sub => $"x{sub.Count}")]
        );

    /// <summary>When play begins.</summary>
    public void ShowTotal(GoalPatternInfo goal) => Show(goal, $"x{GameInfo.MAIN_MISSION_TOTAL_COUNT}", SubCountsLeft);

    /// <summary>During play.</summary>
    public void ShowRemaining(GoalPatternInfo goal) =>
        Show(goal, Left(GameInfo.MAIN_MISSION_REMAIN_COUNT), SubCountsLeft);

    /// <summary>
    /// Read anew from the counters at each call, in the order of the sub missions, since Show pairs
    /// them by index.
    /// </summary>
    static string[] SubCountsLeft =>
        [
            Left(GameInfo.SUB_MISSION_REMAIN_COUNT_1),
            Left(GameInfo.SUB_MISSION_REMAIN_COUNT_2),
            Left(GameInfo.SUB_MISSION_REMAIN_COUNT_3),
        ];

    /// <summary>
    /// A counter can fall below 0 when more is collected than was asked for; -2 reads "x 0".
    /// </summary>
    static string Left(int count) => $"x {Math.Max(count, 0)}";

    void Show(GoalPatternInfo goal, string mainCount, string[] subCounts)
    {
        if (goal.HasSubMission())
        {
            foreach (var (i, (kind, count)) in goal.SubMissions.Index())
            {
                // An unused sub mission leaves its slot untouched, and the others keep their
                // places: if the second is empty, the third still uses slot 2.
                if (count < 1)
                    continue;
                var frame = GoalIcons.GetSubMissionIconIndex(goal.MainGoal, kind);
                Show(CLS_goal_LIST[i], SubIcons, frame, subCounts[i]);
            }
        }
        else if (goal.MainGoal == EMainGoalType.GOAL_SCORE)
        {
            TXT_score.SetActive(true);
            TXT_score.Text = goal.gScore_Star1.ToCommaString();
        }
        else
        {
            Show(CLS_goal_LIST[0], MainIcons, GoalIcons.GetMainMissionIconIndex(goal.MainGoal), mainCount);
            MinionGoalPicture.ShowOn(CLS_goal_LIST[0].ABC_icon, goal.MainGoal);
        }
    }

    static void Show(Goal goal, string set, int frame, string count)
    {
        goal.OBJ_self.SetActive(true);
        goal.ABC_icon.Set = set;
        goal.ABC_icon.GotoAndStop(frame);
        goal.TXT_count.Text = count;
    }
}
