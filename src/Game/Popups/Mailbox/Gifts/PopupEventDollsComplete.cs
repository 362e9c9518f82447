namespace Zemvora2;

/// <summary>The address for a prize is stored.</summary>
public sealed partial class PopupEventDollsComplete : KzmPopup
{
    public override void OnButtonEvent(Button button) => Close();
}
