namespace Zemvora2;

/// <summary>One that sleeps until it is hit, and then waits for its moment.</summary>
public abstract class SleepingObstacle : AnimatedObstacle
{
    bool _isAwake;

    protected override string IdleLabel => _isAwake ? "wait" : "idle";

    public void Startle()
    {
        _isAwake = true;
        PlayOnce("shock");
    }
}
