/*
 * Draws one end of a waterway, its shape chosen by position and direction.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleWaterwayGate : Obstacle
{
    protected override void Draw(ObstacleData data)
    {
        var gate = (WaterwayGateData)data;
        ShowFigure();
        // Away from the start the label also carries activity_type, between position and
        // direction, so those ends need a shape for each activity.
        if (!App.IsHeadless)
            dragon_bone_object!.GotoAndPlayAtBone(
                gate.position_type == WaterwayGateData.START_POSITION
                    ? $"shape_{gate.position_type}_{gate.direction}"
                    : $"shape_{gate.position_type}_{gate.activity_type}_{gate.direction}",
                "gate_shape"
            );
    }
}
