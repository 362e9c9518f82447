/*
 * Maps each operation on a player's account to one server method and returns the resulting
 * JsonNode as it comes. The usual way is Call; the methods that take user ids as arguments, and
 * the Slack message, go through CallAsNobody instead. These methods store nothing and check
 * nothing, so limits and formats are up to the caller and the server. One of them,
 * userAttr_heart_decr, is also known to Errand, which compares a lost call with a new one by path
 * and arguments.
 */
using static KzmGameService.Server.EServerMethod;

namespace KzmGameService;

/// <summary>The player's own data: consent, balances, flags, platforms, profile and offline play.</summary>
public abstract partial class KzmServer
{
    /// <summary>
    /// Uses the form of Call without an argument object, as do the other methods here that take
    /// only a callback and isBatch.
    /// </summary>
    public virtual JsonNode userAgree(Callback? callback, bool isBatch = false) => Call(USERAGREE, callback, isBatch);

    public virtual JsonNode userAgree_update(Callback? callback, bool isBatch = false) =>
        Call(USERAGREE_UPDATE, callback, isBatch);

    public virtual JsonNode userAgree_delete(Callback? callback, bool isBatch = false) =>
        Call(USERAGREE_DELETE, callback, isBatch);

    public virtual JsonNode userAttr(Callback? callback, bool isBatch = false) => Call(USERATTR, callback, isBatch);

    /// <summary>
    /// The time heart_tm is text here and in offline_hb_log but a long in userAttr_heart_sync, so
    /// the caller has to convert a value that moves between them.
    /// </summary>
    public virtual JsonNode userAttr_sync(
        Callback? callback,
        long coin,
        long heart,
        string? heart_tm,
        bool isBatch = false
    ) =>
        Call(
            USERATTR_SYNC,
            callback,
            isBatch,
            new
            {
                coin,
                heart,
                heart_tm,
            }
        );

    /// <summary>
    /// The amount is called heart_new here but heart in userAttr_sync. Both names end up in the
    /// argument object, so making them alike would change what Call gets.
    /// </summary>
    public virtual JsonNode userAttr_heart_sync(
        Callback? callback,
        long heart_new,
        long heart_tm,
        bool isBatch = false
    ) => Call(USERATTR_HEART_SYNC, callback, isBatch, new { heart_new, heart_tm });

    /// <summary>
    /// Errand treats this call as a payment for a stage and leaves change_heart_last out when it
    /// compares two calls. A lost call with count 1 and true therefore matches a new one with count
    /// 1 and false, while count 2 makes it a different wish. Errand spells the argument's name as a
    /// string, so a rename here must be made there too, or a repeat with another flag would count
    /// as a new payment.
    /// </summary>
    public virtual JsonNode userAttr_heart_decr(
        Callback? callback,
        long count,
        bool change_heart_last,
        bool isBatch = false
    ) => Call(USERATTR_HEART_DECR, callback, isBatch, new { count, change_heart_last });

    /// <summary>
    /// Sends the same two arguments as userAttr_level_inc under another constant. The compiler
    /// cannot tell a total from a gain, so check which of the two a number is before choosing the
    /// method.
    /// </summary>
    public virtual JsonNode userAttr_level_set(Callback? callback, long level, long exp, bool isBatch = false) =>
        Call(USERATTR_LEVEL_SET, callback, isBatch, new { level, exp });

    /// <summary>
    /// Both numbers go into the object even when one is 0, so a gain of 50 exp alone is passed as
    /// level = 0 and exp = 50.
    /// </summary>
    public virtual JsonNode userAttr_level_inc(Callback? callback, long level, long exp, bool isBatch = false) =>
        Call(USERATTR_LEVEL_INC, callback, isBatch, new { level, exp });

    public virtual JsonNode userAttr_record_set(
        Callback? callback,
        long win,
        long lose,
        long tie,
        bool isBatch = false
    ) =>
        Call(
            USERATTR_RECORD_SET,
            callback,
            isBatch,
            new
            {
                win,
                lose,
                tie,
            }
        );

