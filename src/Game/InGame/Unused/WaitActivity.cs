namespace Zemvora2.InGame;

/// <summary>Holds up its chain for a time, or without one until <see cref="SetEnd"/>.</summary>
public sealed class WaitActivity(Behaviour runner, float waitTime = 0) : BaseActivity
{
    bool _isFinished;

    public void SetEnd() => _isFinished = true;

    protected override bool OnRunning()
    {
        runner.Run(Co_Wait());
        return false;
    }

    IEnumerator Co_Wait()
    {
        yield return waitTime != 0 ? Wait.Seconds(waitTime) : Wait.For(() => _isFinished);
        NextState();
    }
}
