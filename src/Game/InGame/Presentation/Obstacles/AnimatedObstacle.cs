namespace Zemvora2;

/// <summary>An obstacle that moves. Its figure is called like its class, and stands still under lock.</summary>
public abstract class AnimatedObstacle : Obstacle
{
    /// <summary>What it plays while nothing happens.</summary>
    protected virtual string IdleLabel => "idle";

    protected virtual string FigureName => GetType().Name;

    /// <summary>Under lock the picture of its kind takes the place of its figure.</summary>
    protected virtual bool HasStillPicture => false;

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

    /// <summary>Plays its end. What was to follow an earlier label is dropped.</summary>
    public IWait PlayLast(string label)
    {
        dragon_bone_object?.RemoveEventListeners(DBEvent.COMPLETE);
        return PlayToEnd(label);
    }

    public override void SetLock(bool isLocked)
    {
        base.SetLock(isLocked);
        dragon_bone_object?.SetTimeScale(isLocked ? 0 : 1);
        if (HasStillPicture)
            ShowLockedLook(isLocked);
    }
}
