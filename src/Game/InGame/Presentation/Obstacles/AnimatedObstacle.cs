namespace Zemvora2;

/// <summary>An obstacle that moves. Its figure is called like its class; under lock it stands still, as the picture that is called like its kind.</summary>
public abstract class AnimatedObstacle : Obstacle
{
    /// <summary>What it plays while nothing happens.</summary>
    protected virtual string IdleLabel => "idle";

    protected override void Draw(ObstacleData data)
    {
        ShowFigure();
        PlayIdle();
    }

    public void PlayIdle() => GotoAndPlay(IdleLabel);

    /// <summary>Plays a label once and goes on as before.</summary>
    public void PlayOnce(string label, Action? complete = null) => GotoAndPlay(label, () =>
    {
        PlayIdle();
        complete?.Invoke();
    });

    public override void SetLock(bool isLocked)
    {
        base.SetLock(isLocked);
        dragon_bone_object?.Object.SetActive(!isLocked);
        Show(isLocked ? Type.ToString().ToLowerInvariant() : null);
    }
}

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
