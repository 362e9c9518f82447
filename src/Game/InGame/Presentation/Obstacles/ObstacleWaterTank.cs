using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>It stands over four cells and has a look of its own in each world.</summary>
public sealed class ObstacleWaterTank : MultiIndexObstacle
{
    public new WaterTankData Data => (WaterTankData)base.Data;

    protected override string IdleLabel => $"ready_{Data.chargeCount}";

    protected override string FigureName =>
        GeneralDataManager.IsSPACE() ? "ObstacleWaterTankSpace" : "ObstacleWaterTank";

    /// <summary>It has been filled further.</summary>
    public override void Refresh(ObstacleData data) => DisplayChargeAnimation(DisplayIdleAnimation);

    public void DisplayIdleAnimation() => PlayIdle();

    public void DisplayChargeAnimation(Action onDone) => GotoAndPlay($"play_{Data.chargeCount}", onDone);
}
