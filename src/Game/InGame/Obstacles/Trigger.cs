namespace Zemvora2;

/// <summary>A mark of the board as one sees it.</summary>
public sealed class Trigger : TileObject
{
    /// <summary>Blocks enter a warp at the lower edge of their cell and come out at the upper one.</summary>
    const float ToTheEdge = 40;

    public new TriggerData? Data { get => base.Data as TriggerData; set => base.Data = value; }

    public override void DrawItem()
    {
        if (App.IsHeadless) return;
        var (figure, offset) = Data!.Kind switch
        {
            ETriggerType.WARP_IN => ("TriggerWarpIn", ToTheEdge),
            ETriggerType.WARP_OUT => ("TriggerWarpOut", -ToTheEdge),
            _ => ("TriggerEndPoint", 0),
        };
        new SceneObject(figure, Object) { Position2 = new(0, offset) }.Add(new Figure { Source = figure }).Play("play");
    }
}
