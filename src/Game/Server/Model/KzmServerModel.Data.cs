/*
 * Holds the data members of the model, and the enum of keys under which an answer brings them and
 * the model announces them. Member.All reflects over the public properties and takes those whose
 * name is also in the enum, so JSON key, property and enum entry must agree letter for letter; the
 * property's type then decides how it is parsed, cleared and written. Records and plain values are
 * replaced through setters that call Set, which publishes the key unless the change is made
 * quietly. Lists and dictionaries have no setter and are filled in place.
 */
namespace KzmGameService;

using ServerDatas; // within the namespace, where it wins against others of the same names

/// <summary>
/// All that an answer can hold, each property under its key there. Declared here, a key is read and announced; nothing else has to
/// know of it.
/// </summary>
public abstract partial class KzmServerModel
{
    /// <summary>Published after an answer, once for each key that it held. The whole answer is in the model by then.</summary>
    public enum EServerModelUpdateEventKey
    {
        /// <summary>
        /// Answers are matched to these entries by name, not by number. The order matters to
        /// ConvertAsJson, which writes the members in the order of the enum when it is given no
        /// keys.
        /// </summary>
        ads_info_set,
        agree_per_device,
        agree_per_user,
        attend,
        attend_checkin,
        attend_set,
        bakery_cook_result,
        bakery_history_set,
        bakery_info,
        bakery_oven_list,
        contest_info_set,
        contest_item_set,
        contest_member_set_set,
        contest_profile_set_set,
        coupon_result,
        daily_stage_info_set,
        episode_set,
        /// <summary>
        /// The ending shows the shape: episode_set is a dictionary of records, episode_set_set a
        /// dictionary of such dictionaries. This is only a habit of naming, since KindOf goes by
        /// the property's type and doesn't look at the ending.
        /// </summary>
        episode_set_set,
        event_flag,
        event_info_set,
        event_reward_step_set_set,
        exist_attr,
        exist_item_set,
        exist_stage,
        exist_user,
        fail_reason,
        fishing_info,
        fishing_result_list,
        friend_score_set_set,
        friend_set,
        friend_stage_set,
        friend_stage_set_set,
        gacharace_firstcome_list,
        gacharace_history_list,
        gacharace_info,
        game_rsc_set,
        game_status,
        gamefriend_set,
        vyq_platform_list,
        invite_reward,
        invite_reward_id_list,
        item_list,
        item_set,
        left,
        luckybox_reward,
        message,
        message_set,
        message_stat,
        monitor_list,
        notice,
        offline_history,
        otp,
        package_status_list,
        payment_enc,
        payment_log_week_list,
        payment_stats_daily,
        payment_stats_monthly,
        payment_stats_total_set,
        payment_ticket,
        platform_type,
        player_remove_resp,
        registered,
        report_result,
        reward_destroyed,
        reward_list,
        reward_list_set,
        roulette_interval,
        roulette_reward,
        server_platform_info,
        server_platform_info_set,
        sleep_info,
        slot_info_set,
        spinboard_info,
        spinboard_step_set,
        stage_clear_all_reward_list,
        stage_info,
        stage_info_set,
        stage_set,
        /// <summary>
        /// The one key without a property. ParseMembers hands its value to ServerRequestManager and
        /// still reports the key, so it is published like the rest, but Member.All has no entry for
        /// it and neither ConvertAsJson nor a snapshot writes it.
        /// </summary>
        statics,
        success,
        ticket_info,
        tier_info,
        todo,
        treasure_reward_status_set,
        tutorial_reward_status_set,
        user_attr,
        user_candy_factory,
        user_candy_mission_set,
        user_daily_stage,
        user_data,
        user_fishing_bait,
        user_flag_set,
        user_gift_info,
        user_info,
        user_platform,
        user_platform_list,
        user_profile,
        user_profile_set,
        wonderland_info,
    }

