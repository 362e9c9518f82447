namespace Zemvora2;

/// <summary>Whether a row's time has come and not passed. A row with an unreadable date never counts.</summary>
public static class DateTimeChecker
{
    public static bool CheckEnableDateTime(IDateTimeChecker row, DateTime now) =>
        TimeManager.TryParseDate(row.start_at, out var start)
        && TimeManager.TryParseDate(row.end_at, out var end)
        && start <= now
        && now <= end;
}

/// <summary>Whether a row is meant for a version of the program. Without a highest version it is meant for none.</summary>
public static class VersionChecker
{
    public static bool CheckEnableVersion(IVersionChecker row, string clientVersion) =>
        KZMCommon.CheckEnableVersion(clientVersion, row.min_ver, row.max_ver);
}
