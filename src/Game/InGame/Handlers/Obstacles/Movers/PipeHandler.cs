namespace Zemvora2;

public sealed class PipeHandler : UnhurtHandler
{
    /// <summary>A bullet has reached the pipe of the cell. If the board has led its stripe through, it flies on round the corner.</summary>
    public void Action(int index, EDir dir)
    {
        if (GetActiveObstacle<ObstaclePipe>(index) is not { } pipe || !pipe.CheckDirInOrder(dir))
            return;
        GameEngine.gameEffector.DisplayRedirectedBullet(index, pipe.GetOutDir(dir), isPassedWormHole: false);
        pipe.Action();
    }

    /// <summary>Not every blast is shown by a bullet, and no pipe may wait for one into the next turn.</summary>
    public override void Reset()
    {
        base.Reset();
        foreach (var pipe in GetObstacleList().Cast<ObstaclePipe>())
            pipe.ForgetStripes();
    }
}
