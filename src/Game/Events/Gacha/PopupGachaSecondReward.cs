/*
 * Shows the icon of a single item, parsed by SetData from an id string, and closes on OK.
 */
namespace Zemvora2;

/// <summary>What was in the capsule.</summary>
public sealed partial class PopupGachaSecondReward : KzmPopup
{
    /// <summary>
    /// Needs at least one entry; later ones are ignored.
    /// </summary>
    public void SetData(string itemIds) => _itemIcon.SetItem(ItemIdsData.ParseItemIDs(itemIds)[0]);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnOK)
            Exit();
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupGachaSecondReward>(static popup => popup.SetData("1:0:30"));
}
