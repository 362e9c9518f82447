namespace Zemvora2;

/// <summary>An obstacle that moves. Its figure is called like its class, and stands still under lock.</summary>
public abstract class AnimatedObstacle : Obstacle
{
    /// <summary>What it plays while nothing happens.</summary>
    protected virtual string IdleLabel => "idle";

    protected virtual string FigureName => GetType().Name;

    protected override void Draw(ObstacleData data)
    {
        ShowFigure(FigureName);
        PlayIdle();
    }

    public void PlayIdle() => GotoAndPlay(IdleLabel);

    /// <summary>Plays a label once and goes on as before.</summary>
    public void PlayOnce(string label, Action? complete = null) =>
        GotoAndPlay(
            label,
            () =>
            {
                PlayIdle();
                complete?.Invoke();
            }
        );

    public override void SetLock(bool isLocked)
    {
        base.SetLock(isLocked);
        dragon_bone_object?.SetTimeScale(isLocked ? 0 : 1);
    }
}