    /// <summary>
    /// Takes win, lose, tie in the same order as userAttr_record_set: a single lost game is passed
    /// as 0, 1, 0.
    /// </summary>
    public virtual JsonNode userAttr_record_inc(
        Callback? callback,
        long win,
        long lose,
        long tie,
        bool isBatch = false
    ) =>
        Call(
            USERATTR_RECORD_INC,
            callback,
            isBatch,
            new
            {
                win,
                lose,
                tie,
            }
        );

    public virtual JsonNode userData(Callback? callback, bool isBatch = false) => Call(USERDATA, callback, isBatch);

    public virtual JsonNode userData_set_invite_count(Callback? callback, long invite_count, bool isBatch = false) =>
        Call(USERDATA_SET_INVITE_COUNT, callback, isBatch, new { invite_count });

    public virtual JsonNode userData_set_session(Callback? callback, bool isBatch = false) =>
        Call(USERDATA_SET_SESSION, callback, isBatch);

    public virtual JsonNode userflag(Callback? callback, bool isBatch = false) => Call(USERFLAG, callback, isBatch);

    public virtual JsonNode userflag_get(Callback? callback, string? key, bool isBatch = false) =>
        Call(USERFLAG_GET, callback, isBatch, new { key });

    /// <summary>
    /// A null value is handed on as null; it does not fall back to userflag_del.
    /// </summary>
    public virtual JsonNode userflag_update(Callback? callback, string? key, string? value, bool isBatch = false) =>
        Call(USERFLAG_UPDATE, callback, isBatch, new { key, value });

    /// <summary>
    /// The sequence is handed on without being read here, so a lazy one runs only when something
    /// behind Call goes through it. Pass a finished list if its source may change.
    /// </summary>
    public virtual JsonNode userflag_del(Callback? callback, IEnumerable<string>? key_list, bool isBatch = false) =>
        Call(USERFLAG_DEL, callback, isBatch, new { key_list });

    /// <summary>
    /// Takes no keys, so it cannot be narrowed; userflag_del is the one that names them.
    /// </summary>
    public virtual JsonNode userflag_truncate(Callback? callback, bool isBatch = false) =>
        Call(USERFLAG_TRUNCATE, callback, isBatch);

    public virtual JsonNode userPlatform(Callback? callback, bool isBatch = false) =>
        Call(USERPLATFORM, callback, isBatch);

    public virtual JsonNode userPlatform_check(
        Callback? callback,
        string? platform,
        string? platform_id,
        bool isBatch = false
    ) => Call(USERPLATFORM_CHECK, callback, isBatch, new { platform, platform_id });

    /// <summary>
    /// Does not run userPlatform_check first. A caller who needs that answer has to ask for it
    /// separately and read it before adding.
    /// </summary>
    public virtual JsonNode userPlatform_add(
        Callback? callback,
        string? platform,
        string? platform_id,
        bool isBatch = false
    ) => Call(USERPLATFORM_ADD, callback, isBatch, new { platform, platform_id });

    public virtual JsonNode userPlatform_guest(Callback? callback, bool isBatch = false) =>
        Call(USERPLATFORM_GUEST, callback, isBatch);

    /// <summary>
    /// Both ids are longs, so their order matters: 5, 9 gives old_user_id = 5 and new_user_id = 9.
    /// They are arguments of their own, and the user_id of the class is not added.
    /// </summary>
    public virtual JsonNode userPlatform_update_user(
        Callback? callback,
        long old_user_id,
        long new_user_id,
        bool isBatch = false
    ) => CallAsNobody(USERPLATFORM_UPDATE_USER, callback, isBatch, new { old_user_id, new_user_id });

    public virtual JsonNode userPlatform_delete(Callback? callback, bool isBatch = false) =>
        Call(USERPLATFORM_DELETE, callback, isBatch);

    public virtual JsonNode userProfile(Callback? callback, bool isBatch = false) =>
        Call(USERPROFILE, callback, isBatch);

