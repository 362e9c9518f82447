/*
 * Sends the calls that register a player, open a session, tie platform ids to an account and
 * manage push settings. Each method pairs one EServerMethod constant with an object made of its
 * arguments, hands both to Call or CallAsNobody along with callback and isBatch, and returns the
 * resulting JsonNode unread. CallAsNobody carries calls such as init and register, whose own
 * arguments say whom they concern; Call carries the rest. Nothing is kept between calls, so the
 * caller carries ids and codes from one to the next. The object's members take their names from
 * the parameters, so renaming a parameter renames what is sent.
 */
using static KzmGameService.Server.EServerMethod;

namespace KzmGameService;

/// <summary>Who plays: registration, logins, and the move to another device.</summary>
public abstract partial class KzmServer
{
    /// <summary>
    /// All four values are strings, so the compiler accepts them in any order and only the position
    /// ties each one to its name. ApiSpec.PathOf turns VYQ_PLATFORM into vyq/platform/v1 unless the
    /// settings list another version under that exact constant name.
    /// </summary>
    public virtual JsonNode vyq_platform(
        Callback? callback,
        string? platform,
        string? platform_id,
        string? country,
        string? server_pid,
        bool isBatch = false
    ) =>
        CallAsNobody(
            VYQ_PLATFORM,
            callback,
            isBatch,
            new
            {
                platform,
                platform_id,
                country,
                server_pid,
            }
        );

    /// <summary>
    /// Asks about several ids of one platform at once. The sequence is handed on without being
    /// enumerated, so a lazy one runs no earlier than inside CallAsNobody.
    /// </summary>
    public virtual JsonNode vyq_server_pid(
        Callback? callback,
        string? platform,
        IEnumerable<string>? platform_ids,
        bool isBatch = false
    ) => CallAsNobody(VYQ_SERVER_PID, callback, isBatch, new { platform, platform_ids });

    public virtual JsonNode vyq_platform_list(
        Callback? callback,
        string? server_pid,
        string? del_platform,
        bool isBatch = false
    ) => CallAsNobody(VYQ_PLATFORM_LIST, callback, isBatch, new { server_pid, del_platform });

    /// <summary>
    /// Carries the fields of vyq_platform without country, but under its own constant, so it has
    /// its own path and its own version entry in the settings.
    /// </summary>
    public virtual JsonNode vyq_platform_change(
        Callback? callback,
        string? platform,
        string? platform_id,
        string? server_pid,
        bool isBatch = false
    ) =>
        CallAsNobody(
            VYQ_PLATFORM_CHANGE,
            callback,
            isBatch,
            new
            {
                platform,
                platform_id,
                server_pid,
            }
        );

    /// <summary>
    /// Goes through Call, so unlike the platform calls above it names neither a platform id nor a
    /// server_pid.
    /// </summary>
    public virtual JsonNode vyq_set_member(Callback? callback, string? member_no, bool isBatch = false) =>
        Call(VYQ_SET_MEMBER, callback, isBatch, new { member_no });

    public virtual JsonNode vyq_gdpr(Callback? callback, bool isBatch = false) => Call(VYQ_GDPR, callback, isBatch);

    /// <summary>
    /// Names its server_pid and goes through CallAsNobody, whereas init_install_referrer sends a
    /// single referrer string through Call. ref_date is already text, so its format is settled by
    /// the caller.
    /// </summary>
    public virtual JsonNode vyq_installreferrer(
        Callback? callback,
        string? server_pid,
        string? match_on,
        string? market,
        string? ref_date,
        bool isBatch = false
    ) =>
        CallAsNobody(
            VYQ_INSTALLREFERRER,
            callback,
            isBatch,
            new
            {
                server_pid,
                match_on,
                market,
                ref_date,
            }
        );

    /// <summary>
    /// data is one finished string; any serializing has to happen before the call.
    /// </summary>
    public virtual JsonNode vyq_sessiontime(Callback? callback, string? data, bool isBatch = false) =>
        Call(VYQ_SESSIONTIME, callback, isBatch, new { data });

    /// <summary>
    /// Optional parameters must come last in C#, so a new argument goes before isBatch. It must
    /// also be added to the object below, because a parameter missing there compiles but is not
    /// sent.
    /// </summary>
    public virtual JsonNode init(
        Callback? callback,
        JsonNode? v_s,
        string? v_a,
        string? platform_id,
        string? access_token,
        string? os,
        string? device_id,
        string? device_name,
        string? ca,
        string? lang,
        string? country,
        string? osver,
        bool push_agree,
        bool isBatch = false
    ) =>
        CallAsNobody(
            INIT,
            callback,
            isBatch,
            new
            {
                v_s,
                v_a,
                platform_id,
                access_token,
                os,
                device_id,
                device_name,
                ca,
                lang,
                country,
                osver,
                push_agree,
            }
        );

    /// <summary>
    /// Identifies the player by platform_id, device_id and player_id, without the access_token that
    /// init and init_session carry.
    /// </summary>
    public virtual JsonNode init_re(
        Callback? callback,
        string? platform_id,
        string? device_id,
        string? os,
        string? player_id,
        bool isBatch = false
    ) =>
        CallAsNobody(
            INIT_RE,
            callback,
            isBatch,
            new
            {
                platform_id,
                device_id,
                os,
                player_id,
            }
        );

