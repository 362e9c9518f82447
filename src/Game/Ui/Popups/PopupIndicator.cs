namespace Zemvora2;

/// <summary>
/// A small popup that an event shows over the game: it waits, comes, stays, goes, and leaves the stack as it was.
/// Its layout has <c>style="indicator"</c>, or triggers of its own for "reset", "show" and "hide".
/// </summary>
public abstract class PopupIndicator : KzmPopup
{
    Step? _HideEventIndicatorCo;

    public float exposureTime { get; private set; }
    public float hideTime { get; private set; }
    public float stanbyTime { get; private set; }

    Animator? VisibleAnimator => GetInChildren<Animator>();

    /// <summary>Gives <see cref="SetExposureTIme"/> the event whose times hold.</summary>
    protected abstract void SetExposureTime();

    /// <summary>The event's standby time counts once.</summary>
    public void SetExposureTIme(IndicatorComponent machine)
    {
        exposureTime = machine.ExposureTime;
        hideTime = machine.HideTime;
        stanbyTime = machine.StanbyTime;
        machine.StanbyTime = 0;
    }

    protected override void PrevOpen() => VisibleAnimator?.SetTrigger("reset");

    public virtual void ShowAndHide<T>(T popup)
        where T : PopupIndicator
    {
        SetExposureTime();
        _HideEventIndicatorCo?.Stop();
        _HideEventIndicatorCo = Run(Co_HideEventIndicator());
    }

    IEnumerator Co_HideEventIndicator()
    {
        yield return Wait.For(() => isOpend); // opening resets the animator
        yield return Wait.Seconds(stanbyTime);
        VisibleAnimator?.SetTrigger("show");
        yield return Wait.Seconds(exposureTime);
        HideWithDirecting();
        yield return Wait.Seconds(hideTime);
        _HideEventIndicatorCo = null;
        CloseIndicator(isCallbackEnabled: true);
    }

    public void HideWithDirecting() => VisibleAnimator?.SetTrigger("hide");

    /// <summary>Closes at once; the popups above it and those that wait stay as they are.</summary>
    public void CloseIndicator(bool isCallbackEnabled)
    {
        if (isClosed)
            return;
        BeginClose(isCallbackEnabled);
        popupManager?.RemovePopupAtList(this);
        FinishClose();
        PlaySound(closeSound);
    }
}
