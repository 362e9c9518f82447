/*
 * Orders local notifications when the game loses focus, and cancels them when the controller
 * starts and when focus returns. OnLeaveFocus goes through the reminder ids, and the routine of
 * each works out from the server model or the running events how many seconds are left. If that is
 * above 0, the localised texts are filled in, the hour is checked against the night and the
 * plug-in gets the order. One LocalPushData serves the whole round, so it is cleared before each
 * routine.
 */
using KZM_Common;
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>When the player leaves, it orders reminders of what becomes ready meanwhile; when they are back, it cancels them.</summary>
public sealed class PushNotificationController : BaseController, IFocusUpdatable
{
    /// <summary>A reminder's name also begins the keys of its texts.</summary>
    public enum ELocalPushId
    {
        /// <summary>
        /// The numbers go to the plug-in as notification ids, so no two reminders may share one.
        /// </summary>
        UNKNOWN = 0,
        HEART_FULL_PUSH = 1,
        FREE_ROURETTE_PUSH = 4,
        SLEEP_USER_REWARD_DAY1_PUSH = 10,
        SLEEP_USER_REWARD_DAY2_PUSH = 11,
        FISHING_KING_PUSH = 21,
        BAKERY_PUSH = 22,
    }

    public sealed class LocalPushData
    {
        public ELocalPushId LocalPushId { get; set; }

        /// <summary>Unless it is above 0 there is no reminder.</summary>
        public int LeftSeconds { get; set; }
        public Dictionary<string, string> TitleReplaceTexts { get; } = [];
        public Dictionary<string, string> ContentReplaceTexts { get; } = [];

        public void Clear()
        {
            LocalPushId = ELocalPushId.UNKNOWN;
            LeftSeconds = 0;
            TitleReplaceTexts.Clear();
            ContentReplaceTexts.Clear();
        }
    }

    const int NOTI_TYPE = ELocalNotificationType.UPDATE_CURRENT;
    const string TITLE_NOTI_COLOR_AOS = "#C0543B";
    const string TEXT_NOTI_COLOR_AOS = "#613F3F";
    const string NAME_BG_IMAGE_AOS = "notif_background";

    // After the last reward of a returning player: when the next day's is due, and the one after it.
    const int NextDayHours = 18;
    const int DayAfterHours = 48;

    /// <summary>
    /// Each id except UNKNOWN needs an entry here; without one OnLeaveFocus logs an error and
    /// orders nothing for it.
    /// </summary>
    static readonly Dictionary<ELocalPushId, Action<LocalPushData>> _routines = new()
    {
        [ELocalPushId.HEART_FULL_PUSH] = Send_HEART_FULL_PUSH,
        [ELocalPushId.FREE_ROURETTE_PUSH] = Send_FREE_ROURETTE_PUSH,
        [ELocalPushId.SLEEP_USER_REWARD_DAY1_PUSH] = Send_SLEEP_USER_REWARD_DAY1_PUSH,
        [ELocalPushId.SLEEP_USER_REWARD_DAY2_PUSH] = Send_SLEEP_USER_REWARD_DAY2_PUSH,
        [ELocalPushId.FISHING_KING_PUSH] = Send_FISHING_KING_PUSH,
        [ELocalPushId.BAKERY_PUSH] = Send_BAKERY_PUSH,
    };

    static ServerModel Model => ServerModel.Instance;

    /// <summary>
    /// The order matters: the user's data is read only once there is a login and a user id.
    /// </summary>
    public static bool IsPushAllowed =>
        Sns.Instance is { isLogin: true } && Model.user_id is not null && !Model.user_data.IsPushDisabled;

    public override void InitializeController() => CorvialtaNativeExtension.Instance.CancelLocalNotificationAll();

    public override void FinalizeController() { }

    public void OnEnterFocus(float inElapsedTime) => CorvialtaNativeExtension.Instance.CancelLocalNotificationAll();

    public void OnLeaveFocus()
    {
        if (!IsPushAllowed)
        {
            Log.Info("[PushNotificationController] Push not allowed by user settings.");
            CorvialtaNativeExtension.Instance.CancelLocalNotificationAll();
            return;
        }
        var data = new LocalPushData();
        foreach (var id in Enum.GetValues<ELocalPushId>().Where(static id => id != ELocalPushId.UNKNOWN))
        {
            data.Clear();
            data.LocalPushId = id;
            if (_routines.TryGetValue(id, out var decide))
                decide(data);
            else
                Log.Error($"[PushNotificationController] Send_{id} 없음. 추가 요망!");
            if (data.LeftSeconds > 0)
                AddLocalPush(id, data.LeftSeconds, data.TitleReplaceTexts, data.ContentReplaceTexts);
        }
    }

    // --- ordering a reminder -------------------------------------------------

    public static void AddLocalPush(
        ELocalPushId id,
        int seconds,
        Dictionary<string, string> titleTexts,
        Dictionary<string, string> contentTexts
    ) => AddLocalPush(id, seconds, Fill($"{id}_TITLE", titleTexts), Fill($"{id}_CONTENT_AOS", contentTexts));

    /// <summary>
    /// Replaces each placeholder wherever it stands in the localised text, one entry after another;
    /// with no entries the text stays as it is. The key for a title is, for example,
    /// HEART_FULL_PUSH_TITLE.
    /// </summary>
    static string Fill(string key, Dictionary<string, string> texts) =>
        texts.Aggregate(key.Locale(), static (text, entry) => text.Replace(entry.Key, entry.Value));

