namespace Engine;

[Control("Toggle", Prefix = "TOG", With = "Image")]
public sealed class Toggle : Behaviour
{
    bool _isOn;

    [Word("interactable")] public bool IsInteractable { get; set; } = true;
    /// <summary>The picture while it is on; off it shows its own.</summary>
    [Word("onPicture")] public Sprite? OnSprite { get; set; }
    [Word("sound")] public string Sound { get; set; } = "";
    /// <summary>Of toggles of one group below the same view only one is on.</summary>
    [Word("group")] public string Group { get; set; } = "";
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

    [Word("on")] public bool StartsOn { set => SetSilently(value); }

    public void SetSilently(bool isOn) => _isOn = isOn;
}
