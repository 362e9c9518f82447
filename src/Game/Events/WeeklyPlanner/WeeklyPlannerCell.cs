namespace Zemvora2;

/// <summary>One day of the weekly planner.</summary>
public sealed partial class WeeklyPlannerCell : KzmUI
{
    public enum EDay
    {
        UNKNOWN,
        PASSED,
        TODAY,
        TOMORROW,
        AFTER_TOMORROW,
    }

    /// <summary>Small enough that short and long names of goods look alike.</summary>
    const float RewardFontSize = 27,
        RewardOutline = 3;

    public void Init(int index, EDay day, ItemIdsData? reward)
    {
        AIMG_number.SetSprite($"number_{index}");
        _rewardCell.TXT_Amount.FontSize = RewardFontSize;
        _rewardCell.TXT_Amount.OutlineWidth = RewardOutline;
        _rewardCell.SetActive(reward is not null);
        if (reward is { } item)
            _rewardCell.SetItem(item, withItemName: true);
        if (day == EDay.UNKNOWN)
            return;

        IMG_bg.SetActive(day == EDay.TODAY);
        IMG_halo.SetActive(day == EDay.TODAY);
        IMG_iconTomorrow.SetActive(day == EDay.TOMORROW);
        IMG_disableItemBox.SetActive(day == EDay.PASSED);
        DB_stamp.SetActive(day == EDay.PASSED);
        if (day == EDay.PASSED)
            DB_stamp.GotoAndStop("passed");
    }

    public void Stamp()
    {
        DB_stamp.SetActive(true);
        DB_stamp.GotoAndStop("play");
    }
}
