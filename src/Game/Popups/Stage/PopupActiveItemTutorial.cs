/*
 * Switches on the one help object that matches the item and fills title and description from the
 * item's own name; any button closes the popup.
 */
using static Zemvora2.EItemSubType;

namespace Zemvora2;

/// <summary>Shows what an item does that is used on the board.</summary>
public sealed partial class PopupActiveItemTutorial : KzmPopup
{
    public void SetInfo(EItemSubType item)
    {
        var help = item switch
        {
            ACTIVE_CIRCLE_BLIV => SSP_circleBliv,
            ACTIVE_CLICK_BLIV => SSP_clickBliv,
            ACTIVE_STRIPE_BLIV => SSP_stripeBliv,
            ACTIVE_CHANGE_BLIV => SSP_changeBliv,
            _ => null,
        };
        // An item outside the four leaves the popup as it stands, texts included.
        if (help is null)
            return;
        help.SetActive(true);
        // The enum member's name doubles as text key: ACTIVE_STRIPE_BLIV takes its description
        // from ACTIVE_STRIPE_BLIV_DESC.
        TXT_txtTitle.Text = item.ToString().Locale();
        TXT_txtDesc.Text = $"{item}_DESC".Locale();
    }

    public override void OnButtonEvent(Button button) => Close();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupActiveItemTutorial>(static popup => popup.SetInfo(ACTIVE_STRIPE_BLIV));
}
