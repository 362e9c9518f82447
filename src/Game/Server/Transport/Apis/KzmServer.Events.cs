/*
 * Sends the calls of the game's events and minigames: offers, gifts, roulette, sleep, bakery,
 * candy factory, contests, fishing, gacha race, spin board and wonderland. Every method goes
 * through Call with its own EServerMethod constant and returns the JsonNode it gets. A method with
 * no arguments of its own passes no argument object; the others build one whose member names are
 * the parameter names. No event state is held here, so ids, scores and counts come from the caller
 * each time. Constants are written in capitals and methods in lower case, which keeps BAKERY and
 * bakery apart in this class.
 */
using static KzmGameService.Server.EServerMethod;

namespace KzmGameService;

/// <summary>Game events and their offers.</summary>
public abstract partial class KzmServer
{
    /// <summary>
    /// event_ids holds text, while the progress and gift calls below take a single event_id as a
    /// long. A caller with numeric ids has to convert them for this call.
    /// </summary>
    public virtual JsonNode zvevent_offer(Callback? callback, IEnumerable<string>? event_ids, bool isBatch = false) =>
        Call(ZVEVENT_OFFER, callback, isBatch, new { event_ids });

    /// <summary>
    /// event_ids and steps travel as two separate sequences, not as pairs, and their lengths are
    /// not compared here.
    /// </summary>
    public virtual JsonNode zvevent_offer_reward_step(
        Callback? callback,
        IEnumerable<string>? event_ids,
        IEnumerable<string>? steps,
        bool isBatch = false
    ) => Call(ZVEVENT_OFFER_REWARD_STEP, callback, isBatch, new { event_ids, steps });

    /// <summary>
    /// Handles one event per call. progress is a string, so a numeric progress is formatted by the
    /// caller.
    /// </summary>
    public virtual JsonNode zvevent_offer_set_progress(
        Callback? callback,
        long event_id,
        string? progress,
        bool isBatch = false
    ) => Call(ZVEVENT_OFFER_SET_PROGRESS, callback, isBatch, new { event_id, progress });

    public virtual JsonNode zvevent_gift(Callback? callback, long event_id, bool isBatch = false) =>
        Call(ZVEVENT_GIFT, callback, isBatch, new { event_id });

    /// <summary>
    /// Addresses the gift by msg_id, not by the event_id that zvevent_gift takes, so the caller
    /// must have kept the message id.
    /// </summary>
    public virtual JsonNode zvevent_gift_update(
        Callback? callback,
        string? msg_id,
        string? data,
        bool isBatch = false
    ) => Call(ZVEVENT_GIFT_UPDATE, callback, isBatch, new { msg_id, data });

    /// <summary>
    /// Adds gift_id to the event_id of zvevent_gift, so the caller picks the gift. Both are longs,
    /// with the event first.
    /// </summary>
    public virtual JsonNode zvevent_gift_test(Callback? callback, long event_id, long gift_id, bool isBatch = false) =>
        Call(ZVEVENT_GIFT_TEST, callback, isBatch, new { event_id, gift_id });

    public virtual JsonNode zvevent_flag(Callback? callback, bool isBatch = false) =>
        Call(ZVEVENT_FLAG, callback, isBatch);

    public virtual JsonNode zvevent_connect_reset(Callback? callback, bool isBatch = false) =>
        Call(ZVEVENT_CONNECT_RESET, callback, isBatch);

    /// <summary>
    /// condition is a JsonNode here, while the roulette method of the same class takes a long for
    /// it. The constants differ as well, so the paths are zvroulette/pick/v1 and roulette/v1 unless
    /// the settings name other versions.
    /// </summary>
    public virtual JsonNode zvroulette_pick(
        Callback? callback,
        long event_id,
        JsonNode? condition,
        bool isBatch = false
    ) => Call(ZVROULETTE_PICK, callback, isBatch, new { event_id, condition });

    public virtual JsonNode zvroulette_ticket(Callback? callback, bool isBatch = false) =>
        Call(ZVROULETTE_TICKET, callback, isBatch);

    /// <summary>
    /// The count and the waiting time are separate: with reset_next_usable_time false, the call
    /// still carries a new count.
    /// </summary>
    public virtual JsonNode zvroulette_ticket_set(
        Callback? callback,
        long count,
        bool reset_next_usable_time,
        bool isBatch = false
    ) => Call(ZVROULETTE_TICKET_SET, callback, isBatch, new { count, reset_next_usable_time });

