namespace CrossPromotion.UI;

/// <summary>
/// A piece of a cross-promotion screen. Its controls stand in tables, indexed by enumerations of its own: the member "speech"
/// of its texts is the layout's node "TXT_speech", or "speech".
/// </summary>
public abstract class UIMono : Behaviour, IKzmClickEventable
{
    /// <summary>The enumeration of a table without controls.</summary>
    protected enum None { }

    protected Label[] m_Txt => field ??= Collect(EnumTextType, "TXT", static node => node.Get<Label>());
    protected Image[] m_Img => field ??= Collect(EnumImageType, "IMG", static node => node.Get<Image>());
    protected Button[] m_Btn => field ??= Collect(EnumButtonType, "BTN", static node => node.Get<Button>());
    protected Rect[] m_Rt => field ??= Collect(EnumRectType, "RT", static node => node.Rect);
    protected InputField[] m_If => field ??= Collect(EnumInputType, "INP", static node => node.Get<InputField>());
    public Rect m_Transform => Object.Rect!;

    public abstract Type EnumTextType { get; }
    public abstract Type EnumImageType { get; }
    public abstract Type EnumButtonType { get; }
    public virtual Type EnumRectType => typeof(None);
    public virtual Type EnumInputType => typeof(None);

    /// <summary>With the button's place in the table.</summary>
    public virtual void OnButtonEvent(int buttonId) { }

    void IKzmClickEventable.OnButtonEvent(Button button) => OnButtonEvent(Array.IndexOf(m_Btn, button));

    void IKzmClickEventable.OnToggleEvent(Toggle toggle) { }

    /// <summary>Switches controls on or off; their objects and what hangs below them stay.</summary>
    protected static void Enable(bool isOn, params ReadOnlySpan<Behaviour> controls)
    {
        foreach (var control in controls)
            control.IsEnabled = isOn;
    }

    T[] Collect<T>(Type slots, string prefix, Func<SceneObject, T?> controlOf)
        where T : class =>
        Array.ConvertAll(
            Enum.GetNames(slots),
            name =>
                (Util.GetChildWith(this, $"{prefix}_{name}") ?? Util.GetChildWith(this, name)) is { } node
                && controlOf(node) is { } control
                    ? control
                    : throw new InvalidOperationException($"The layout of {GetType().Name} has no {prefix}_{name}")
        );
}
