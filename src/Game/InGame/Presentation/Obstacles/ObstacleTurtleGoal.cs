/*
 * Plays its two states as labels through StateObstacle.
 */
namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleTurtleGoal : StateObstacle<ObstacleTurtleGoal, ObstacleTurtleGoal.StateType>
{
    public enum StateType
    {
        Idle,
        Finish,
    }

    const float BehindTurtle = 0.1f;

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        // A greater depth lies farther back, so a turtle at depth 0 covers the goal.
        dragon_bone_object!.Object.Depth = BehindTurtle;
    }
}