    public virtual JsonNode zvsleep(Callback? callback, bool isBatch = false) => Call(ZVSLEEP, callback, isBatch);

    public virtual JsonNode zvsleep_reward(Callback? callback, bool isBatch = false) =>
        Call(ZVSLEEP_REWARD, callback, isBatch);

    /// <summary>
    /// Both values are longs, so only their order tells them apart: zvsleep_set(callback, 1, 500)
    /// sends type 1 and start 500.
    /// </summary>
    public virtual JsonNode zvsleep_set(Callback? callback, long type, long start, bool isBatch = false) =>
        Call(ZVSLEEP_SET, callback, isBatch, new { type, start });

    public virtual JsonNode zvsleep_del(Callback? callback, bool isBatch = false) =>
        Call(ZVSLEEP_DEL, callback, isBatch);

    /// <summary>
    /// Each underscore of the constant becomes a slash, so the path is zvsleep/set/sleep/user/v1,
    /// which lies below that of zvsleep_set although the calls share no arguments.
    /// </summary>
    public virtual JsonNode zvsleep_set_sleep_user(Callback? callback, bool is_deep, bool isBatch = false) =>
        Call(ZVSLEEP_SET_SLEEP_USER, callback, isBatch, new { is_deep });

    public virtual JsonNode bakery(Callback? callback, bool isBatch = false) => Call(BAKERY, callback, isBatch);

    /// <summary>
    /// is_free is a bool that is true when nothing is paid. fishing_fish and wonderland_roulette
    /// use the opposite sense, is_paid, and type it as a long.
    /// </summary>
    public virtual JsonNode bakery_material_buy(Callback? callback, bool is_free, bool isBatch = false) =>
        Call(BAKERY_MATERIAL_BUY, callback, isBatch, new { is_free });

    /// <summary>
    /// The oven comes first and the recipe second. The same oven_id is what bakery_cook_complete
    /// needs later.
    /// </summary>
    public virtual JsonNode bakery_cook_start(Callback? callback, long oven_id, long cook_id, bool isBatch = false) =>
        Call(BAKERY_COOK_START, callback, isBatch, new { oven_id, cook_id });

    /// <summary>
    /// Names only the oven. cook_id is not sent again, so what was being cooked cannot be learned
    /// from this call's arguments.
    /// </summary>
    public virtual JsonNode bakery_cook_complete(
        Callback? callback,
        long oven_id,
        bool is_instant,
        bool isBatch = false
    ) => Call(BAKERY_COOK_COMPLETE, callback, isBatch, new { oven_id, is_instant });

    public virtual JsonNode bakery_reset(Callback? callback, bool is_reset_history, bool isBatch = false) =>
        Call(BAKERY_RESET, callback, isBatch, new { is_reset_history });

    public virtual JsonNode candyfactory(Callback? callback, bool isBatch = false) =>
        Call(CANDYFACTORY, callback, isBatch);

    /// <summary>
    /// candy is a string and not a JsonNode, so the caller puts it into its final form. The box
    /// argument of candyfactory_box_repack works the same way.
    /// </summary>
    public virtual JsonNode candyfactory_candy_make(
        Callback? callback,
        long type,
        string? candy,
        bool isBatch = false
    ) => Call(CANDYFACTORY_CANDY_MAKE, callback, isBatch, new { type, candy });

    /// <summary>
    /// Takes exactly the arguments of candyfactory_candy_make. Only the constant separates the two,
    /// so mixing up CANDY_MAKE and CANDY_REMAKE would still compile.
    /// </summary>
    public virtual JsonNode candyfactory_candy_remake(
        Callback? callback,
        long type,
        string? candy,
        bool isBatch = false
    ) => Call(CANDYFACTORY_CANDY_REMAKE, callback, isBatch, new { type, candy });

    /// <summary>
    /// Sends the score together with the candy, while candyfactory_box_finish sends a score alone.
    /// </summary>
    public virtual JsonNode candyfactory_box_add(Callback? callback, long score, string? candy, bool isBatch = false) =>
        Call(CANDYFACTORY_BOX_ADD, callback, isBatch, new { score, candy });

