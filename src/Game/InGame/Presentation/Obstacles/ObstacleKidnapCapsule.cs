using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleKidnapCapsule : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType =>
        IncludeBlock | CanMatchBlock | CanSlidingWithBlock | CanNotChangeBlockStateByClick | CanNotChangeBlockState;
}
