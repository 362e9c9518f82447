/*
 * Shows the check-in plan as a row of day cells. PrevOpen reads the count and the rewards once and
 * fills the cells from them; PostOpen then stamps today's cell and announces its reward, so it
 * relies on what PrevOpen stored. StateOf and RewardOf both take days counted from 1. The check-in
 * has to be in the server model before the popup opens, because the count is taken to include
 * today.
 */
using static Zemvora2.WeeklyPlannerCell;

namespace Zemvora2;

/// <summary>The week's rewards for coming, shown after the check-in: today's is stamped.</summary>
public sealed partial class PopupWeeklyPlanner : KzmPopup
{
    const int LastDay = 7;
    const float LastDayEffectDelay = 0.8f;
    const float ToastSeconds = 2;
    const float ToastDelay = 2;

    /// <summary>This week's check-ins, today's among them.</summary>
    int _receivedCount;
    /// <summary>
    /// Index 0 belongs to day 1; a row without items is kept as null, so that later days don't
    /// shift.
    /// </summary>
    ItemIdsData?[] _rewards = [];

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnOK)
            Close();
    }

    protected override void PrevOpen()
    {
        _receivedCount = AttendanceAssistant.GetRewardTimesOfThisWeek();
        _rewards = AttendanceAssistant.GetRewardsOfThisWeek().Select(row => FirstItemOf(row.item_ids)).ToArray();

        for (var day = 1; day <= _cells.Count; day++)
            _cells[day - 1].Init(day, StateOf(day), RewardOf(day));

        // The last day is tomorrow only after six check-ins, and only if the plan still runs
        // tomorrow.
        IMG_iconTomorrow.SetActive(StateOf(LastDay) == EDay.TOMORROW);
        _lastDayRewardCell.SetActive(RewardOf(LastDay) is not null);
        if (RewardOf(LastDay) is { } lastReward)
            _lastDayRewardCell.SetItem(lastReward, withItemName: true);
        ShowEventBackground();
    }

    protected override void PostOpen()
    {
        SoundManager.Instance.Play("popup_daily_bonus", ESoundGroup.SFX_UI);
        // The last day has its own stamp and effect. For a count of 0 the index is -1, which finds
        // no cell, and nothing is stamped.
        if (_receivedCount == LastDay)
            Run(Co_StampLastDay());
        else
            _cells.ElementAtOrDefault(_receivedCount - 1)?.Stamp();

        // A day without a reward gets no message.
        if (RewardOf(_receivedCount) is { } today)
        {
            var toast = GoodsText.About("POPUP_REWARD_TOAST_DESC", today);
            TopIndicatorManager.Instance.Show(toast, ToastSeconds, ToastDelay);
        }
    }

    /// <summary>Whatever comes next begins without the planner's message over its title.</summary>
    protected override void PrevClose()
    {
        base.PrevClose();
        TopIndicatorManager.Instance.Hide();
    }

    /// <summary>
    /// With 3 check-ins, day 2 is passed, day 3 is today and day 4 is tomorrow. If the plan changes
    /// tomorrow, day 4 falls through to AFTER_TOMORROW like day 5.
    /// </summary>
    EDay StateOf(int day) =>
        (day - _receivedCount) switch
        {
            < 0 => EDay.PASSED,
            0 => EDay.TODAY,
            1 when AttendanceAssistant.GoesOnTomorrow => EDay.TOMORROW,
            _ => EDay.AFTER_TOMORROW,
        };

    /// <summary>
    /// Null for a day outside the plan, day 0 included.
    /// </summary>
    ItemIdsData? RewardOf(int day) => _rewards.ElementAtOrDefault(day - 1);

    static ItemIdsData? FirstItemOf(string itemIds) =>
        ItemIdsData.ParseItemIDs(itemIds) is [var first, ..] ? first : null;

    void ShowEventBackground()
    {
        var machine = GameEventScheduler.Instance.GetEventMachine(EGameEventId.WEEKLY_PLANNER);
        // Anything short of a usable machine with an event row gives an empty url, and the
        // background is left untouched.
        var url = machine is { IsUsable: true, gameEvent: { } row } ? row.ETCJson["url"].Value : "";
        if (url.IsNullOrEmpty())
            return;
        _urlImgBG.SetActive(true);
        _urlImgBG.SetImage(url);
    }

    /// <summary>
    /// The effect follows the stamp after 0.8 seconds.
    /// </summary>
    IEnumerator Co_StampLastDay()
    {
        DB_stamp.SetActive(true);
        DB_stamp.GotoAndStop("play");
        yield return Wait.Seconds(LastDayEffectDelay);
        DB_effect.SetActive(true);
        DB_effect.GotoAndPlay("play");
    }
}
