/*
 * Turns a tap into a Clicked event, then tells its Hearer, unless the button is locked, inactive
 * or not interactable.
 */
namespace Engine;

[Control("Button", Prefix = "BTN", With = "Image")]
public class Button : Pressable
{
    public event Action? Clicked;

    public void RemoveAllListeners() => Clicked = null;

    /// <summary>What a tap does.</summary>
    public void Click()
    {
        if (!IsInteractable || !IsActiveAndEnabled || IsLocked)
            return;
        ReportUse();
        Clicked?.Invoke();
        // Comes last, so a Clicked handler that throws keeps it from being called.
        Hearer?.OnButtonEvent(this);
    }

    protected internal override void OnClick() => Click();
}
