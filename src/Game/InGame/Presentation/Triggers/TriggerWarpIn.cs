namespace Zemvora2.InGame.Object.Triggers;

/// <summary>Where blocks come out of a warp: a disc that lies tilted on the upper edge of its cell.</summary>
public class TriggerWarpIn : Trigger
{
    const float ToTheEdge = EConfig.TileObject.HALF_HEIGHT * 0.3f * 0.5f + EConfig.TileObject.HALF_HEIGHT;
    const float Size = 1.3f;

    /// <summary>1 for the upper edge, -1 for the lower.</summary>
    protected float dir = 1;

    /// <summary>How far the disc is tilted about the horizontal, in degrees.</summary>
    protected float eulerX = 250;

    public override void DrawItem()
    {
        base.DrawItem();
        if (!App.IsHeadless)
            SetDragonBone();
    }

    protected virtual void SetDragonBone()
    {
        var dragonBone = AddFigure(GetType().Name);
        dragonBone.GotoAndPlay("play");
        dragonBone.Object.Position2 = new(0, dir * ToTheEdge);
        dragonBone.Object.Scale = new(Size, Size * MathF.Cos(float.DegreesToRadians(eulerX)));
    }
}
