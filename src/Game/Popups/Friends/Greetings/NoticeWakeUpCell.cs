/*
 * Turns a gift and the state of its day into a cell's look: a line of text for each item, a title,
 * an icon frame, and a second background and text colour kept for today.
 */
namespace Zemvora2;

/// <summary>One day's gift for a player who has come back.</summary>
public sealed partial class NoticeWakeUpCell : KzmUI
{
    public enum EDay
    {
        UNKNOWN,
        TODAY,
        TOMORROW,
        AFTER_TOMORROW,
        COMPLETE,
    }

    const int LightSleep = 1;

    public void SetData(ItemIdsData[] items, EDay day, int sleepType)
    {
        var postfix = "ITEM_COUNT_POSTFIX".Locale();
        TXT_reward.Text = string.Join(
            '\n',
            items.Select(item => FormattableString.Invariant($"{item.name} {item.item_count:N0} {postfix}"))
        );

        // The icon of a coming day depends on the sleep: type 1 shows frames 1 and 0 for the next
        // two days, others 3 and 1. UNKNOWN takes the last arm, with no title.
        var (icon, title) = day switch
        {
            EDay.TODAY => (1, "TODAY_GIFT".Locale()),
            EDay.TOMORROW => (sleepType == LightSleep ? 1 : 3, "TOMORROW".Locale()),
            EDay.AFTER_TOMORROW => (sleepType == LightSleep ? 0 : 1, "AFTER_TOMORROW".Locale()),
            EDay.COMPLETE => (0, "COMPLETE".Locale()),
            _ => (0, ""),
        };
        var look = day == EDay.TODAY ? 1 : 0;
        ICS_rewardTextColor.SetColorIndex(look);
        ABC_bg.GotoAndStop(look);
        ABC_icon.GotoAndStop(icon);
        TXT_title.Text = title;
    }
}
