namespace Zemvora2.InGame.Object.Triggers;

/// <summary>Where blocks go into a warp, on the lower edge of its cell.</summary>
public sealed class TriggerWarpOut : TriggerWarpIn
{
    protected override void SetDragonBone()
    {
        (dir, eulerX) = (-1, -70);
        base.SetDragonBone();
    }
}
