using System.Globalization;

namespace Zemvora2;

/// <summary>The messages that the game sends over the platform; the numbers are those of the platform's templates.</summary>
public enum EYelkoMsgType
{
    HEART_SEND_MESSAGE = 722,
    HEART_REQUEST_MESSAGE = 728,
    INVITE_FRIEND = 729,
    SEND_SLEEP_USER_AWAKE = 1969,
    SEND_DEEP_SLEEP_USER_AWAKE = 1970,
    INVITE_FRIEND_AWAKE = 3611,
}

/// <summary>Sends messages to friends, one after the other. Nobody gets the same twice in a row, and nobody is woken at night.</summary>
public static class SnsMsgSender
{
    const double TimeOutSeconds = 3;

    static readonly HashSet<(EYelkoMsgType, string)> s_sendHistroy = [];
    static Step? s_last;

    static SnsMsgSender() =>
        App.Resetting += static () =>
        {
            s_sendHistroy.Clear();
            s_last = null;
        };

    /// <summary>done learns whether it was sent. What the night holds back counts as sent.</summary>
    public static void SendLinkMessage(Action<bool> done, EYelkoMsgType type, string platformId)
    {
        if (IsBlocked(type, platformId))
        {
            SimplePopup.Alert<SystemPopupManager>("", "E_YELKO_MSG_BLOCKED");
            done(false);
        }
        else if (IsNight())
            done(true);
        else
            s_last = StepRunner.Start(Send(s_last, done, type, platformId));
    }

    static IEnumerator Send(Step? before, Action<bool> done, EYelkoMsgType type, string platformId)
    {
        if (before is not null)
            yield return before.Settled;
        var reply = new Reply();
        if (s_sendHistroy.Add((type, platformId)))
        {
            var link = string.Create(
                CultureInfo.InvariantCulture,
                $"senderId={ServerModel.Instance.user_id}&msgType={(int)type}"
            );
            Sns.Instance?.SendLinkMessage(
                reply.Take,
                ((int)type).ToString(CultureInfo.InvariantCulture),
                platformId,
                link
            );
            var timeOut = Wait.RealSeconds(TimeOutSeconds);
            yield return Wait.For(() => reply.IsDone || timeOut.IsDone);
        }
        if (!reply.IsSuccess)
            s_sendHistroy.Remove((type, platformId));
        done(reply.IsSuccess);
    }

    static bool IsBlocked(EYelkoMsgType type, string platformId) =>
        Sns.Instance?.GetFriend(platformId)?.messageBlocked == true
        || (
            type is EYelkoMsgType.HEART_SEND_MESSAGE or EYelkoMsgType.HEART_REQUEST_MESSAGE
            && ServerModel.Instance.friend_set.GetValueOrDefault(platformId)?.user_data?.IsMessageBlocked == true
        );

    static bool IsNight()
    {
        var settings = Statics.Instance.systems;
        if (settings.Get("yelko_msg_night_block_enable", 0) < 1)
            return false;
        TimeSpan start = TimeOf("yelko_msg_night_block_start_time", "1970-01-01 00:00:00"),
            end = TimeOf("yelko_msg_night_block_end_time", "1970-01-01 08:00:00"),
            now = TimeManager.localServerTime.TimeOfDay;
        return start <= end ? start < now && now < end : start < now || now < end;

        TimeSpan TimeOf(string key, string usual) => TimeManager.GetParseDate(settings.Get(key, usual)).TimeOfDay;
    }
}
