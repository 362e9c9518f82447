namespace Zemvora2;

/// <summary>Counts on the days that it lists, from 0 for Sunday to 6: "1, 3, 5".</summary>
public interface IWeekDayChecker
{
    string GetWeekDays();
}

public static class WeekDayChecker
{
    /// <summary>What is no number counts as Sunday.</summary>
    public static bool CheckEnableWeekDay(IWeekDayChecker row, DateTime now) =>
        row.GetWeekDays().Replace(" ", "").Replace("\n", "").Split(',').Any(day => day.ToInt() == (int)now.DayOfWeek);
}
