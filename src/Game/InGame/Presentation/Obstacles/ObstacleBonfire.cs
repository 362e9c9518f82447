/*
 * Shows how far the fire has burnt down. The hit points must be lowered before
 * DisplayBlownAnimation is called: with 2 left it plays "3to2" and then rests on "phase2_idle".
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleBonfire : AnimatedObstacle
{
    public new BonfireData Data => (BonfireData)base.Data!;

    /// <summary>
    /// Numbers below 0 share the label of phase 0.
    /// </summary>
    protected override string IdleLabel => $"phase{Math.Max(0, HpValue)}_idle";
    protected override bool HasStillPicture => true;

    public void DisplayIdleAnimation() => PlayIdle();

    public void DisplayIgniteAnimation() => GotoAndPlay("ignite", DisplayIdleAnimation);

    /// <summary>It has just burnt down by one.</summary>
    public void DisplayBlownAnimation() => GotoAndPlay($"{HpValue + 1}to{HpValue}", DisplayIdleAnimation);
}