    /// <summary>
    /// Expects several ids in one string, already joined by the caller, unlike userflag_del, which
    /// takes a sequence.
    /// </summary>
    public virtual JsonNode userProfile_multi(Callback? callback, string? user_ids, bool isBatch = false) =>
        CallAsNobody(USERPROFILE_MULTI, callback, isBatch, new { user_ids });

    /// <summary>
    /// Does not merge with the current profile: all eight values go into the object. A caller who
    /// changes only the name has to supply the others too, because the numbers cannot be null and a
    /// 0 looks the same as a chosen 0.
    /// </summary>
    public virtual JsonNode userProfile_update(
        Callback? callback,
        string? name,
        string? my_word,
        string? img_url,
        string? img_url_ex,
        long img_visible,
        long gender,
        string? etc,
        long flag,
        bool isBatch = false
    ) =>
        Call(
            USERPROFILE_UPDATE,
            callback,
            isBatch,
            new
            {
                name,
                my_word,
                img_url,
                img_url_ex,
                img_visible,
                gender,
                etc,
                flag,
            }
        );

    /// <summary>
    /// The age is not worked out from the birthday, nor are the two compared, so the caller must
    /// keep them in step.
    /// </summary>
    public virtual JsonNode userProfile_update_age(
        Callback? callback,
        long age,
        string? birthday,
        bool isBatch = false
    ) => Call(USERPROFILE_UPDATE_AGE, callback, isBatch, new { age, birthday });

    public virtual JsonNode userProfile_delete(Callback? callback, bool isBatch = false) =>
        Call(USERPROFILE_DELETE, callback, isBatch);

    public virtual JsonNode offline(Callback? callback, bool isBatch = false) => Call(OFFLINE, callback, isBatch);

    public virtual JsonNode offline_set(Callback? callback, string? timestamp, long status, bool isBatch = false) =>
        Call(OFFLINE_SET, callback, isBatch, new { timestamp, status });

    public virtual JsonNode offline_del(Callback? callback, bool isBatch = false) =>
        Call(OFFLINE_DEL, callback, isBatch);

    /// <summary>
    /// Takes the logs as finished text; nothing here serializes or splits them.
    /// </summary>
    public virtual JsonNode offline_validate_log(
        Callback? callback,
        string? logs,
        string? timestamp,
        bool isBatch = false
    ) => Call(OFFLINE_VALIDATE_LOG, callback, isBatch, new { logs, timestamp });

    public virtual JsonNode offline_setData(Callback? callback, JsonNode? data, bool isBatch = false) =>
        Call(OFFLINE_SETDATA, callback, isBatch, new { data });

    /// <summary>
    /// Mixes forms: data is a JsonNode, while logs and c_data are text that the caller has
    /// prepared. Errand leaves out none of these arguments when it compares calls, so a repeat
    /// built with a new timestamp or log_idx counts as a different wish.
    /// </summary>
    public virtual JsonNode offline_hb_log(
        Callback? callback,
        string? logs,
        string? timestamp,
        JsonNode? data,
        string? c_data,
        string? heart_tm,
        bool return_attr,
        long log_idx,
        bool isBatch = false
    ) =>
        Call(
            OFFLINE_HB_LOG,
            callback,
            isBatch,
            new
            {
                logs,
                timestamp,
                data,
                c_data,
                heart_tm,
                return_attr,
                log_idx,
            }
        );

    /// <summary>
    /// Adds no user_id, unlike logs_error, so a message that concerns a player has to say so in its
    /// own title or text.
    /// </summary>
    public virtual JsonNode system_send_slack(
        Callback? callback,
        string? arn,
        string? title,
        string? message,
        bool isBatch = false
    ) =>
        CallAsNobody(
            SYSTEM_SEND_SLACK,
            callback,
            isBatch,
            new
            {
                arn,
                title,
                message,
            }
        );

    public virtual JsonNode todo(Callback? callback, bool isBatch = false) => Call(TODO, callback, isBatch);
}
