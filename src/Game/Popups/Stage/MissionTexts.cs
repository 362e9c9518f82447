using KZMFramework;
using static Zemvora2.EMainGoalType;
using static Zemvora2.ESubGoalType;

namespace Zemvora2;

/// <summary>A stage's goal in words.</summary>
public static class MissionTexts
{
    /// <summary>What to do, from the goal's key in the table of missions.</summary>
    public static string Goal(string key, GoalPatternInfo goal, int seasonId) =>
        goal.MainGoal is GOAL_BLOCK or GOAL_WOOD or GOAL_SCORE
            ? Text(key, goal, goal.MainGoal, seasonId)
            : key.Locale(goal.gGoalCount);

    /// <summary>What was not done on the stage that was played last.</summary>
    public static string Missed(int missionId, int seasonId)
    {
        if (StageDataManager.it.GetGoalInfo() is not { } goal)
            return "";
        var text = Text($"MISSION_FAIL_MSG_{goal.gMainType}", goal, (EMainGoalType)missionId, seasonId);
        var left = GameInfo.MAIN_MISSION_REMAIN_COUNT;
        return goal.MainGoal == GOAL_SCORE || left < 1 ? text : $"{text}\n{"MISSION_FAIL_LEFT".Locale(left)}";
    }

    /// <summary>Gem stones and ships have texts of their own, and so have the crates of each world.</summary>
    static string Text(string key, GoalPatternInfo goal, EMainGoalType mission, int seasonId) =>
        mission switch
        {
            GOAL_BLOCK when goal.IsGemstoneMission() => $"{key}_{(int)SUB_GOAL_GEMSTONE}".Locale(),
            GOAL_BLOCK when goal.IsSpaceShipMission() => $"{key}_{(int)SUB_GOAL_SPACESHIP}".Locale(),
            GOAL_WOOD => $"{key}_{seasonId}".Locale(),
            GOAL_SCORE => key.Locale(goal.gScore_Star1.ToCommaString()),
            _ => key.Locale(),
        };
}
