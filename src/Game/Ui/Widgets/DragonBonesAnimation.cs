namespace Zemvora2;

/// <summary>Names of a figure's events.</summary>
public static class DBEvent
{
    public const string COMPLETE = "loopComplete",
        TRIGGER = "frameEvent";
}

/// <summary>Plays a figure and the figures in its slots, with callbacks at the end of a run.</summary>
[Control("Animation", Prefix = "DB", With = "Figure")]
public sealed class DragonBonesAnimation : Behaviour
{
    Figure? _figure;

    public Figure Figure => _figure ??= Object.GetOrAdd<Figure>();

    /// <summary>Free for views that move it.</summary>
    public bool IsMoving { get; set; }

    public bool IsPlaying() => Figure.IsPlaying;

    public string GetPlayingLabel() => Figure.LastAnimation;

    public void GotoAndPlay(string inAnimation) => Figure.Play(inAnimation);

    /// <summary>The callback comes once, at the end of the first run.</summary>
    public void GotoAndPlay(string inAnimation, Action? inCallback)
    {
        if (inCallback is not null)
            AddEventListenerOnce(DBEvent.COMPLETE, inCallback);
        GotoAndPlay(inAnimation);
    }

    /// <summary>Plays once and rests on the last picture.</summary>
    public void GotoAndStop(string inAnimation) => Figure.Play(inAnimation, plays: 1);

    public void Stop(string inAnimation)
    {
        if (Figure.LastAnimation == inAnimation)
            Figure.Stop();
    }

    /// <summary>Plays on the figure in a slot.</summary>
    public void GotoAndPlayAtBone(string inAnimationName, string inSlotName)
    {
        if (Figure.Slot(inSlotName)?.Child is { } child)
            child.Play(inAnimationName);
        else
            KzmDebug.LogError($"[DragonBonesExtension] can not find childSlot -> {inSlotName}");
    }

    public void ChangeBoneDisplay(string inSlotName, SceneObject inDisplay)
    {
        if (Figure.Slot(inSlotName) is { } slot)
            slot.Display = inDisplay;
    }

    public void SetTimeScale(float timeScale) => Figure.Speed = timeScale;

    public void SetSortingOrder(int inSortingOrder) => Figure.SortingOrder = inSortingOrder;

    public void SetColor(Color color) => Figure.Color = color;

    /// <summary>Calls once, at the next event of that name.</summary>
    public void AddEventListenerOnce(string eventName, Action call)
    {
        Figure.Event += Listen;

        void Listen(Figure figure, string name)
        {
            if (name != eventName)
                return;
            figure.Event -= Listen;
            call();
        }
    }
}
