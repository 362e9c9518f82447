/*
 * Sends the calls about the player's items, purchases, rewards, roulettes and advertisements. Each
 * method wraps its arguments in an object, passes it with its constant to Call, and returns the
 * JsonNode; calls without arguments pass no object. The exception is reward_sleepuser, which goes
 * through CallAsNobody and adds user_id itself. No balance or item count is changed on this side,
 * so a caller has to bring its own state in line with the answer.
 */
using static KzmGameService.Server.EServerMethod;

namespace KzmGameService;

/// <summary>What the player owns, buys and is given.</summary>
public abstract partial class KzmServer
{
    public virtual JsonNode attend(Callback? callback, bool isBatch = false) => Call(ATTEND, callback, isBatch);

    /// <summary>
    /// to_message is a choice of the caller, as in reward_treasure; the other reward calls have no
    /// such flag.
    /// </summary>
    public virtual JsonNode attend_checkin(
        Callback? callback,
        long attend_type,
        bool to_message,
        bool isBatch = false
    ) => Call(ATTEND_CHECKIN, callback, isBatch, new { attend_type, to_message });

    public virtual JsonNode coupon_use(Callback? callback, string? coupon_code, bool isBatch = false) =>
        Call(COUPON_USE, callback, isBatch, new { coupon_code });

    public virtual JsonNode item(Callback? callback, bool isBatch = false) => Call(ITEM, callback, isBatch);

    /// <summary>
    /// item_id is text here and in item_attr, but a long in luckybox and payment_item, so a caller
    /// moving between them has to convert it.
    /// </summary>
    public virtual JsonNode item_add(Callback? callback, string? item_id, long count, bool isBatch = false) =>
        Call(ITEM_ADD, callback, isBatch, new { item_id, count });

    /// <summary>
    /// Several items can be used in one call, because items_count_set holds both the items and
    /// their counts. Stage and season apply to the set as a whole, and stage comes first.
    /// </summary>
    public virtual JsonNode item_use(
        Callback? callback,
        long stage,
        long season,
        JsonNode? items_count_set,
        bool isBatch = false
    ) =>
        Call(
            ITEM_USE,
            callback,
            isBatch,
            new
            {
                stage,
                season,
                items_count_set,
            }
        );

    /// <summary>
    /// Inside this method item_attr means the parameter, which hides the method's own name. That
    /// name also becomes the member name in the object.
    /// </summary>
    public virtual JsonNode item_attr(Callback? callback, string? item_id, JsonNode? item_attr, bool isBatch = false) =>
        Call(ITEM_ATTR, callback, isBatch, new { item_id, item_attr });

    public virtual JsonNode item_truncate(Callback? callback, bool isBatch = false) =>
        Call(ITEM_TRUNCATE, callback, isBatch);

    public virtual JsonNode luckybox(Callback? callback, long item_id, bool isBatch = false) =>
        Call(LUCKYBOX, callback, isBatch, new { item_id });

    /// <summary>
    /// The ticket is not remembered here. A caller that goes on to payment_cash_accept has to keep
    /// it and pass it as payment_ticket.
    /// </summary>
    public virtual JsonNode payment_cash_ticket(
        Callback? callback,
        long payment_id,
        string? gift_target_id,
        bool isBatch = false
    ) => Call(PAYMENT_CASH_TICKET, callback, isBatch, new { payment_id, gift_target_id });

    /// <summary>
    /// payment_ticket, campaign and payment_enc are all strings, so their order matters.
    /// purchase_data is a JsonNode passed on as given, not taken apart here.
    /// </summary>
    public virtual JsonNode payment_cash_accept(
        Callback? callback,
        string? payment_ticket,
        string? campaign,
        string? payment_enc,
        JsonNode? purchase_data,
        bool isBatch = false
    ) =>
        Call(
            PAYMENT_CASH_ACCEPT,
            callback,
            isBatch,
            new
            {
                payment_ticket,
                campaign,
                payment_enc,
                purchase_data,
            }
        );

    public virtual JsonNode payment_cash_status(Callback? callback, bool isBatch = false) =>
        Call(PAYMENT_CASH_STATUS, callback, isBatch);

