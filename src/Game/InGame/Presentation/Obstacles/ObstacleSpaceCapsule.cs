namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSpaceCapsule : StateObstacle<ObstacleSpaceCapsule, ObstacleSpaceCapsule.StateType>
{
    public enum StateType
    {
        Idle,
        Deny,
        Explode,
    }
}
