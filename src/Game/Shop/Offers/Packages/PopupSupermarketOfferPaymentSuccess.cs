/*
 * Shows the goods that were just bought: SetInfo passes them to the goods view, and any button
 * closes the popup.
 */
namespace Zemvora2;

/// <summary>Thanks for a purchase at a stall.</summary>
public sealed partial class PopupSupermarketOfferPaymentSuccess : KzmPopup
{
    public void SetInfo(ItemIdsData[] items) => _goods.Show(items);

    public override void OnButtonEvent(Button button) => Close();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupSupermarketOfferPaymentSuccess>(popup =>
            popup.SetInfo(ItemIdsData.ParseItemIDs("1:0:60,3:1:3,3:2:3"))
        );
}
