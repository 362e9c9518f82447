/*
 * Fills one cell of PopupGachaEventRewardInfo, which sets the reward and rank through ResetData
 * and then the dimming and stamp separately.
 */
namespace Zemvora2;

/// <summary>A first-come place and its reward.</summary>
public sealed partial class GachaEventRewardInfoItem : KzmUI
{
    public void ResetData(int grade, ItemIdsData item)
    {
        _commonRewardCell.SetItem(item);
        ABC_abcRank.GotoAndStop(grade - 1);
    }

    public void SetDimmed(bool isDimmed) => IMG_abDimmed.SetActive(isDimmed);

    public void GotReward(bool isTaken) => IMG_abStamp.SetActive(isTaken);
}
