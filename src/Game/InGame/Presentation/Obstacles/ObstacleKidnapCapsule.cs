using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleKidnapCapsule : StateObstacle<ObstacleKidnapCapsule, ObstacleKidnapCapsule.StateType>
{
    public enum StateType
    {
        Idle,
        Move,
        Kidnap,
    }

    public override EObstacleAttributeType AttributeType =>
        IncludeBlock | CanMatchBlock | CanSlidingWithBlock | CanNotChangeBlockStateByClick | CanNotChangeBlockState;
}
