/*
 * Draws one day's number, reward and state through Init; the popup calls Stamp afterwards for
 * today's cell, once it is open.
 */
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

    public void Init(int index, EDay day, ItemIdsData? reward)
    {
        AIMG_number.SetSprite($"number_{index}");
        _rewardCell.SetActive(reward is not null);
        if (reward is { } item)
            ShowReward(item);
        // The number and the reward are set by now; an unknown day leaves the marks as they are.
        if (day == EDay.UNKNOWN)
            return;

        IMG_bg.SetActive(day == EDay.TODAY);
        IMG_halo.SetActive(day == EDay.TODAY);
        IMG_iconTomorrow.SetActive(day == EDay.TOMORROW);
        IMG_disableItemBox.SetActive(day == EDay.PASSED);
        // Today's stamp stays hidden here, so that Stamp can bring it in later.
        DB_stamp.SetActive(day == EDay.PASSED);
        if (day == EDay.PASSED)
            DB_stamp.GotoAndStop("passed");
    }

    /// <summary>The card has a place of its own for the words, as wide as itself.</summary>
    void ShowReward(ItemIdsData item)
    {
        // Must come first: it fills the amount text, which is then hidden in the cell and copied
        // to the card's own label.
        _rewardCell.SetItem(item, withItemName: true);
        _rewardCell.TXT_Amount.SetActive(false);
        TXT_reward.Text = _rewardCell.TXT_Amount.Text.TrimEnd();
    }

    public void Stamp()
    {
        DB_stamp.SetActive(true);
        DB_stamp.GotoAndStop("play");
    }
}