    public virtual JsonNode candyfactory_box_repack(Callback? callback, long type, string? box, bool isBatch = false) =>
        Call(CANDYFACTORY_BOX_REPACK, callback, isBatch, new { type, box });

    public virtual JsonNode candyfactory_box_finish(Callback? callback, long score, bool isBatch = false) =>
        Call(CANDYFACTORY_BOX_FINISH, callback, isBatch, new { score });

    public virtual JsonNode candyfactory_clean(Callback? callback, bool isBatch = false) =>
        Call(CANDYFACTORY_CLEAN, callback, isBatch);

    /// <summary>
    /// Three longs in a row, told apart by position: passing 2, 3, 10 sends mission_type 2, step 3
    /// and count 10.
    /// </summary>
    public virtual JsonNode candyfactory_mission_set(
        Callback? callback,
        long mission_type,
        long step,
        long count,
        bool isBatch = false
    ) =>
        Call(
            CANDYFACTORY_MISSION_SET,
            callback,
            isBatch,
            new
            {
                mission_type,
                step,
                count,
            }
        );

    /// <summary>
    /// Sends all twelve values on every call, so there is no way to leave one out; the caller must
    /// choose a value even for parts it does not mean to touch. The names do not reveal the types:
    /// change_mission is a string, while change_juice_buy_tm and change_mission_init_at are bools.
    /// The two juice counts are ints, the other two counts longs.
    /// </summary>
    public virtual JsonNode candyfactory_test(
        Callback? callback,
        int juice_cnt,
        int juice_buy_cnt,
        bool change_juice_buy_tm,
        string? candy,
        string? box,
        bool reset_candy,
        bool reset_box,
        long candy_make_cnt,
        long box_repack_cnt,
        string? change_mission,
        bool init_mission,
        bool change_mission_init_at,
        bool isBatch = false
    ) =>
        Call(
            CANDYFACTORY_TEST,
            callback,
            isBatch,
            new
            {
                juice_cnt,
                juice_buy_cnt,
                change_juice_buy_tm,
                candy,
                box,
                reset_candy,
                reset_box,
                candy_make_cnt,
                box_repack_cnt,
                change_mission,
                init_mission,
                change_mission_init_at,
            }
        );

    /// <summary>
    /// Takes several contests at once, as do the other contest calls apart from contest_score_add.
    /// The sequence is passed on as it is, without removing duplicates.
    /// </summary>
    public virtual JsonNode contest(Callback? callback, IEnumerable<string>? event_ids, bool isBatch = false) =>
        Call(CONTEST, callback, isBatch, new { event_ids });

    public virtual JsonNode contest_item(Callback? callback, IEnumerable<string>? event_ids, bool isBatch = false) =>
        Call(CONTEST_ITEM, callback, isBatch, new { event_ids });

    public virtual JsonNode contest_start(Callback? callback, IEnumerable<string>? event_ids, bool isBatch = false) =>
        Call(CONTEST_START, callback, isBatch, new { event_ids });

    public virtual JsonNode contest_group(Callback? callback, IEnumerable<string>? event_ids, bool isBatch = false) =>
        Call(CONTEST_GROUP, callback, isBatch, new { event_ids });

    public virtual JsonNode contest_group_profile(
        Callback? callback,
        IEnumerable<string>? event_ids,
        bool isBatch = false
    ) => Call(CONTEST_GROUP_PROFILE, callback, isBatch, new { event_ids });

    /// <summary>
    /// Has no event_ids, so whatever ties a score to its contest has to be inside score_set.
    /// </summary>
    public virtual JsonNode contest_score_add(Callback? callback, JsonNode? score_set, bool isBatch = false) =>
        Call(CONTEST_SCORE_ADD, callback, isBatch, new { score_set });

    public virtual JsonNode contest_reward(Callback? callback, IEnumerable<string>? event_ids, bool isBatch = false) =>
        Call(CONTEST_REWARD, callback, isBatch, new { event_ids });

    /// <summary>
    /// PathOf gives contest/attend/reset/v1, because the underscore between ATTEND and RESET also
    /// becomes a slash.
    /// </summary>
    public virtual JsonNode contest_attend_reset(
        Callback? callback,
        IEnumerable<string>? event_ids,
        bool isBatch = false
    ) => Call(CONTEST_ATTEND_RESET, callback, isBatch, new { event_ids });