    /// <summary>
    /// Identifies the goods by cash_item_id, whereas payment_item uses item_id. Both ids are longs
    /// and both calls end in a count, so the two are easily confused.
    /// </summary>
    public virtual JsonNode payment_cash_item(
        Callback? callback,
        long cash_item_id,
        long count,
        bool isBatch = false
    ) => Call(PAYMENT_CASH_ITEM, callback, isBatch, new { cash_item_id, count });

    public virtual JsonNode payment_item(Callback? callback, long item_id, long count, bool isBatch = false) =>
        Call(PAYMENT_ITEM, callback, isBatch, new { item_id, count });

    public virtual JsonNode payment_package_status(Callback? callback, bool isBatch = false) =>
        Call(PAYMENT_PACKAGE_STATUS, callback, isBatch);

    /// <summary>
    /// shop_type stands between the two numbers, which keeps package_id and count from being
    /// swapped unnoticed.
    /// </summary>
    public virtual JsonNode payment_package(
        Callback? callback,
        long package_id,
        string? shop_type,
        long count,
        bool isBatch = false
    ) =>
        Call(
            PAYMENT_PACKAGE,
            callback,
            isBatch,
            new
            {
                package_id,
                shop_type,
                count,
            }
        );

    public virtual JsonNode payment_roulette(Callback? callback, long roulette_id, bool isBatch = false) =>
        Call(PAYMENT_ROULETTE, callback, isBatch, new { roulette_id });

    public virtual JsonNode payment_animalfriend_slot(Callback? callback, long slot_num, bool isBatch = false) =>
        Call(PAYMENT_ANIMALFRIEND_SLOT, callback, isBatch, new { slot_num });

    /// <summary>
    /// The doubled word is part of the constant, so the path is payment/payment/stat/v1; dropping
    /// one would change the address.
    /// </summary>
    public virtual JsonNode payment_payment_stat(Callback? callback, bool isBatch = false) =>
        Call(PAYMENT_PAYMENT_STAT, callback, isBatch);

    public virtual JsonNode payment_payment_reset(Callback? callback, bool isBatch = false) =>
        Call(PAYMENT_PAYMENT_RESET, callback, isBatch);

    public virtual JsonNode reward_tutorial(Callback? callback, long tutorial_id, bool isBatch = false) =>
        Call(REWARD_TUTORIAL, callback, isBatch, new { tutorial_id });

    public virtual JsonNode reward_tutorial_status(Callback? callback, bool isBatch = false) =>
        Call(REWARD_TUTORIAL_STATUS, callback, isBatch);

    /// <summary>
    /// user_id is not a parameter but a member of the class, read when the object is built. It has
    /// to hold the current player's id by then, because CallAsNobody is used here instead of Call.
    /// reward_user_id is the other id, supplied by the caller.
    /// </summary>
    public virtual JsonNode reward_sleepuser(Callback? callback, long reward_user_id, bool isBatch = false) =>
        CallAsNobody(REWARD_SLEEPUSER, callback, isBatch, new { reward_user_id, user_id });

    public virtual JsonNode reward_facebookLogin(Callback? callback, bool isBatch = false) =>
        Call(REWARD_FACEBOOKLOGIN, callback, isBatch);

    /// <summary>
    /// The constant has no underscores inside STAGECLEARALLREWARD, so the path is
    /// reward/stageclearallreward/v1 in spite of the capitals in the method name.
    /// </summary>
    public virtual JsonNode reward_stageClearAllReward(Callback? callback, long stage_id, bool isBatch = false) =>
        Call(REWARD_STAGECLEARALLREWARD, callback, isBatch, new { stage_id });

    /// <summary>
    /// Takes the same friend_platform_id as friend_wakeup and so can be called with the value used
    /// there. reward_invite matches friend_invite in the same way, though without the episode.
    /// </summary>
    public virtual JsonNode reward_wakeup(Callback? callback, string? friend_platform_id, bool isBatch = false) =>
        Call(REWARD_WAKEUP, callback, isBatch, new { friend_platform_id });

    public virtual JsonNode reward_invite(Callback? callback, string? friend_platform_id, bool isBatch = false) =>
        Call(REWARD_INVITE, callback, isBatch, new { friend_platform_id });

