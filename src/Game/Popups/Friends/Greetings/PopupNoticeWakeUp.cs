/*
 * Picks the gifts of the player's sleep type from the static table and hands each to a cell, whose
 * day state comes from its place compared with the current day. The table's order thus decides
 * which day a gift belongs to.
 */
using Zemvora2.ClientDatas;
using static Zemvora2.NoticeWakeUpCell;

namespace Zemvora2;

/// <summary>Welcomes a player back after a long absence, with the gifts of the first days.</summary>
public sealed partial class PopupNoticeWakeUp : KzmPopup
{
    /// <summary>The day of the return is day 1.</summary>
    public void SetInfo(int sleepType, int day)
    {
        TXT_txtHello.Text = "POPUP_NOTICE_WAKE_UP_HELLO".Locale(Me.Instance.SpokenName);
        var gifts = Statics.Instance.sleep_reward.Values.Where(gift => gift.type == sleepType).ToList();
        // On day 2 places 0, 1 and 2 give -1, 0 and 1 days ahead: COMPLETE, TODAY, TOMORROW. Cells
        // without a gift are hidden, and gifts beyond the last cell aren't shown.
        foreach (var (place, cell) in _cells.Index())
        {
            cell.SetActive(place < gifts.Count);
            if (place < gifts.Count)
                cell.SetData(ItemIdsData.ParseItemIDs(gifts[place].item_ids), StateOf(place + 1 - day), sleepType);
        }
    }

    static EDay StateOf(int daysAhead) =>
        daysAhead switch
        {
            < 0 => EDay.COMPLETE,
            0 => EDay.TODAY,
            1 => EDay.TOMORROW,
            2 => EDay.AFTER_TOMORROW,
            _ => EDay.UNKNOWN,
        };

    public override void OnButtonEvent(Button button) => Exit();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupNoticeWakeUp>(static popup => popup.SetInfo(sleepType: 1, day: 2));
}
