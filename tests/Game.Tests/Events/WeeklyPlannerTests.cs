/*
 * Tests the weekly planner, which stamps a day at the first visit and pays a gift for it, and the
 * helper that hides a notice for a day. Each test begins on the first day of a planner week. Visit
 * starts the game and counts the stamps shown, Week turns the look of the six cells into a string,
 * and adding Day to Now brings the next day.
 */
using Zemvora2.Util;

namespace Zemvora2.Tests;

public sealed class WeeklyPlannerTests : GameTest
{
    static readonly TimeSpan Day = TimeSpan.FromDays(1);

    /// <summary>On a Thursday, when a week begins.</summary>
    public WeeklyPlannerTests()
    {
        FixPrices();
        BeginEvents(EGameEventId.WEEKLY_PLANNER);
    }

    static long Coins => Model.user_attr.coin;

    /// <summary>Starts the game; gives the day that the planner stamped, or 0 when it didn't show.</summary>
    int Visit()
    {
        StartToWorlds();
        EnterMap();
        // Ends either at rest, when no planner came up, or with the planner ready for input, so
        // other popups on the way are skipped.
        SkipPopupsUntil(static () => IsAtRest || TopPopup is PopupWeeklyPlanner { TakesInput: true });
        if (TopPopup is not PopupWeeklyPlanner planner)
            return 0;
        // Six days are cells in a list and the seventh has its own stamp on the planner, so it has
        // to be added to the count.
        var stamps = planner._cells.Select(cell => cell.DB_stamp).Append(planner.DB_stamp);
        return stamps.Count(stamp => stamp.IsActiveAndEnabled);
    }

    /// <summary>How the days look: passed, today, tomorrow or still to come.</summary>
    static string Week(PopupWeeklyPlanner planner) =>
        string.Concat(
            planner._cells.Select(static cell =>
                cell.IMG_disableItemBox.IsActiveAndEnabled ? 'x'
                : cell.IMG_halo.IsActiveAndEnabled ? '!'
                : cell.IMG_iconTomorrow.IsActiveAndEnabled ? '>'
                : '.'
            )
        );

    [Fact]
    public void It_stamps_once_a_day_and_begins_anew_each_week()
    {
        Assert.Equal([1, 0], [Visit(), Visit()]);
        var plan = AttendanceAssistant.GetCurrentAttendanceType();
        List<string> weeks = [];
        for (var day = 2; day <= 7; day++)
        {
            Now += Day;
            Assert.Equal(day, Visit());
            var planner = Opened<PopupWeeklyPlanner>();
            // The seventh day has no cell, so its mark for tomorrow is appended as a seventh
            // character. On day 6 this gives five passed days, today and then the mark: xxxxx!>.
            weeks.Add(Week(planner) + (planner.IMG_iconTomorrow.IsActiveAndEnabled ? '>' : ' '));
        }
        Assert.Equal(["x!>... ", "xx!>.. ", "xxx!>. ", "xxxx!> ", "xxxxx!>", "xxxxxx "], weeks);

        // Day 7 plus eight days is day 15, the first of the third week. Two plans take turns by
        // week, so skipping the second week brings back the first plan with one stamp.
        Now += 7 * Day + Day;
        Assert.Equal((1, plan), (Visit(), AttendanceAssistant.GetCurrentAttendanceType()));

        // Stamps count visits, not weekdays: on the last day of the week this is only the second
        // one. No cell is marked as tomorrow's.
        Now += 6 * Day; // the week's last: tomorrow begins the other plan
        Assert.Equal((2, "x!...."), (Visit(), Week(Opened<PopupWeeklyPlanner>())));
    }

    [Fact]
    public void A_game_that_stays_open_over_midnight_gets_its_stamp_after_the_next_stage()
    {
        Visit();
        SkipToRest();
        Clear(1);
        SkipToRest();
        Assert.Equal(1, AttendanceAssistant.GetRewardTimesOfThisWeek());

        Now += Day;
        // Midnight alone brings no planner. It appears on the way back from the next stage.
        Clear(2);
        SkipTo<PopupWeeklyPlanner>();
        Assert.Equal(2, AttendanceAssistant.GetRewardTimesOfThisWeek());
    }

    [Fact]
    public void It_names_todays_gift_and_takes_the_message_away_with_it()
    {
        Visit();
        var planner = Opened<PopupWeeklyPlanner>();
        var toast = TopIndicatorManager.Instance;
        Pass(1.5);
        // The message rests at Y = 0 out of use and moves below 0 while it is shown, which happens
        // between 1.5 and 3 seconds after the planner opens.
        Assert.Equal(0, toast.RT_bg.Anchored.Y);
        Pass(1.5);
        Assert.True(toast.RT_bg.Anchored.Y < 0);
        Assert.Equal("코인 500개를 받았어요!", toast.TXT_txtContent.Text);

        Press(planner.BTN_btnOK);
        // One step is enough: the message must go with the planner and not run out its own time.
        App.Step();
        Assert.Equal(0, toast.RT_bg.Anchored.Y);
    }

    [Fact]
    public void A_check_in_whose_answer_is_lost_pays_once()
    {
        StartToWorlds();
        var before = Coins;
        Network.IsAnswerLost = static call => call == "batch";
        // The server books this check-in although the client hears of no success. The two repeats
        // succeed without paying again, so the balance grows by 500 once.
        Assert.False(Ask(AttendanceAssistant.RequestRewardFromSever));
        Network.IsAnswerLost = static _ => false;
        Assert.True(Ask(AttendanceAssistant.RequestRewardFromSever));
        Assert.True(Ask(AttendanceAssistant.RequestRewardFromSever));

        // A new start loads the balance and the stamps from the server, so the comparison doesn't
        // rest on what the client had added up.
        StartToWorlds();
        Assert.Equal((before + 500, 1), (Coins, AttendanceAssistant.GetRewardTimesOfThisWeek()));
    }

    [Fact]
    public void A_notice_that_is_off_for_today_comes_back_after_midnight()
    {
        StartToWorlds();
        new AnnoyingHelper("notice").SetDisableToday();
        // A new helper is made for each question, so the answer must come from what was stored
        // under the name and not from the object.
        Assert.True(new AnnoyingHelper("notice").IsDisableToday);
        Now += Day;
        Assert.False(new AnnoyingHelper("notice").IsDisableToday);
        new AnnoyingHelper("notice").SetDisableForever();
        Now += Day;
        Assert.True(new AnnoyingHelper("notice").IsDisableToday);
    }
}
