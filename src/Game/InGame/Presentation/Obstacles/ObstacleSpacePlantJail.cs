using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSpacePlantJail : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType =>
        IncludeBlock | CanMatchBlock | CanNotChangeBlockStateByClick;

    public override void Destroy() => GotoAndPlay("disappear", base.Destroy);
}
