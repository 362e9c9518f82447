using System.Globalization;
using R3;

namespace Zemvora2;

/// <summary>
/// The game's clock is the server's. Its local time is universal time plus <see cref="KZMCommon.timeZone"/> hours wherever the player
/// is; tables, events and countdowns go by it. 1970 stands for "never".
/// </summary>
public static class TimeManager
{
    static readonly HashSet<string> _unreadable = [];

    static TimeManager() => App.Resetting += _unreadable.Clear;

    public static DateTime serverTime => ServerModel.Instance.serverTime;

    public static DateTime GetUtcNow() => serverTime;

    public static DateTime localServerTime => ServerModel.Instance.localServerTime;

    public static DateTime GetNow() => localServerTime;

    /// <summary>Tells of each midnight of that clock that passes from now on, at most a second later.</summary>
    public static Observable<DateTime> NewDays(Func<DateTime> clock) =>
        Observable
            .Interval(TimeSpan.FromSeconds(1), Time.Clock)
            .Prepend(Unit.Default)
            .Select(_ => clock().Date)
            .DistinctUntilChanged()
            .Skip(1);

    // --- stamps --------------------------------------------------------------

    public static DateTime GetTimeFromUnixTimeStamp(double stamp, bool isMilliSeconds)
    {
        // A stamp that no date can hold is a mistake of the server's, not a reason to stop.
        var time = isMilliSeconds ? stamp / 1000 : stamp;
        return double.Abs(time) < 1e11 ? KZMCommon.Time1970.AddSeconds(time) : KZMCommon.Time1970;
    }

    public static DateTime GetTimeFromUnixTimeStamp(string? stamp, bool isMilliSeconds) =>
        GetTimeFromUnixTimeStamp(stamp.IsNullOrEmpty() ? 0 : stamp.ToDouble(), isMilliSeconds);

    /// <summary>The stamp's moment in local server time.</summary>
    public static DateTime GetTimeZoneDate(string? stamp, bool isMilliSeconds) =>
        KZMCommon.ConvertToLocalTime(GetTimeFromUnixTimeStamp(stamp, isMilliSeconds));

    /// <summary>Whole milliseconds.</summary>
    public static double GetUnixTimeStamp(DateTime time) => Math.Floor(ConvertToUnixTime(time));

    public static double GetUnixTimeStampNow() => GetUnixTimeStamp(localServerTime);

    public static double GetUnixTimeStampServerNow() => GetUnixTimeStamp(serverTime);

    public static double GetTotalSecondsServerTime() => Math.Floor((serverTime - KZMCommon.Time1970).TotalSeconds);

    /// <summary>Milliseconds with their fraction.</summary>
    public static double ConvertToUnixTime(DateTime time) => (time - KZMCommon.Time1970).TotalMilliseconds;

    // --- dates of tables -----------------------------------------------------

    /// <summary>Reads a date of a table or an account, "yyyy-MM-dd HH:mm:ss" or alike; false and one line in the log for anything else.</summary>
    public static bool TryParseDate(string text, out DateTime date)
    {
        if (DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.NoCurrentDateDefault, out date))
            return true;
        if (_unreadable.Add(text))
            Log.Warning($"'{text}' is no date; what depends on it is off");
        return false;
    }

    /// <summary>The earliest date there is stands for an unreadable one.</summary>
    public static DateTime GetParseDate(string? text) =>
        !text.IsNullOrEmpty() && TryParseDate(text, out var date) ? date : DateTime.MinValue;

    /// <summary>The date's stamp; 0 for no text.</summary>
    public static double GetNumberDate(string? text) => text.IsNullOrEmpty() ? 0 : GetUnixTimeStamp(GetParseDate(text));

    // --- texts ---------------------------------------------------------------

    /// <summary>"2026-01-05", or in the locale "2026년 01월 05일".</summary>
    public static string GetYYYYMMDD(DateTime date, bool inLocale = false)
    {
        // English has no words that follow a date's numbers.
        if (!inLocale || ServerStatics.LocaleUrl.Language == ServerStatics.LocaleCode.EN)
            return $"{date:yyyy-MM-dd}";
        var (year, month, day) = (
            "TIME_SUFFIX_YEAR".Locale(),
            "TIME_SUFFIX_MONTH".Locale(),
            "TIME_SUFFIX_DAY".Locale()
        );
        return $"{date:yyyy}{year} {date:MM}{month} {date:dd}{day}";
    }

    public static string GetYYYYMMDD_TIME(DateTime date) => $"{GetYYYYMMDD(date)} {GetHHMMSS(date.TimeOfDay)}";

    public static string GetYYYYMMDDNow() => GetYYYYMMDD(serverTime);

    /// <summary>Hours, minutes and seconds. The hours go on beyond a day.</summary>
    public static string GetTimeString(int totalSec) => GetHHMMSS(TimeSpan.FromSeconds(totalSec));

    public static string GetHHMMSS(TimeSpan time) =>
        time < TimeSpan.Zero ? "00:00:00" : $"{(int)time.TotalHours:00}:{time.Minutes:00}:{time.Seconds:00}";

    /// <summary>The largest unit alone: "2시간 남음".</summary>
    public static string ToSimpleTimeString(TimeSpan time, string suffix)
    {
        var (count, unit) = time switch
        {
            { TotalDays: >= 1 } => (time.TotalDays, "TIME_SUFFIX_DAY"),
            { TotalHours: >= 1 } => (time.TotalHours, "TIME_SUFFIX_HOUR"),
            { TotalMinutes: >= 1 } => (time.TotalMinutes, "TIME_SUFFIX_MINUTE"),
            _ => (time.TotalSeconds, "TIME_SUFFIX_SECOND"),
        };
        return $"{Math.Floor(count)}{unit.Locale()}{suffix}";
    }

    /// <summary>A countdown: days and hours, or within a day the time; in its simple form the largest unit of the time.</summary>
    public static string GetRemainTimeString(TimeSpan time, bool extendTimeLeftString = false, bool simpleVer = false)
    {
        if (time < TimeSpan.Zero)
            time = TimeSpan.Zero;
        if (time.TotalDays >= 1)
            return "REMAIN_TIME_FORMAT".Locale(time.Days, time.Hours);
        if (simpleVer)
            return ToSimpleTimeString(time, "");
        return GetHHMMSS(time) + (extendTimeLeftString && time > TimeSpan.Zero ? "TIME_LEFT".Locale() : "");
    }

    /// <summary>Puts that countdown on a label, and writes it anew only when it reads differently.</summary>
    public static void ShowRemainTime(Label label, TimeSpan time)
    {
        var shown = time.TotalDays >= 1 ? (long)time.TotalHours * TimeSpan.SecondsPerHour : (long)time.TotalSeconds;
        label.ShowNumber(shown, static seconds => GetRemainTimeString(TimeSpan.FromSeconds(seconds)));
    }

    /// <summary>Minutes and seconds, both with two digits when isMM is set.</summary>
    public static string GetRemainTimeString(float seconds, bool isMM)
    {
        var time = TimeSpan.FromSeconds(seconds);
        return isMM ? $"{time.Minutes:00}:{time.Seconds:00}" : $"{(int)time.TotalMinutes}:{time.Seconds}";
    }
}