    // one record each
    public AgreePerDevice agree_per_device { get; set => Set(ref field, value); } = new();
    /// <summary>
    /// The initializer fills the backing field without going through Set, so building a model
    /// publishes nothing, and a reader finds a new record here before the first answer, not null.
    /// </summary>
    public AgreePerUser agree_per_user { get; set => Set(ref field, value); } = new();
    /// <summary>
    /// Has the same record type as attend_set but a key of its own: an answer with attend alone
    /// leaves attend_set as it was.
    /// </summary>
    public Attend attend { get; set => Set(ref field, value); } = new();
    public BakeryCookResult bakery_cook_result { get; set => Set(ref field, value); } = new();
    public BakeryInfo bakery_info { get; set => Set(ref field, value); } = new();
    public CouponResult coupon_result { get; set => Set(ref field, value); } = new();
    /// <summary>
    /// Set learns the key from CallerMemberName, which is this property's name. That is why the
    /// setter passes none, and why renaming the property also changes what is published.
    /// </summary>
    public EventFlag event_flag { get; set => Set(ref field, value); } = new();
    public ExistAttr exist_attr { get; set => Set(ref field, value); } = new();
    public ExistStage exist_stage { get; set => Set(ref field, value); } = new();
    public ExistUser exist_user { get; set => Set(ref field, value); } = new();
    public FishingInfo fishing_info { get; set => Set(ref field, value); } = new();
    public GacharaceInfo gacharace_info { get; set => Set(ref field, value); } = new();
    /// <summary>
    /// Assigned by the game, a record is marked and its key published at once. Assigned while an
    /// answer is read, it is silent, and the key follows when all members are in place.
    /// </summary>
    public GameStatus game_status { get; set => Set(ref field, value); } = new();
    public InviteReward invite_reward { get; set => Set(ref field, value); } = new();
    public LuckyboxReward luckybox_reward { get; set => Set(ref field, value); } = new();
    public Message message { get; set => Set(ref field, value); } = new();
    public MessageStat message_stat { get; set => Set(ref field, value); } = new();
    public OfflineHistory offline_history { get; set => Set(ref field, value); } = new();
    public PaymentStatsDaily payment_stats_daily { get; set => Set(ref field, value); } = new();
    public PaymentStatsMonthly payment_stats_monthly { get; set => Set(ref field, value); } = new();
    public PlatformType platform_type { get; set => Set(ref field, value); } = new();
    public PlayerRemoveResp player_remove_resp { get; set => Set(ref field, value); } = new();
    public ReportResult report_result { get; set => Set(ref field, value); } = new();
    public RouletteInterval roulette_interval { get; set => Set(ref field, value); } = new();
    public RouletteReward roulette_reward { get; set => Set(ref field, value); } = new();
    public ServerPlatformInfo server_platform_info { get; set => Set(ref field, value); } = new();
    public SleepInfo sleep_info { get; set => Set(ref field, value); } = new();
    public SpinboardInfo spinboard_info { get; set => Set(ref field, value); } = new();
    public StageInfo stage_info { get; set => Set(ref field, value); } = new();
    public TicketInfo ticket_info { get; set => Set(ref field, value); } = new();
    public TierInfo tier_info { get; set => Set(ref field, value); } = new();
    public Todo todo { get; set => Set(ref field, value); } = new();
    public UserAttr user_attr { get; set => Set(ref field, value); } = new();
    public UserCandyFactory user_candy_factory { get; set => Set(ref field, value); } = new();
    public UserDailyStage user_daily_stage { get; set => Set(ref field, value); } = new();
    public UserData user_data { get; set => Set(ref field, value); } = new();
    public UserFishingBait user_fishing_bait { get; set => Set(ref field, value); } = new();
    public UserGiftInfo user_gift_info { get; set => Set(ref field, value); } = new();
    /// <summary>
    /// The setter runs only when a whole record is assigned. Changing a value inside the record
    /// doesn't pass through Set.
    /// </summary>
    public UserInfo user_info { get; set => Set(ref field, value); } = new();
    /// <summary>
    /// Filled from a different key than user_platform_list, which holds records of the same type;
    /// nothing here keeps the two in step.
    /// </summary>
    public UserPlatform user_platform { get; set => Set(ref field, value); } = new();
    public UserProfile user_profile { get; set => Set(ref field, value); } = new();
    public WonderlandInfo wonderland_info { get; set => Set(ref field, value); } = new();

