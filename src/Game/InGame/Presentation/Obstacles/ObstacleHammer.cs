/*
 * Rests on "normal", and returns there through the callback once "play" has ended.
 */
namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleHammer : AnimatedObstacle
{
    protected override string IdleLabel => "normal";

    public void DisplayIdleAnimation() => PlayIdle();

    public void DisplayAttackAnimation() => GotoAndPlay("play", DisplayIdleAnimation);
}
