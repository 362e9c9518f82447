/*
 * Draws the gates at the ends of waterways and belts. Each Draw casts its data to the gate data it
 * needs, so a view must be given data of the matching class. The position, activity and direction
 * in it choose the picture or the label, and belt gates are also turned by TurnOf.
 */
using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleWaterwayGate : Obstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;

    protected override void Draw(ObstacleData data)
    {
        var gate = (WaterwayGateData)data;
        ShowFigure();
        // Without a display there is no figure to play on, which the ! relies on. The label of a
        // start gate leaves out the activity type.
        if (!App.IsHeadless)
            dragon_bone_object!.GotoAndPlayAtBone(
                gate.position_type == WaterwayGateData.START_POSITION
                    ? $"shape_{gate.position_type}_{gate.direction}"
                    : $"shape_{gate.position_type}_{gate.activity_type}_{gate.direction}",
                "gate_shape"
            );
    }
}

public class ObstacleConveyorGate : Obstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;

    /// <summary>Pictures of gates point upwards.</summary>
    protected static float TurnOf(WaterwayGateData gate) => 270 - gate.direction * 90;

    /// <summary>
    /// Warp pictures are numbered two higher: a position_type of 1 gives 01, or 03 for a warp.
    /// </summary>
    protected override void Draw(ObstacleData data)
    {
        var gate = (WaterwayGateData)data;
        Show(
            $"obstacle_conveyorgate_{gate.position_type + (gate.activity_type == WaterwayGateData.WARP_ACTIVITY ? 2 : 0):D2}"
        );
        // Directions 0, 1, 2 and 3 give 270, 180, 90 and 0 degrees.
        Object.Rotation = TurnOf(gate);
    }
}

/// <summary>One end of a warp in a belt. Both ends have lights of one colour.</summary>
public sealed class ObstacleWarpConveyorGate : ObstacleConveyorGate
{
    const int Colours = 6;

    protected override void Draw(ObstacleData data)
    {
        var gate = (WarpConveyorGateData)data;
        var goesIn = gate.position_type == WaterwayGateData.END_POSITION;
        ShowFigure(goesIn ? "ObstacleWarpInConveyorGate" : "ObstacleWarpOutConveyorGate");
        GotoAndPlay("idle");
        Object.Rotation = TurnOf(gate);
        if (App.IsHeadless)
            return;
        // Orders 0 to 5 give the labels 1 to 6; from 6 on all fall back to 1.
        var colour = gate.order < Colours ? $"{gate.order + 1}" : "1";
        // Only the gate that goes in plays the colour on its light bone as well.
        if (goesIn)
            dragon_bone_object!.GotoAndPlayAtBone(colour, "light");
        dragon_bone_object!.GotoAndPlayAtBone(colour, "warp");
    }

    public void PlayWarpMotion() => GotoAndPlay("move", () => GotoAndPlay("idle"));
}