    // lists
    public KzmList<BakeryOven> bakery_oven_list { get; } = new(nameof(bakery_oven_list));
    /// <summary>
    /// The same list object stays for the life of the model, and an answer empties and refills it.
    /// A reference to it therefore sees later answers, while a reference to one of the records
    /// above goes on showing the old one.
    /// </summary>
    public KzmList<FishingResult> fishing_result_list { get; } = new(nameof(fishing_result_list));
    /// <summary>
    /// The name given to the collection follows a rename through nameof. The enum entry doesn't,
    /// and without a matching entry Member.All leaves the property out.
    /// </summary>
    public KzmList<GacharaceFirstcome> gacharace_firstcome_list { get; } = new(nameof(gacharace_firstcome_list));
    public KzmList<GacharaceHistory> gacharace_history_list { get; } = new(nameof(gacharace_history_list));
    public KzmList<VyqPlatform> vyq_platform_list { get; } = new(nameof(vyq_platform_list));
    public KzmList<InviteRewardId> invite_reward_id_list { get; } = new(nameof(invite_reward_id_list));
    /// <summary>
    /// One type argument makes this a ListMember, so an answer replaces it whole; item_set holds
    /// the same type of record as a SetMember, where an answer merges by name.
    /// </summary>
    public KzmList<Item> item_list { get; } = new(nameof(item_list));
    /// <summary>
    /// Monitor can't be the static class of System.Threading, which is no valid type argument; the
    /// using inside the namespace settles the name.
    /// </summary>
    public KzmList<Monitor> monitor_list { get; } = new(nameof(monitor_list));
    public KzmList<PackageStatus> package_status_list { get; } = new(nameof(package_status_list));
    public KzmList<PaymentLogWeek> payment_log_week_list { get; } = new(nameof(payment_log_week_list));
    public KzmList<Reward> reward_list { get; } = new(nameof(reward_list));
    public KzmList<StageClearAllReward> stage_clear_all_reward_list { get; } = new(nameof(stage_clear_all_reward_list));
    public KzmList<UserPlatform> user_platform_list { get; } = new(nameof(user_platform_list));

    // by key
    public KzmDictionary<string, AdsInfo> ads_info_set { get; } = new(nameof(ads_info_set));
    /// <summary>
    /// The keys are the member names of a JSON object and so are strings even when they look like
    /// numbers: look for "12", not 12.
    /// </summary>
    public KzmDictionary<string, Attend> attend_set { get; } = new(nameof(attend_set));
    public KzmDictionary<string, BakeryHistory> bakery_history_set { get; } = new(nameof(bakery_history_set));
    public KzmDictionary<string, ContestInfo> contest_info_set { get; } = new(nameof(contest_info_set));
    public KzmDictionary<string, ContestItem> contest_item_set { get; } = new(nameof(contest_item_set));
    public KzmDictionary<string, DailyStageInfo> daily_stage_info_set { get; } = new(nameof(daily_stage_info_set));
    public KzmDictionary<string, Episode> episode_set { get; } = new(nameof(episode_set));
    public KzmDictionary<string, EventInfo> event_info_set { get; } = new(nameof(event_info_set));
    public KzmDictionary<string, ExistItem> exist_item_set { get; } = new(nameof(exist_item_set));
    public KzmDictionary<string, Friend> friend_set { get; } = new(nameof(friend_set));
    public KzmDictionary<string, FriendStage> friend_stage_set { get; } = new(nameof(friend_stage_set));
    public KzmDictionary<string, GameRsc> game_rsc_set { get; } = new(nameof(game_rsc_set));
    public KzmDictionary<string, Gamefriend> gamefriend_set { get; } = new(nameof(gamefriend_set));
    /// <summary>
    /// When changes are gathered by ConvertAsJson, only the dirty records of a dictionary like this
    /// are written, while item_list is written whole.
    /// </summary>
    public KzmDictionary<string, Item> item_set { get; } = new(nameof(item_set));
    public KzmDictionary<string, Message> message_set { get; } = new(nameof(message_set));
    public KzmDictionary<string, PaymentStatsTotal> payment_stats_total_set { get; } = new(nameof(payment_stats_total_set));
    public KzmDictionary<string, ServerPlatformInfo> server_platform_info_set { get; } = new(nameof(server_platform_info_set));
    public KzmDictionary<string, SlotInfo> slot_info_set { get; } = new(nameof(slot_info_set));
    public KzmDictionary<string, SpinboardStep> spinboard_step_set { get; } = new(nameof(spinboard_step_set));
    public KzmDictionary<string, StageInfo> stage_info_set { get; } = new(nameof(stage_info_set));
    public KzmDictionary<string, Stage> stage_set { get; } = new(nameof(stage_set));
    public KzmDictionary<string, TreasureRewardStatus> treasure_reward_status_set { get; } = new(nameof(treasure_reward_status_set));
    public KzmDictionary<string, TutorialRewardStatus> tutorial_reward_status_set { get; } = new(nameof(tutorial_reward_status_set));
    public KzmDictionary<string, UserCandyMission> user_candy_mission_set { get; } = new(nameof(user_candy_mission_set));
    public KzmDictionary<string, UserFlag> user_flag_set { get; } = new(nameof(user_flag_set));
    public KzmDictionary<string, UserProfile> user_profile_set { get; } = new(nameof(user_profile_set));

