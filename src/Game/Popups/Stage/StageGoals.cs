using System.Globalization;

namespace Zemvora2;

/// <summary>What the played stage still wants: its goals with their numbers, or the score of the first star.</summary>
public sealed partial class StageGoals : KzmUI
{
    const string MainIcons = "goal_icons",
        SubIcons = "sub_goal_icons";

    /// <summary>isUnplayed: the whole goal, as before the stage.</summary>
    public void Show(bool isUnplayed = false)
    {
        if (StageDataManager.it.GetGoalInfo() is not { } goal)
            return;
        if (goal.HasSubMission())
        {
            int[] remaining =
            [
                GameInfo.SUB_MISSION_REMAIN_COUNT_1,
                GameInfo.SUB_MISSION_REMAIN_COUNT_2,
                GameInfo.SUB_MISSION_REMAIN_COUNT_3,
            ];
            foreach (var (i, (kind, count)) in goal.SubMissions.Index())
                if (count > 0)
                    Show(
                        CLS_goal_LIST[i],
                        SubIcons,
                        GoalIcons.InPopup(goal.MainGoal, kind),
                        Times(isUnplayed ? count : remaining[i])
                    );
        }
        else if (goal.MainGoal == EMainGoalType.GOAL_SCORE)
        {
            TXT_score.SetActive(true);
            TXT_score.Text = goal.gScore_Star1.ToString("#,##0", CultureInfo.InvariantCulture);
        }
        else
        {
            // A goal without a number wants whatever the board will hold of its kind.
            var count =
                !isUnplayed ? Times(GameInfo.MAIN_MISSION_REMAIN_COUNT)
                : goal.gGoalCount > 0 ? Times(goal.gGoalCount)
                : "READY_GOAL_ALL".Locale();
            Show(CLS_goal_LIST[0], MainIcons, GoalIcons.InPopup(goal.MainGoal), count);
        }
    }

    static void Show(Goal goal, string set, int frame, string count)
    {
        goal.OBJ_self.SetActive(true);
        goal.ABC_icon.Set = set;
        goal.ABC_icon.GotoAndStop(frame);
        goal.TXT_count.Text = count;
    }

    static string Times(int count) => "x" + Math.Max(count, 0).ToString(CultureInfo.InvariantCulture);
}
