using System.Globalization;

namespace GameServer;

/// <summary>Where a guardian consents. The server keeps nothing of it: the last page hands the date of birth to the game, which judges it.</summary>
static class GuardianPage
{
    const int OldestGuardian = 120;

    [WebRoute("GET", "agegate")]
    static WebAnswer Ask(WebCall web) => Pages.Page(web, "guardian");

    [WebRoute("GET", "agegate/confirm")]
    static WebAnswer Confirm(WebCall web)
    {
        var fields = new[] { "year", "month", "day" }.ToDictionary(name => name, name => web.Call.Text(name));
        var written = string.Join('-', fields.Values);
        var today = DateTimeOffset.FromUnixTimeMilliseconds(web.Call.Now).UtcDateTime;
        var isDate = DateTime.TryParseExact(
            written,
            "yyyy-M-d",
            CultureInfo.InvariantCulture,
            DateTimeStyles.None,
            out var birthday
        );
        if (!isDate || birthday > today || birthday < today.AddYears(-OldestGuardian))
            return Pages.Page(web, "guardian_retry", fields);
        return Pages.Page(
            web,
            "guardian_done",
            new() { ["birthday"] = birthday.ToString("yyyyMMdd", CultureInfo.InvariantCulture) }
        );
    }
}
