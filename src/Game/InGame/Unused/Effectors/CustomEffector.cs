namespace Zemvora2;

/// <summary>An effect that plays one state, on its way to a cell if it has one, and then goes.</summary>
public sealed class CustomEffector : ClipListener
{
    public enum ETweenType
    {
        MOVE,
        JUMP,
    }

    public delegate void OnEvent();
    public delegate void Callback();

    const float JumpHeight = 200;

    public float moveTime { get; set; } = 0.1f;
    public Ease easing { get; set; } = Eases.Linear;
    public ETweenType tweenType { get; set; } = ETweenType.JUMP;
    public OnEvent? onEvent { get; set; }

    /// <summary>These two are kept for the owner.</summary>
    public Callback? callback { get; set; }
    public int Type { get; set; }
    public bool isPlay { get; private set; }
    public bool autoDestroy { get; set; }

    /// <summary>A skeletal effect ends with its animation and takes a time scale; others end at the moment "EndFrame".</summary>
    bool IsSkeletal => Get<Common.SimpleSpine>() is not null;

    /// <summary>It flies only without an event, and never to cell 0.</summary>
    public void Play(
        Vector2 inStartPos,
        int inEndPos,
        float rotation,
        string stateName,
        OnEvent? inEvent = null,
        bool inIsAutoDestroy = false,
        float timeScale = 1
    )
    {
        (Object.Position, Object.Rotation) = (new(inStartPos, 0), rotation);
        if (inEndPos > 0 && inEvent is null)
            Fly(inStartPos, Coordinate.ToPosition(inEndPos));
        onEvent = inEvent;
        SetStateName(stateName, inIsAutoDestroy, timeScale);
    }

    void Fly(Vector2 from, Vector2 to)
    {
        var jump = new Vector2(0, tweenType == ETweenType.JUMP ? JumpHeight : 0);
        Tween
            .Run(Object, moveTime, t => Object.Position2 = Vector2.Lerp(from, to, t) + jump * 4 * t * (1 - t))
            .Ease(easing);
    }

    public void SetStateName(string stateName, bool inIsAutoDestroy, float timeScale)
    {
        (isPlay, autoDestroy) = (true, inIsAutoDestroy);
        Object.SetActive(true);
        if (Animator is { } player && IsSkeletal)
        {
            AnimationMethods.Play(player, stateName, isLoop: false);
            player.Speed = timeScale;
        }
        else
            Animator?.Play(stateName);
    }

    public void EndFrame()
    {
        isPlay = false;
        Object.SetScale(1);
        Object.SetActive(false);
        Animator?.Stop();
        if (autoDestroy)
            Object.Destroy();
    }

    public void OnTriggerEvent() => onEvent?.Invoke();

    protected override void OnClipEvent(string name)
    {
        if (name == nameof(OnTriggerEvent))
            OnTriggerEvent();
        else if (name == nameof(EndFrame) || name == DBEvent.COMPLETE && IsSkeletal)
            EndFrame();
    }
}
