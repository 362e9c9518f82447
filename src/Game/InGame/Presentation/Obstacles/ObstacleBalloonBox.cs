/*
 * Plays "make" when asked, and returns to the idle label through the callback.
 */
namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleBalloonBox : AnimatedObstacle
{
    protected override bool HasStillPicture => true;

    public void DisplayIdleAnimation() => PlayIdle();

    public void DisplayMakeAnimation() => GotoAndPlay("make", DisplayIdleAnimation);
}
