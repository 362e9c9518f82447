using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleCarpetRoller : AnimatedObstacle
{
    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        if (((CarpetRollerData)data).CarpetTileRoute is [var first, ..])
            Object.Rotation = IndexChecker.IsSameCol(data.index, first) ? 90 : 0;
    }

    public override void Destroy() => GotoAndPlay("explosion", base.Destroy);
}
