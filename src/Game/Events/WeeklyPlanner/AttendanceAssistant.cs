using ServerDatas;
using ServerStatics;

namespace Zemvora2;

/// <summary>The daily check-in. Two plans of seven rewards take turns; a week begins on Thursday at the server's midnight.</summary>
public static class AttendanceAssistant
{
    const int DaysInWeek = 7;

    /// <summary>Days since 1970, as the server counts them.</summary>
    static int Today => (GetCurrentDateTime().Date - KZMCommon.Time1970).Days;

    static Attend? Attendance => ServerModel.Instance.attend_set.GetValueOrDefault($"{GetCurrentAttendanceType()}");

    public static DateTime GetCurrentDateTime() => ServerModel.Instance.localServerTime;

    /// <summary>The plans go by the number of check-ins, not by the day of the week.</summary>
    public static int GetWeekDay() => 0;

    /// <summary>This week's plan: 1 or 2.</summary>
    public static int GetCurrentAttendanceType() => Today / DaysInWeek % 2 + 1;

    /// <summary>Whoever comes tomorrow goes on with this week's plan, and doesn't begin the other one.</summary>
    public static bool GoesOnTomorrow => Today % DaysInWeek < DaysInWeek - 1;

    public static bool CanReceiveRewards() => Attendance is not { } attendance || attendance.last.ToDouble() < Today;

    public static int GetRewardTimesOfThisWeek() => Attendance?.times.ToInt() ?? 0;

    public static string? GetRewardsOfToday() =>
        GetRewardsOfThisWeek().Find(row => row.attend_count == GetRewardTimesOfThisWeek())?.item_ids;

    /// <summary>In the order of their days.</summary>
    public static List<AttendReward> GetRewardsOfThisWeek() =>
        Statics
            .Instance.attend_reward.Values.Where(row => row.attend_type == GetCurrentAttendanceType())
            .OrderBy(row => row.attend_count)
            .ToList();

    public static void RequestRewardFromSever(Callback callback) =>
        Server.Instance.batch(
            callback,
            [
                Server.Instance.attend_checkin(null, GetCurrentAttendanceType(), to_message: false, isBatch: true),
                Server.Instance.attend(null, isBatch: true),
            ]
        );
}
