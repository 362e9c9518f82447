namespace CrossPromotion;

/// <summary>The service's time: its last stamp and what has passed since, which no change of the device's clock can hasten.</summary>
public static class TimeManager
{
    /// <summary>The service writes the dates of records in its local time.</summary>
    static readonly TimeSpan _serviceOffset = TimeSpan.FromHours(9);

    /// <summary>A later stamp is nonsense, and would overflow the dates made from it.</summary>
    static readonly double _latestStamp = (new DateTime(9000, 1, 1) - DateTime.UnixEpoch).TotalMilliseconds;

    static double _stm;
    static DateTimeOffset _tm;
    static long _pssdtm;

    static TimeManager() => App.Resetting += static () => (_stm, DeviceClock) = (0, Time.Clock);

    /// <summary>Gives the device's date, and the real time that passes whatever that date is set to.</summary>
    public static TimeProvider DeviceClock { get; set; } = Time.Clock;

    /// <summary>Milliseconds since 1970.</summary>
    public static double serverTimeStamp
    {
        set => _stm = Math.Clamp(value, 0, _latestStamp);
    }

    public static void OnServerTmChanged()
    {
        _pssdtm = DeviceClock.GetTimestamp();
        _tm = DeviceClock.GetUtcNow();
    }

    public static DateTime GetUtcNow()
    {
        var deviceNow = DeviceClock.GetUtcNow();
        if (_stm == 0)
            return deviceNow.UtcDateTime;
        var byDevice = (deviceNow - _tm).TotalMilliseconds;
        var byRealTime = DeviceClock.GetElapsedTime(_pssdtm).TotalMilliseconds;
        return GetTimeFromUnixTimeStamp(_stm + Math.Max(0, Math.Min(byDevice, byRealTime)));
    }

    /// <summary>What the dates of records are compared with.</summary>
    public static DateTime GetServiceNow() => GetUtcNow() + _serviceOffset;

    public static DateTime GetTimeFromUnixTimeStamp(double milliseconds) =>
        DateTime.UnixEpoch.AddMilliseconds(milliseconds);

    public static double GetUnixTimeStampNow() => Math.Floor((GetUtcNow() - DateTime.UnixEpoch).TotalMilliseconds);

    public static DateTime GetNow() => DeviceClock.GetUtcNow().LocalDateTime;

    public static string GetNowString() => GetNow().ToString("yyyy-MM-dd HH:mm:ss");

    public static string GetNowDateString() => GetNow().ToString("yyyy-MM-dd");

    public static string GetTimeString(int seconds) => $"{Math.Max(0, seconds) / 3600:00}:{GetTimeStringMmSs(seconds)}";

    public static string GetTimeStringMmSs(int seconds) =>
        seconds < 0 ? "00:00" : $"{seconds / 60 % 60:00}:{seconds % 60:00}";

    /// <summary>At most so many units that are not 0, each followed by its text key.</summary>
    public static string GetTimeString2(int seconds, int count)
    {
        var time = TimeSpan.FromSeconds(seconds);
        (int Number, string Key)[] units =
        [
            (time.Days, "TIME_DAY"),
            (time.Hours, "TIME_HOUR2"),
            (time.Minutes, "TIME_MIN"),
            (time.Seconds, "TIME_SEC"),
        ];
        var shown = units.Where(static unit => unit.Number > 0).Take(count);
        return string.Concat(shown.Select(static unit => $"{unit.Number}{unit.Key} "));
    }
}
