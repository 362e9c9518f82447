namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleTurtleGoal : StateObstacle<ObstacleTurtleGoal, ObstacleTurtleGoal.StateType>
{
    public enum StateType
    {
        Idle,
        Finish,
    }

    public override EObstacleAttributeType AttributeType => EObstacleAttributeType.CanNotDestroy;
}
