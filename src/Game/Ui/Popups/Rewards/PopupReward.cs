/*
 * Fills a popup with one cell for each received item and a sentence naming them. Entries with a
 * count of zero still get a cell, while GoodsText leaves them out of the sentence.
 */
namespace Zemvora2;

/// <summary>Shows what the player has just received.</summary>
public sealed partial class PopupReward : KzmPopup
{
    public const string CASH_NAME = "ITEM_RUBY",
        COIN_NAME = "ITEM_COIN",
        HEART_NAME = "ITEM_HEART",
        ITEM_NAME = "ITEM_NAME_";

    /// <summary>Room above and below the cells.</summary>
    const float Edge = 40;

    public void SetInfo(ItemIdsData[]? inRewardData)
    {
        CreateItems(inRewardData);
        TXT_txtContent.Text = "POPUP_REWARD_GET_ITEMS".Locale(GoodsText.Sentence(inRewardData ?? []));
    }

    public int CreateItems(ItemIdsData[]? inItemIdsData)
    {
        if (inItemIdsData is null or [])
            return 0;
        var count = inItemIdsData.Length;
        DB_Effect.SetActive(count == 1);
        if (count == 1)
            DB_Effect.GotoAndPlay("play");
        // Only ever grows the box. If Lay returns 300 at a scale of 0.5, the cells need 300 * 0.5
        // + 40 = 190: a height of 150 becomes 190, one of 250 stays.
        RT_items.Height = Math.Max(
            RT_items.Height,
            CommonRewardCell.Lay(inItemIdsData, OBJ_itemPivot) * OBJ_itemPivot.Scale.Y + Edge
        );
        return count;
    }

    public override void OnButtonEvent(Button button) => Close();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupReward>(static popup => popup.SetInfo(GallerySamples.Goods));
}