    // by two keys
    public KzmDictionary<string, KzmDictionary<string, ContestMember>> contest_member_set_set { get; } = new(nameof(contest_member_set_set));
    /// <summary>
    /// The outer name picks a dictionary, the inner one a record. An outer entry exists only once
    /// something has added it, so test with ContainsKey before going a level deeper, as
    /// ParseComponentSetSet does.
    /// </summary>
    public KzmDictionary<string, KzmDictionary<string, ContestProfile>> contest_profile_set_set { get; } = new(nameof(contest_profile_set_set));
    public KzmDictionary<string, KzmDictionary<string, Episode>> episode_set_set { get; } = new(nameof(episode_set_set));
    public KzmDictionary<string, KzmDictionary<string, EventRewardStep>> event_reward_step_set_set { get; } = new(nameof(event_reward_step_set_set));
    public KzmDictionary<string, KzmDictionary<string, FriendScore>> friend_score_set_set { get; } = new(nameof(friend_score_set_set));
    public KzmDictionary<string, KzmDictionary<string, FriendStage>> friend_stage_set_set { get; } = new(nameof(friend_stage_set_set));
    /// <summary>
    /// Mixes both ways of updating: outer names are merged, but each list is replaced whole. After
    /// {"a":[x,y],"b":[z]}, an answer of {"a":[w]} leaves a with w alone and b with z.
    /// </summary>
    public KzmDictionary<string, KzmList<Reward>> reward_list_set { get; } = new(nameof(reward_list_set));

    // plain values
    public bool attend_checkin { get; set => Set(ref field, value); }
    /// <summary>
    /// Also false before the first answer, so false alone doesn't tell whether the server said no
    /// or has said nothing yet.
    /// </summary>
    public bool registered { get; set => Set(ref field, value); }
    public bool reward_destroyed { get; set => Set(ref field, value); }
    /// <summary>
    /// ParseServerResponse doesn't consult this: it returns true for any answer whose data is an
    /// object, even with success false. An answer without the key leaves the value of an earlier
    /// one.
    /// </summary>
    public bool success { get; set => Set(ref field, value); }
    /// <summary>
    /// A later answer that goes well sets error to null but doesn't empty this text. It stays until
    /// an answer brings the key, the game assigns it or Clear runs.
    /// </summary>
    public string fail_reason { get; set => Set(ref field, value); } = "";
    /// <summary>
    /// Kept as the text of the JSON value; TextMember doesn't turn it into a number or anything
    /// else.
    /// </summary>
    public string left { get; set => Set(ref field, value); } = "";
    /// <summary>
    /// Set doesn't compare old and new, so assigning the same text again publishes the key again.
    /// </summary>
    public string notice { get; set => Set(ref field, value); } = "";
    public string otp { get; set => Set(ref field, value); } = "";
    public string payment_enc { get; set => Set(ref field, value); } = "";
    public string payment_ticket { get; set => Set(ref field, value); } = "";
}
