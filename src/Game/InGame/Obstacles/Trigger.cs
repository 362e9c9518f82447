/*
 * Builds the scene object for one mark of the board from its record: the record's kind picks the
 * figure and its shift from the middle of the cell, and the figure starts playing at once. Data
 * has to be set before DrawItem runs.
 */
using Zemvora2.InGame.Data.Triggers;

namespace Zemvora2;

/// <summary>A mark of the board as one sees it.</summary>
public sealed class Trigger : TileObject
{
    /// <summary>Blocks go out at the lower edge of a cell and come in at the upper one of another.</summary>
    const float ToTheEdge = 40;

    public new TriggerData? Data
    {
        get => base.Data as TriggerData;
        set => base.Data = value;
    }

    public override void DrawItem()
    {
        // A broken protector gets no figure, yet TriggerLayer still lists it, so queries by cell
        // find it.
        if (
            App.IsHeadless
            || Data
                is BlackHoleProtectorTriggerData
                {
                    protector_type: (int)BlackHoleProtectorTriggerData.ProtectorType.BROKEN
                }
        )
            return;
        var (figure, offset) = Data!.Kind switch
        {
            ETriggerType.WARP_IN => ("TriggerWarpIn", ToTheEdge),
            ETriggerType.WARP_OUT => ("TriggerWarpOut", -ToTheEdge),
            ETriggerType.BLACK_HOLE_PROTECTOR => ("TriggerBlackHoleProtector", ToTheEdge),
            _ => ("TriggerEndPoint", 0),
        };
        var shown = new SceneObject(figure, Object) { Position2 = new(0, offset) }.Add(new Figure { Source = figure });
        shown.Play("play");
        // A figure without the slot "end_point", or with nothing in it, skips this step.
        shown
            .Slot("end_point")
            ?.Child?.Play(
                StageDataManager.it.GetMissionType() switch
                {
                    EMainGoalType.GOAL_WATER => "water",
                    EMainGoalType.GOAL_SNOW_BALL => "snow",
                    _ => "energy",
                }
            );
    }
}
