namespace Engine;

/// <summary>Hears the buttons and toggles below it; the nearest one above a control takes the event.</summary>
public interface IClickListener
{
    void OnButtonEvent(Button button);
    void OnToggleEvent(Toggle toggle);
}

[Control("Button", Prefix = "BTN", With = "Image")]
public sealed class Button : Behaviour
{
    /// <summary>False: grey and deaf.</summary>
    [Word("interactable")] public bool IsInteractable { get; set; } = true;
    /// <summary>The picture while it is held down; none: it shrinks a little.</summary>
    [Word("pressed")] public Sprite? PressedSprite { get; set; }
    /// <summary>The picture while it is deaf; none: its own in grey.</summary>
    [Word("disabled")] public Sprite? DisabledSprite { get; set; }
    /// <summary>"clip@group", heard at a click.</summary>
    [Word("sound")] public string Sound { get; set; } = "";
    public event Action? Clicked;

    public void Click()
    {
        if (!IsInteractable || !IsActiveAndEnabled) return;
        Clicked?.Invoke();
        GetInParents<IClickListener>()?.OnButtonEvent(this);
    }
}
