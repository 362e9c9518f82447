namespace Engine;

/// <summary>Hears the buttons and toggles below it; the nearest one above a control takes the event.</summary>
public interface IClickListener
{
    void OnButtonEvent(Button button);
    void OnToggleEvent(Toggle toggle);
}

public sealed class Button : Behaviour
{
    /// <summary>False: grey and deaf.</summary>
    public bool IsInteractable { get; set; } = true;
    public event Action? Clicked;

    public void Click()
    {
        if (!IsInteractable || !IsActiveAndEnabled) return;
        Clicked?.Invoke();
        GetInParents<IClickListener>()?.OnButtonEvent(this);
    }
}

public sealed class Toggle : Behaviour
{
    bool _isOn;

    public bool IsInteractable { get; set; } = true;
    public event Action<bool>? Changed;

    /// <summary>Setting it raises the event, as a press does.</summary>
    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value) return;
            SetSilently(value);
            Changed?.Invoke(value);
            GetInParents<IClickListener>()?.OnToggleEvent(this);
        }
    }

    public void SetSilently(bool isOn) => _isOn = isOn;
}
