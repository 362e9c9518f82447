using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>It stands over four cells and has a look of its own in each world.</summary>
public sealed class ObstacleWaterTank : MultiIndexObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
    protected override string IdleLabel => $"ready_{((WaterTankData)Data!).chargeCount}";

    protected override string FigureName =>
        GeneralDataManager.IsSPACE() ? "ObstacleWaterTankSpace" : "ObstacleWaterTank";
}
