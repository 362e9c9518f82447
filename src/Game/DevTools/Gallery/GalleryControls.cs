/*
 * Fills or empties the bar, and lets a switch unlock a button.
 */
namespace Zemvora2;

/// <summary>Every button, switch, bar and field.</summary>
public sealed partial class GalleryControls : KzmUI
{
    public override void OnButtonEvent(Button button)
    {
        // A bar at 0.4 fills up; only a full one empties.
        if (button == BTN_fill)
            GAU_bar.FillTo(GAU_bar.Value < 1 ? 1 : 0, 0.6);
    }

    public override void OnToggleEvent(Toggle toggle)
    {
        if (toggle == TOG_lock)
            BTN_locked.IsInteractable = toggle.IsOn;
    }
}
