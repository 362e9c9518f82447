/*
 * Draws the entrance or exit of a warp, turned to suit its belt and lit in a colour taken from its
 * order. PlayWarpMotion plays the passage and returns to idle.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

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
        // Orders 0 to 5 give labels 1 to 6; from 6 on each gate gets label 1.
        var colour = gate.order < Colours ? $"{gate.order + 1}" : "1";
        // The entrance has a "light" slot to colour besides the "warp" slot that both ends share.
        if (goesIn)
            dragon_bone_object!.GotoAndPlayAtBone(colour, "light");
        dragon_bone_object!.GotoAndPlayAtBone(colour, "warp");
    }

    public void PlayWarpMotion() => GotoAndPlay("move", () => GotoAndPlay("idle"));
}
