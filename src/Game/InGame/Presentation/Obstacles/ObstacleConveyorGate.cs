/*
 * Shows a waterway gate, its picture chosen by position and activity and then turned to its
 * direction.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public class ObstacleConveyorGate : Obstacle
{
    /// <summary>Pictures of gates point upwards.</summary>
    protected static float TurnOf(WaterwayGateData gate) => 270 - gate.direction * 90;

    protected override void Draw(ObstacleData data)
    {
        var gate = (WaterwayGateData)data;
        // Warp gates come two numbers later: position 1 gives "01", or "03" for a warp.
        Show(
            $"obstacle_conveyorgate_{gate.position_type + (gate.activity_type == WaterwayGateData.WARP_ACTIVITY ? 2 : 0):D2}"
        );
        // Direction 3 leaves the picture upright, and 0 turns it by 270.
        Object.Rotation = TurnOf(gate);
    }
}
