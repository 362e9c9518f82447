namespace Zemvora2;

/// <summary>A short notice of the coins for a rank. Nothing opens it at present.</summary>
public sealed partial class PopupGachaEventCoin : KzmPopup
{
    public void SetData(int rank, string itemIds)
    {
        var coins = ItemIdsData.ParseItemIDs(itemIds)[0].item_count;
        TXT_txtSub.Text = "POPUP_GACHA_EVENT_COIN_RANK_DESC".Locale(rank);
        TXT_txtCount.Text = $"x{coins:N0}";
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnOK)
            Exit();
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupGachaEventCoin>(static popup => popup.SetData(2, "15:4:5"));
}
