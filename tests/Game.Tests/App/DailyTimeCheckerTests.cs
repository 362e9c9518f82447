/*
 * Checks whether a daily window given as two clock times is open at a certain hour, and on which
 * day it began.
 */
namespace Zemvora2.Tests;

public sealed class DailyTimeCheckerTests
{
    sealed record Window(string From, string To) : IDailyTimeChecker
    {
        public string GetDailyStartTime() => From;

        public string GetDailyEndTime() => To;
    }

    /// <summary>
    /// At 01:00 on the 10th, a window from 22:00 to 02:00 began on the 9th; at 03:00 it is closed
    /// and the 10th counts. Equal times mean open all day, and the closing hour itself, 17:00, is
    /// still open.
    /// </summary>
    [Theory]
    [InlineData("22:00", "02:00", 23, true, 10)]
    [InlineData("22:00", "02:00", 1, true, 9)]
    [InlineData("22:00", "02:00", 3, false, 10)]
    [InlineData("06:00", "06:00", 3, true, 9)]
    [InlineData("09:00", "17:00", 17, true, 10)]
    [InlineData("09:00", "17:00", 8, false, 10)]
    public void A_window_may_reach_over_midnight(string from, string to, int hour, bool isOpen, int startDay)
    {
        var (window, now) = (new Window(from, to), new DateTime(2026, 3, 10, hour, 0, 0));

        Assert.Equal(isOpen, DailyTimeChecker.CheckEnableDailyTime(window, now, now));
        Assert.Equal(startDay, DailyTimeChecker.GetStartDateTime(window, now).Day);
    }
}
