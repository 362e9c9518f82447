/*
 * Gives StateObstacle the states of the capsule; everything else is inherited.
 */
namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleKidnapCapsule : StateObstacle<ObstacleKidnapCapsule, ObstacleKidnapCapsule.StateType>
{
    public enum StateType
    {
        Idle,
        Move,
        Kidnap,
    }
}
