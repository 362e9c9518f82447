namespace Zemvora2;

/// <summary>A prize, with the capsule that it comes in.</summary>
public sealed partial class GachaEventMachineInfoItem : KzmUI
{
    public void SetData(int rareness, ItemIdsData item)
    {
        _rewardCell.SetItem(item);
        GachaRareness.Show(rareness, ABC_abcBack, ABC_abcCap);
    }
}
