namespace Engine;

/// <summary>A switch. Of those that share a group below the same view, one is on.</summary>
[Control("Toggle", Prefix = "TOG", With = "Image")]
public sealed class Toggle : Pressable
{
    bool _isOn;

    /// <summary>The picture while it is on; off it shows its own.</summary>
    [Word("onPicture")]
    public Sprite? OnSprite { get; set; }

    /// <summary>Shows only while it is on: the first child of that name.</summary>
    [Word("mark")]
    public string Mark { get; set; } = "";

    [Word("group")]
    public string Group { get; set; } = "";
    public event Action<bool>? Changed;

    /// <summary>Setting it raises the event, as a tap does.</summary>
    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value)
                return;
            SetSilently(value);
            Changed?.Invoke(value);
            Hearer?.OnToggleEvent(this);
        }
    }

    /// <summary>The text that follows it can be pressed in its place.</summary>
    [Word("takesText")]
    public bool TakesText { get; set; }

    [Word("on")]
    public bool StartsOn
    {
        set => _isOn = value;
    }

    protected override Sprite? StateSprite => _isOn ? OnSprite : null;

    public void SetSilently(bool isOn)
    {
        _isOn = isOn;
        if (isOn && Group.Length > 0 && GetInParents<IKzmClickEventable>() is Behaviour view)
            foreach (var other in view.Object.AllInChildren<Toggle>())
                if (other != this && other.Group == Group)
                    other.IsOn = false;
        ShowState();
    }

    protected internal override void OnCreate()
    {
        base.OnCreate();
        ShowState();
    }

    protected internal override void OnStart()
    {
        if (TakesText && Object.Parent?.Children.SkipWhile(item => item != Object).ElementAtOrDefault(1) is { } next)
            next.Touch().Clicked += OnClick;
    }

    protected internal override void OnClick()
    {
        if (!IsInteractable || (_isOn && Group.Length > 0))
            return;
        ReportUse();
        IsOn = !IsOn;
    }

    void ShowState()
    {
        Refresh();
        if (Mark.Length > 0)
            Object.Find(Mark)?.SetActive(_isOn);
    }
}
