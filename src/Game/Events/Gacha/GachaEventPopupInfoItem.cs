/*
 * Fills one cell of PopupGachaEventInfo; grades count from 1 and picture frames from 0, hence the
 * subtraction.
 */
namespace Zemvora2;

/// <summary>A rank and its coins.</summary>
public sealed partial class GachaEventPopupInfoItem : KzmUI
{
    public void SetData(int grade, ItemIdsData item)
    {
        ABC_abcCoin.GotoAndStop(grade - 1);
        ABC_abcRank.GotoAndStop(grade - 1);
        TXT_txtCount.Text = $"x{item.item_count:N0}";
    }
}
