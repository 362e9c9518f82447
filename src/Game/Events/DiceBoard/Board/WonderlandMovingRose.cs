namespace Zemvora2;

/// <summary>Flies from a tile into the vase.</summary>
public sealed partial class WonderlandMovingRose : KzmUI
{
    public void PlayAnim() => SDB_rose.PlayAnimation("play", forced: true);
}