    /// <summary>
    /// Carries seven of init's twelve arguments and leaves out device_name, ca, lang, country and
    /// push_agree. Neither method calls the other, so a change to a shared argument has to be made
    /// in both.
    /// </summary>
    public virtual JsonNode init_session(
        Callback? callback,
        JsonNode? v_s,
        string? v_a,
        string? platform_id,
        string? access_token,
        string? os,
        string? device_id,
        string? osver,
        bool isBatch = false
    ) =>
        CallAsNobody(
            INIT_SESSION,
            callback,
            isBatch,
            new
            {
                v_s,
                v_a,
                platform_id,
                access_token,
                os,
                device_id,
                osver,
            }
        );

    public virtual JsonNode init_exists_platform(Callback? callback, string? platform_id, bool isBatch = false) =>
        CallAsNobody(INIT_EXISTS_PLATFORM, callback, isBatch, new { platform_id });

    /// <summary>
    /// Changes one property per call. prop_val is text whatever the property, so numbers and flags
    /// are converted by the caller.
    /// </summary>
    public virtual JsonNode init_profile_update(
        Callback? callback,
        string? prop_name,
        string? prop_val,
        bool isBatch = false
    ) => Call(INIT_PROFILE_UPDATE, callback, isBatch, new { prop_name, prop_val });

    public virtual JsonNode init_install_referrer(Callback? callback, string? referrer, bool isBatch = false) =>
        Call(INIT_INSTALL_REFERRER, callback, isBatch, new { referrer });

    /// <summary>
    /// Carries the same fields as init except v_s, v_a, access_token and push_agree.
    /// </summary>
    public virtual JsonNode register(
        Callback? callback,
        string? platform_id,
        string? os,
        string? device_id,
        string? device_name,
        string? ca,
        string? lang,
        string? country,
        string? osver,
        bool isBatch = false
    ) =>
        CallAsNobody(
            REGISTER,
            callback,
            isBatch,
            new
            {
                platform_id,
                os,
                device_id,
                device_name,
                ca,
                lang,
                country,
                osver,
            }
        );

    /// <summary>
    /// The capitals of the method name do not reach the path: the constant has no underscore inside
    /// UPDATEPLATFORMID, so PathOf gives register/updateplatformid/v1. The old id comes before the
    /// new one, and both are strings.
    /// </summary>
    public virtual JsonNode register_updatePlatformId(
        Callback? callback,
        string? old_platform_id,
        string? platform_id,
        string? player_id,
        bool isBatch = false
    ) =>
        Call(
            REGISTER_UPDATEPLATFORMID,
            callback,
            isBatch,
            new
            {
                old_platform_id,
                platform_id,
                player_id,
            }
        );

    public virtual JsonNode register_updatePlayerId(Callback? callback, string? player_id, bool isBatch = false) =>
        Call(REGISTER_UPDATEPLAYERID, callback, isBatch, new { player_id });

    public virtual JsonNode register_un(Callback? callback, string? platform_id, bool isBatch = false) =>
        CallAsNobody(REGISTER_UN, callback, isBatch, new { platform_id });

    public virtual JsonNode register_msg_block(Callback? callback, bool msg_blocked, bool isBatch = false) =>
        Call(REGISTER_MSG_BLOCK, callback, isBatch, new { msg_blocked });

    public virtual JsonNode register_pushtoken(Callback? callback, string? os, string? token, bool isBatch = false) =>
        Call(REGISTER_PUSHTOKEN, callback, isBatch, new { os, token });

    /// <summary>
    /// The two flags are independent here: passing disabled as true does not turn push_agree to
    /// false, so the caller sets both.
    /// </summary>
    public virtual JsonNode register_pushtoken_disable(
        Callback? callback,
        bool disabled,
        bool push_agree,
        bool isBatch = false
    ) => Call(REGISTER_PUSHTOKEN_DISABLE, callback, isBatch, new { disabled, push_agree });

    /// <summary>
    /// Goes through Call because the player is already known on this device. The code is then
    /// passed as otp to register_exists_otp and register_updatePlatformIdByOTP, which go through
    /// CallAsNobody and so need no login on the new device.
    /// </summary>
    public virtual JsonNode register_issueOTP(Callback? callback, bool isBatch = false) =>
        Call(REGISTER_ISSUEOTP, callback, isBatch);

    /// <summary>
    /// otp is a number, so leading zeros do not survive: a code typed as 001234 is sent as 1234.
    /// </summary>
    public virtual JsonNode register_updatePlatformIdByOTP(
        Callback? callback,
        long otp,
        string? device_id,
        string? os,
        bool isBatch = false
    ) =>
        CallAsNobody(
            REGISTER_UPDATEPLATFORMIDBYOTP,
            callback,
            isBatch,
            new
            {
                otp,
                device_id,
                os,
            }
        );

    public virtual JsonNode register_exists_otp(Callback? callback, long otp, bool isBatch = false) =>
        CallAsNobody(REGISTER_EXISTS_OTP, callback, isBatch, new { otp });
}
