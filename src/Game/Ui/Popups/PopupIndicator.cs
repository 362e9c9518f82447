namespace Zemvora2;

/// <summary>How long an event's indicator waits, stays and takes to go, in seconds.</summary>
public interface IIndicatorTimes
{
    float ExposureTime { get; }
    float HideTime { get; }

    /// <summary>Counts once: the indicator that takes it sets it back to 0.</summary>
    float StanbyTime { get; set; }
}

/// <summary>A small popup that an event shows over the game. It slides in, stays, slides out and leaves the stack as it was.</summary>
public abstract class PopupIndicator : KzmPopup
{
    const double SlideSeconds = 0.3;

    float _exposureTime,
        _hideTime,
        _stanbyTime;
    Step? _hideEventIndicatorCo;

    /// <summary>Gives <see cref="SetExposureTIme"/> the event whose times hold.</summary>
    protected abstract void SetExposureTime();

    public void SetExposureTIme(IIndicatorTimes times)
    {
        (_exposureTime, _hideTime, _stanbyTime) = (times.ExposureTime, times.HideTime, times.StanbyTime);
        times.StanbyTime = 0;
    }

    public void ShowAndHide()
    {
        SetExposureTime();
        _hideEventIndicatorCo?.Stop();
        _hideEventIndicatorCo = Run(Co_HideEventIndicator());
    }

    IEnumerator Co_HideEventIndicator()
    {
        var body = Object.Find("Background")!;
        var fade = body.Get<CanvasGroup>()!;
        fade.Alpha = 0;
        yield return Wait.Seconds(_stanbyTime);
        Tween.Value(body, () => fade.Alpha, alpha => fade.Alpha = alpha, 1, SlideSeconds);
        yield return Wait.Seconds(_exposureTime);
        Tween.Value(body, () => fade.Alpha, alpha => fade.Alpha = alpha, 0, Math.Min(SlideSeconds, _hideTime));
        yield return Wait.Seconds(_hideTime);
        _hideEventIndicatorCo = null;
        CloseAlone(isCallbackEnabled: true);
    }
}
