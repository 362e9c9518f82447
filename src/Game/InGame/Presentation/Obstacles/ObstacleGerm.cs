namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>It sleeps until it is hit, and then waits for its moment.</summary>
public sealed class ObstacleGerm : AnimatedObstacle
{
    protected override bool HasStillPicture => true;

    public void DisplayIdleAnimation() => PlayIdle();

    public void DisplayShockAnimation() => GotoAndPlay("shock", DisplayWaitAnimation);

    public void DisplayWaitAnimation() => GotoAndPlay("wait");

    public IWait DisplayAttackAnimation() => PlayLast("attack");
}
