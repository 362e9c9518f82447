namespace Zemvora2;

/// <summary>Counts every day from one time to another, such as "22:00" to "02:00". Equal times mean the whole day.</summary>
public interface IDailyTimeChecker
{
    string GetDailyStartTime();
    string GetDailyEndTime();
}

public static class DailyTimeChecker
{
    /// <summary>Whether the target lies in the window of now's day.</summary>
    public static bool CheckEnableDailyTime(IDailyTimeChecker row, DateTime target, DateTime now)
    {
        var start = ParseDailyTime(row.GetDailyStartTime(), now);
        var end = ParseDailyTime(row.GetDailyEndTime(), now);
        if (start == DateTime.MinValue || end == DateTime.MinValue)
            return false;
        if (start == end)
            return true;
        if (start > end && target < end)
            start = start.AddDays(-1);
        else if (start > end)
            end = end.AddDays(1);
        return start <= target && target <= end;
    }

    /// <summary>When the window of that moment began: over midnight that may have been the day before.</summary>
    public static DateTime GetStartDateTime(IDailyTimeChecker row, DateTime time)
    {
        var (start, end) = TimesOf(row);
        var beganYesterday = start >= end && time.TimeOfDay < end;
        return time.Date.AddDays(beganYesterday ? -1 : 0) + start;
    }

    public static DateTime GetEndDateTime(IDailyTimeChecker row, DateTime time)
    {
        var (start, end) = TimesOf(row);
        var endsTomorrow = start >= end && time.TimeOfDay >= end;
        return time.Date.AddDays(endsTomorrow ? 1 : 0) + end;
    }

    public static DateTime ParseDateTime(string text) => TimeManager.GetParseDate(text);

    public static DateTime ParseDailyTime(string time, DateTime day) =>
        ParseDateTime($"{TimeManager.GetYYYYMMDD(day)} {time}");

    public static TimeSpan ParseTimeSpan(string text) => TimeSpan.TryParse(text, out var span) ? span : TimeSpan.Zero;

    static (TimeSpan Start, TimeSpan End) TimesOf(IDailyTimeChecker row) =>
        (ParseTimeSpan(row.GetDailyStartTime()), ParseTimeSpan(row.GetDailyEndTime()));
}
