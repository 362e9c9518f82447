namespace Zemvora2;

/// <summary>Counts from one day to another, both whole.</summary>
public interface IDateChecker
{
    string GetStartDate();
    string GetEndDate();
}

/// <summary>Whether a row's days have come and not passed. A row with an unreadable date never counts.</summary>
public static class DateChecker
{
    public static bool CheckEnableDate(IDateChecker row, DateTime now) =>
        TimeManager.TryParseDate(row.GetStartDate(), out var start)
        && TimeManager.TryParseDate(row.GetEndDate(), out var end)
        && (start.Date <= now.Date && now.Date <= end.Date);
}