    public static void AddLocalPush(ELocalPushId id, int seconds, string title, string content)
    {
        // A reminder that would ring at night is dropped, not put off until morning.
        if (!IsAvailablePushTime(seconds))
            return;
        Log.Info($"[LOCAL_PUSH] - id: {id}, leftSeconds: {seconds}, title: {title}, contents: {content}");
        CorvialtaNativeExtension.Instance.AddLocalNotification(
            (int)id,
            seconds,
            title,
            content,
            counter: 0,
            NOTI_TYPE,
            NAME_BG_IMAGE_AOS,
            Statics.Instance.systems.Get("local_push_title_color", TITLE_NOTI_COLOR_AOS),
            Statics.Instance.systems.Get("local_push_text_color", TEXT_NOTI_COLOR_AOS),
            titleSize: 17,
            msgSize: 13
        );
    }

    /// <summary>Nobody is reminded at night.</summary>
    public static bool IsAvailablePushTime(int seconds)
    {
        // What counts is the hour at which the reminder would ring, not the present one.
        var hour = TimeManager.GetNow().AddSeconds(seconds).Hour;
        var nightStarts = Statics.Instance.systems.Get("local_push_ban_start_time", 21);
        var nightEnds = Statics.Instance.systems.Get("local_push_ban_end_time", 8);
        // With 21 and 8, a reminder ordered at 20:00 for 3599 seconds later rings at 20:59:59 and
        // passes, while 3600 seconds give hour 21 and fail. Hour 8 passes, hour 7 doesn't. Both
        // conditions must hold, so the start has to be the greater number for any hour to pass.
        return hour < nightStarts && hour >= nightEnds;
    }

    // --- when each is due ----------------------------------------------------

    static void Send_HEART_FULL_PUSH(LocalPushData data)
    {
        if (!Model.user_attr.IsHeartFull)
            data.LeftSeconds = Model.HeartSimulator.GetRemainTimeUntilMax();
    }

    static void Send_FREE_ROURETTE_PUSH(LocalPushData data)
    {
        var roulette = GameEventScheduler.Instance.GetEventMachine(EGameEventId.ROULETTE);
        // Without a machine, a usable event or a current run, LeftSeconds stays 0 and nothing is
        // ordered.
        if (roulette is not { IsUsable: true, gameEvent: { } run })
            return;
        // A free turn that comes after the event's end is left out. One that is free already gives
        // 0 or less, which orders nothing either.
        if (LocalTime(Model.ticket_info.next_usable_time) is { } free && free <= TimeManager.GetParseDate(run.end_at))
            data.LeftSeconds = (int)SecondsUntil(free);
    }

    static void Send_SLEEP_USER_REWARD_DAY1_PUSH(LocalPushData data)
    {
        // Days are counted by date, not by 24 hours: a return at 23:50 and a reward at 00:10 make
        // day 1. Only a reward on the day of the return leads to this reminder.
        if (LastSleepReward() is (var given, 0))
            RemindSleeper(data, given.AddHours(NextDayHours));
    }

    static void Send_SLEEP_USER_REWARD_DAY2_PUSH(LocalPushData data)
    {
        // After a reward on day 0 at 20:00, the first reminder is due at 14:00 the next day and
        // this one at 20:00 the day after that. After a reward on day 1 only this one is left, 18
        // hours later. From day 2 on there is neither.
        if (LastSleepReward() is (var given, (0 or 1) and var day))
            RemindSleeper(data, given.AddHours(day == 1 ? NextDayHours : DayAfterHours));
    }

    /// <summary>When a returning player got their last reward, and how many days after their return that was.</summary>
    static (DateTime Given, int Day)? LastSleepReward() =>
        LocalTime(Model.sleep_info.start) is { } start && LocalTime(Model.sleep_info.updated) is { } given
            ? (given, (given.Date - start.Date).Days)
            : null;

    static void RemindSleeper(LocalPushData data, DateTime due)
    {
        var name = Me.Instance.SpokenName;
        data.LeftSeconds = (int)SecondsUntil(due);
        data.TitleReplaceTexts["[USER_ID]"] = name;
        data.ContentReplaceTexts["[USER_ID]"] = name;
    }

    static void Send_FISHING_KING_PUSH(LocalPushData data) => RemindOfContest(data, EGameEventId.FISHING_KING);

    static void Send_BAKERY_PUSH(LocalPushData data) => RemindOfContest(data, EGameEventId.BAKERY);

    /// <summary>What becomes ready after the contest is of no use any more.</summary>
    static void RemindOfContest(LocalPushData data, EGameEventId kind)
    {
        var machine = GameEventScheduler.Instance.GetEventMachine(kind);
        // The pattern fails for a missing machine, for one that isn't a reminder source and for
        // one that waits for nothing.
        if (machine is not IReminderSource { ReadyAt: { } ready })
            return;
        var reward = machine.GetComponent<GameEventResultRankingRewardComponent>();
        // Adding 0.5 before the cast rounds to the nearest second: 59.6 becomes 60, where the cast
        // alone would give 59.
        if (reward is not null && ready <= reward.GetRewardDateTime)
            data.LeftSeconds = (int)(SecondsUntil(ready) + 0.5);
    }

    /// <summary>
    /// An empty stamp becomes null, which the callers' patterns take as no date and so no reminder.
    /// </summary>
    static DateTime? LocalTime(string stamp) =>
        stamp.IsNullOrEmpty() ? null : TimeManager.GetTimeZoneDate(stamp, isMilliSeconds: false);

    /// <summary>
    /// Both times must be local server time, or the difference would be off by the zones' distance.
    /// A past time gives a negative number.
    /// </summary>
    static double SecondsUntil(DateTime localTime) => (localTime - TimeManager.localServerTime).TotalSeconds;
}
