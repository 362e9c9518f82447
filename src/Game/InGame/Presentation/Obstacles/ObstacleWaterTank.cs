using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>It stands over four cells and has a look of its own in each world.</summary>
public sealed class ObstacleWaterTank : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
    protected override string IdleLabel => $"ready_{((WaterTankData)Data!).chargeCount}";

    protected override void Draw(ObstacleData data)
    {
        ShowFigure(GeneralDataManager.IsSPACE() ? "ObstacleWaterTankSpace" : "ObstacleWaterTank");
        PlayIdle();
        Object.Position2 += new Vector2(EConfig.TileObject.HALF_WIDTH, -EConfig.TileObject.HALF_HEIGHT);
    }
}