    public virtual JsonNode reward_invite_campaign_status(Callback? callback, bool isBatch = false) =>
        Call(REWARD_INVITE_CAMPAIGN_STATUS, callback, isBatch);

    public virtual JsonNode reward_invite_campaign(Callback? callback, long invite_reward_id, bool isBatch = false) =>
        Call(REWARD_INVITE_CAMPAIGN, callback, isBatch, new { invite_reward_id });

    public virtual JsonNode reward_invite_campaign_reset(Callback? callback, long inv_cv, bool isBatch = false) =>
        Call(REWARD_INVITE_CAMPAIGN_RESET, callback, isBatch, new { inv_cv });

    public virtual JsonNode reward_treasure_status(Callback? callback, bool isBatch = false) =>
        Call(REWARD_TREASURE_STATUS, callback, isBatch);

    public virtual JsonNode reward_treasure(
        Callback? callback,
        long treasure_set_id,
        bool to_message,
        bool isBatch = false
    ) => Call(REWARD_TREASURE, callback, isBatch, new { treasure_set_id, to_message });

    public virtual JsonNode reward_achievement(Callback? callback, long achievement_id, bool isBatch = false) =>
        Call(REWARD_ACHIEVEMENT, callback, isBatch, new { achievement_id });

    /// <summary>
    /// Addresses the reward by a text key, unlike the other reward calls, which use numeric ids or
    /// a friend's platform id.
    /// </summary>
    public virtual JsonNode reward_delete(Callback? callback, string? key_str, bool isBatch = false) =>
        Call(REWARD_DELETE, callback, isBatch, new { key_str });

    public virtual JsonNode reward_advertisement(
        Callback? callback,
        long advertisement_id,
        bool check_left,
        bool isBatch = false
    ) => Call(REWARD_ADVERTISEMENT, callback, isBatch, new { advertisement_id, check_left });

    /// <summary>
    /// All three values are longs and are told apart by position: 7, 2, 40 sends event_id 7,
    /// condition 2 and stage 40.
    /// </summary>
    public virtual JsonNode roulette(
        Callback? callback,
        long event_id,
        long condition,
        long stage,
        bool isBatch = false
    ) =>
        Call(
            ROULETTE,
            callback,
            isBatch,
            new
            {
                event_id,
                condition,
                stage,
            }
        );

    /// <summary>
    /// The one argument is a flag, so even a caller that wants no reset has to pass false.
    /// </summary>
    public virtual JsonNode roulette_interval(Callback? callback, bool reset, bool isBatch = false) =>
        Call(ROULETTE_INTERVAL, callback, isBatch, new { reset });

    public virtual JsonNode ads(Callback? callback, bool isBatch = false) => Call(ADS, callback, isBatch);

    public virtual JsonNode ads_reward(Callback? callback, long placement, bool isBatch = false) =>
        Call(ADS_REWARD, callback, isBatch, new { placement });

    /// <summary>
    /// Setting the tier and clearing its last update are separate choices; false sends a new tier
    /// without asking for the reset.
    /// </summary>
    public virtual JsonNode ads_tier_set(
        Callback? callback,
        long tier,
        bool reset_last_updated,
        bool isBatch = false
    ) => Call(ADS_TIER_SET, callback, isBatch, new { tier, reset_last_updated });

    /// <summary>
    /// change_last_updated is a long, while the similar reset_last_updated of ads_tier_set is a
    /// bool, so the two are not interchangeable.
    /// </summary>
    public virtual JsonNode ads_placement_set(
        Callback? callback,
        long placement,
        long view,
        long change_last_updated,
        bool isBatch = false
    ) =>
        Call(
            ADS_PLACEMENT_SET,
            callback,
            isBatch,
            new
            {
                placement,
                view,
                change_last_updated,
            }
        );

    /// <summary>
    /// Needs only the placement, the same long that ads_reward and ads_placement_set take.
    /// </summary>
    public virtual JsonNode ads_placement_del(Callback? callback, long placement, bool isBatch = false) =>
        Call(ADS_PLACEMENT_DEL, callback, isBatch, new { placement });
}
