namespace Zemvora2;

/// <summary>Whether a row's time has come and not passed. A row with an unreadable date never counts.</summary>
public static class DateTimeChecker
{
    public static bool CheckEnableDateTime(IDateTimeChecker row, DateTime now) =>
        TimeManager.TryParseDate(row.GetStartDateTime(), out var start)
        && TimeManager.TryParseDate(row.GetEndDateTime(), out var end)
        && (start <= now && now <= end);
}
