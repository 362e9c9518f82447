/*
 * Shows a rank text and a reward icon, both filled in by SetData, and closes on the OK button.
 */
namespace Zemvora2;

/// <summary>The player has gathered the swans for a first-come reward.</summary>
public sealed partial class PopupGachaFirstReward : KzmPopup
{
    public void SetData(int rank, ItemIdsData[] items)
    {
        TXT_txtSub.Text = "POPUP_GACHA_FIRST_REWARD_DESC".Locale(rank);
        // Needs at least one item; the first is the one shown.
        _rewardIcon.SetItem(items[0]);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnOK)
            Exit();
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupGachaFirstReward>(static popup => popup.SetData(2, GallerySamples.Goods));
}
