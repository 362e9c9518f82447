/*
 * Makes and places the views of board marks. GetObject picks the class for a kind; the caller then
 * gives it a record and calls DrawItem, and Release destroys its scene object. Subclasses extend
 * DrawItem, calling this one first to be placed.
 */
using Zemvora2.InGame.Object.Triggers;

namespace Zemvora2;

/// <summary>A mark of the board as one sees it. The plain one shows nothing.</summary>
public class Trigger : TileObject
{
    /// <summary>
    /// Null also when the record held is not a TriggerData.
    /// </summary>
    public new TriggerData? Data
    {
        get => data as TriggerData;
        set => data = value;
    }

    /// <summary>
    /// A typed face on the base's integer, so both hold the same value.
    /// </summary>
    public new ETriggerType Type
    {
        get => (ETriggerType)base.Type;
        set => base.Type = (int)value;
    }

    public override string TypeString => Type.ToString();

    /// <summary>A view for the kind, still without a record.</summary>
    public static Trigger GetObject(ETriggerType kind, SceneObject parent) =>
        new SceneObject(nameof(Trigger), parent).Add(
            kind switch
            {
                ETriggerType.END_POINT_ENERGY => new TriggerEndPoint(),
                ETriggerType.WARP_IN => new TriggerWarpIn(),
                ETriggerType.WARP_OUT => new TriggerWarpOut(),
                ETriggerType.BLACK_HOLE_PROTECTOR => new TriggerBlackHoleProtector(),
                _ => new Trigger(),
            }
        );

    /// <summary>
    /// Places the view by its Index, which must be set before.
    /// </summary>
    public override void DrawItem() => Object.Position = new(Coordinate.ToPosition(Index, excludeMinusIndex: false), 0);

    public void Release() => Object.Destroy();

    /// <summary>
    /// A property set without a record is logged here, and no exception is thrown.
    /// </summary>
    protected override void OnSetWithoutData(string property) =>
        KzmDebug.Log($"Trigger_SET_{property} Data is NULL!!!!!!!");
}
