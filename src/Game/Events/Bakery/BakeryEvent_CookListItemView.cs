/*
 * Shows a recipe's icon and state, and reports a press by the recipe's Index, not its CookId.
 */
namespace Zemvora2;

/// <summary>A recipe to choose; grey while materials are lacking.</summary>
public sealed partial class BakeryEvent_CookListItemView : KZMVerticalTableViewCell
{
    CookData? _cook;
    Action<int>? _clicked;

    /// <summary>
    /// The values are passed to GotoAndStop as numbers, 0 to 2, so their order must match the
    /// background's frames.
    /// </summary>
    public enum State
    {
        Disabled,
        Enabled,
        Selected,
    }

    public void SetView(CookData cook, Action<int>? clicked)
    {
        (_cook, _clicked) = (cook, clicked);
        BakeryDessert.ShowIcon(AIMG_Icon, cook.CookId, isGrey: !cook.CanCooking);
        var unselected = cook.CanCooking ? State.Enabled : State.Disabled;
        ABC_Bg.GotoAndStop((int)(cook.Selected ? State.Selected : unselected));
    }

    public override void OnButtonEvent(Button button)
    {
        // An Index of -1 is not reported.
        if (button == BTN_Self && _cook is { Index: not -1 })
            _clicked?.Invoke(_cook.Index);
    }
}
