namespace Zemvora2;

/// <summary>A short film, the animation "play" of its figure, counted in frames. It starts whenever it is switched on.</summary>
public sealed class SpriteAnimation : ClipListener
{
    const string Label = "play";
    const int FrameRate = 30;

    bool _enable,
        _isLoop,
        _isLooping;

    /// <summary>It switches itself off after a single play.</summary>
    public bool AutoHide { get; set; } = true;

    /// <summary>Each comes once, and only in a single play: at its end, and at its first marked frame.</summary>
    public Action? onComplete { get; set; }
    public Action<int>? onTrigger { get; set; }

    protected override void OnEnable()
    {
        _enable = true;
        GotoAndPlay(_isLoop);
    }

    /// <summary>None when it has never been switched on: then it only remembers how to play.</summary>
    public SpriteAnimation? GotoAndPlay(bool isLoop)
    {
        if (!_enable)
        {
            _isLoop = isLoop;
            return null;
        }
        Object.SetActive(true);
        _isLooping = isLoop;
        Animator?.Play(Label, plays: isLoop ? 0 : 1);
        return this;
    }

    /// <summary>Shows a frame; a running play goes on.</summary>
    public void GotoAndStop(int inIndex)
    {
        if (Animator is { IsPlaying: false } film)
            film.ShowStill(Label, (double)inIndex / FrameRate);
    }

    /// <summary>A loop goes on.</summary>
    public void Stop()
    {
        if (!_isLooping)
            Animator?.Stop();
    }

    protected override void OnClipEvent(string name)
    {
        if (_isLooping)
            return;
        if (name == DBEvent.TRIGGER)
        {
            var trigger = onTrigger;
            onTrigger = null;
            trigger?.Invoke((int)Math.Round(Animator!.ShownSeconds * FrameRate));
        }
        else if (name == DBEvent.COMPLETE)
        {
            var complete = onComplete;
            onComplete = null;
            Object.SetActive(!AutoHide);
            complete?.Invoke();
        }
    }
}

public static class SpriteAnimationExtension
{
    public static SpriteAnimation? OnComplete(this SpriteAnimation? animation, Action? callback)
    {
        animation?.onComplete = callback;
        return animation;
    }

    public static SpriteAnimation? OnTrigger(this SpriteAnimation? animation, Action<int>? callback)
    {
        animation?.onTrigger = callback;
        return animation;
    }
}
