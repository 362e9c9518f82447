/*
 * Asks GearHandler for the idle label, so the naming by angle and direction is kept there.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Handlers.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleGear : AnimatedObstacle
{
    public new GearData Data => (GearData)base.Data!;

    protected override string IdleLabel => GearHandler.GetIdleLabel(Data.angle, Data.isCW);
}
