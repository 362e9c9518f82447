/*
 * Shows wood by its remaining hit points, in a look that depends on the stage.
 */
namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleWood : Obstacle
{
    public override void Refresh(ObstacleData data)
    {
        // hp 2 gives "obstacle_wood_02"; at 0 the last picture stays.
        if (data.hp > 0)
            Show($"{Picture}_{data.hp:D2}");
    }

    static string Picture =>
        GameInfo.IsQepEnable() || StageDataManager.it.GetMissionType() == EMainGoalType.GOAL_QEP_MANDU ? "mandu_case"
        : GeneralDataManager.IsSPACE() ? "obstacle_wood_space"
        : "obstacle_wood";
}