    public virtual JsonNode fishing(Callback? callback, bool isBatch = false) => Call(FISHING, callback, isBatch);

    /// <summary>
    /// is_paid is a long, and C# does not convert a bool to it, so a caller passes a number: 1 and
    /// 5 send is_paid 1 and count 5.
    /// </summary>
    public virtual JsonNode fishing_fish(Callback? callback, long is_paid, long count, bool isBatch = false) =>
        Call(FISHING_FISH, callback, isBatch, new { is_paid, count });

    public virtual JsonNode fishing_end_rest(Callback? callback, bool isBatch = false) =>
        Call(FISHING_END_REST, callback, isBatch);

    public virtual JsonNode fishing_set_bait(Callback? callback, bool isBatch = false) =>
        Call(FISHING_SET_BAIT, callback, isBatch);

    public virtual JsonNode gacharace(Callback? callback, bool isBatch = false) => Call(GACHARACE, callback, isBatch);

    /// <summary>
    /// The member is called cnt and not count as in fishing_fish, because it takes the parameter's
    /// name; spelling it out would change what is sent.
    /// </summary>
    public virtual JsonNode gacharace_pick(Callback? callback, long cnt, bool isBatch = false) =>
        Call(GACHARACE_PICK, callback, isBatch, new { cnt });

    public virtual JsonNode spinboard(Callback? callback, bool isBatch = false) => Call(SPINBOARD, callback, isBatch);

    /// <summary>
    /// Day, type and count are all longs and are sent in one object, so one call covers one type on
    /// one day.
    /// </summary>
    public virtual JsonNode spinboard_update(
        Callback? callback,
        long day,
        long type,
        long count,
        bool isBatch = false
    ) =>
        Call(
            SPINBOARD_UPDATE,
            callback,
            isBatch,
            new
            {
                day,
                type,
                count,
            }
        );

    /// <summary>
    /// Sends a count with no day or type, unlike spinboard_update.
    /// </summary>
    public virtual JsonNode spinboard_sync_coin(Callback? callback, long count, bool isBatch = false) =>
        Call(SPINBOARD_SYNC_COIN, callback, isBatch, new { count });

    public virtual JsonNode spinboard_init_info(Callback? callback, bool isBatch = false) =>
        Call(SPINBOARD_INIT_INFO, callback, isBatch);

    /// <summary>
    /// Takes a mission type, while spinboard_set_day below takes a day. Both are single longs, so
    /// the compiler does not notice one used for the other.
    /// </summary>
    public virtual JsonNode spinboard_del_mission(Callback? callback, long type, bool isBatch = false) =>
        Call(SPINBOARD_DEL_MISSION, callback, isBatch, new { type });

    public virtual JsonNode spinboard_set_day(Callback? callback, long day, bool isBatch = false) =>
        Call(SPINBOARD_SET_DAY, callback, isBatch, new { day });

    public virtual JsonNode wonderland(Callback? callback, bool isBatch = false) => Call(WONDERLAND, callback, isBatch);

    /// <summary>
    /// Sends the index itself and not the number of steps moved, so the caller works out the new
    /// position first.
    /// </summary>
    public virtual JsonNode wonderland_update_index(Callback? callback, long index, bool isBatch = false) =>
        Call(WONDERLAND_UPDATE_INDEX, callback, isBatch, new { index });

    public virtual JsonNode wonderland_roulette(Callback? callback, long is_paid, bool isBatch = false) =>
        Call(WONDERLAND_ROULETTE, callback, isBatch, new { is_paid });

    public virtual JsonNode wonderland_finish(Callback? callback, bool isBatch = false) =>
        Call(WONDERLAND_FINISH, callback, isBatch);

    /// <summary>
    /// Carries no amount, so a caller cannot ask for a number of dice here.
    /// </summary>
    public virtual JsonNode wonderland_buy_dice(Callback? callback, bool isBatch = false) =>
        Call(WONDERLAND_BUY_DICE, callback, isBatch);

    public virtual JsonNode wonderland_mission(Callback? callback, long static_id, bool isBatch = false) =>
        Call(WONDERLAND_MISSION, callback, isBatch, new { static_id });
}
