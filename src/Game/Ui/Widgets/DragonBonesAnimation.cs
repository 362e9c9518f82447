namespace Zemvora2;

/// <summary>Names of a figure's events.</summary>
public static class DBEvent
{
    public const string COMPLETE = "loopComplete",
        TRIGGER = "frameEvent";
}

/// <summary>Plays a figure and the figures in its slots, with callbacks at the end of a run.</summary>
[Control("Animation", Prefix = "DB", With = "Figure")]
public sealed class DragonBonesAnimation : Behaviour, IWait
{
    sealed record Listening(string Type, Action<string, Figure> Listener, bool IsOnce);

    readonly List<Listening> _listeners = [];
    Figure? _figure;

    public Figure Figure
    {
        get
        {
            if (_figure is not null)
                return _figure;
            _figure = Object.GetOrAdd<Figure>();
            _figure.Event += Dispatch;
            return _figure;
        }
    }

    public FigureData? Data => Figure.Data;

    /// <summary>Free for views that move it.</summary>
    public bool IsMoving { get; set; }

    public int AnimationHashCode => Figure.HasArmature() ? Figure.GetHashCode() : 0;

    /// <summary>A new object that plays the figure of that name.</summary>
    public static DragonBonesAnimation Create(string figure, SceneObject parent)
    {
        var animation = new SceneObject(figure, parent).Add<DragonBonesAnimation>();
        animation.Figure.Source = figure;
        return animation;
    }

    /// <summary>Waiting on it waits for the end of its label.</summary>
    public bool IsDone => !Figure.IsPlaying;

    public bool IsPlaying() => Figure.IsPlaying;

    public string? GetPlayingLabel() => Figure.HasArmature() ? Figure.LastAnimation : null;

    // --- playing -----------------------------------------------------------

    public void GotoAndPlay(string inAnimation) => GotoAndPlay(inAnimation, null);

    /// <summary>The callback comes once, at the end of the first run; at once when there is no figure to play.</summary>
    public void GotoAndPlay(string inAnimation, Action? inCallback)
    {
        if (!Figure.HasArmature())
        {
            KzmDebug.LogError(
                $"[ DragonBonesAnimation ] The armature component is missing. inAnimation : {inAnimation}"
            );
            inCallback?.Invoke();
            return;
        }
        if (inCallback is not null)
            AddEventListenerOnce(DBEvent.COMPLETE, inCallback);
        Figure.Play(inAnimation);
    }

    /// <summary>Plays once and rests on the last picture.</summary>
    public void GotoAndStop(string inAnimation) => Figure.gotoAndStop(inAnimation);

    public void Stop(string inAnimation) => Figure.Stop(inAnimation);

    /// <summary>Plays on the figure in a slot.</summary>
    public void GotoAndPlayAtBone(string inAnimationName, string inSlotName) =>
        Figure.gotoAndPlayAtBone(inAnimationName, inSlotName);

    /// <summary>Plays on the first child figure that has that name, or whose slot has.</summary>
    public void GotoAndPlayWithArmature(string armatureName, string inAnimation)
    {
        var slot = Figure.Slots.FirstOrDefault(slot =>
            slot.Child is { } child && (child.Source == armatureName || slot.Name == armatureName)
        );
        if (slot is null)
            KzmDebug.LogWarning($"[DragonBonesAnimation.GotoAndPlayAtBone] Do not found {armatureName} DragonBones.");
        else
            slot.Child.gotoAndPlay(inAnimation);
    }

    /// <summary>Plays on the figure of the first object of that name, however deep it lies.</summary>
    public void GotoAndPlayDisplayName(string displayName, string animationName)
    {
        _ = Figure.Slots; // without a window they are only made when asked for
        Object.GetChildWith(displayName)?.GetInChildren<Figure>()?.Play(animationName);
    }

    /// <summary>Plays one after the other, then hides the object.</summary>
    public void PlayAnimSequentially(Queue<string> animations)
    {
        if (animations.TryDequeue(out var next))
            GotoAndPlay(next, () => PlayAnimSequentially(animations));
        else
            Object.SetActive(false);
    }

    public void SetTimeScale(float timeScale) => Figure.Speed = timeScale;

    // --- looks -------------------------------------------------------------

    public void ChangeBoneDisplay(string inSlotName, SceneObject inDisplay) =>
        Figure.changeBoneDisplay(inSlotName, inDisplay);

    public void ChangeBoneVisible(string inSlotName, bool inVisible) => Figure.changeBoneVisible(inSlotName, inVisible);

    /// <summary>A figure in a layout keeps the place that the layout gives it.</summary>
    public void SetSortingOrder(int inSortingOrder)
    {
        if (Object.Rect is null)
            Figure.SortingOrder = inSortingOrder;
    }

    public FigureSlot? GetSlotByName(string inName) => Figure.Slot(inName);

    public IReadOnlyList<FigureSlot> GetSlots() => Figure.Slots;

    /// <summary>What draws the pictures of its slots.</summary>
    public SpriteView[]? GetMeshRenderers() =>
        HasSlotsTo("get mesh renderer")
            ? [.. GetSlots().SelectMany(static slot => slot.Object.AllInChildren<SpriteView>()).Distinct()]
            : null;

    public Color GetColor() => Figure.Color;

    public float GetAlpha() => GetColor().A;

    public void SetColor(Color color)
    {
        if (HasSlotsTo("set color"))
            Figure.Color = color;
    }

    public void SetAlpha(float alpha)
    {
        if (HasSlotsTo("set alpha"))
            Figure.Color = Figure.Color.WithAlpha(alpha);
    }

    bool HasSlotsTo(string doing)
    {
        if (Figure.HasArmature())
            return true;
        KzmDebug.LogError($"[DragonBonesAnimation] can not {doing}. slots is null or empty!!!");
        return false;
    }

    // --- events ------------------------------------------------------------

    public void AddEventListener(string type, Action<string, Figure> listener) =>
        Listen(new(type, listener, IsOnce: false));

    /// <summary>Calls once, at the next event of that type.</summary>
    public void AddEventListenerOnce(string type, Action<string, Figure> listener) =>
        Listen(new(type, listener, IsOnce: true));

    public void AddEventListenerOnce(string type, Action call) => AddEventListenerOnce(type, (_, _) => call());

    public void RemoveEventListener(string type, Action<string, Figure> listener) =>
        _listeners.RemoveAll(listening => listening.Type == type && listening.Listener == listener);

    public void RemoveEventListeners(string type) => _listeners.RemoveAll(listening => listening.Type == type);

    public void RemoveAllEventListeners() => _listeners.Clear();

    void Listen(Listening listening)
    {
        _ = Figure; // its events come here from its first use
        _listeners.Add(listening);
    }

    void Dispatch(Figure figure, string type)
    {
        if (_listeners.Count > 0)
            Tell(figure, type);
    }

    // Apart from Dispatch, so that a figure nobody listens to makes no closure at each loop.
    void Tell(Figure figure, string type)
    {
        var due = _listeners.FindAll(listening => listening.Type == type);
        _listeners.RemoveAll(listening => listening.Type == type && listening.IsOnce);
        foreach (var listening in due)
            listening.Listener(type, figure);
    }
}
