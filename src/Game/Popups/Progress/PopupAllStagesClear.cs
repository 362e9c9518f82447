/*
 * Fills the title with the number of stages of both worlds together, the text with the player's
 * name, and the row of cells with the gift that the caller passes to SetInfo.
 */
using KZMFramework;
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>Both worlds are cleared to their last stage: the feast, and the largest gift of all.</summary>
public sealed partial class PopupAllStagesClear : KzmPopup
{
    public void SetInfo(ItemIdsData[] gift)
    {
        TXT_title.Text = "ALL_STAGES_CLEAR_TITLE".Locale(
            Statics.Instance.stage_s1.Count + Statics.Instance.stage_s2.Count
        );
        TXT_desc.Text = "ALL_STAGES_CLEAR_DESC".Locale(Me.Instance.SpokenName);
        // Cells without an item are hidden: a gift of two leaves cells 0 and 1. The Zip below
        // stops at the shorter side, so items beyond the last cell are not drawn.
        foreach (var (i, cell) in CLS_good_LIST.Index())
            cell.OBJ_self.SetActive(i < gift.Length);
        foreach (var (cell, good) in CLS_good_LIST.Zip(gift))
        {
            cell.AIMG_icon.SetSprite($"item_{good.item_type}_{good.item_subId}");
            cell.TXT_amount.Text = good.item_count.ToCommaString();
        }
    }

    public override void OnButtonEvent(Button button) => Close();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupAllStagesClear>(static popup =>
            popup.SetInfo(ItemIdsData.ParseItemIDs(Statics.Instance.systems.Get("stage_all_clear_reward", "")))
        );
}
