using static Zemvora2.EItemSubType;

namespace Zemvora2;

/// <summary>Shows what an item does that is used on the board.</summary>
public sealed partial class PopupActiveItemTutorial : KzmPopup
{
    static readonly Dictionary<EItemSubType, string> _figures = new()
    {
        [ACTIVE_CIRCLE_BLIV] = "item_help_circle",
        [ACTIVE_CLICK_BLIV] = "item_help_click",
        [ACTIVE_STRIPE_BLIV] = "item_help_stripe",
        [ACTIVE_CHANGE_BLIV] = "item_help_change",
    };

    public void SetInfo(EItemSubType item)
    {
        TXT_txtTitle.Text = item.ToString().Locale();
        TXT_txtDesc.Text = $"{item}_DESC".Locale();
        _help.Source = _figures[item];
        _help.Play("play");
    }

    public override void OnButtonEvent(Button button) => Close();
}
